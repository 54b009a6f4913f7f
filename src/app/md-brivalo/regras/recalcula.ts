import { arredonda } from '../../public/util/arredonda';
import type { FlagsDaConta } from '../../public/util/flags-da-conta';
import { primeiraRecusa, type Checagens, type Recusa } from './checagens';
import { CHECAGENS_DO_ITEM, type ItemAInserir } from './checagens-do-item';
import { calculaCmvDoItem, calculaCmvDoPedido, indicadorDoCmv, type IndicadorDoCmv, type LinhaComCusto } from './cmv';
import { comissaoDoItem } from './comissao';
import { calculaStVorlan, valorDoRessarcimento, type TributacaoVorlan } from './impostos';
import type { Numero } from './numero';
import { recalculaPreco } from './preco';
import type { BaseDoPreco, FaixasAplicadas, ItemNegociado, Origem, PrecoDoItem } from './preco';
import { precoComDescontoFinanceiro } from './preco-com-desconto';
import { rentabilidadeDoItem, type DadosDaRentabilidade } from './rentabilidade-por-versao';
import type { FlagsDaRentabilidade, Rentabilidade } from './rentabilidade-por-versao';
import { calculaDescontoEVerba } from './verba';

type DoResultado = keyof ItemNegociado | 'precoBase' | 'verbaInserida' | 'flags';

/** What is read once when a price row is chosen, and handed in at every key. */
export interface ContextoDoItem extends BaseDoPreco, Omit<ItemAInserir, DoResultado> {
  flags: ItemAInserir['flags'] & FlagsDaRentabilidade & Pick<FlagsDaConta, 'faixasCalculoCMV' | 'coresCalculoCMV'>;
  produtoId: number;
  /** The whole value of a bonus item, with its ST, is paid from the budget. */
  produtoParaBonificacao: boolean;
  percentualDescontoFinanceiro: Numero;
  percRessarcimento: Numero;
  temVendaRessarcimento: boolean;
  /** Its ST takes the place of the one by reimbursement. */
  tributacaoVorlan?: TributacaoVorlan;
  /** Percent. */
  ipi?: Numero;
  /** Units on which the item can earn budget; 0 or none: all of them. */
  estoqueParaVerba: Numero;
  /** Percent. */
  comissaoProduto: Numero;
  comissaoDasOutrasLinhas: number;
  precoCusto: Numero;
  /** Of the chosen CMV promotion. */
  cmvMinimo: Numero;
  cmvDoPedidoSemQuantidade: boolean;
  linhasDoPedido: readonly LinhaComCusto[];
  rentabilidade: DadosDaRentabilidade;
}

/** Per unit. A variant adds what else it taxes. */
export interface Impostos {
  stUnitario: number;
}

/** The rules that variants replace. They have read their rows before: a rule only calculates. */
export interface RegrasDoItem<C extends ContextoDoItem, I extends Impostos> {
  impostos: (preco: PrecoDoItem, contexto: C) => I;
  verbaDoItem: (preco: PrecoDoItem, contexto: C) => number;
  checagens: Checagens<ItemAInserir>;
}

export const REGRAS_DO_ITEM: RegrasDoItem<ContextoDoItem, Impostos> = {
  impostos: (preco, { tributacaoVorlan, ipi, percRessarcimento, temVendaRessarcimento, casasDecimais }) => ({
    stUnitario: tributacaoVorlan
      ? calculaStVorlan({ ...preco, desconto: preco.descontoInserido, ipi }, tributacaoVorlan, casasDecimais)
      : valorDoRessarcimento(preco.precoVenda, percRessarcimento, temVendaRessarcimento),
  }),
  verbaDoItem: (preco, { estoqueParaVerba: estoque, casasDecimais }) =>
    calculaDescontoEVerba(preco, { precoVendaParaVerba: preco.precoBase, estoque, casasDecimais }).verbaProduto,
  checagens: CHECAGENS_DO_ITEM,
};

/** A missing field keeps the value it had. */
export interface ValoresDoItem extends IndicadorDoCmv, Rentabilidade {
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
  comissaoPedido?: number;
  cmvItem: number;
  cmvPedido?: number;
  /** Why the item could not go into the order as it stands. */
  recusa: Recusa | undefined;
}

export type ItemCalculado<I extends Impostos = Impostos> = PrecoDoItem & I & ValoresDoItem;

