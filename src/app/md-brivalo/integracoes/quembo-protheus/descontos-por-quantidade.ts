import { type DescontoPorQuantidade, type FaixaDeDesconto, faixaEmVigor } from '../../regras/faixas';
import type { Numero } from '../../regras/numero';
import { precoComDesconto } from '../../regras/preco-com-desconto';

/** The bands of a price row together with further discounts by quantity: from each quantity on the higher one counts. */
export function comDescontosPorQuantidade(
  daLinha: readonly FaixaDeDesconto[],
  outros: readonly DescontoPorQuantidade[],
  { precoProduto, descontoMaximo }: { precoProduto: Numero; descontoMaximo: Numero },
): FaixaDeDesconto[] {
  const faixas = [...new Set([1, ...[...daLinha, ...outros].map(({ quantidade }) => quantidade)])]
    .sort((a, b) => a - b)
    .map((quantidade) => {
      const doPreco = faixaEmVigor(daLinha, quantidade)?.desconto ?? descontoMaximo ?? 0;
      const desconto = Math.max(doPreco, faixaEmVigor(outros, quantidade)?.desconto ?? 0);
      return { quantidade, desconto, valor: precoComDesconto(precoProduto, desconto) };
    });
  return faixas.filter(({ desconto }, i) => desconto !== faixas.at(i - 1)?.desconto || i === 0);
}
