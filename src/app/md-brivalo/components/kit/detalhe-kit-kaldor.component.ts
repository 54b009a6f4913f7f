/*
 * Shows one kit in a window, lets its quantity and prices be changed, and hands the result to the
 * order. Opening marks the kit against the order, decides whether prices can be typed, then loads
 * the products together with the function that prices them. From there signals carry the data: the
 * product list and the number of kits give the chosen items, the pricing function turns those into
 * order lines, and the lines feed the sold-out check and the lookup by product. Typed prices and
 * discounts replace entries of that same list, which is also what gets inserted.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { Base64ImgUtil } from '../../../public/aparelho/base64-img.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { EsqueletoComponent } from '../../../public/lista/esqueleto.component';
import { contemTexto } from '../../../public/util/contem-texto';
import { descontoDoPreco } from '../../regras/kit';
import { promocaoFechada } from '../../regras/promocao';
import { precoComDesconto } from '../../regras/preco-com-desconto';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { type Kit, KitKaldorUtil } from '../../util/kit-kaldor.util';
import { PedidoUtil } from '../../util/pedido.util';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { FotoProdutoComponent } from '../foto-produto/foto-produto.component';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { MotivoDaTrocaComponent } from '../motivo-da-troca.component';
import { VerbaDoItemComponent } from '../negociacao/verba-do-item.component';
import { sairSemLevar } from '../sair-sem-levar';
import { esgotados, type ItemKit, itensDosKits, type KitAberto, ItensDoKit } from './itens-do-kit';

addIcons({ trashOutline });

/** Few products need no search. */
const COM_BUSCA = 8;

/** What a kit holds and costs, and the way into the order and out of it. Closes with true when the order has changed. */
@Component({
  selector: 'app-detalhe-kit-kaldor',
  templateUrl: './detalhe-kit-kaldor.component.html',
  styleUrl: './detalhe-kit-kaldor.component.css',
  imports: [
    CabecalhoComponent,
    CampoNumeroComponent,
    CurrencyPipe,
    DecimalPipe,
    EsqueletoComponent,
    FotoProdutoComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonSearchbar,
    MotivoDaTrocaComponent,
    VerbaDoItemComponent,
  ],
})
export class DetalheKitKaldorComponent implements OnInit {
  readonly janela = inject<Janela<boolean>>(Janela);
  private readonly itensDoKit = inject(ItensDoKit);
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly messageService = inject(MessageService);
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  protected readonly flags = inject(ValidaFlagsUtil);

  readonly kitKaldor = input.required<Kit>();
  /** For integrations: its products are exchanged, not sold. */
  readonly isTroca = input(false);

  /**
   * Starts as the input and is overwritten in abre by the copy that knows its place in the order.
   * A new input value would discard that copy.
   */
  protected readonly kit = linkedSignal(() => this.kitKaldor());
  /** Without an order there is only something to look up. */
  protected readonly comPedido = computed(() => !!this.pedidoUtil.pedidoTemp()?.id);
  protected readonly nomeButton = computed(() => (this.kit().estaInseridoPedido ? 'Atualizar Kit' : 'Adicionar Kit'));
  readonly soSai = computed(() => !!this.kit().soSai);
  /** Its prices can be typed: not those of a closed promotion, nor by a client whose group may not negotiate. */
  readonly podeNegociar = signal(false);
  /** Undefined until they are read. */
  readonly produtosAux = signal<readonly ItemKit[] | undefined>(undefined);
  /** Prices were typed that the order doesn't have. */
  private readonly negociou = signal(false);
  protected readonly textoPesquisa = signal('');
  /**
   * Counts the whole list and not the filtered one, so a search that leaves few hits does not
   * switch the search off. Eight products give false, nine give true.
   */
  protected readonly comBusca = computed(() => (this.produtosAux()?.length ?? 0) > COM_BUSCA);
  protected readonly produtos = computed(() =>
    (this.produtosAux() ?? []).filter(({ descricao, fabricante, produtoId }) =>
      contemTexto(this.textoPesquisa(), descricao, fabricante, produtoId),
    ),
  );
  /**
   * Follows kit(), so the copy set by abre brings in the quantity the order holds and replaces
   * what stood here before. A quantity of 0 or none starts as 1.
   */
  readonly qutCompraCombo = linkedSignal<number | null>(() => this.kit().quantidadeInseridaKit || 1);
  /** What was typed here would be gone with the window. */
  protected readonly mudou = computed(
    () => this.negociou() || this.qutCompraCombo() !== (this.kit().quantidadeInseridaKit || 1),
  );
  /**
   * The value is itself a function, so it has to be stored with set(); update() would call it
   * instead of keeping it.
   */
  private readonly negocia = signal<KitAberto['negocia']>(undefined);
  /**
   * Works on produtosAux and not on the searched list, so a search drops nothing from what is
   * priced and inserted. An emptied quantity counts as 0 kits.
   */
  private readonly escolhidos = computed(() => itensDosKits(this.produtosAux() ?? [], this.qutCompraCombo() ?? 0));
  /** As the order would store it. */
  readonly negociado = computed(() => this.negocia()?.(this.escolhidos()));
  /** By product. */
  protected readonly linhas = computed(
    () => new Map(this.negociado()?.linhas.map((linha) => [linha.dados.produto.id, linha])),
  );

