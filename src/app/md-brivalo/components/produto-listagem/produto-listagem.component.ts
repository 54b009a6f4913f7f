import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  bulbOutline,
  checkmarkCircle,
  hourglassOutline,
  pricetagOutline,
  pricetagsOutline,
  repeatOutline,
} from 'ionicons/icons';
import { Base64ImgUtil } from '../../../public/aparelho/base64-img.util';
import { toque } from '../../../public/lib/zumel/toque';
import { reais } from '../../../public/util/reais';
import { escalaDaLetra, letrasGrandes } from '../../../public/lista/escala-da-letra';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { descontoReal } from '../../regras/desconto-real';
import { esgotado, textoDoEstoque } from '../../regras/estoque';
import { unidadesBonificadas, unidadesDaLinha } from '../../regras/unidades';
import { contaTemSaldoDeVerba } from '../../regras/verba';
import type { ItemRetornado } from '../../repositories/item-pedido.repository';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { PedidoUtil } from '../../util/pedido.util';
import { FotoProdutoComponent } from '../foto-produto/foto-produto.component';
import { atendimentoDe } from './atendimento';

addIcons({ bulbOutline, checkmarkCircle, hourglassOutline, pricetagOutline, pricetagsOutline, repeatOutline });

type DoItem =
  | 'pedidoTempMultiempresaId'
  | 'quantidadeComprada'
  | 'quantidadeBonificada'
  | 'valorLiquidoItem'
  | 'valorSt'
  | 'despAcessoriasItem'
  | 'percDescontoAplicado'
  | 'valor'
  | 'valorVerbaGerado'
  | 'valorVerbaConsumido'
  | 'fatorConversao'
  | 'foraDeVenda';

/** A listed product, or a line of an order; `id` is that of the product. */
export type ProdutoDaLinha = Pick<ProdutoListagemDto, 'id' | 'nome'> &
  Partial<Omit<ProdutoListagemDto, 'id' | 'nome'>> &
  Partial<Pick<ItemDaLista, DoItem>> &
  Partial<Pick<ItemRetornado, 'quantidadeFaturada' | 'valorUnitario' | 'observacao'>> & {
    /** What has changed since the line was made. */
    aviso?: string;
    /** What stands out about it. */
    marcas?: readonly string[];
  };

/** How much of a product the order, or its basket, holds. */
export type LinhaDoProduto = Pick<ItemDaLista, 'id' | 'tabelaPrecoId' | 'quantidadeComprada' | 'valorLiquidoItem'> &
  Partial<Pick<ItemDaLista, 'kitId'>>;

/** Of `statusVencimento`. */
const VENCE_EM_BREVE = 2;

/** Made once: a list formats many. */
const UNIDADES = new Intl.NumberFormat('pt-BR');

const PRECO_MEDIO = ['Reposicao Garantida', 'Venda Garantida'];

const MARCAS: readonly { texto: string; icone: string; vale: (produto: ProdutoDaLinha) => unknown }[] = [
  { texto: 'Já vendido', icone: 'repeat-outline', vale: (p) => p.positivado },
  { texto: 'Sugestão', icone: 'bulb-outline', vale: (p) => p.sugestao },
  { texto: 'Em promoção', icone: 'pricetag-outline', vale: (p) => p.promocional },
  { texto: 'Lote em promoção', icone: 'pricetags-outline', vale: (p) => p.promocaoDeLote },
  { texto: 'Lote vence em breve', icone: 'hourglass-outline', vale: (p) => p.statusVencimento === VENCE_EM_BREVE },
];

/** Of a listed product, in pixels. Large letters leave fewer of them in a line of its name. */
export function alturaDoProduto(): number {
  return letrasGrandes() ? 112 : 96;
}

/** What a row needs besides for `comOrigem`. */
export function alturaDaOrigem(): number {
  return letrasGrandes() ? 12 : 17;
}

/** With still larger letters a price has no room beside the total. */
const totalAbaixo = computed(() => escalaDaLetra() >= 1.5);

/** Of order lines, in pixels, as their rows show them. To be asked where `inject` may be called. */
export function alturaDosItens(): (item: ProdutoDaLinha) => number {
  const doItem = fatosDoItem();
  return (item) => {
    const { aviso, marcas, empresa, bonus, verba } = doItem(item);
    const linhas = [aviso, marcas, empresa, bonus, verba, letrasGrandes() && item.valorSt];
    return 96 + (totalAbaixo() ? 20 : 0) + 17 * linhas.filter(Boolean).length;
  };
}

