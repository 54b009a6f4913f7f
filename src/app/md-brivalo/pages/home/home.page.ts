/*
 * Drives the home screen: it greets the user, finds out whether this device holds synchronized
 * data and has the cards read it. Entering the screen, or coming back to the app while it is in
 * view, raises entradas; an effect on that counter, the user and the day then calls carregar. That
 * method checks the databases, sets estado, loads the news and the orders not yet sent, raises
 * leituras and at last has Paineis read the figures. Results that belong to a user who has changed
 * meanwhile are dropped after the check of the databases.
 */
import { TitleCasePipe } from '@angular/common';
import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { CockPitSupervisorComponent } from '../../components/cockpit-supervisor/cock-pit-supervisor.component';
import { addIcons } from 'ionicons';
import { addOutline, calendarOutline, peopleOutline } from 'ionicons/icons';
import { LembreteDaAgendaComponent } from '../../../md-agenda/components/lembrete/lembrete-da-agenda.component';
import { SincronizacaoDiaria } from '../../sync/sincronizacao-diaria';
import { NoticialUtil } from '../../util/noticial.util';
import { aoVoltarAoApp } from '../../../public/aparelho/ao-voltar-ao-app';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { toque } from '../../../public/lib/zumel/toque';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../../public/relogio';
import { DatabaseUtil } from '../../../public/suporte/database.util';
import { DateUtil } from '../../../public/util/date.util';
import { AtualizaAppUtil } from '../../../public/conta/atualiza-app.util';
import { soAgenda } from '../../../public/conta/edicao';
import { LoginUtil } from '../../../public/conta/login.util';
import { TrabalhoDeixadoComponent } from '../../../public/conta/trabalho-deixado.component';
import { SemDadosComponent } from '../../components/sem-dados/sem-dados.component';
import { DadosDeOutroMesComponent } from '../../components/indicadores/dados-de-outro-mes.component';
import { PedidosNoAparelho } from '../../envio/pedidos-no-aparelho';
import { CadastrosGuardadosComponent } from '../cadastro/guardados/cadastros-guardados.component';
import { NovoPedido } from '../cliente/novo-pedido';
import { NoticiasComponent } from './noticias/noticias.component';
import { Paineis } from './paineis/paineis';
import { PaineisComponent } from './paineis/paineis.component';
import { PedidosPorEnviarComponent } from './pedidos-por-enviar/pedidos-por-enviar.component';
import { TrabalhoGuardadoComponent } from './trabalho-guardado/trabalho-guardado.component';

// Registers the icons by name, which is how ion-icon finds them; one missing here would stay
// blank.
addIcons({ addOutline, calendarOutline, peopleOutline });

/** Registrations on this screen; the others stand in the list of them. */
const MOSTRADOS = 3;

/** Where the seller's day begins. */
@Component({
  selector: 'app-home',
  templateUrl: './home.page.html',
  styleUrl: './home.page.css',
  imports: [
    CabecalhoComponent,
    CadastrosGuardadosComponent,
    CockPitSupervisorComponent,
    DadosDeOutroMesComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    LembreteDaAgendaComponent,
    NoticiasComponent,
    PaineisComponent,
    PedidosPorEnviarComponent,
    RouterLink,
    SemDadosComponent,
    TitleCasePipe,
    TrabalhoDeixadoComponent,
    TrabalhoGuardadoComponent,
  ],
})
export class HomePage implements ViewWillEnter, ViewWillLeave {
  private readonly loginUtil = inject(LoginUtil);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly sincronizacaoDiaria = inject(SincronizacaoDiaria);
  private readonly nav = inject(NavController);
  private readonly dateUtil = inject(DateUtil);
  private readonly relogio = inject(Relogio);
  private readonly noticialUtil = inject(NoticialUtil);
  protected readonly atualizaAppUtil = inject(AtualizaAppUtil);
  private readonly novoPedido = inject(NovoPedido);
  private readonly pedidosNoAparelho = inject(PedidosNoAparelho);
  private readonly paineis = inject(Paineis);

  /**
   * Templates reach only members of the class, hence this copy of the constant.
   */
  protected readonly mostrados = MOSTRADOS;

