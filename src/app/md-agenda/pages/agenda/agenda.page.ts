/*
 * Loads the visits of a period and a seller, narrows and orders them on the device, and offers the
 * actions that each row's state allows. The period, the seller, the search text and the marks are
 * signals; a change of period or seller needs a load, while searching and ordering work on the
 * rows already loaded. Loads go through listaAgendas, which calls busca, and carregandoAgendas
 * first renews the period from the checked chip. Cancelling and deleting first pass through
 * barrada, which can stop them while a visit is in progress, and load the list again afterwards.
 */
import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from 'ionicons';
import { addOutline, checkboxOutline, closeOutline, filterOutline, mapOutline, syncOutline } from 'ionicons/icons';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { VendedorRepository } from '../../../md-brivalo/repositories/vendedor.repository';
import { OutrosApps } from '../../../public/aparelho/outros-apps';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { FichasComponent } from '../../../public/lista/fichas.component';
import { IconeComponent } from '../../../public/lista/icone.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { OpcoesComponent } from '../../../public/lista/opcoes.component';
import { PeriodoComponent } from '../../../public/lista/periodo/periodo.component';
import { Relogio } from '../../../public/relogio';
import { alterna } from '../../../public/util/alterna';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { contemTexto } from '../../../public/util/contem-texto';
import type { Periodo } from '../../../public/util/periodo';
import {
  AgendamentoListagemComponent,
  alturaDoAgendamento,
} from '../../components/agendamento-listagem/agendamento-listagem.component';
import { EsperaConexaoComponent } from '../../components/espera-conexao/espera-conexao.component';
import { VendedoresComponent } from '../../components/vendedores/vendedores.component';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento, porFazerPrimeiro, vendeu } from '../../model/agenda.model';
import { AbreVisita } from '../../util/abre-visita';
import { AgendaUtil } from '../../util/agenda.util';
import { PERIODOS } from '../../util/periodos';
import { AgendaCancelarPage } from './agenda-cancelar.page';
import { OrdemDosAgendamentos } from './ordem-dos-agendamentos';

// Registered once when the module loads, so that ion-icon can find these icons by name.
addIcons({ addOutline, checkboxOutline, closeOutline, filterOutline, mapOutline, syncOutline });

const { CADASTRADO, EXCLUIDO } = EnumStatusAgendamento;
const EM_ANDAMENTO_ANTES = html`<b>Finalize a visita em <text>ANDAMENTO</text> para prosseguir!</b>`;