/** What has a line of its own in the row of an order line, where there is any. */
function fatosDoItem() {
  const { pedidosTempMultiempresa: partes } = inject(PedidoUtil);
  const flags = inject(ValidaFlagsUtil);
  const comVerba = contaTemSaldoDeVerba(inject(IntegracaoDaConta).atual, flags);
  return ({ foraDeVenda, aviso, marcas = [], pedidoTempMultiempresaId, ...item }: ProdutoDaLinha) => ({
    aviso: foraDeVenda ? 'Não está mais à venda' : aviso,
    marcas: marcas.join(' · '),
    // Named where the open order buys from two.
    empresa: partes().length > 1 && partes().find(({ id }) => id === pedidoTempMultiempresaId)?.empresaDescricaoStr,
    bonus: unidadesBonificadas([item], flags),
    verba: comVerba ? (item.valorVerbaGerado ?? 0) + (item.valorVerbaConsumido ?? 0) : 0,
  });
}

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

  readonly produto = input.required<ProdutoDaLinha>();
  /** The open order: products that it holds are marked. */
  readonly pedidoTempId = input<number>();
  /** Those that count as its, unless they are the ones that it sells. */
  readonly linhas = input<readonly LinhaDoProduto[]>();
  /** Without picture and marks. */
  readonly compacto = input(false);
  /** The row has no room for a name of three lines. */
  readonly baixa = input(false);
  /** Promotion, or table and company, that the price comes from have a line of their own. */
  readonly comOrigem = input(false);
  /** What the ERP has invoiced of an order line. */
  readonly exibeRetornoStatusItensPedido = input(false);
  readonly checkMostraCampo = input('');
  /** Offers a box that picks several products. */
  readonly selecionavel = input(false);
  /** The product whose `produtoSelecionado` has just changed. */
  readonly carregaMultiProdutos = output<{ produto: ProdutoDaLinha }>();

  protected readonly totalAbaixo = totalAbaixo;
  protected readonly ehItem = computed(() => this.produto().quantidadeComprada !== undefined);
  /** The figures of a line need the room. */
  protected readonly comFoto = computed(() => this.validaFlagsUtil.exibeImgProd && !this.compacto() && !this.ehItem());
  /** Strength and pack stand at its end, and whoever chooses must see them. */
  protected readonly linhasDoNome = computed(() => {
    if (this.baixa()) return 2;
    return letrasGrandes() && !this.ehItem() && !(this.comOrigem() && this.origem()) ? 4 : 3;
  });
  /** How much of the product the open order holds, and at which price. */
  protected readonly noPedido = computed(() => {
    if (!this.pedidoTempId() || this.ehItem()) return undefined;
    const { id, estaInseridoPedido } = this.produto();
    const { tabelaPrecoId } = this.produto();
    const doProduto = (this.linhas() ?? this.pedidoUtil.produtosInseridosPedido()).filter(
      (outro) => outro.id === id && outro.tabelaPrecoId === (tabelaPrecoId ?? outro.tabelaPrecoId),
    );
    // A tap opens the line beside the kits.
    const item = doProduto.find(({ kitId }) => !kitId) ?? doProduto.at(0);
    // What is no line of the order is in its basket. A super offer lists the product once for each of its tables.
    if (!item) return estaInseridoPedido && tabelaPrecoId === undefined ? 'Na cesta OL' : undefined;
    const caixa = this.porCaixa() > 1 ? ` × ${UNIDADES.format(this.porCaixa())} un.` : '';
    return `${UNIDADES.format(item.quantidadeComprada)}${caixa} × ${reais(item.valorLiquidoItem)}`;
  });

  protected readonly precoMedio = computed(() => PRECO_MEDIO.includes(this.checkMostraCampo()));
  private readonly origemDoPreco = computed(() => {
    if (!this.preco() || this.precoMedio()) return undefined;
    return this.produto().precoDoCliente ? 'preço do cliente' : this.produto().origemDoPreco;
  });
  protected readonly origem = computed(() => this.produto().promocaoOferecida ?? this.origemDoPreco());
  protected readonly preco = computed(() => (this.precoMedio() ? this.produto().precoMedio : this.produto().preco));

  /** Icons are hidden rather than removed: making one takes longer than the rest of the row. */
  protected readonly MARCAS = MARCAS;
  protected readonly estoque = computed(() => {
    const { estoque, estoqueTotal, unidade } = this.produto();
    if (estoque === undefined) return undefined;
    return textoDoEstoque({ estoque, estoqueTotal, unidade }, this.validaFlagsUtil);
  });

  /** Without an order whatever has run out is. */
  protected readonly semEstoque = computed(() => {
    const { estoque, estoqueTotal } = this.produto();
    const flags = this.validaFlagsUtil;
    const partes = this.pedidoTempId() ? this.pedidoUtil.pedidosTempMultiempresa() : [];
    const empresasIds = partes.map(({ empresaId }) => empresaId);
    return esgotado(flags.somaEstoqueLoteTotal ? estoqueTotal : estoque, this.porCaixa(), empresasIds, flags);
  });

  private readonly fatosDoItem = fatosDoItem();
  protected readonly fatos = computed(() => this.fatosDoItem(this.produto()));
  /** Units that the price is for. */
  protected readonly porCaixa = computed(() =>
    unidadesDaLinha(
      { quantidadeComprada: 1, fatorConversao: this.produto().fatorConversao ?? 1 },
      this.validaFlagsUtil,
    ),
  );
  protected readonly desconto = computed(() => {
    const { valor, preco, ...linha } = this.produto();
    return descontoReal({ ...linha, valor: valor ?? preco }, this.validaFlagsUtil.casasDecimais);
  });
  protected readonly total = computed(() => {
    const { quantidadeComprada = 0, ...linha } = this.produto();
    const { valorLiquidoItem = 0, valorSt, despAcessoriasItem } = linha;
    const unidades = quantidadeComprada * this.porCaixa();
    const despesas = this.validaFlagsUtil.utilizaRegraZonaFranca ? (despAcessoriasItem ?? 0) : 0;
    const semSt = unidades * valorLiquidoItem;
    return { semSt, comSt: semSt + unidades * (valorSt ?? 0) + despesas };
  });
  protected readonly atendimento = computed(() =>
    atendimentoDe(this.produto().quantidadeFaturada, (this.produto().quantidadeComprada ?? 0) * this.porCaixa()),
  );

  protected touchInserirMultiplosProdutos(evento: Event): void {
    evento.stopPropagation();
    const produto = this.produto();
    produto.produtoSelecionado = !produto.produtoSelecionado;
    this.carregaMultiProdutos.emit({ produto });
  }

  /** A product without a picture opens by a tap there too, as the rest of its row does. */
  protected readonly touchAbrirImgProduto = toque('abrir a imagem!', (id: number, endereco: string) =>
    this.base64ImgUtil.abrindoImgMaior('imgAws', `prod-${id}`, endereco),
  );
}
