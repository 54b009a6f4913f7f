import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { arredonda } from '../../public/util/arredonda';
import { listaDe } from '../../public/util/lista-de';
import { reais } from '../../public/util/reais';
import { soma } from '../../public/util/soma';
import { faixaDe } from './faixa-de';
import { divide, type Numero } from './numero';

/* CMV is the cost of goods as a percentage of their sale. The base CMV is the one that a price table expects. */

/** A line of the order with the cost and the base CMV of its price record. */
export interface LinhaComCusto {
  produtoId: number;
  unidades: number;
  valorLiquidoItem: number;
  precoCusto: Numero;
  cmv: Numero;
}

/** The line on screen, which counts in place of the stored ones of its product. */
export interface CmvDoItem {
  totalVenda: number;
  totalCusto: number;
  /** Sale total at which the line would sit at the minimum CMV of its promotion; 0 without one. */
  totalBaseItem: number;
  /** Percent. */
  cmvItem: number;
}

export interface CmvDoPedido {
  cmvPedido: number;
  cmvBase: number;
  totalBase: number;
  totalLiquidoPedido: number;
}

export function calculaCmvDoItem(item: {
  precoVenda: Numero;
  unidades: number;
  precoCusto: Numero;
  /** Of the chosen CMV promotion. */
  cmvMinimo: Numero;
}): CmvDoItem {
  const unidades = Math.max(item.unidades, 0);
  const totalVenda = arredonda((item.precoVenda ?? 0) * unidades, 4);
  const totalCusto = arredonda((item.precoCusto ?? 0) * unidades, 4);
  return {
    totalVenda,
    totalCusto,
    totalBaseItem: vendaNoCmv(totalCusto, item.cmvMinimo),
    cmvItem: percentual(totalCusto, totalVenda),
  };
}

/** Of the lines, and of the product on screen with what is typed there. */
export function calculaCmvDoPedido(
  linhas: readonly LinhaComCusto[],
  naTela?: Omit<CmvDoItem, 'cmvItem'> & { produtoId: number },
): CmvDoPedido {
  const outras = linhas.filter((linha) => linha.produtoId !== naTela?.produtoId);
  const venda = soma(outras, vendaDaLinha) + (naTela?.totalVenda ?? 0);
  const custo = soma(outras, custoDaLinha) + (naTela?.totalCusto ?? 0);
  const baseDasLinhas = soma(outras, (linha) =>
    linha.cmv ? vendaNoCmv(custoDaLinha(linha), linha.cmv) : vendaDaLinha(linha),
  );
  const base = baseDasLinhas + (naTela?.totalBaseItem || naTela?.totalVenda || 0);
  return {
    cmvPedido: percentual(custo, venda),
    cmvBase: percentual(custo, base),
    totalBase: arredonda(base, 2),
    totalLiquidoPedido: arredonda(venda, 2),
  };
}

/**
 * For integrations: the app itself does not call this. The sum of the lines' percentages, one for each line with a base
 * CMV.
 */
export function somaCmvBase(linhas: readonly LinhaComCusto[]): number {
  const comCmv = linhas.filter((linha) => (linha.cmv ?? 0) > 0);
  return soma(comCmv, (linha) => percentual(custoDaLinha(linha), vendaNoCmv(custoDaLinha(linha), linha.cmv)));
}

/** For integrations: the app itself does not call this. What the order would have to come to, for its cost to be the CMV. */
export function getCmvCustoNegativo(linhas: readonly LinhaComCusto[], cmv: Numero, casasDecimais: number): number {
  return arredonda(vendaNoCmv(soma(linhas, custoDaLinha), cmv), casasDecimais);
}

/** The sale total at which a cost is that percentage of it; 0 without a percentage. */
export function vendaNoCmv(custo: number, cmv: Numero): number {
  return divide(custo * 100, Math.max(cmv ?? 0, 0));
}

export interface IndicadorDoCmv {
  /** Empty: no colour. */
  corCalculoCMV: string;
  mensagemCalculoCMV: string;
}

/** Above every threshold the indicator stays as it was. */
export function indicadorDoCmv(
  cmv: CmvDoPedido,
  flags: Pick<FlagsDaConta, 'faixasCalculoCMV' | 'coresCalculoCMV'>,
  atual: IndicadorDoCmv,
): IndicadorDoCmv {
  if (!flags.faixasCalculoCMV || !flags.coresCalculoCMV) return { ...atual, corCalculoCMV: '' };
  const faixa = faixaDe(diferencaDoCmv(cmv), listaDe(flags.faixasCalculoCMV, ':').map(Number), 'teto');
  if (faixa === undefined) return atual;
  const acima = `O CMV está ${reais(cmv.totalBase - cmv.totalLiquidoPedido)} acima do limite para o pedido!`;
  return {
    corCalculoCMV: `#${listaDe(flags.coresCalculoCMV, ':')[faixa]}`,
    mensagemCalculoCMV: faixa === 0 ? 'Rentabilidade boa!' : acima,
  };
}

/** Percentage points of the order above its base CMV. */
function diferencaDoCmv({ cmvPedido, cmvBase }: CmvDoPedido): number {
  return arredonda(cmvPedido - cmvBase, 2);
}

function vendaDaLinha(linha: LinhaComCusto): number {
  return linha.valorLiquidoItem * linha.unidades;
}

function custoDaLinha(linha: LinhaComCusto): number {
  return (linha.precoCusto ?? 0) * linha.unidades;
}

function percentual(custo: number, venda: number): number {
  return arredonda(divide(custo * 100, venda), 2);
}