  readonly esgotados = computed(() => esgotados(this.negociado()));

  protected readonly nItem = signal<number | null>(null);
  protected readonly codigoMotivoTroca = signal('');

  /**
   * Loading waits for this hook because a required input cannot be read while the component is
   * being constructed.
   */
  ngOnInit(): Promise<void> {
    return this.abre();
  }

  private readonly abre = toque('abrir o kit!', async () => {
    const pedidoTemp = this.pedidoUtil.pedidoTemp();
    // An exchange is marked against no order at all, so the kit's sale in the current order is not
    // passed on for it.
    const noPedido = this.isTroca() ? undefined : pedidoTemp;
    const kit = await this.kitKaldorUtil.setarIconeKitInserido(this.kitKaldor(), noPedido);
    this.kit.set(kit);
    const { passos } = await this.insercaoDaConta.insercao();
    // The sale is read and the client's group checked only when the order has an id; without one
    // nothing is barred at this step.
    const barrado = !!pedidoTemp?.id && passos.regras.grupoBarrado(await passos.vendaDoPedido());
    // Needs all three: an order, a group that is not barred and a promotion that is not closed. A
    // kit without tipoPromocao is asked about with null.
    this.podeNegociar.set(!!pedidoTemp && !barrado && !promocaoFechada({ tipoPromocao: kit.tipoPromocao ?? null }));
    // True means that the window has already been closed, so the rest of the opening is skipped.
    if (await this.checkProdutosNaPromocao(kit)) return;
    if (this.flags.usaRotinaPedidosClienteEntrega) {
      const linha = pedidoTemp?.id
        ? await this.itemPedidoTempRepository.findOneBy({
            kitId: kit.id,
            empresaId: kit.empresaId,
            pedidoTempId: pedidoTemp.id,
          })
        : undefined;
      // A missing line and a stored 0 both become null, and touchValidarInsercao leaves a null
      // nItem out of the columns.
      this.nItem.set(linha?.nItem || null);
    }
  });

  /** A kit that the seller cannot sell whole is not shown, unless the order holds it. */
  private async checkProdutosNaPromocao(kit: Kit): Promise<boolean> {
    // Neither read needs the other, so they run together; if one fails, no products are set.
    const [faltam, doKit] = await Promise.all([
      this.kitKaldorUtil.produtosForaDaLista(kit),
      this.kitKaldorUtil.produtosDoKit(kit),
    ]);
    if (kit.soSai || !faltam.length) {
      // For a kit with soSai the products come from the order's own lines: the quantity bought
      // stands in for the kit's quantity and no promotion is attached. Other kits use doKit, read
      // above.
      const comoEsta = this.kitKaldorUtil.noPedido(kit).map(({ produtoId, quantidadeComprada: quantidadeNoKit }) => {
        return { produtoId, quantidadeNoKit, promocao: undefined };
      });
      const { itens, negocia } = await this.itensDoKit.carrega(kit, kit.soSai ? comoEsta : doKit);
      this.negocia.set(negocia);
      this.produtosAux.set(itens);
      return false;
    }
    const texto = html`<b>
      O kit está incompleto, os produtos
      <br /><br />${faltam.map(({ produtoId }) => html`Id: ${produtoId}<br />`)}<br />
      <text> não estão disponíveis na sua lista de produtos! </text> <br /><br />
      Fale com a distribuidora.</b
    >`;
    await this.messageService.alertaComOkGif('atencao', texto);
    // Closes without a value, since the order was not touched.
    await this.janela.fecha();
    return true;
  }

