/*
 * Shows the orders on the device with search, filter, total and budget balances, and starts the
 * actions on them. Loading runs through `carregarPedidos`, which reports errors, and `carrega`,
 * which tidies up, reads the balances and then the rows; sending, clearing and fetching results
 * end by loading again. Computed signals derive the visible list, the total and the empty text
 * from the rows, so setting a search or filter signal is enough to update them.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, effect, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { addOutline, cloudDownloadOutline, filterOutline, trashBinOutline } from 'ionicons/icons';
import { Rede } from '../../../public/aparelho/rede';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { LoaderService } from '../../../public/lib/zumel/loader.service';
import { MessageErroSuporteUtil } from '../../../public/lib/zumel/mensagem-erro-suporte.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { IconeComponent } from '../../../public/lista/icone.component';
import { LinhaComponent } from '../../../public/lista/linha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { OpcoesComponent } from '../../../public/lista/opcoes.component';
import type { Escolhas } from '../../../public/lista/secoes.component';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../../public/relogio';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { alturaDoCartao } from '../../components/pedido-listagem/cartao-do-pedido';
import { PedidoListagemComponent } from '../../components/pedido-listagem/pedido-listagem.component';
import { ExcluiPedido } from '../../envio/exclui-pedido';
import { PedidosEnviados } from '../../envio/pedidos-enviados';
import { PedidosNoAparelho } from '../../envio/pedidos-no-aparelho';
import { EnumStatusPedido } from '../../model/pedido.model';
import { aPagar } from '../../regras/a-pagar';
import { type PedidoDoCartao, PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { StatusPedidoUtil } from '../../util/status-pedido.util';
import { NovoPedido } from '../cliente/novo-pedido';
import { AcoesDoPedido } from './acoes-do-pedido';
import { AtualizaRetornos } from './atualiza-retornos';
import { BuscaPedidoComponent } from './busca-pedido.component';
import { LeSaldosDeVerba, type SaldoDeVerba } from './le-saldos-de-verba';
import { LimpaEnviados } from './limpa-enviados';
import { recortaPedidos, semRepetidos } from './recorta-pedidos';
import { esqueceRotaVencida } from '../../../md-agenda/util/rota-do-dia';
import { SaldosDeVerbaComponent } from './saldos-de-verba.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { soma } from '../../../public/util/soma';

addIcons({ addOutline, cloudDownloadOutline, filterOutline, trashBinOutline });

/** The orders on this device, with what became of each. */
@Component({
  selector: 'app-pedido',
  templateUrl: './pedido.page.html',
  styleUrl: './pedido.page.css',
  imports: [
    CabecalhoComponent,
    ContaPipe,
    CurrencyPipe,
    FichaComponent,
    IconeComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonProgressBar,
    IonRefresher,
    IonRefresherContent,
    IonSearchbar,
    LinhaComponent,
    ListaComponent,
    OpcoesComponent,
    PedidoListagemComponent,
    SaldosDeVerbaComponent,
  ],
})
export class PedidoPage implements ViewWillEnter {
  private readonly atualizaRetornos = inject(AtualizaRetornos);
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly erroSuporte = inject(MessageErroSuporteUtil);
  private readonly rede = inject(Rede);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly leSaldosDeVerba = inject(LeSaldosDeVerba);
  private readonly limpaEnviados = inject(LimpaEnviados);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);
  private readonly novoPedido = inject(NovoPedido);
  private readonly pedidosEnviados = inject(PedidosEnviados);
  private readonly pedidosNoAparelho = inject(PedidosNoAparelho);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly relogio = inject(Relogio);
  private readonly statusPedidoUtil = inject(StatusPedidoUtil);
  protected readonly acoesDoPedido = inject(AcoesDoPedido);

  /**
   * The seller id is read at each load, so a change of seller takes effect with the next one.
   */
  protected readonly pedidosTemp = new Lista(async () =>
    semRepetidos(
      await this.pedidoTempRepository.findAllPedidosDoCartao(),
      this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorId,
    ),
  );
  protected readonly saldoVerba = signal<readonly SaldoDeVerba[]>([]);
  protected readonly textSearch = signal('');
  protected readonly textoDoFiltro = signal('');
  protected readonly escolhas = signal<Escolhas>({});
  protected readonly pedidosListagem = computed(() => {
    const recorte = { textSearch: this.textSearch(), textoDoFiltro: this.textoDoFiltro(), escolhas: this.escolhas() };
    // A missing status goes in as -1, since the label lookup is given a number.
    return recortaPedidos(this.pedidosTemp.linhas(), recorte, ({ statusPedido }) =>
      this.statusPedidoUtil.atualizarStatusSemCor(statusPedido ?? -1),
    );
  });
  /**
   * The rows before filtering decide, to tell a search without hits from a device without orders.
   */
  protected readonly vazia = computed(() =>
    this.pedidosTemp.linhas().length ? 'Nenhum pedido encontrado.' : 'Você ainda não tem pedidos neste aparelho.',
  );
  /** With what the cards name apart, and without the ST where they leave it out. */
  protected readonly totalDePedidos = computed(() => {
    // With 110 to pay, of which 10 is ST, an order adds 100 where the flag is set and 110
    // elsewhere; a missing ST counts as 0.
    const semSt = this.flags.usaVlrPrdListaPedidoTemp;
    return soma(this.pedidosListagem(), (pedido) => aPagar(pedido) - (semSt ? (pedido.valorSt ?? 0) : 0));
  });
  protected readonly retornosAbertos = signal<ReadonlySet<number>>(new Set());
  protected readonly altura = computed(() => {
    // Read outside the returned function so that the computed depends on it: opening or closing a
    // card then yields a new function instead of one with a stale set.
    const abertos = this.retornosAbertos();
    return (pedido: PedidoDoCartao) => alturaDoCartao(pedido, abertos.has(pedido.id));
  });
  protected readonly syncTablesPedido = this.atualizaRetornos.progresso;
  /**
   * The reload is handed along so that the actions can refresh this list.
   */
  protected readonly acoesDe = this.acoesDoPedido.oferece(() => this.carregarPedidos());

  constructor() {
    const { excluido } = inject(ExcluiPedido);
    // An order deleted through `ExcluiPedido` leaves the list without a reload. `update` reads the
    // rows untracked, so the effect runs again only for another `excluido`.
    effect(() => {
      const id = excluido()?.id;
      this.pedidosTemp.linhas.update((pedidos) => pedidos.filter((pedido) => pedido.id !== id));
    });
  }

  async ionViewWillEnter(): Promise<void> {
    esqueceRotaVencida(this.relogio.agora());
    // What is typed while the first list is on its way hides nothing from him.
    const primeira = this.pedidosTemp.estado() !== 'pronta';
    // Taken before the reload replaces the rows; afterwards the former states are gone.
    const antes = new Map(this.pedidosTemp.linhas().map(({ id, statusPedido }) => [id, statusPedido]));
    await this.carregarPedidos();
    // On a first load there are no former rows to compare with, so every order past the open state
    // would pass for newly finished and wipe what he typed.
    if (!primeira) this.mostraOsFinalizados(antes);
  }

  /** The seller has finished an order and looks for it here: no filter or search of before hides it. */
  private mostraOsFinalizados(antes: ReadonlyMap<number, number | null | undefined>): void {
    // Compared by identity further down, so `recortaPedidos` has to hand on the row objects
    // themselves and not copies.
    const visiveis = new Set(this.pedidosListagem());
    // A null status counts as open. So does an order unknown before, whose lookup gives undefined:
    // one created and finished since the last visit is found too.
    const aberto = (status?: number | null) => (status ?? EnumStatusPedido.ABERTO) === EnumStatusPedido.ABERTO;
    const finalizados = this.pedidosTemp
      .linhas()
      .filter(({ id, statusPedido }) => !aberto(statusPedido) && aberto(antes.get(id)));
    // Also true when nothing was finished, as `every` holds for an empty list.
    if (finalizados.every((pedido) => visiveis.has(pedido))) return;
    // Only the status choice goes; the chosen sort order hides nothing and stays.
    this.touchLimparFiltros('status');
    this.textoDoFiltro.set('');
    this.textSearch.set('');
  }

  /**
   * Catches what the load throws and reports it, so callers add no catch of their own.
   */
  async carregarPedidos(startLoading = false): Promise<void> {
    try {
      await (startLoading ? this.loaderService.durante(() => this.carrega()) : this.carrega());
    } catch (erro) {
      await this.erroSuporte.mensagemErroSuporte('carregar os pedidos!', erro);
    }
  }

  /** The phone's gesture. Where the check fails, the list shows what the device knows. */
  protected async doRefresh(gesto: HTMLIonRefresherElement): Promise<void> {
    // Without a connection the check is skipped and the rows are just read again.
    if (await this.rede.confere()) {
      // Caught here, so that a failed check still goes on to the reload below.
      await this.atualizaRetornos.verifica().catch(async (erro: unknown) => {
        console.error(erro);
        await this.messageService.usaToast(`Os retornos não vieram. ${mensagemDe(erro)}`);
      });
    }
    await this.carregarPedidos(true);
    // Not awaited: the method resolves first and the gesture is completed two seconds later.
    setTimeout(() => void gesto.complete(), 2000);
  }

  /**
   * `baixa` reports its failures itself and returns quietly after a cancel, so the list is
   * reloaded then too and picks up whatever did arrive.
   */
  protected readonly InitsyncTablesPedido = toque('atualizar os pedidos!', async () => {
    await this.atualizaRetornos.baixa();
    await this.carregarPedidos();
  });

  protected touchCancelar(): void {
    this.atualizaRetornos.cancela();
  }

  protected readonly touchAbrirNovoPedido = toque('abrir um novo pedido!', () => this.novoPedido.comCliente());

  protected async touchEnviar(pedido: PedidoDoCartao): Promise<void> {
    await this.acoesDoPedido.touchEnviarPedidoSelecionado(pedido);
    await this.carregarPedidos();
  }

  protected readonly touchLimparPedidosTemporarios = toque('limpar os pedidos enviados!', async () => {
    await this.limpaEnviados.limpa();
    await this.carregarPedidos();
  });

  protected readonly touchOpcoesFiltro = toque('filtrar os pedidos!', async () => {
    const escolhas = await this.janelaService.abreJanela(BuscaPedidoComponent, { escolhas: this.escolhas() });
    // Without a result from the window the former choices stay.
    if (escolhas) this.escolhas.set(escolhas);
  });

  protected touchLimparFiltros(chave: string): void {
    // Puts an empty list under this key in a new object; the other choices are kept.
    this.escolhas.update((escolhas) => ({ ...escolhas, [chave]: [] }));
  }

  /** What was typed stays as a filter, and the field is free for a further search. */
  protected filtrarItens(): void {
    // Copied before the field is cleared; the other way round both texts would be empty.
    this.textoDoFiltro.set(this.textSearch());
    this.textSearch.set('');
  }

  protected mostraRetorno(id: number, aberto: boolean): void {
    // A new set each time, since a signal given the same object again notifies nobody. Opening a
    // card twice keeps one entry, and closing one that is not open changes nothing.
    this.retornosAbertos.update(
      (antes) => new Set(aberto ? [...antes, id] : [...antes].filter((outro) => outro !== id)),
    );
  }

  private async carrega(): Promise<void> {
    // The balances stand above the list: coming after it, they would move an order from under the finger.
    try {
      // Before the first sync the clean-ups and balances are skipped, yet `finally` still loads
      // the rows after this return.
      if (!(await this.banco.jaSincronizado())) return;
      // Both clean-ups end before the balances are read, because `verbaDisponivel` is what the
      // held-back budget leaves. The first may fail with just a log entry; a failure of the second
      // skips the balances and rejects once the rows are loaded.
      await Promise.all([
        // A full device can still show its orders.
        this.pedidosEnviados
          .excluiVerbaRetidaDePedidosEnviados()
          .catch((erro: unknown) => console.error('A verba retida não foi acertada', erro)),
        this.pedidosNoAparelho.excluiPedidosIncompletos(),
      ]);
      this.saldoVerba.set(await this.leSaldosDeVerba.le());
    } finally {
      // In `finally`, so that the rows are loaded after an error too; that error then travels on
      // to `carregarPedidos`.
      await this.pedidosTemp.carrega();
    }
  }
}
