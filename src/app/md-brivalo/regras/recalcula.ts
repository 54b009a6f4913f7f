import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import { type Checagens, primeiraRecusa, type Recusa } from './checagens';
import type { ItemAInserir } from './checagens-do-item';
import { calculaCmvDoItem, calculaCmvDoPedido, indicadorDoCmv, type IndicadorDoCmv, type LinhaComCusto } from './cmv';
import { comissaoDoItem } from './comissao';
import { valorDoRessarcimento, type CalculaImpostos } from './impostos';
import type { Numero } from './numero';
import { recalculaPreco } from './preco';
import type { BaseDoPreco, FaixasAplicadas, ItemNegociado, Origem, PrecoDoItem } from './preco';
import { precoComDescontoFinanceiro } from './preco-com-desconto';
import { rentabilidadeDoItem, type DadosDaRentabilidade } from './rentabilidade-por-versao';
import type { FlagsDaRentabilidade, Rentabilidade } from './rentabilidade-por-versao';
import type { CalculaVerba } from './verba';

type DoResultado = keyof ItemNegociado | 'precoBase' | 'verbaInserida' | 'flags';

/** What is read once when a price row is chosen, and handed in at every key. */
export interface ContextoDoItem extends BaseDoPreco, Omit<ItemAInserir, DoResultado> {
  flags: ItemAInserir['flags'] &
    FlagsDaRentabilidade &
    Pick<FlagsDaConta, 'faixasCalculoCMV' | 'coresCalculoCMV' | 'casasDecimaisTributacao'>;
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
  comissaoDasOutrasLinhas: number;
  precoCusto: Numero;
  /** Of the chosen CMV promotion. */
  cmvMinimo: Numero;
  cmvDoPedidoSemQuantidade: boolean;
  linhasDoPedido: readonly LinhaComCusto[];
  rentabilidade: DadosDaRentabilidade;
}

/** A missing field keeps the value it had. */
export interface ValoresDoItem extends IndicadorDoCmv, Rentabilidade {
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
  comissaoPedido?: number;
  cmvItem: number;
  cmvPedido?: number;
  /** Why the item could not go into the order as it stands. */
  recusa: Recusa | undefined;
}

export type ItemCalculado = PrecoDoItem & ValoresDoItem;

export interface EntradaDoItem {
  item: ItemNegociado;
  contexto: ContextoDoItem;
  origem: Origem;
  /** The last answer for the same price row. */
  anterior?: FaixasAplicadas & IndicadorDoCmv;
}

/** Everything that follows from the inputs of the negotiation window. */
export function recalcula({ item, contexto, origem, anterior }: EntradaDoItem): ItemCalculado {
  const preco = recalculaPreco(item, contexto, origem, anterior);
  const { casasDecimais } = contexto;
  const precoVenda = preco.precoVenda ?? 0;
  const quantidade = preco.quantidadeInserida ?? 0;
  const { st: stUnitario, ipi: ipiUnitario = 0, peso: pesoUnitario = 0 } = contexto.impostos(preco);
  const unidades = quantidade * contexto.fatorDoVolume;
  const stTotal = stUnitario * unidades;
  const totalMaisSt = precoVenda * unidades + stTotal;
  const verba = contexto.produtoParaBonificacao ? -totalMaisSt : contexto.verba(preco, casasDecimais);
  const verbaInserida = arredonda(verba, casasDecimais);
  // The steps of a promotion have limits of their own.
  const passo = preco.faixa && 'desconto' in preco.faixa ? preco.faixa : undefined;
  const limites = {
    quantidadeMinima: passo?.quantidadeMinima ?? contexto.quantidadeMinima,
    quantidadeMaxima: passo?.quantidadeMaxima ?? contexto.quantidadeMaxima,
  };
  return {
    ...preco,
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
    ...comissoes(preco, contexto),
    ...cmvs(preco, contexto, anterior),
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
