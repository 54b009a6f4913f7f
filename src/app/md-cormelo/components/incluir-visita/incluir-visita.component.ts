/*
 * Leads through one visit in numbered steps, in one of three modes: filling in, analysing or
 * reading. Opening loads the stored row into the visita signal, picks the first step to show and,
 * for a visit without a position, starts looking for one. Changes go into that signal first; a
 * technician's are then written to the device through a queue, while a supervisor's product
 * decisions go to a draft until the analysis is sent. Moving forward is held at the first step
 * with missing fields.
 */
import { Component, computed, DestroyRef, ElementRef, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { Rede } from '../../../public/aparelho/rede';
import { type Campo, falhasDe } from '../../../public/formulario/campos/campo';
import { CamposComponent, mostraPrimeiraFalha } from '../../../public/formulario/campos/campos.component';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { RascunhoDeFormulario } from '../../../md-brivalo/pages/cadastro/rascunho-de-formulario';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { EsqueletoComponent } from '../../../public/lista/esqueleto.component';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { MapaComponent } from '../../../public/mapa/mapa.component';
import { Relogio } from '../../../public/relogio';
import { Fila } from '../../../public/util/fila';
import { EnumStatusVisita, foiAnalisada } from '../../enum/status-visita.enum';
import type { AgendamentoVisitasModel, ProdutoDaVisita } from '../../model/visitas.model';
import { VisitasRepository } from '../../repositories/visitas.repository';
import { CormeloService } from '../../service/cormelo.service';
import { VisitaMudou } from '../../service/visita-mudou';
import { estadoDaVisita } from '../../util/estados-da-visita';
import { FormatDateTimePipe } from '../../util/formatos.pipe';
import { VisitasUtil } from '../../util/visitas.util';
import { BuscaContatos, contatoDe, type ContatoConhecido } from './busca-contatos';
import { PassoArquivosComponent } from './passo-arquivos.component';
import { PassoProdutosComponent } from './passo-produtos.component';
import { PosicaoInicial } from './posicao-inicial';
import { faltaNaAnalise, resultadoDaAnalise } from './validation-analise';
import { abreVisita, CLIENTE, CONTATO, getVisitaModel, type VisitaAberta } from './visita-aberta';

const SEM_POSICAO =
  'Não foi encontrada uma posição geográfica. Vamos continuar tentando! Isso pode levar alguns segundos...';

const NINGUEM = {
  nomeContatoUm: '',
  telefoneContatoUm: '',
  emailContatoUm: '',
  cargoContatoUm: '',
  departamentoContatoUm: '',
};

const PASSOS = ['Visita', 'Contato', 'Cliente', 'Produtos', 'Arquivos', 'Conclusão'];
/**
 * Steps count from 1, so a step's title is at its number minus one: step 4 is PASSOS[3],
 * 'Produtos'. Inserting a step means changing these numbers too.
 */
const [DO_CONTATO, DO_CLIENTE, DOS_PRODUTOS, CONCLUSAO] = [2, 3, 4, 6];

/**
 * One visit, step by step: run by its technician, analysed by a supervisor, later only read. Closes with true once the
 * visit or its analysis is finished.
 */
@Component({
  selector: 'app-incluir-visita',
  templateUrl: './incluir-visita.component.html',
  styleUrl: './incluir-visita.component.css',
  imports: [
    CabecalhoComponent,
    CamposComponent,
    EscolhaComponent,
    EsqueletoComponent,
    EstadoComponent,
    FormatDateTimePipe,
    IonButton,
    IonContent,
    IonFooter,
    MapaComponent,
    PassoArquivosComponent,
    PassoProdutosComponent,
  ],
})
export class IncluirVisitaComponent implements OnInit {
  private readonly buscaContatos = inject(BuscaContatos);
  private readonly cormeloService = inject(CormeloService);
  private readonly rede = inject(Rede);
  private readonly messageService = inject(MessageService);
  private readonly posicaoInicial = inject(PosicaoInicial);
  private readonly relogio = inject(Relogio);
  private readonly visitasRepository = inject(VisitasRepository);
  private readonly visitasUtil = inject(VisitasUtil);
  private readonly tela = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Aborted when the screen is destroyed, so that the search for a position does not outlive it.
   */
  private readonly fim = new AbortController();
  readonly janela = inject<Janela<boolean>>(Janela);

  readonly agendamento = input.required<AgendamentoVisitasModel>();
  readonly analysis = input(false);

  protected readonly visita = signal<VisitaAberta | undefined>(undefined);
  protected readonly step = signal(1);
  protected readonly messagePosition = signal('Buscando a sua posição...');
  protected readonly contatos = signal<readonly ContatoConhecido[]>([]);
  /** Whom nobody has met before, as far as typed: he comes back after a wrong tap. */
  private outraPessoa: ContatoConhecido = NINGUEM;
  /** Steps that were left unfinished show what they lack. */
  protected readonly mostraFalhas = signal(false);
  private readonly fila = new Fila();
  /** What is typed while one writing is under way goes with the next. */
  private vaiGuardar = false;
  private readonly rascunho = new RascunhoDeFormulario<Pick<VisitaAberta, 'produtos'>>();
  /**
   * Set by an edit or a recovered draft; closing an analysis then asks first.
   */
  private mudou = false;

  /**
   * Looks at the appointment's status, not at the visit's. The visit can therefore move on to
   * INICIADO or ENVIAR on this screen without locking its own writes.
   */
  protected readonly podeIncluir = computed(() => {
    const agendamento = this.agendamento();
    return !this.analysis() && agendamento.status <= EnumStatusVisita.INICIADO && this.visitasUtil.faz(agendamento);
  });
  protected readonly titulo = computed(() =>
    this.analysis() ? 'Analisar Visita' : this.podeIncluir() ? 'Incluir Visita' : 'Dados da Visita',
  );
  protected readonly estado = computed(() => estadoDaVisita(this.visita()?.status ?? this.agendamento().status));
  /**
   * Only whoever fills in the visit needs a position. The text '0' is truthy and counts as one
   * here, while marcadores turns it into the number 0 and draws no marker.
   */
  protected readonly startPositionExists = computed(() => !this.podeIncluir() || Boolean(this.visita()?.latitude));
  /** What is only read has nothing to conclude. */
  protected readonly passos = computed(() =>
    this.podeIncluir() || this.analysis() ? PASSOS : PASSOS.slice(0, CONCLUSAO - 1),
  );
  protected readonly marcadores = computed(() => {
    const { latitude, longitude } = this.visita() ?? {};
    // A user without GPS begins at 0 and 0.
    return Number(latitude)
      ? [{ latitude: Number(latitude), longitude: Number(longitude), titulo: 'Local da visita', aberto: true }]
      : [];
  });
  protected readonly camposDoContato = computed(() => this.campos(CONTATO));
  protected readonly camposDoCliente = computed(() => this.campos(CLIENTE));
  protected readonly opcoesDeContato = computed(() => [
    ...this.contatos().map(({ nomeContatoUm: nome }) => ({ valor: nome, texto: nome })),
    { valor: '', texto: 'Outra pessoa' },
  ]);
  /**
   * Analysis comes first: podeIncluir is false during it, so the three modes exclude each other.
   */
  protected readonly modo = computed(() => (this.analysis() ? 'analisa' : this.podeIncluir() ? 'inclui' : 'le'));
  protected readonly analisada = computed(() => foiAnalisada(this.visita()?.status));
  protected readonly resultado = computed(() => estadoDaVisita(resultadoDaAnalise(this.visita()?.produtos ?? [])));

  constructor() {
    inject(DestroyRef).onDestroy(() => this.fim.abort());
  }

  async ngOnInit(): Promise<void> {
    await this.abre();
  }

  /**
   * The position can be judged only once the visit is loaded. The search is not awaited, so the
   * screen is usable while it runs.
   */
  private readonly abre = toque('abrir a visita!', async () => {
    await this.loadVisita();
    if (!this.startPositionExists()) void this.checkStartPosition();
  });

  private async loadVisita(): Promise<void> {
    const agendamento = this.agendamento();
    const linha = await this.visitasRepository.findOneBy({ codigoAgendamento: agendamento.id });
    if (this.podeIncluir()) this.contatos.set(await this.buscaContatos.busca(agendamento));
    const guardada = abreVisita(agendamento, linha, await this.visitasRepository.idLivre());
    const visita = this.analysis() ? await this.comRascunho(guardada) : guardada;
    this.visita.set(visita);
    // An analysis opens at the products. A visit with a stored row resumes at its first unfinished
    // step; a new one, or one that is only read, stays at step 1.
    if (this.analysis()) this.step.set(DOS_PRODUTOS);
    else if (this.podeIncluir() && linha) this.step.set(this.primeiroPassoAberto(visita));
  }

  /** An analysis that was typed before the app ended. */
  private async comRascunho(visita: VisitaAberta): Promise<VisitaAberta> {
    const { produtos = [] } = await this.rascunho.abre(`ANALISE_DA_VISITA_${this.agendamento().uuid}`);
    this.mudou = produtos.length > 0;
    // The stored visit decides which products exist, the draft only what was typed on them. With
    // products 1 and 2 stored and only 1 in the draft, the result is the draft's 1 and the stored
    // 2.
    return { ...visita, produtos: visita.produtos.map((p) => produtos.find(({ id }) => id === p.id) ?? p) };
  }

  /** The visit begins with its position: from then on it is under way. */
  private async checkStartPosition(): Promise<void> {
    // The Swedish locale writes local time as 2026-12-01 09:30:00; with the T it becomes an ISO
    // date and time without a zone.
    const dataVisita = this.relogio.agora().toLocaleString('sv').replace(' ', 'T');
    const semPosicao = () => this.messagePosition.set(SEM_POSICAO);
    const posicao = await this.posicaoInicial.procura(this.fim.signal, semPosicao);
    // grava merges the position before it checks for one, so this call passes the check that held
    // back earlier writes. Without a position nothing is stored and the visit does not begin.
    if (posicao) await this.grava({ ...posicao, dataVisita, status: EnumStatusVisita.INICIADO });
  }

  /** Every letter is kept: the app may end before the next tap. */
  protected muda(dados: Partial<VisitaAberta>): void {
    this.mudou = true;
    this.visita.update((visita) => visita && { ...visita, ...dados });
    // Letters share a waiting write: if B, BI and BIA come before its turn, one write stores BIA.
    // A failed write is only logged, and the next letter starts another.
    if (this.vaiGuardar) return;
    this.vaiGuardar = true;
    void this.grava().catch((erro: unknown) => console.warn('A visita não foi guardada', erro));
  }

  /** On the device, at once. */
  protected readonly grava = async (dados?: Partial<VisitaAberta>): Promise<void> => {
    if (dados) this.visita.update((visita) => visita && { ...visita, ...dados });
    await this.fila.naVez(async () => {
      // Cleared before the visit is read. A letter typed during the write below then starts a new
      // one; cleared afterwards, that letter would wait for the next change.
      this.vaiGuardar = false;
      const visita = this.visita();
      // In an analysis or while reading this stores nothing, so the step and close handlers can
      // call grava in any mode.
      if (!visita || !this.podeIncluir() || !this.startPositionExists()) return;
      await this.visitasRepository.guarda(getVisitaModel(visita), this.agendamento().uuid);
    });
  };

  protected touchContato(nome: string): void {
    const conhecido = (qual?: string | null) => this.contatos().find(({ nomeContatoUm }) => nomeContatoUm === qual);
    const visita = this.visita();
    // Keeps the typed person only while the name is not a known one. With BIA typed, choosing
    // CECÍLIA puts BIA aside and the empty choice brings her back; moving from one known contact
    // to another leaves her as she was.
    if (visita && !conhecido(visita.nomeContatoUm)) this.outraPessoa = contatoDe(visita);
    this.muda(conhecido(nome) ?? this.outraPessoa);
  }

  protected readonly nextStep = toque('guardar a visita!', () => this.vaiPara(this.step() + 1));
  protected readonly touchPasso = toque('guardar a visita!', (passo: number) => this.vaiPara(passo));

  /** Back at any time; forward past finished steps only. */
  private async vaiPara(passo: number): Promise<void> {
    await this.grava();
    const visita = this.visita();
    // With a contact field missing the limit is 2: asking for step 3 ends at 2 and shows the
    // failures, while asking for step 1 goes through.
    const limite = this.podeIncluir() && visita ? this.primeiroPassoAberto(visita) : CONCLUSAO;
    const destino = passo > limite ? limite : passo;
    this.mostraFalhas.set(destino < passo);
    this.step.set(destino);
    // "Próximo" stays the same button: the second of two quick taps would skip a step.
    this.tela.querySelector('ion-footer')?.animate({ pointerEvents: ['none', 'none'] }, 400);
    if (destino < passo) mostraPrimeiraFalha(this.tela);
    else await this.tela.querySelector('ion-content')?.scrollToTop();
  }

  private primeiroPassoAberto(visita: VisitaAberta): number {
    // Contact is checked before client, as in the order of the steps. Products and files are not
    // checked here, so with both forms complete the way is open up to the conclusion.
    if (Object.keys(falhasDe(CONTATO, visita)).length) return DO_CONTATO;
    return Object.keys(falhasDe(CLIENTE, visita)).length ? DO_CLIENTE : CONCLUSAO;
  }

  protected mudaProdutos(produtos: readonly ProdutoDaVisita[]): void {
    this.muda({ produtos });
    // grava skips an analysis, so the draft is what keeps these decisions if the app ends.
    if (this.analysis()) void this.rascunho.guarda({ produtos });
  }

  /** It leaves the device as soon as there is a connection; the next visit need not wait for that. */
  protected readonly touchFinalizar = toque('finalizar a visita!', async () => {
    // The new status is stored before the window closes; if storing fails, the window stays open
    // and no success is announced.
    await this.grava({ status: EnumStatusVisita.ENVIAR });
    await this.janela.fecha(true);
    const quando = this.rede.conectada() ? '' : ' Ela será enviada quando houver conexão.';
    await this.messageService.usaToast(`Visita finalizada!${quando}`);
  });

  protected readonly touchConcluirAnalise = toque('concluir a análise!', async () => {
    const visita = this.visita();
    if (!visita || !(await this.validationAnalise())) return;
    const status = resultadoDaAnalise(visita.produtos);
    // A product that is not approved is sent with an empty code, even if one was typed before. The
    // visit on screen keeps it.
    const produtos = visita.produtos.map((p) => (p.aprovado ? p : { ...p, codigoProduto: '' }));
    try {
      await this.cormeloService.mudaEstado(this.agendamento(), getVisitaModel({ ...visita, produtos }), status);
    } catch (erro) {
      // When the visit has changed meanwhile, the user is told, and the draft is then dropped and
      // the window closed as after a success. Other errors are rethrown, which keeps both draft
      // and window.
      if (!(erro instanceof VisitaMudou)) throw erro;
      await this.messageService.alertaComOk('atencao', erro.message);
    }
    await this.rascunho.apaga();
    await this.janela.fecha(true);
  });

  protected async validationAnalise(): Promise<boolean> {
    // faltaNaAnalise gives the text of what is missing, or something falsy when the analysis is
    // complete.
    const falta = faltaNaAnalise(this.visita()?.produtos ?? []);
    if (!falta) return true;
    this.step.set(DOS_PRODUTOS);
    await this.messageService.alertaComOkGif('atencao', falta);
    return false;
  }

  protected readonly touchFechar = toque('guardar a visita!', async () => {
    // Only an analysis with changes asks before closing; a technician's input is written instead.
    // Closing without a value tells the opener that nothing was finished.
    if (this.analysis() && this.mudou && !(await this.rascunho.podeSair())) return;
    await this.grava();
    await this.janela.fecha();
  });

  private campos(campos: readonly Campo<VisitaAberta>[]): readonly Campo<VisitaAberta>[] {
    if (this.podeIncluir()) return campos;
    // Rebuilt from name, label and width alone, so whatever else a field defines for editing is
    // left out once it is locked.
    return campos.map(({ nome, rotulo, meia }) => ({ nome, rotulo, meia, bloqueado: true }));
  }
}
