/*
 * Collects clients, a period, a seller and an objective, and creates one visit per client and day.
 * The address supplies the first list of clients and an optional seller; both live in signals that
 * the form then changes, and the days and the total are computed from them. Each date change goes
 * through verificaDataSelecionada, which keeps the period from starting in the past or ending
 * before it starts. touchAgendar checks the first day again, saves, reports the visits that
 * already existed and returns to the agenda, while podeSair guards a list changed on this screen.
 */
import { Component, computed, effect, inject, input, linkedSignal, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from 'ionicons';
import { peopleOutline, trashOutline } from 'ionicons/icons';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { EscolheClientes } from '../../../md-brivalo/pages/cliente/escolhe-clientes';
import { VendedorRepository } from '../../../md-brivalo/repositories/vendedor.repository';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import type { Opcao } from '../../../public/lista/secoes.component';
import { Relogio } from '../../../public/relogio';
import { DateUtil } from '../../../public/util/date.util';
import { dataDoBanco } from '../../../public/util/dia';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { VendedoresComponent } from '../../components/vendedores/vendedores.component';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { ObjetivoVisitaRepository } from '../../repositories/repositorios-da-agenda';
import { diasDoPeriodo } from './dias-do-periodo';

addIcons({ peopleOutline, trashOutline });

/**
 * Travels as JSON in the address. Only the id is saved with a visit; razaoSocial names the client
 * in messages.
 */
export interface ClienteParaAgendar {
  id: number;
  razaoSocial: string;
  fantasia: string;
}

/** Schedules visits: one for each client and day of the period. */
@Component({
  selector: 'app-nova-agenda',
  templateUrl: './nova-agenda.page.html',
  styleUrl: './nova-agenda.page.css',
  imports: [
    CabecalhoComponent,
    EsperaConexaoComponent,
    EscolhaComponent,
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonInput,
    VendedoresComponent,
  ],
})
export class NovaAgendaPage implements ViewWillEnter {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly objetivoVisitaRepository = inject(ObjetivoVisitaRepository);
  private readonly vendedorRepository = inject(VendedorRepository);

  /** From the address: the seller whose visits the agenda shows, none for the one at work. */
  readonly vendedorId = input(0, { transform: (id?: string) => Number(id ?? 0) });
  /** From the address: the clients as JSON. */
  readonly listaClienteAgendamento = input<string>();

  private readonly relogio = inject(Relogio);
  /**
   * A stored day, not a live one: it is read again at each date check, because the form may stay
   * open past midnight.
   */
  protected readonly hoje = signal(dataDoBanco(this.relogio.agora()));
  private readonly doEndereco = computed(
    () => JSON.parse(this.listaClienteAgendamento() ?? '[]') as readonly ClienteParaAgendar[],
  );
  /**
   * Starts as the very array of doEndereco and can be replaced here; a new address resets it.
   * podeSair relies on that shared identity.
   */
  protected readonly clientes = linkedSignal(() => this.doEndereco());
  /**
   * Once true, leaving asks nothing, even if every requested visit existed already.
   */
  private agendou = false;
  protected readonly dataInicial = signal(this.hoje());
  protected readonly dataFinal = signal(this.hoje());
  protected readonly vendedorSelecionado = signal<VendedorModel | undefined>(undefined);
  protected readonly objetivos = signal<readonly Opcao<number>[]>([]);
  protected readonly objetivoId = signal<number | undefined>(undefined);
  /**
   * Both ends are included: 2026-03-10 to 2026-03-12 gives three days. An end before the start
   * gives an empty list.
   */
  protected readonly dias = computed(() => diasDoPeriodo(this.dataInicial(), this.dataFinal()));
  /**
   * Three clients over two days make 6 visits.
   */
  protected readonly total = computed(() => this.clientes().length * this.dias().length);

  constructor() {
    effect(() => {
      const id = this.vendedorId();
      // Zero means that the address names no seller. untracked keeps signals read during the
      // lookup from becoming triggers of this effect.
      if (id) untracked(() => void this.escolheVendedor(id));
    });
  }

  /**
   * Ionic calls this on each entry, not just the first. A failed read is only logged, since a
   * visit can be saved without an objective.
   */
  ionViewWillEnter(): void {
    void this.carregaObjetivos().catch((erro: unknown) => console.warn('Os objetivos não foram lidos', erro));
  }

  /** Clients that were chosen here are gone with the screen. */
  async podeSair(): Promise<boolean> {
    // Compares identity, not content: adding or removing a client creates a new array, so the
    // question comes up even if the same clients are in it again. An empty list has nothing to
    // lose.
    if (this.agendou || !this.clientes().length || this.clientes() === this.doEndereco()) return true;
    const texto = 'Sair sem agendar? Os clientes escolhidos nesta tela serão perdidos.';
    return this.messageService.alertaComRetorno('atencao', texto, 'Sair');
  }

  /** A refused day stands in its field until it was told why. */
  protected async verificaDataSelecionada(data: string, tipoData: 'dataInicial' | 'dataFinal'): Promise<void> {
    // The signal takes the refused value first. If it still held today's date, setting today again
    // would change nothing and the field would keep the typed text.
    this[tipoData].set(data);
    this.hoje.set(dataDoBanco(this.relogio.agora()));
    // A cleared field counts as refused too.
    if (!data || this.dateUtil.comparacaoDataAnterior(data)) {
      await this.messageService.errorLoading('A data não pode ser anterior a hoje.');
      this[tipoData].set(this.hoje());
    }
    // Dates in yyyy-mm-dd order correctly as text. This also runs after a refusal: if the first
    // day moves up to 11 March and the last is still 10 March, the last follows without a second
    // notice.
    if (this.dataFinal() >= this.dataInicial()) return;
    if (tipoData === 'dataFinal') {
      await this.messageService.errorLoading('A data final não pode ser anterior à inicial.');
    }
    this.dataFinal.set(this.dataInicial());
  }

  private async escolheVendedor(id: number): Promise<void> {
    // A failed lookup is logged and yields undefined, which leaves the current selection as it
    // was.
    const vendedor = await this.vendedorRepository.findOne(id).catch((erro: unknown) => console.warn(erro));
    if (vendedor) this.vendedorSelecionado.set(vendedor);
  }

  /** Another seller has other clients. */
  protected touchVendedor(vendedor?: VendedorModel): void {
    this.vendedorSelecionado.set(vendedor);
    this.clientes.set([]);
  }

  protected readonly touchAdicionarClientes = toque('escolher os clientes!', async () => {
    // Without a selected seller the id is undefined.
    const escolhidos = await this.escolheClientes.paraAgendar(this.vendedorSelecionado()?.id);
    // Reads the list after the selection is done and drops clients whose id is already in it,
    // since a duplicate would ask for the same visit twice.
    this.clientes.update((antes) => [
      ...antes,
      ...escolhidos.filter(({ id }) => !antes.some((cliente) => cliente.id === id)),
    ]);
  });

  protected readonly touchExcluirClienteDaLista = toque('excluir o cliente!', async (cliente: ClienteParaAgendar) => {
    const texto = html`<b>Excluir da lista de agendamento?</b> <br /><br />
      Cliente: ${cliente.razaoSocial}`;
    if (!(await this.messageService.alertaComRetorno('atencao', texto, 'Excluir'))) return;
    // Removes this very object; the filter builds a new array, which podeSair notices.
    this.clientes.update((clientes) => clientes.filter((outro) => outro !== cliente));
  });

  protected readonly touchAgendar = toque('salvar o agendamento!', async () => {
    // Left open overnight, the form still shows yesterday.
    const inicio = this.dataInicial();
    // Corrects the dates, tells the user and stops. Nothing is saved until the button is tapped
    // again with the new period in view.
    if (this.dateUtil.comparacaoDataAnterior(inicio)) return this.verificaDataSelecionada(inicio, 'dataInicial');
    // The visit belongs to a user, not to a seller id; with nobody selected it goes to the seller
    // chosen for the account.
    const { usuarioId: usuario_id } = this.vendedorSelecionado() ?? this.cargaInicialUtil.dadosGerais.vendedorEscolhido;
    const objetivoVisita_id = this.objetivoId() ?? 0;
    const clientes = this.clientes();
    // Two clients from 10 to 12 March give 6 entries, ordered by day and then by client.
    const novas = this.dias().flatMap((dataAgenda) =>
      clientes.map(({ id: cliente_id }) => ({ cliente_id, dataAgenda, usuario_id, objetivoVisita_id })),
    );
    // The result holds the entries that were not created because an open visit existed.
    const repetidas = await this.loaderService.durante(() => this.agendaDaConta.fonte.cria(novas));
    // Comes after the save, so a failure leaves the list guarded, and before the messages and the
    // navigation.
    this.agendou = true;
    if (repetidas.length) {
      // Groups the repeated entries by client with their dates; clients without any return an
      // empty array and vanish from the list.
      const lista = clientes.flatMap(({ id, razaoSocial }) => {
        const dias = repetidas.filter(({ cliente_id }) => cliente_id === id).map(({ dataAgenda }) => dataAgenda);
        if (!dias.length) return [];
        return html`<br /><b>${razaoSocial}</b><br />${dias.map((dia) => this.dateUtil.padronizeDate(dia)).join(', ')}`;
      });
      // With 6 requested and 2 repeated, 4 were created and the sentence appears. With 6 repeated
      // it is left out, and so is the success notice below.
      const outras = repetidas.length < novas.length ? html`<br /><br />Os outros dias foram agendados.` : '';
      // The server keeps one a day for each client.
      const canceladas = this.agendaDaConta.fonte.online
        ? html`<br /><br />Se a visita foi cancelada, abra-a na agenda para continuar.`
        : '';
      const texto = html`Já existe agendamento em aberto neste período para:<br />${lista}${outras}${canceladas}`;
      await this.messageService.alertaComOk('atencao', texto);
    }
    if (repetidas.length < novas.length) await this.messageService.sucssesLoading('Agendamento realizado!');
    await this.nav.navigateBack('/agenda');
  });

  private async carregaObjetivos(): Promise<void> {
    // Without the table the list stays empty and the visit is saved with objective 0.
    if (!(await this.objetivoVisitaRepository.tableExists())) return;
    const objetivos = await this.objetivoVisitaRepository.findAll();
    this.objetivos.set(objetivos.map(({ id, descricao }) => ({ valor: id, texto: descricao })));
    // Keeps an earlier choice when the screen is entered again; otherwise takes the first
    // objective, or undefined if there are none.
    this.objetivoId.update((escolhido) => escolhido ?? objetivos.at(0)?.id);
  }
}