  onPriceChange(precoLiquido: number | null, item: ItemKit): void {
    if (precoLiquido === null) return;
    // The discount is worked out again from the typed price so that the two agree. Where
    // descontoDoPreco gives nothing, the former percentage stays.
    this.muda(item, {
      precoLiquido,
      percentualDesconto: descontoDoPreco(item.precoProduto, precoLiquido) ?? item.percentualDesconto,
    });
  }

  onDiscountChange(percentualDesconto: number | null, item: ItemKit): void {
    if (percentualDesconto === null) return;
    // The counterpart of onPriceChange. Without a base price a percentage has nothing to work on,
    // so the net price stays as it is.
    const precoLiquido = item.precoProduto
      ? precoComDesconto(item.precoProduto, percentualDesconto, 2)
      : item.precoLiquido;
    this.muda(item, { percentualDesconto, precoLiquido });
  }

  /** Only whole ones are sold. */
  protected mudaKits(kits: number | null): void {
    // The guard keeps an emptied field null, where Math.floor(null) would give 0. Typing 2.7 gives
    // 2, and 0.5 gives 0, with which touchValidarInsercao does nothing.
    this.qutCompraCombo.set(kits && Math.floor(kits));
  }

  protected async touchAbrirImgProduto({ produtoId }: ItemKit): Promise<void> {
    await this.base64ImgUtil.abrindoImgMaior('imgAws', `prod-${produtoId}`);
  }

  readonly touchVoltar = toque('sair do kit!', async () => {
    if (await sairSemLevar(this.messageService)) await this.janela.fecha();
  });

  readonly touchDeletarKitPedido = toque('excluir o kit do pedido!', async () => {
    // Only a deletion that was carried out closes the window; otherwise it stays open with what
    // was typed.
    if (await this.kitKaldorUtil.perguntaEExclui(this.kit())) await this.janela.fecha(true);
  });

  readonly touchValidarInsercao = toque('inserir o kit no pedido!', async () => {
    // Taken before the first wait, so the items checked here are the ones sent, even if a price is
    // typed meanwhile.
    const itens = this.escolhidos();
    if (!this.qutCompraCombo() || !itens.length) return;
    if (this.isTroca() && !this.codigoMotivoTroca()) {
      return this.messageService.alertaComOk('atencao', 'Escolha o motivo da troca!');
    }
    const insercao = await this.insercaoDaConta.insercao();
    // Keys written after the spread win over those of the kit. Spreading null, 0 or false adds no
    // key, so nItem goes along only when filled and the reason only for an exchange.
    const recusados = await insercao.inserirKit({
      ...this.kit(),
      isTroca: this.isTroca(),
      colunas: {
        ...(this.nItem() && { nItem: this.nItem()! }),
        ...(this.isTroca() && { codigoMotivoTroca: this.codigoMotivoTroca() }),
      },
      itens,
    });
    // An empty list of refusals is the success case. Otherwise the window stays open and names
    // each refused product with its reason.
    if (!recusados.length) return this.janela.fecha(true);
    const texto = html`<b>O kit não entrou no pedido.</b
      ><br /><br />${recusados.map(({ nome, motivoErro }) => html`<b>${nome}</b><br />${motivoErro}<br /><br />`)}`;
    await this.messageService.alertaComOk('atencao', texto);
  });

  /**
   * Finds the entry by identity, so item has to be the object now in the list: each change puts a
   * new object in its place, and an older reference matches nothing. The new array is what makes
   * the computed prices run again.
   */
  private muda(item: ItemKit, mudancas: Partial<ItemKit>): void {
    this.negociou.set(true);
    this.produtosAux.update((itens) => itens?.map((outro) => (outro === item ? { ...item, ...mudancas } : outro)));
  }
}
