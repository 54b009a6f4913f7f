import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { bulbOutline, checkmarkCircle, pricetagOutline, repeatOutline } from 'ionicons/icons';
import { Base64ImgUtil } from '../../../public/aparelho/base64-img.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { estoqueNaTela } from '../../regras/estoque';
import type { ItemRetornado } from '../../repositories/item-pedido.repository';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { PedidoUtil } from '../../util/pedido.util';
import { FotoProdutoComponent } from '../foto-produto/foto-produto.component';
import { atendimentoDe } from './atendimento';

addIcons({ bulbOutline, checkmarkCircle, pricetagOutline, repeatOutline });

type DoItem =
  | 'pedidoTempMultiempresaId'
  | 'quantidadeComprada'
  | 'valorLiquidoItem'
  | 'valorSt'
  | 'percDescontoAplicado'
  | 'valorVerbaGerado'
  | 'valorVerbaConsumido'
  | 'foraDeVenda';

/** A listed product, or a line of an order; `id` is that of the product. */
export type ProdutoDaLinha = Pick<ProdutoListagemDto, 'id' | 'nome'> &
  Partial<Omit<ProdutoListagemDto, 'id' | 'nome'>> &
  Partial<Pick<ItemDaLista, DoItem>> &
  Partial<Pick<ItemRetornado, 'quantidadeFaturada'>>;

/** Made once: a list formats many. */
const UNIDADES = new Intl.NumberFormat('pt-BR');

const PRECO_MEDIO = ['Reposicao Garantida', 'Venda Garantida'];

const MARCAS = [
  { campo: 'positivado', texto: 'Já vendido', icone: 'repeat-outline' },
  { campo: 'sugestao', texto: 'Sugestão', icone: 'bulb-outline' },
  { campo: 'promocional', texto: 'Em promoção', icone: 'pricetag-outline' },
] as const;

/** The row that shows a product or an order line in every list. Taps on the row belong to the list. */
@Component({
  selector: 'produto-listagem',
  templateUrl: './produto-listagem.component.html',
  styleUrl: './produto-listagem.component.css',
  imports: [CurrencyPipe, DecimalPipe, EstadoComponent, FotoProdutoComponent, IonCheckbox, IonIcon],
})
export class ProdutoListagemComponent {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly base64ImgUtil = inject(Base64ImgUtil);
  private readonly messageService = inject(MessageService);

  readonly produto = input.required<ProdutoDaLinha>();
  /** The open order: products that it holds are marked. */
  readonly pedidoTempId = input<number>();
  /** Without picture, marks and stock, and with a name of one line. */
  readonly compacto = input(false);
  /** What the ERP has invoiced of an order line. */
  readonly exibeRetornoStatusItensPedido = input(false);
  readonly checkMostraCampo = input('');
  /** Offers a box that picks several products. */
  readonly selecionavel = input(false);
  /** The product whose `produtoSelecionado` has just changed. */
  readonly carregaMultiProdutos = output<{ produto: ProdutoDaLinha }>();

  protected readonly ehItem = computed(() => this.produto().quantidadeComprada !== undefined);
  /** The figures of a line need the room. */
  protected readonly comFoto = computed(() => this.validaFlagsUtil.exibeImgProd && !this.compacto() && !this.ehItem());
  protected readonly estaInseridoPedido = computed(() => {
    const { id, estaInseridoPedido } = this.produto();
    if (!this.pedidoTempId() || this.ehItem()) return false;
    return estaInseridoPedido || this.pedidoUtil.produtosInseridosPedido().some((item) => item.id === id);
  });

  protected readonly precoMedio = computed(() => PRECO_MEDIO.includes(this.checkMostraCampo()));
  protected readonly preco = computed(() => (this.precoMedio() ? this.produto().precoMedio : this.produto().preco));

  /** Icons are hidden rather than removed: making one takes longer than the rest of the row. */
  protected readonly MARCAS = MARCAS;
  protected readonly estoque = computed(() => {
    const { estoque, estoqueTotal, unidade } = this.produto();
    const flags = this.validaFlagsUtil;
    if (estoque === undefined || flags.ocultaEstoqueGeral) return undefined;
    const naTela = estoqueNaTela(flags.somaEstoqueLoteTotal ? estoqueTotal : estoque, flags, { estoque, estoqueTotal });
    if ('unidades' in naTela) return { texto: `${UNIDADES.format(naTela.unidades)} ${unidade || 'UN'}` };
    return naTela.cor ? { ...naTela, texto: `Estoque ${naTela.texto}` } : naTela;
  });

  /** In place of the manufacturer where the open order buys from two companies. */
  protected readonly empresa = computed(() => {
    const partes = this.pedidoUtil.pedidosTempMultiempresa();
    const parte = partes.find(({ id }) => id === this.produto().pedidoTempMultiempresaId);
    return partes.length > 1 ? parte?.empresaDescricaoStr : undefined;
  });
  protected readonly total = computed(() => {
    const { quantidadeComprada = 0, valorLiquidoItem = 0, valorSt } = this.produto();
    const semSt = quantidadeComprada * valorLiquidoItem;
    return { semSt, comSt: semSt + quantidadeComprada * (valorSt ?? 0) };
  });
  protected readonly atendimento = computed(() =>
    atendimentoDe(this.produto().quantidadeFaturada, this.produto().quantidadeComprada),
  );
  protected readonly verba = computed(
    () => (this.produto().valorVerbaGerado ?? 0) + (this.produto().valorVerbaConsumido ?? 0),
  );

  protected touchInserirMultiplosProdutos(evento: Event): void {
    evento.stopPropagation();
    const produto = this.produto();
    produto.produtoSelecionado = !produto.produtoSelecionado;
    this.carregaMultiProdutos.emit({ produto });
  }

  protected readonly touchAbrirImgProduto = toque('abrir a imagem!', ({ id, imagemProdutoUlr }: ProdutoDaLinha) =>
    imagemProdutoUlr
      ? this.base64ImgUtil.abrindoImgMaior('imgAws', `prod-${id}`)
      : this.messageService.usaToast('Produto sem imagem!'),
  );
}
