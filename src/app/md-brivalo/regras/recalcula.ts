/*
 * Turns the inputs of the negotiation window into everything shown for the item, plus the reason
 * why it may not enter the order. `recalcula` first gets the price; taxes, units, totals, budget,
 * commission, CMV and margin are then derived from that result and from the context. The checks
 * run on the context overlaid with the fresh price, limits and budget amount, so they judge what
 * was just calculated. Nothing is kept between calls: the earlier CMV indicator has to be handed
 * in.
 */
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import { type Checagens, primeiraRecusa, type Recusa } from './checagens';
import type { ItemAInserir } from './checagens-do-item';
import { calculaCmvDoItem, calculaCmvDoPedido, indicadorDoCmv, type IndicadorDoCmv, type LinhaComCusto } from './cmv';
import { comissaoDoItem } from './comissao';
import { valorDoRessarcimento, type CalculaImpostos } from './impostos';
import type { Numero } from './numero';
import { recalculaPreco, type BaseDoPreco, type Entradas, type ItemNegociado, type PrecoDoItem } from './preco';
import { precoComDescontoFinanceiro } from './preco-com-desconto';
import { rentabilidadeDoItem, type DadosDaRentabilidade } from './rentabilidade-por-versao';
import type { FlagsDaRentabilidade, Rentabilidade } from './rentabilidade-por-versao';
import type { CalculaVerba } from './verba';

/**
 * Fields of `ItemAInserir` that `recalcula` supplies when it builds the input of the checks.
 * `flags` is left out only so that `ContextoDoItem` can declare it again with more keys.
 */
type DoResultado = keyof ItemNegociado | 'precoBase' | 'verbaInserida' | 'flags';

/** What is read once when a price row is chosen, and handed in at every key. */
export interface ContextoDoItem extends BaseDoPreco, Omit<ItemAInserir, DoResultado> {
  flags: ItemAInserir['flags'] &
    FlagsDaRentabilidade &
    Pick<
      FlagsDaConta,
      'faixasCalculoCMV' | 'coresCalculoCMV' | 'casasDecimaisTributacao' | 'utilizaPercentualDescontoAvista'
    >;
  checagens: Checagens<ItemAInserir>;
  produtoId: number;
  /** How many of the units that the price is for make one that is sold. */
  fatorDoVolume: number;
  percentualDescontoFinanceiro: Numero;
  percRessarcimento: Numero;
  temVendaRessarcimento: boolean;
  impostos: CalculaImpostos;
  verba: CalculaVerba;
  /** Percent. */
  comissaoProduto: Numero;
  /**
   * Must leave this item out, because `comissoes` adds the item's own commission on top.
   */
  comissaoDasOutrasLinhas: number;
  precoCusto: Numero;
  /** Of the chosen CMV promotion. */
  cmvMinimo: Numero;
  /**
   * Without units, `cmvItem` then shows the CMV of the order instead of 0.
   */
  cmvDoPedidoSemQuantidade: boolean;
  linhasDoPedido: readonly LinhaComCusto[];
  rentabilidade: DadosDaRentabilidade;
}

/** A missing field keeps the value it had. */
export interface ValoresDoItem extends IndicadorDoCmv, Rentabilidade {
  /** That the quantity is paid for. */
  unidades: number;
  stUnitario: number;
  ipiUnitario: number;
  pesoUnitario: number;
  quantidadeMinima: Numero;
  quantidadeMaxima: Numero;
  precoVendaComDescontoFinanceiro: number;
  stTotal: number;
  precoUnitarioMaisSt: number;
  totalMaisSt: number;
  valorProdutoRessarcimento: number;
  /** Above 0 generated, below 0 consumed. */
  verbaInserida: number;
  comissaoItem: number;
  /**
   * Absent while there are no units, and so is `cmvPedido`.
   */
  comissaoPedido?: number;
  cmvItem: number;
  cmvPedido?: number;
  /** Why the item could not go into the order as it stands. */
  recusa: Recusa | undefined;
}

export type ItemCalculado = PrecoDoItem & ValoresDoItem;

