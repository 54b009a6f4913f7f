/*
 * Fetches the account's tables and product images, and sends the chosen orders ahead of them. On
 * entry the page lists the orders and checks the connection, then waits for a touch or, if the
 * address asks for it, starts a run by itself. Both ways go through `corre`, which lets one run at
 * a time through `CorridaDaSync` and turns its end into the next `estado`. That signal says which
 * phase the page is in, and after a failure `parouEm` remembers which kind of run to try again.
 */
import { DecimalPipe } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, numberAttribute, signal } from '@angular/core';
import type { ViewDidLeave, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from 'ionicons';
import { arrowUndoOutline, imagesOutline, peopleOutline, refreshOutline, syncOutline } from 'ionicons/icons';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { DatabaseUtil } from '../../../public/suporte/database.util';
import { DateUtil } from '../../../public/util/date.util';
import { CorridaDaSync, type FimDaSync, type OpcoesDaSync } from '../../../public/sincronizacao/corrida-da-sync';
import { SyncParadaComponent } from '../../../public/sincronizacao/sync-parada.component';
import { ExternoUtil } from '../../../public/conta/externo.util';
import { ForDevsUtil } from '../../../public/suporte/for-devs.util';
import { LoginUtil } from '../../../public/conta/login.util';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { EnvioDeSubpedidos } from '../../envio/envio-de-subpedidos';
import { EnvioEmLote } from '../../envio/envio-em-lote';
import { PedidosEnviados } from '../../envio/pedidos-enviados';
import { PedidosNoAparelho } from '../../envio/pedidos-no-aparelho';
import { PedidosPerdidos } from '../../envio/pedidos-perdidos';
import { FalhaNaTabela, type TabelaDaSync } from '../../../public/sincronizacao/baixa-tabelas';
import { ImagensDosProdutos } from '../../sync/imagens-dos-produtos';
import { SincronizacaoDiaria } from '../../sync/sincronizacao-diaria';
import { NoticialUtil } from '../../util/noticial.util';
import { EnvioDeContagens } from '../contagem-produtos/envio-de-contagens';
import { EnvioDeRecebimentos } from '../titulo/recebimento/envio-de-recebimentos';
import { PedidosProntosComponent } from './pedidos-prontos/pedidos-prontos.component';
import { conta } from '../../../public/util/conta';
import { ContaPipe } from '../../../public/util/conta.pipe';

addIcons({ arrowUndoOutline, imagesOutline, peopleOutline, refreshOutline, syncOutline });

type TipoDeCorrida = 'tabelas' | 'imagens';
/**
 * Both kinds of run are states too, so `corre` can set `estado` straight from its `tipo`.
 * 'pedidos' is a phase inside a run of tables, not a run of its own.
 */
type Estado = 'verificando' | 'semConexao' | 'pronto' | 'pedidos' | TipoDeCorrida | 'falha';

/** Where the seller fetches his account's data. */
@Component({
  selector: 'app-conexao',
  templateUrl: './conexao.page.html',
  styleUrl: './conexao.page.css',
  imports: [
    CabecalhoComponent,
    ContaPipe,
    DecimalPipe,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonProgressBar,
    IonRefresher,
    IonRefresherContent,
    PedidosProntosComponent,
    SyncParadaComponent,
  ],
  providers: [CorridaDaSync],
})
export class ConexaoPage implements ViewWillEnter, ViewDidLeave {
  private readonly sincronizacaoDiaria = inject(SincronizacaoDiaria);
  private readonly imagensDosProdutos = inject(ImagensDosProdutos);
  /**
   * Provided by this component, so each instance of the page has its own run and progress.
   */
  protected readonly corrida = inject(CorridaDaSync);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly dateUtil = inject(DateUtil);
  private readonly loginUtil = inject(LoginUtil);
  private readonly forDevsUtil = inject(ForDevsUtil);
  private readonly noticialUtil = inject(NoticialUtil);
  private readonly databaseUtil = inject(DatabaseUtil);
  private readonly pedidosNoAparelho = inject(PedidosNoAparelho);
  private readonly pedidosEnviados = inject(PedidosEnviados);
  private readonly pedidosPerdidos = inject(PedidosPerdidos);
  private readonly envioDeSubpedidos = inject(EnvioDeSubpedidos);
  private readonly envioDeContagens = inject(EnvioDeContagens);
  private readonly envioDeRecebimentos = inject(EnvioDeRecebimentos);
  private readonly envioEmLote = inject(EnvioEmLote);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);

  /** From the address. `syncDiaria` starts the run by itself. */
  readonly syncDiaria = input(false, { transform: booleanAttribute });
  /**
   * Lets a run of tables go on to the images; without it such a run ends after the tables.
   */
  readonly baixarImagem = input(false, { transform: booleanAttribute });
  readonly tabelaSeletiva = input(false, { transform: booleanAttribute });
  /**
   * Read only when `tabelaSeletiva` is on.
   */
  readonly idTabelaSeletiva = input(0, { transform: numberAttribute });

  protected readonly desenvolvedor = inject(ExternoUtil).isDeveloperTeam;
  protected readonly estado = signal<Estado>('verificando');
  /** What the run goes through. */
  protected readonly totalDaCorrida = computed(() => {
    const total = this.progresso()?.total ?? 0;
    if (this.estado() === 'pedidos') return conta(total, 'pedido', 'pedidos');
    return this.estado() === 'imagens' ? conta(total, 'imagem', 'imagens') : conta(total, 'tabela', 'tabelas');
  });
  /** What a new try begins with. */
  protected readonly parouEm = signal<TipoDeCorrida>('tabelas');
  /**
   * The run's own signal and not a copy: setting it here changes what the run reports.
   */
  protected readonly progresso = this.corrida.progresso;
  protected readonly tabelasRestantes = signal<TabelaDaSync[]>([]);
  protected readonly dataUltimaSync = signal('');
  protected readonly faltaSyncDiaria = computed(() => this.dataUltimaSync() !== this.dateUtil.hoje());
  /**
   * The pages of the table in progress count as a fraction of it: 3 of 10 done and page 1 of 4
   * gives (3 + 0.25) / 10 = 0.325. A total of 0 gives 0 instead of a division by zero, and the
   * result is capped at 1.
   */
  protected readonly porcentagemSync = computed(() => {
    const { feitas, total, pagina, paginas } = this.progresso() ?? { feitas: 0, total: 0, pagina: 0, paginas: 0 };
    return total ? Math.min((feitas + (paginas ? pagina / paginas : 0)) / total, 1) : 0;
  });
  /** Those that the seller wants to go with the next run. */
  protected readonly listaPedidosParaEnvio = signal<readonly number[]>([]);
  /**
   * With 5 orders ready and 2 chosen, 3 stay on the device. This holds as long as the chosen ones
   * are among those ready, which is why the choice is emptied before each reading of the orders.
   */
  protected readonly ficamAqui = computed(
    () => this.pedidosNoAparelho.qutPedidosProntos() - this.listaPedidosParaEnvio().length,
  );
  protected readonly nomeButton = computed(() => {
    const quantos = this.listaPedidosParaEnvio().length;
    return quantos ? `Enviar ${conta(quantos, 'pedido', 'pedidos')} e sincronizar` : 'Sincronizar';
  });
  protected readonly temCopias = this.databaseUtil.temCopias;
  /**
   * True between entering and leaving. The code reads it after its awaits, when the seller may
   * already have moved on.
   */
  private aberta = false;

  /**
   * The orders are read before the connection is checked, because a run that starts from that
   * check already looks for orders and suborders to send.
   */
  async ionViewWillEnter(): Promise<void> {
    this.aberta = true;
    this.carregarUltimaSync();
    await this.verificandoPedidosTemp();
    await this.verificaDadosUsuario();
  }

  /**
   * Ionic may keep this instance for the next visit, so what the last one left on the screen is
   * cleared here. The run itself is not stopped at this point.
   */
  ionViewDidLeave(): void {
    this.aberta = false;
    this.progresso.set(undefined);
    this.tabelasRestantes.set([]);
    this.estado.set('verificando');
  }

  protected async verificaDadosUsuario(): Promise<void> {
    this.estado.set('verificando');
    const conexao = await this.corrida.verificaConexao();
    if (conexao === 'impossivel') return;
    if (conexao === 'semConexao') return this.estado.set('semConexao');
    const sozinha = this.tabelaSeletiva() || this.syncDiaria();
    // A run that starts by itself skips 'pronto', so the page is not offered as ready in the
    // moment before it begins.
    if (!sozinha) this.estado.set('pronto');
    // What did not go out now goes at the next visit.
    if (await this.banco.jaSincronizado()) {
      // Failures of the news and of the `verba` step are caught, so that neither keeps the page
      // from starting its run.
      await this.noticialUtil.montaListaNoticiasParaEnvio().catch(() => undefined);
      await this.imagensDosProdutos.downloadImgFixaDadosPedido();
      await this.pedidosEnviados
        .excluiVerbaRetidaDePedidosEnviados()
        .catch((erro: unknown) => console.error('A verba dos pedidos enviados não foi liberada', erro));
    }
    // A run that starts by itself must not do so behind another screen.
    if (!sozinha || !this.aberta) return;
    // The single table wins when the address asks for both.
    if (this.tabelaSeletiva()) await this.sincronizacaoSeletivaAutomatica(this.idTabelaSeletiva());
    else await this.touchIniciarMigracao('tabelas');
  }

  protected async doRefresh(refresher: { complete: () => Promise<void> }): Promise<void> {
    // The refresher closes after two seconds, however long the reading takes, because the timer
    // starts before the await.
    setTimeout(() => void refresher.complete(), 2000);
    await this.recuperandoPedidos();
  }

  /**
   * Takes the orders that are ready at this moment; one that becomes ready later is not added to
   * the choice.
   */
  protected touchEscolherTodos(): void {
    this.listaPedidosParaEnvio.set(this.pedidosNoAparelho.pedidosProntos().map(({ id }) => id));
  }

  private async verificandoPedidosTemp(): Promise<void> {
    this.listaPedidosParaEnvio.set([]);
    await this.recuperandoPedidos();
  }

  private readonly recuperandoPedidos = toque('carregar os pedidos!', () =>
    this.pedidosNoAparelho.recuperandoPedidosNaoEnviado(),
  );

  protected async touchIniciarMigracao(tipo: TipoDeCorrida): Promise<void> {
    // Only a run that came to its end gets the success message; `corre` has already dealt with the
    // other outcomes.
    if (!(await this.corre(tipo, (opcoes) => this.baixa(tipo, opcoes)))) return;
    await this.messageService.sucssesLoading(
      tipo === 'tabelas' ? 'Dados atualizados!' : 'Imagens atualizadas!',
      '/home',
    );
  }

  /** True when it came to its end. */
  private async corre(tipo: TipoDeCorrida, passos: (opcoes: OpcoesDaSync) => Promise<void>): Promise<boolean> {
    // A second touch during a run changes nothing, not even `estado`.
    if (this.corrida.emCurso) return false;
    this.estado.set(tipo);
    const fim: FimDaSync = await this.corrida.corre(passos);
    // 'encerrada' leaves `estado` as it is. An object carries the error and leads to 'falha'; any
    // other end brings back 'pronto', but only 'feita' counts as success.
    if (fim === 'encerrada') return false;
    if (typeof fim === 'object') await this.cancelarMigracao(fim.erro);
    else this.estado.set('pronto');
    return fim === 'feita';
  }

  /** Asked by the router. */
  podeSair(): boolean {
    return this.corrida.podeSair();
  }

  private async baixa(tipo: TipoDeCorrida, opcoes: OpcoesDaSync): Promise<void> {
    if (tipo === 'tabelas') {
      // The order of the steps matters: orders go out before the tables come in, and the sent
      // orders are settled only once the new data is there.
      await this.enviaPedidos(opcoes);
      // Set again, because sending may have left `estado` at 'pedidos'.
      this.estado.set('tabelas');
      await this.sincronizacaoDiaria.executa(opcoes);
      this.carregarUltimaSync();
      await this.pedidosEnviados.acertaComDadosNovos();
      // Not awaited, so this search does not hold up the rest of the run.
      void this.pedidosPerdidos.procura();
    }
    if (tipo === 'tabelas' && !this.baixarImagem()) return;
    this.estado.set('imagens');
    // The callback decides whether all images are fetched again when none is missing. Only a run
    // of images asks the seller; one that follows the tables answers false without a question.
    await this.imagensDosProdutos.baixa(opcoes, async () => {
      const texto = html`Nenhuma imagem falta neste aparelho.<br /><br />Baixar todas de novo, com as que mudaram?`;
      if (tipo !== 'imagens') return false;
      const todas = await this.messageService.alertaComRetorno('sync', texto, 'Baixar todas', 'Não');
      // A refusal cancels the run, and `throwIfAborted` then leaves the step if the signal was
      // aborted, so that it does not end like a finished download.
      if (!todas) this.corrida.cancela();
      opcoes.sinal?.throwIfAborted();
      return todas;
    });
  }

  /** The chosen orders, and what others still owe. What does not go is told, and holds up no download. */
  private async enviaPedidos(opcoes: OpcoesDaSync): Promise<void> {
    // Receipts and counts go first, and also when no order is chosen, since they stand before the
    // early return.
    await this.envioDeRecebimentos.enviaGuardados();
    await this.envioDeContagens.enviaPendentes();
    const escolhidos = this.listaPedidosParaEnvio();
    // The choice is checked against the orders that are ready now: with 4 and 9 chosen and only 4
    // and 7 ready, just 4 is sent.
    const pedidos = this.pedidosNoAparelho.pedidosProntos().filter(({ id }) => escolhidos.includes(id));
    if (!pedidos.length && !this.pedidosNoAparelho.subpedidosDevidos().length) return;
    this.estado.set('pedidos');
    // Suborders are sent from here only when no order goes. Either way `finally` reads the orders
    // again and empties the choice, after a failure too; the error itself still travels on to
    // `corre`.
    await (pedidos.length ? this.envioEmLote.envia(pedidos, opcoes) : this.envioDeSubpedidos.envia()).finally(() =>
      this.verificandoPedidosTemp(),
    );
    // Cleared so that the tables do not begin with the count of the orders.
    this.progresso.set(undefined);
  }

  /** What became of the orders, which their list then shows. Home opens where nothing came. */
  private async sincronizacaoSeletivaAutomatica(id: number): Promise<void> {
    // Kept apart from `feita`, because a run can come to its end without having brought anything.
    let baixou = false;
    const feita = await this.corre('tabelas', async (opcoes) => {
      baixou = await this.sincronizacaoDiaria.executaUma(id, opcoes);
      await this.pedidosEnviados.acertaComDadosNovos();
    });
    // The orders page opens only when the run ended well and data came. Otherwise the way leads
    // home, and without a login token the page stays where it is.
    if (feita && baixou) await this.messageService.sucssesLoading('Dados atualizados!', '/pedido');
    else if (this.loginUtil.token) await this.nav.navigateRoot('/home');
  }

  private async cancelarMigracao(erro: unknown): Promise<void> {
    this.tabelasRestantes.set(this.sincronizacaoDiaria.tabelasRestantes);
    // Must be read before `estado` becomes 'falha', or the phase would be lost. A failure while
    // sending orders counts as 'tabelas', as that run includes the sending.
    this.parouEm.set(this.estado() === 'imagens' ? 'imagens' : 'tabelas');
    this.estado.set('falha');
    const tabela = erro instanceof FalhaNaTabela ? erro.tabela.descricao : '';
    // The filter drops an empty table name, so the message reads 'Clientes: sem resposta' with a
    // table and just 'sem resposta' without one.
    await this.corrida.avisaFalha('brivalo', [tabela, mensagemDe(erro)].filter(Boolean).join(': '));
  }

  protected async touchRestaurarBackup(): Promise<void> {
    const texto = 'Deseja restaurar o BANCO DE DADOS?';
    if (!(await this.messageService.alertaComRetorno('restore', texto, 'Sim', 'Não'))) return;
    await this.restaura();
    await this.nav.navigateRoot('/home');
  }

  private readonly restaura = toque('restaurar o banco de dados!', async () => {
    await this.databaseUtil.restoreDatabase('brivalo');
    // Comes after the restore, because the restored data may be older than orders that have
    // already been sent.
    await this.pedidosEnviados.voltouNoTempo();
  });

  protected readonly touchValidaDev = toque('alterar o vendedor!', async () => {
    await this.forDevsUtil.validaDev('alteraVendedor');
    // Read again, since another seller may have another date of last sync.
    this.carregarUltimaSync();
  });

  protected readonly touchAlterarVendedor = toque('alterar o vendedor!', async () => {
    await this.forDevsUtil.alteraVendedorIdPeloUsuario();
    this.carregarUltimaSync();
  });

  /**
   * Copies the stored date into the signal, which does not follow by itself: call this after each
   * step that may change the date.
   */
  private carregarUltimaSync(): void {
    this.dataUltimaSync.set(this.dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync ?? '');
  }
}