/** The visits of a period: today's, unless the seller asks for others. */
@Component({
  selector: 'app-agenda',
  templateUrl: './agenda.page.html',
  styleUrl: './agenda.page.css',
  imports: [
    AgendamentoListagemComponent,
    CabecalhoComponent,
    ContaPipe,
    EsperaConexaoComponent,
    FichaComponent,
    FichasComponent,
    IconeComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonSearchbar,
    LinhaComponent,
    ListaComponent,
    OpcoesComponent,
    PeriodoComponent,
    RouterLink,
    VendedoresComponent,
  ],
})
export class AgendaPage implements ViewWillEnter {
  private readonly abreVisita = inject(AbreVisita);
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly outrosApps = inject(OutrosApps);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);
  private readonly relogio = inject(Relogio);
  private readonly vendedorRepository = inject(VendedorRepository);
  protected readonly agendaUtil = inject(AgendaUtil);

  protected readonly vendedorSelecionado = signal<VendedorModel | undefined>(undefined);
  /**
   * Stays undefined until the first load or pick. ionViewWillEnter and the effect in the
   * constructor both read that as a page not yet entered.
   */
  private readonly periodo = signal<Periodo | undefined>(undefined);
  /** None while one of the chips says which days are shown. */
  protected readonly periodoPicado = computed(() =>
    this.agendaUtil.opcoesDeFiltro().some(({ isChecked }) => isChecked) ? undefined : this.periodo(),
  );
  protected readonly textoPesquisa = signal('');
  /**
   * The rows are handed over as a function because listaAgendas is a field initialised further
   * down: reading it here directly would find undefined. It has to be created in an initialiser,
   * since the class itself calls inject.
   */
  protected readonly ordem = new OrdemDosAgendamentos(() => this.listaAgendas.linhas());
  /** The rows marked for a deletion; none while nobody marks any. Other days, or another seller, have other rows. */
  protected readonly marcadas = linkedSignal<string, ReadonlySet<number> | undefined>({
    // The key is a text, so it is compared by content: a reload that builds a new but equal period
    // keeps the marks. Another day or seller id changes the text and sets the marks back to
    // undefined, which also ends the marking.
    source: () => JSON.stringify([this.periodo(), this.vendedorSelecionado()?.id]),
    computation: () => undefined,
  });
  /**
   * Built from the rows that the search leaves visible, without those that vendeu accepts, since
   * marca refuses them too.
   */
  protected readonly marcaveis = computed(() => {
    return this.agendaListagem()
      .filter((agenda) => !vendeu(agenda))
      .map(({ id }) => id);
  });

  /**
   * The length is tested because every gives true for an empty list, which would show "all marked"
   * with nothing to mark.
   */
  protected readonly todasMarcadas = computed(
    () => this.marcaveis().length > 0 && this.marcaveis().every((id) => this.marcadas()?.has(id)),
  );

  /**
   * porFazerPrimeiro is applied once per load. It is the order that shows while the seller has
   * chosen none in ordem.
   */
  protected readonly listaAgendas = new Lista(async () => porFazerPrimeiro(await this.busca()));
  /**
   * Recomputed when the rows, the search text or the chosen order change, without asking the
   * source again. Missing fields count as empty text, and the client's number is searched as text.
   */
  protected readonly agendaListagem = computed(() => {
    const achadas = this.listaAgendas
      .linhas()
      .filter(({ clienteId, cpfCnpj, clienteRazaoSocial, cidade, uf }) =>
        contemTexto(
          this.textoPesquisa(),
          String(clienteId),
          cpfCnpj ?? '',
          clienteRazaoSocial ?? '',
          cidade ?? '',
          uf ?? '',
        ),
      );
    return this.ordem.ordena(achadas);
  });
  protected readonly podeCadastrar = this.cargaInicialUtil.dadosGerais.isCadastraAgenda;
  /** The clients come with the data of the sales. */
  protected readonly faltamClientes = computed(
    () => !this.online && this.listaAgendas.linhas().some(({ clienteRazaoSocial }) => !clienteRazaoSocial),
  );
  /**
   * Rows that were loaded but are hidden by the search get the first message. The second is for a
   * load without rows, and sends the seller to the supervisor when he may not register visits
   * himself.
   */
  protected readonly vazia = computed(() => {
    if (this.listaAgendas.linhas().length) return 'Nenhum agendamento encontrado para a sua pesquisa.';
    const supervisor = this.podeCadastrar ? '' : ' Peça ao seu supervisor que cadastre o agendamento!';
    return `Você ainda não tem agendamentos cadastrados!${supervisor}`;
  });
  /**
   * An arrow function, so that it keeps its this when it is handed on as a value.
   */
  protected readonly altura = (agenda: AgendaDto) => alturaDoAgendamento(agenda, this.flags.exibeNomeFantasiaAgenda);

  /** The online agenda keeps a route of the day. */
  get comRota(): boolean {
    return this.online && this.flags.utilizaRota && !this.cargaInicialUtil.dadosGerais.isDesabilitaGps;
  }

  /**
   * Read from the current source each time and not stored, so the screen follows
   * agendaDaConta.fonte.
   */
  get online(): boolean {
    return this.agendaDaConta.fonte.online;
  }

  constructor() {
    // Left open overnight, "Dia Atual" has to be the new day.
    effect(() => {
      // Reading the clock is what makes the effect run again. The rest is untracked because
      // carregandoAgendas itself sets periodo: if that were a dependency, a load could start the
      // next one. Before the first entry periodo is undefined and the effect loads nothing,
      // leaving that to ionViewWillEnter.
      this.relogio.agora();
      if (untracked(this.periodo)) untracked(() => void this.carregandoAgendas());
    });
  }

  ionViewWillEnter(): void {
    // Coming back to the page ends any marking. The saved filter is asked for just while there is
    // no period, so a period picked before leaving the page is still there on return, and the load
    // then brings in changes made on other pages.
    this.marcadas.set(undefined);
    if (!this.periodo()) this.agendaUtil.verificaUltimoFiltroSalvo();
    void this.carregandoAgendas();
  }

  protected async carregandoAgendas(): Promise<void> {
    // A checked chip is turned into days at every load, from the clock's present time. With "Dia
    // Atual" checked, a load on the 10th asks for the 10th and one after midnight for the 11th.
    // With no chip checked the period stays as picked.
    const escolhido = this.agendaUtil.opcoesDeFiltro().find(({ isChecked }) => isChecked);
    if (escolhido) this.periodo.set(PERIODOS[escolhido.val](this.relogio.agora()));
    await this.listaAgendas.carrega();
  }

  protected async touchPeriodo(val: string): Promise<void> {
    // The chip is chosen before the load, since carregandoAgendas works out the days from the
    // checked one.
    this.agendaUtil.checkIfFiltroSelecionado(val);
    this.agendaUtil.salvarUltimoFiltroAgenda();
    await this.carregandoAgendas();
  }

  protected async touchBuscarPorDataSelecionada(periodo?: Periodo): Promise<void> {
    // The chips are dealt with before the period is set: a chip still checked when
    // carregandoAgendas runs would overwrite the picked days. Without a period the page goes back
    // to the saved filter.
    this.agendaUtil.checkIfFiltroSelecionado();
    if (periodo) this.periodo.set(periodo);
    else this.agendaUtil.verificaUltimoFiltroSalvo();
    await this.carregandoAgendas();
  }

  protected async touchVendedor(vendedor?: VendedorModel): Promise<void> {
    // Set before the load because busca reads the seller from this signal. The period is left
    // alone, so there is no need for carregandoAgendas.
    this.vendedorSelecionado.set(vendedor);
    await this.listaAgendas.carrega();
  }

  protected readonly touchFazerNovaAgenda = toque('abrir um novo agendamento!', async () => {
    if ((await this.agendaUtil.verificaDataUltimaSincronizacaoAgenda()) === 'desatualizada') return;
    const vendedorId = this.vendedorSelecionado()?.id;
    await this.nav.navigateForward('/agenda/nova-agenda', { queryParams: { vendedorId } });
  });

  protected abre(rota: string): Promise<boolean> {
    return this.nav.navigateForward(rota);
  }

  protected acoesDe(agenda: AgendaDto): readonly AcaoDaLinha<AgendaDto>[] {
    // A visit that vendeu accepts gets "Navegar" alone, as it can be neither cancelled nor deleted
    // from here; the others get all three. If podeAbrir allows it, an opening action is put in
    // front: an unsold visit then shows "Iniciar" or "Abrir", "Navegar", "Cancelar visita" and
    // "Excluir".
    const navegar = { texto: 'Navegar', faz: this.touchIniciarNavegacao };
    const acoes: AcaoDaLinha<AgendaDto>[] = vendeu(agenda)
      ? [navegar]
      : [
          navegar,
          { texto: 'Cancelar visita', faz: this.touchCancelarVisita },
          { texto: 'Excluir', perigo: true, faz: this.touchExcluirAgendaSelecionada },
        ];
    if (!podeAbrir(agenda)) return acoes;
    const texto = this.abreVisita.comeca(agenda) ? 'Iniciar' : 'Abrir';
    return [{ texto, antes: true, faz: this.touchAbrirVisita }, ...acoes];
  }

  protected async touchAgenda(agenda: AgendaDto): Promise<void> {
    // An empty Set is truthy, so a tap marks the row as soon as marking is on, even with nothing
    // marked yet. Outside marking, a tap on a visit that podeAbrir refuses does nothing.
    if (this.marcadas()) await this.marca(agenda);
    else if (podeAbrir(agenda)) await this.touchAbrirVisita(agenda);
  }

  private readonly touchAbrirVisita = toque('abrir a visita!', (agenda: AgendaDto) =>
    this.abreVisita.abrirVisita(agenda),
  );

  private readonly touchIniciarNavegacao = toque('abrir a navegação!', (agenda: AgendaDto) =>
    this.outrosApps.iniciarNavegacao(agenda),
  );

  private readonly touchCancelarVisita = toque('cancelar a visita!', async (agenda: AgendaDto) => {
    if (await this.barrada(this.flags.permiteCancelarComAgendaEmAndamento)) return;
    // The window's result is not looked at: the list is loaded again whether or not the visit was
    // cancelled.
    await this.janelaService.abreJanela(AgendaCancelarPage, { agendaDto: agenda });
    await this.carregandoAgendas();
  });

  private readonly touchExcluirAgendaSelecionada = toque('excluir o agendamento!', (agenda: AgendaDto) =>
    this.excluirSeConfirmado([agenda]),
  );

  protected readonly touchExcluirAgendamentos = toque('excluir os agendamentos!', () =>
    this.excluirSeConfirmado(this.listaAgendas.linhas().filter(({ id }) => this.marcadas()?.has(id))),
  );

  private async excluirSeConfirmado(agendas: readonly AgendaDto[]): Promise<void> {
    // The rows to delete are passed on to barrada, because the search may be hiding some of them
    // from the list it checks. When it returns true it has already told the seller why.
    if (!agendas.length || (await this.barrada(this.flags.permiteExcluirAgendaEmAndamento, agendas))) return;
    const texto =
      agendas.length > 1
        ? html`<text>Deseja excluir ${agendas.length} agendamentos?</text> <br /><br />
            Eles ainda ficarão no relatório.`
        : html`<text>Deseja excluir esse agendamento?</text> <br /><br />
            Cliente:<b> ${agendas[0].clienteRazaoSocial}</b> <br /><br />
            Ele ainda ficará no relatório.`;
    if (await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir')) await this.excluir(agendas);
  }

  protected touchMarcar(): void {
    // Turns marking on with an empty Set and off with undefined; the difference between the two is
    // what touchAgenda tests.
    this.marcadas.update((marcadas) => (marcadas ? undefined : new Set()));
  }

  protected touchSelecionaAgendamentos(): void {
    // Adds the visible rows to the marks, or takes them away if all are marked, and leaves hidden
    // marks alone. With 1, 2 and 3 visible and 1 and 9 marked, the first tap gives 1, 9, 2, 3 and
    // the second leaves 9. Both values are read before the update, so they describe the state at
    // the tap.
    const visiveis = this.marcaveis();
    const desmarca = this.todasMarcadas();
    this.marcadas.update((marcadas = new Set()) =>
      desmarca ? new Set([...marcadas].filter((id) => !visiveis.includes(id))) : new Set([...marcadas, ...visiveis]),
    );
  }

  private async marca(agenda: AgendaDto): Promise<void> {
    if (vendeu(agenda)) return this.messageService.usaToast('Uma visita com pedido não pode ser excluída!');
    this.marcadas.update((marcadas) => alterna(marcadas, agenda.id));
  }

  private async barrada(permitido: boolean, agendas: readonly AgendaDto[] = []): Promise<boolean> {
    // Returns true when the action must stop. The flag is tested first, so an account that has the
    // permission is not checked further. Otherwise a visit in progress among the visible rows or
    // the given ones is enough to stop it.
    if (permitido || !this.agendaUtil.existeAgendaEmAndamento([...this.agendaListagem(), ...agendas])) return false;
    await this.messageService.alertaComOk('atencao', EM_ANDAMENTO_ANTES);
    return true;
  }

  private async excluir(agendas: readonly AgendaDto[]): Promise<void> {
    // Deleting is a change of status and not a removal, which is why the question says that the
    // visit stays in the report.
    const excluida = { emStatusAgendamento: EXCLUIDO, status: 0, obsCancelamento: 'Agendamento excluído no app' };
    try {
      // One after the other: the first failure leaves the remaining visits unchanged and skips the
      // clearing of the marks. The reload in finally still runs, so the list shows what was really
      // changed before the error goes on to the caller.
      for (const agenda of agendas) await this.agendaDaConta.fonte.muda(agenda, excluida);
      this.marcadas.set(undefined);
    } finally {
      await this.carregandoAgendas();
    }
  }

  private async comVendedor(agendas: readonly AgendaDto[]): Promise<AgendaDto[]> {
    // The names are an extra: if they cannot be read, the visits are still shown, with
    // vendedorNome undefined. The same happens to a visit whose usuario_id has no seller in the
    // list.
    const vendedores = await this.vendedorRepository.findAllOrderByNome().catch(() => []);
    const nomes = new Map(vendedores.map(({ usuarioId, nome }) => [usuarioId, nome]));
    return agendas.map((agenda) => ({ ...agenda, vendedorNome: nomes.get(agenda.usuario_id) }));
  }

  /** Before the first synchronisation the device has no agenda. */
  private async busca(): Promise<AgendaDto[]> {
    // A load may come before any period is set, for instance when a seller is chosen first; it
    // then takes today.
    const dias = this.periodo() ?? PERIODOS['Dia Atual'](this.relogio.agora());
    const usuario = this.agendaUtil.usuarioDe(this.vendedorSelecionado());
    try {
      const agendas = await this.agendaDaConta.fonte.doPeriodo(dias, usuario);
      // The sellers' names are looked up when the search was not for one usuario, as the rows may
      // then belong to several.
      return usuario ? agendas : await this.comVendedor(agendas);
    } catch (erro) {
      if (!this.online) {
        const texto = html`A agenda ainda não está neste aparelho. <br /><br /><b>Sincronize a agenda primeiro!</b>`;
        // Not awaited, so that the error below reaches the list at once and does not wait for the
        // seller to close the alert.
        void this.messageService.alertaComOk('atencao', texto, '/sincronizacao');
      }
      // Thrown again so that listaAgendas learns that the load failed and does not take it for an
      // empty period.
      throw erro;
    }
  }
}

/** Nothing begins at a client who is not on the device, but what has begun there can be ended. */
function podeAbrir({ emStatusAgendamento, clienteRazaoSocial }: AgendaDto): boolean {
  // A visit in CADASTRADO needs the client's name, which is missing while the client is not on the
  // device. In any other status it opens even without the name.
  return emStatusAgendamento !== CADASTRADO || !!clienteRazaoSocial;
}