/** Everything that follows from the inputs of the negotiation window. `anterior`: what showed before. */
export function recalcula(entradas: Entradas, contexto: ContextoDoItem, anterior?: IndicadorDoCmv): ItemCalculado {
  // Has to come first: every later step reads its result.
  const preco = recalculaPreco(entradas, contexto);
  const { casasDecimais } = contexto;
  const precoVenda = preco.precoVenda ?? 0;
  // `st` has no default, so the calculator must return a number for it; a missing IPI or weight
  // counts as 0.
  const { st: stUnitario, ipi: ipiUnitario = 0, peso: pesoUnitario = 0 } = contexto.impostos(preco);
  // A quantity of 3 with a factor of 12 gives 36 units; an empty quantity gives 0, and with it
  // totals of 0.
  const unidades = (preco.quantidadeInserida ?? 0) * contexto.fatorDoVolume;
  const stTotal = stUnitario * unidades;
  // With a price of 10, ST of 2 and 36 units this is 360 + 72 = 432.
  const totalMaisSt = precoVenda * unidades + stTotal;
  // A function, so that the budget calculator does not run for a bonus product.
  const daVenda = () => contexto.verba(preco, casasDecimais) * contexto.fatorDoVolume;
  // A bonus product consumes its whole total with ST: 432 becomes -432.
  const verba = contexto.produtoParaBonificacao ? -totalMaisSt : daVenda();
  const verbaInserida = arredonda(verba, casasDecimais);
  // Kept in a variable because both the result and the checks need the same limits.
  const limites = limitesDaQuantidade(preco, contexto);
  // Order matters in the spreads: a later one replaces fields of the same name. In the input of
  // the checks, price and limits therefore come after the context.
  return {
    ...preco,
    unidades,
    stUnitario,
    ipiUnitario,
    pesoUnitario,
    precoVendaComDescontoFinanceiro: precoComDescontoFinanceiro(
      precoVenda,
      contexto.percentualDescontoFinanceiro,
      casasDecimais,
    ),
    stTotal,
    precoUnitarioMaisSt: precoVenda + stUnitario,
    totalMaisSt,
    valorProdutoRessarcimento: valorDoRessarcimento(
      precoVenda,
      contexto.percRessarcimento,
      contexto.temVendaRessarcimento,
    ),
    verbaInserida,
    ...comissoes(preco, unidades, contexto),
    ...cmvs(preco, unidades, contexto, anterior),
    ...rentabilidadeDoItem(
      { ...preco, stUnitario, precoCusto: contexto.precoCusto },
      contexto.rentabilidade,
      contexto.flags,
      casasDecimais,
    ),
    ...limites,
    recusa: primeiraRecusa(contexto.checagens, { ...contexto, ...preco, ...limites, verbaInserida }),
  };
}

/** The steps of a promotion have limits of their own. */
export function limitesDaQuantidade(
  { faixa }: Pick<PrecoDoItem, 'faixa'>,
  daEscolha: Partial<Pick<ContextoDoItem, 'quantidadeMinima' | 'quantidadeMaxima'>>,
) {
  // Only a band with a `desconto` key counts as a step; for other bands the limits of the choice
  // hold. Each limit falls back alone: a step with minimum 10 and no maximum, over a choice of 1
  // to 100, gives 10 to 100. A limit of 0 in the step is kept.
  const passo = faixa && 'desconto' in faixa ? faixa : undefined;
  return {
    quantidadeMinima: passo?.quantidadeMinima ?? daEscolha.quantidadeMinima,
    quantidadeMaxima: passo?.quantidadeMaxima ?? daEscolha.quantidadeMaxima,
  };
}

function comissoes({ precoVenda }: PrecoDoItem, unidades: number, contexto: ContextoDoItem) {
  const comissaoItem = comissaoDoItem(precoVenda, unidades, contexto.comissaoProduto);
  // Leaves the key out rather than setting 0, so that the commission shown for the order stays.
  if (unidades <= 0) return { comissaoItem };
  return { comissaoItem, comissaoPedido: arredonda(contexto.comissaoDasOutrasLinhas + comissaoItem, 2) };
}

function cmvs(
  { precoVenda }: PrecoDoItem,
  unidades: number,
  contexto: ContextoDoItem,
  anterior: IndicadorDoCmv | undefined,
) {
  const { precoCusto, cmvMinimo, produtoId, linhasDoPedido, flags } = contexto;
  const item = calculaCmvDoItem({ precoVenda, unidades, precoCusto, cmvMinimo });
  const pedido = calculaCmvDoPedido(linhasDoPedido, { ...item, produtoId });
  const atual = anterior ?? { corCalculoCMV: '', mensagemCalculoCMV: '' };
  // Without a minimum CMV only the colour is reset; the earlier message is carried over.
  const indicador = (cmvMinimo ?? 0) > 0 ? indicadorDoCmv(pedido, flags, atual) : { ...atual, corCalculoCMV: '' };
  const { corCalculoCMV, mensagemCalculoCMV } = indicador;
  if (unidades > 0) {
    return { corCalculoCMV, mensagemCalculoCMV, cmvItem: item.cmvItem, cmvPedido: pedido.cmvPedido };
  }
  // `cmvPedido` is left out here, so the order keeps the value it had.
  return { corCalculoCMV, mensagemCalculoCMV, cmvItem: contexto.cmvDoPedidoSemQuantidade ? pedido.cmvPedido : 0 };
}
