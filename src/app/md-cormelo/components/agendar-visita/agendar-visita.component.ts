/*
 * Collects an appointment in two steps and inserts it as one row before the window closes with it.
 * The company is held in one signal that typing, the lookup by CNPJ and the choice of city all
 * change through the same merge. The lookup remembers what it filled in, so that a later CNPJ can
 * clear those values without touching what the user wrote. Step two is reached once the company,
 * city, state and user are all there. Loading, choosing a city, saving and leaving run as actions
 * wrapped by toque.
 */
import { Component, computed, ElementRef, inject, type OnInit, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { chevronDownOutline } from 'ionicons/icons';
import { semAcento } from '../../../esquema/tabela';
import { Rede } from '../../../public/aparelho/rede';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { type Campo, falhasDe, type NomeDe } from '../../../public/formulario/campos/campo';
import { CamposComponent, mostraPrimeiraFalha } from '../../../public/formulario/campos/campos.component';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { Relogio } from '../../../public/relogio';
import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import { dataDoBanco } from '../../../public/util/dia';
import { novoUuid } from '../../../public/util/novo-uuid';
import { EnumStatusVisita } from '../../enum/status-visita.enum';
import type { AgendamentoVisitasModel, MunicipioVisitaModel, UsuarioDeVisitas } from '../../model/visitas.model';
import { AgendamentoVisitasRepository } from '../../repositories/agendamento-visitas.repository';
import { MunicipiosVisitaRepository } from '../../repositories/repositorios-de-visitas';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';
import { VisitasUtil } from '../../util/visitas.util';
import { ConsultaEmpresa } from './consulta-empresa';
import { EscolheMunicipioComponent } from './escolhe-municipio.component';
import { ESTADOS } from './estados';

type Empresa = Pick<AgendamentoVisitasModel, 'cnpj' | 'razaoSocial' | 'endereco' | 'cidade' | 'uf'>;

/**
 * City and state have no entry here because they are chosen rather than typed; nextStep checks
 * them apart from these rules.
 */
const EMPRESA: readonly Campo<Empresa>[] = [
  { nome: 'cnpj', rotulo: 'CNPJ', tipo: 'cnpj', falta: 'CNPJ obrigatório' },
  { nome: 'razaoSocial', rotulo: 'Razão social', falta: 'Informe a razão social' },
  { nome: 'endereco', rotulo: 'Endereço', falta: 'Informe o endereço' },
];

addIcons({ chevronDownOutline });

/** A new appointment: who visits which company, then when. It is stored on the device; closes with it. */
@Component({
  selector: 'app-agendar-visita',
  templateUrl: './agendar-visita.component.html',
  styleUrl: './agendar-visita.component.css',
  imports: [
    CabecalhoComponent,
    CamposComponent,
    EscolhaComponent,
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
  ],
})
export class AgendarVisitaComponent implements OnInit {
  private readonly agendamentoRepository = inject(AgendamentoVisitasRepository);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly consultaEmpresa = inject(ConsultaEmpresa);
  private readonly rede = inject(Rede);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly municipiosRepository = inject(MunicipiosVisitaRepository);
  private readonly offlineUtil = inject(CormeloOfflineUtil);
  private readonly relogio = inject(Relogio);
  private readonly visitasUtil = inject(VisitasUtil);
  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly janela = inject<Janela<AgendamentoVisitasModel>>(Janela);

  protected readonly campos = EMPRESA;
  protected readonly estados = ESTADOS;
  /**
   * When true, a list of users is loaded to choose from. When false, the signed-in user is set at
   * once and the list stays empty.
   */
  protected readonly escolheUsuario = this.visitasUtil.veTodos;
  protected readonly step = signal<1 | 2>(1);
  protected readonly empresa = signal<Empresa>({ cnpj: '', razaoSocial: '', endereco: '', cidade: '', uf: '' });
  protected readonly usuarios = signal<readonly UsuarioDeVisitas[]>([]);
  protected readonly usuario = signal<UsuarioDeVisitas | undefined>(undefined);
  protected readonly hoje = dataDoBanco(this.relogio.agora());
  protected readonly dia = signal(this.hoje);
  /**
   * Proposes the next full hour: at 14:20 it gives 15:00, at 08:05 it gives 09:00. The cap at 23
   * keeps a late evening from producing 24:00, so 23:10 gives 23:00.
   */
  protected readonly hora = signal(`${String(Math.min(this.relogio.agora().getHours() + 1, 23)).padStart(2, '0')}:00`);
  protected readonly mostraFalhas = signal(false);
  /** What the CNPJ brought: it does not hold for another one. */
  private achada: Partial<Empresa> = {};
  private readonly municipios = signal<readonly MunicipioVisitaModel[]>([]);
  protected readonly opcoesDeUsuario = computed(() =>
    this.usuarios().map((valor) => ({ valor, texto: valor.nome.toUpperCase() })),
  );

  async ngOnInit(): Promise<void> {
    await this.carrega();
  }

  private readonly carrega = toque('abrir o agendamento!', async () => {
    // Started without waiting, so that cities and users load side by side. The await at the end
    // keeps the action running until the cities are in too, and lets their failure surface in it.
    const municipios = this.loadMunicipios();
    if (this.escolheUsuario) await this.loadUsers();
    else this.usuario.set({ id: this.visitasUtil.usuarioId, nome: this.cargaInicialUtil.dadosGerais.usuarioNome });
    await municipios;
  });

  private async loadUsers(): Promise<void> {
    this.usuarios.set(await this.visitasUtil.getTecnicos());
  }

  private async loadMunicipios(): Promise<void> {
    // The refresh is optional: offline it is skipped, and when it fails the error is just logged.
    // Either way the list is then read from the device, with whatever cities are stored there.
    if (this.rede.conectada()) {
      const semCidades = (erro: unknown) => console.warn('Cidades não atualizadas', erro);
      await this.offlineUtil.atualizaMunicipios().catch(semCidades);
    }
    this.municipios.set(await this.municipiosRepository.findAllOrderingBy([semAcento('municipio')]));
  }

  protected muda(mudanca: Partial<Empresa>): void {
    this.empresa.update((empresa) => ({ ...empresa, ...mudanca }));
  }

  /**
   * Confirming any field but the CNPJ does nothing.
   */
  protected async confirma(nome: NomeDe<Empresa>): Promise<void> {
    if (nome === 'cnpj') await this.getClienteServer();
  }

  private async getClienteServer(): Promise<void> {
    const { cnpj } = this.empresa();
    // A CNPJ with its punctuation has 18 characters, so a shorter text is unfinished and neither
    // clears nor looks up anything.
    if (cnpj.length < 18) return;
    // Picks the fields that still hold exactly what the last lookup put there. If it filled in
    // 'ALFA' and 'RUA A' and the user changed the address to 'RUA B', the name is cleared below
    // and 'RUA B' stays.
    const daAnterior = Object.entries(this.achada).filter(
      ([nome, valor]) => this.empresa()[nome as NomeDe<Empresa>] === valor,
    );
    // Emptied before the wait, so that a lookup without an answer leaves nothing to be taken for
    // its result later.
    this.achada = {};
    this.muda(Object.fromEntries(daAnterior.map(([nome]) => [nome, ''])));
    const achada = await this.consultaEmpresa.consulta(cnpj);
    // Meanwhile another number may stand there.
    if (!achada || this.empresa().cnpj !== cnpj) return;
    const { razaoSocial, endereco, cidade, uf } = achada;
    // Empty values are left out, as merging them would wipe what the user typed. City and state go
    // in together or not at all. The city is kept in the spelling that goes into the form, since
    // the comparison at the next lookup is by exact value.
    this.achada = {
      ...(razaoSocial && { razaoSocial }),
      ...(endereco && { endereco }),
      ...(cidade && uf && { cidade: this.nomeDaCidade(cidade, uf), uf }),
    };
    this.muda(this.achada);
  }

  /**
   * The city is cleared because it belonged to the state chosen before.
   */
  protected escolheEstado(uf: string): void {
    this.muda({ uf, cidade: '' });
  }

  protected readonly touchCidade = toque('escolher a cidade!', async () => {
    // Without a state all the cities are offered, which is why the choice sets the state along
    // with the city. Closing the window without a choice changes nothing.
    const { uf } = this.empresa();
    const municipios = this.municipios().filter((municipio) => !uf || municipio.uf === uf);
    const escolhido = await this.janelaService.abreJanela(EscolheMunicipioComponent, { municipios });
    if (escolhido) {
      this.muda({ uf: escolhido.uf, cidade: escolhido.municipio });
    }
  });

  protected nextStep(): void {
    const { uf, cidade } = this.empresa();
    // A missing user blocks the step as well, for instance while the list is loading or before one
    // is picked from it.
    const falta = Object.keys(falhasDe(EMPRESA, this.empresa())).length > 0 || !uf || !cidade || !this.usuario();
    this.mostraFalhas.set(falta);
    if (falta) mostraPrimeiraFalha(this.tela);
    else this.step.set(2);
  }

  /**
   * Goes back without resetting anything: company, user, day and hour keep their values.
   */
  protected prevStep(): void {
    this.step.set(1);
  }

  protected readonly touchAgendar = toque('agendar a visita!', async () => {
    const usuario = this.usuario();
    if (!usuario || !this.dia() || !this.hora()) return;
    // The days are compared as text, which needs the year-month-day form with leading zeros. The
    // clock is read again instead of using hoje, because the window may have stayed open past
    // midnight.
    if (this.dia() < dataDoBanco(this.relogio.agora())) {
      return this.messageService.errorLoading('A data não pode ser anterior a hoje.');
    }
    // The company's five fields are copied in, along with the user's name. The hour is cut to its
    // first five characters before the seconds are added, so '14:30' and '14:30:15' both end as
    // 'T14:30:00'.
    const agendamento: AgendamentoVisitasModel = {
      ...this.empresa(),
      id: await this.agendamentoRepository.idLivre(),
      uuid: novoUuid(),
      status: EnumStatusVisita.AGENDADO,
      usuarioId: usuario.id,
      nomeUsuario: usuario.nome,
      dataAgendamento: `${this.dia()}T${this.hora().slice(0, 5)}:00`,
    };
    // Stored before the window closes, so whoever receives the appointment can already find its
    // row.
    await this.agendamentoRepository.insertBatch([agendamento]);
    await this.janela.fecha(agendamento);
  });

  protected readonly touchFechar = toque('sair do agendamento!', async () => {
    // One filled company field is enough to ask. A changed day, hour or user alone closes without
    // a question. The window then closes without a value, which tells the opener that nothing was
    // scheduled.
    const digitou = Object.values(this.empresa()).some(Boolean);
    const texto = 'Sair sem agendar? O que você preencheu nesta tela será perdido.';
    if (digitou && !(await this.messageService.alertaComRetorno('atencao', texto, 'Sair'))) return;
    await this.janela.fecha();
  });

  /** As the list of cities writes it. */
  private nomeDaCidade(cidade: string, uf: string): string {
    // The state must match too, since cities in different states can share a name. Without a match
    // the name stays as it came: 'SAO PAULO' becomes 'São Paulo' if the list has it so under that
    // state.
    const nome = semCaixaNemAcento(cidade);
    return this.municipios().find((m) => m.uf === uf && semCaixaNemAcento(m.municipio) === nome)?.municipio ?? cidade;
  }
}
