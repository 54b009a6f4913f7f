import { arredonda } from '../../public/util/arredonda';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import { divide, type Colunas, type Numero } from './numero';

/** So many percent of an amount; without `casas` unrounded. */
export function parteDe(total: Numero, percentual: Numero, casas?: number): number {
  const valor = ((total ?? 0) * (percentual ?? 0)) / 100;
  return casas === undefined ? valor : arredonda(valor, casas);
}

/** Price less a percentage; without `casas` unrounded. */
export function precoComDesconto(preco: Numero, percentual: Numero, casas?: number): number {
  const liquido = (preco ?? 0) - parteDe(preco, percentual);
  return casas === undefined ? liquido : arredonda(liquido, casas);
}

/** Percent, to 4 places; negative above the base price. */
export function percentualAbaixo(precoBase: number, preco: number): number {
  return arredonda(divide((precoBase - preco) * 100, precoBase), 4);
}

/** The net price of a price or promotion row. The discount is rounded, the price is not. */
export function precoDaLinha(linha: Colunas<TabelaPrecoProdutoModel, 'precoProduto' | 'percentualDesconto'>): number {
  return (linha.precoProduto ?? 0) - parteDe(linha.precoProduto, linha.percentualDesconto, 4);
}

/** A table price less the percentage of a term. A negative percentage raises the price. */
export function precoNoPrazo(precoTabela: number, acrescimoPrazo: Numero, casasDecimais: number): number {
  return arredonda(precoComDesconto(precoTabela, acrescimoPrazo, 2), casasDecimais);
}

/** The percentage that a payment condition takes off by its price factor. One without a factor changes nothing. */
export function descontoDoCoeficiente(coeficiente: Numero, casasDecimais: number): number {
  return coeficiente ? arredonda(100 - coeficiente * 100, casasDecimais) : 0;
}

/** The table price behind one at a term. */
export function precoSemPrazo(precoNoPrazo: number, acrescimoPrazo: Numero, casasDecimais: number): number {
  return arredonda(divide(precoNoPrazo * 100, 100 - (acrescimoPrazo ?? 0)), casasDecimais);
}

/** What is left of the sale price when the client pays in cash. */
export function precoComDescontoFinanceiro(precoVenda: Numero, percentual: Numero, casasDecimais: number): number {
  return precoComDesconto(precoVenda, Math.max(percentual ?? 0, 0), casasDecimais);
}