  private readonly usuario = this.loginUtil.usuarioLogado;
  /**
   * Trimmed before the split, because a leading blank would make the first part empty: " Ana
   * Maria" gives "Ana".
   */
  protected readonly primeiroNome = computed(() => this.usuario()?.dadosGerais.usuarioNome.trim().split(/\s+/)[0]);
  /** Whoever only keeps an agenda sees nothing of orders and sales. */
  protected readonly comVendas = computed(() => {
    const usuario = this.usuario();
    // Also false while nobody is logged in, so the sales part stays away until the user is known.
    return !!usuario && !soAgenda(usuario.dadosGerais);
  });
  /** Whom the user works as, when he has the choice. */
  protected readonly vendedor = computed(() => {
    // The default covers both a missing user and a missing list. One seller in the list gives
    // undefined, as there is nothing to choose; from two on it is vendedorEscolhido.
    const { usuarioVendedores = [], vendedorEscolhido } = this.usuario()?.dadosGerais ?? {};
    return usuarioVendedores.length > 1 ? vendedorEscolhido : undefined;
  });
  protected readonly saudacao = computed(() => {
    // Read only to depend on it: a computed keeps its value until a signal it read changes, and so
    // the greeting is worked out again at each entry.
    this.entradas();
    const hora = this.relogio.agora().getHours();
    // The bounds belong to the later greeting: 11 is still "Bom dia", 12 is "Boa tarde" and 18 is
    // "Boa noite".
    return hora < 12 ? 'Bom dia' : hora < 18 ? 'Boa tarde' : 'Boa noite';
  });
  /**
   * Starts as "lendo" and never returns to it: a later reading leaves the former state in sight
   * until it knows the new one.
   */
  protected readonly estado = signal<'lendo' | 'falhou' | 'semDados' | 'comDados'>('lendo');
  protected readonly dataUltimaSync = signal('');
  /** Its figures are not this seller's. */
  protected readonly dadosDeOutroLogin = inject(DatabaseUtil).dadosDeOutroLogin;
  protected readonly atualizadoHoje = computed(() => this.dataUltimaSync() === this.dateUtil.hoje());

  /**
   * Counts the times the screen was entered. A counter rather than a flag, since setting a signal
   * to the value it already has would not run the effect again.
   */
  private readonly entradas = signal(0);
  /** How often the databases were found open, those of another seller too: what the cards show is read anew. */
  protected readonly leituras = signal(0);
  /**
   * Ionic keeps a page alive under the ones opened over it, so the page has to remember by itself
   * whether it is in view.
   */
  private naTela = false;
  /** Whether the ERP tells this account what became of its orders. */
  protected readonly temRetornos = signal(false);

  constructor() {
    // The seller can also change while this screen is open, and the day.
    effect(() => {
      // While entradas is 0 nothing loads, so the first reading waits for the first entry.
      // Untracked, because carregar reads signals before its first await, and these would
      // otherwise become further reasons to run the effect.
      if (this.entradas() && this.usuario() && this.dateUtil.hoje()) untracked(() => void this.carregar());
    });
    // Another tab may have sent or downloaded meanwhile.
    aoVoltarAoApp(() => this.naTela && this.ionViewWillEnter());
  }

  ionViewWillEnter(): void {
    this.naTela = true;
    // Loading is left to the effect. Calling carregar here as well would read everything twice.
    this.entradas.update((vezes) => vezes + 1);
  }

  ionViewWillLeave(): void {
    this.naTela = false;
  }

  private async carregar(): Promise<void> {
    this.dataUltimaSync.set(this.dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync ?? '');
    // Kept for comparison after the waits below, during which another user may come in.
    const usuario = this.usuario();
    try {
      // Two independent questions, asked at once; if either fails, the catch below handles it.
      const [sincronizado, temRetornos] = await Promise.all([
        this.banco.jaSincronizado(),
        this.banco.existeTabela('retorno_status_pedido'),
      ]);
      const estado = sincronizado ? 'comDados' : 'semDados';
      // The change of user has already set off the effect again, and that newer run sets the
      // state.
      if (usuario !== this.usuario()) return;
      this.temRetornos.set(temRetornos);
      // Has to come before carregaProntos, which looks at estado and would skip the orders on a
      // first reading.
      this.estado.set(estado);
      // What stands above the figures first, so that nothing moves under the thumb.
      await Promise.all([this.noticialUtil.carregaNoticiaVendedor(), this.carregaProntos()]);
      // Raised without waiting for the figures, so the cards that follow this counter need not
      // wait for the slowest panel.
      this.leituras.update((vezes) => vezes + 1);
      // Without synchronized data there are no figures to read. A panel that fails does not end up
      // in the catch below, since Paineis deals with that itself.
      if (estado === 'comDados') await this.paineis.carrega();
    } catch (erro) {
      // They are closed while another seller's open.
      await this.loginUtil.troca;
      // If the user is another one after the switch, the error came from the former one's closed
      // databases and says nothing about the new ones.
      if (usuario !== this.usuario()) return;
      console.error('Os dados deste aparelho não abriram', erro);
      this.estado.set('falhou');
    }
  }

  private async carregaProntos(): Promise<void> {
    // Reads the orders held on this device that were not sent yet; skipped without synchronized
    // data.
    if (this.estado() === 'comDados') await this.pedidosNoAparelho.recuperandoPedidosNaoEnviado();
  }

  protected readonly touchNovoPedido = toque('abrir um novo pedido!', () => this.novoPedido.comCliente());

  protected readonly touchTentarNovamente = toque('abrir os dados deste aparelho!', () =>
    this.loginUtil.buscaUsuarioLogado(),
  );

  /** Fetches what the distributor's system answered to the orders, without a whole download. */
  protected readonly touchAbrirConexao = toque('buscar o retorno dos pedidos!', async () => {
    // The same table whose existence decides temRetornos. Its id is looked up first, because the
    // connection page receives it as a query parameter, with tabelaSeletiva set to true.
    const idTabelaSeletiva = await this.sincronizacaoDiaria.idDaTabela('retorno_status_pedido');
    await this.nav.navigateForward('/conexao', { queryParams: { tabelaSeletiva: true, idTabelaSeletiva } });
  });
}