export interface EntradaDoItem<C extends ContextoDoItem> {
  item: ItemNegociado;
  contexto: C;
  origem: Origem;
  /** The last answer for the same price row. */
  anterior?: FaixasAplicadas & IndicadorDoCmv;
}

/** Everything that follows from the inputs of the negotiation window. */
export function recalcula<C extends ContextoDoItem>(entrada: EntradaDoItem<C>): ItemCalculado;
export function recalcula<C extends ContextoDoItem, I extends Impostos>(
  entrada: EntradaDoItem<C>,
  regras: RegrasDoItem<C, I>,
): ItemCalculado<I>;
export function recalcula<C extends ContextoDoItem>(
  { item, contexto, origem, anterior }: EntradaDoItem<C>,
  regras: RegrasDoItem<C, Impostos> = REGRAS_DO_ITEM,
): ItemCalculado {
  const preco = recalculaPreco(item, contexto, origem, anterior);
  const { casasDecimais } = contexto;
  const precoVenda = preco.precoVenda ?? 0;
  const quantidade = preco.quantidadeInserida ?? 0;
  const impostos = regras.impostos(preco, contexto);
  const stTotal = impostos.stUnitario * quantidade;
  const totalMaisSt = precoVenda * quantidade + stTotal;
  const verba = contexto.produtoParaBonificacao ? -totalMaisSt : regras.verbaDoItem(preco, contexto);
  const verbaInserida = arredonda(verba, casasDecimais);
  // The steps of a promotion have limits of their own.
  const passo = preco.faixa && 'desconto' in preco.faixa ? preco.faixa : undefined;
  const limites = {
    quantidadeMinima: passo?.quantidadeMinima ?? contexto.quantidadeMinima,
    quantidadeMaxima: passo?.quantidadeMaxima ?? contexto.quantidadeMaxima,
  };
  return {
    ...preco,
    ...impostos,
    precoVendaComDescontoFinanceiro: precoComDescontoFinanceiro(
      precoVenda,
      contexto.percentualDescontoFinanceiro,
      casasDecimais,
    ),
    stTotal,
    precoUnitarioMaisSt: precoVenda + impostos.stUnitario,
    totalMaisSt,
    valorProdutoRessarcimento: valorDoRessarcimento(
      precoVenda,
      contexto.percRessarcimento,
      contexto.temVendaRessarcimento,
    ),
    verbaInserida,
    ...comissoes(preco, contexto),
    ...cmvs(preco, contexto, anterior),
    ...rentabilidadeDoItem(
      { ...preco, stUnitario: impostos.stUnitario, precoCusto: contexto.precoCusto },
      contexto.rentabilidade,
      contexto.flags,
      casasDecimais,
    ),
    ...limites,
    recusa: primeiraRecusa(regras.checagens, { ...contexto, ...preco, ...limites, verbaInserida }),
  };
}

function comissoes(preco: PrecoDoItem, contexto: ContextoDoItem) {
  const comissaoItem = comissaoDoItem(preco.precoVenda, preco.quantidadeInserida, contexto.comissaoProduto);
  if ((preco.quantidadeInserida ?? 0) <= 0) return { comissaoItem };
  return { comissaoItem, comissaoPedido: arredonda(contexto.comissaoDasOutrasLinhas + comissaoItem, 2) };
}

function cmvs(preco: PrecoDoItem, contexto: ContextoDoItem, anterior: IndicadorDoCmv | undefined) {
  const { precoCusto, cmvMinimo, produtoId, linhasDoPedido, flags } = contexto;
  const item = calculaCmvDoItem({ ...preco, precoCusto, cmvMinimo });
  const pedido = calculaCmvDoPedido(linhasDoPedido, { ...item, produtoId });
  const atual = anterior ?? { corCalculoCMV: '', mensagemCalculoCMV: '' };
  const indicador = (cmvMinimo ?? 0) > 0 ? indicadorDoCmv(pedido, flags, atual) : { ...atual, corCalculoCMV: '' };
  const { corCalculoCMV, mensagemCalculoCMV } = indicador;
  if ((preco.quantidadeInserida ?? 0) > 0) {
    return { corCalculoCMV, mensagemCalculoCMV, cmvItem: item.cmvItem, cmvPedido: pedido.cmvPedido };
  }
  return { corCalculoCMV, mensagemCalculoCMV, cmvItem: contexto.cmvDoPedidoSemQuantidade ? pedido.cmvPedido : 0 };
}
