import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import type { PromocaoDoProduto } from '../model/promocao-do-produto';
import type { Colunas, Numero } from './numero';

/** What a quantity changes in the price of an item. */
export interface Faixa {
  /** From this quantity on. */
  quantidade: number;
}

export interface FaixaDePrecoFixo extends Faixa {
  precoFixo: number;
}

export interface DescontoPorQuantidade extends Faixa {
  /** Percent. */
  desconto: number;
}

export interface FaixaDeDesconto extends DescontoPorQuantidade {
  quantidadeMinima?: Numero;
  quantidadeMaxima?: Numero;
}

/** What a growing quantity passes: from a fixed price on, no discount counts any more. */
export function faixasQueValem(
  fixas: readonly FaixaDePrecoFixo[],
  descontos: readonly FaixaDeDesconto[],
): (FaixaDePrecoFixo | FaixaDeDesconto)[] {
  const primeiraFixa = Math.min(...fixas.map(({ quantidade }) => quantidade));
  return [...descontos.filter(({ quantidade }) => quantidade < primeiraFixa), ...fixas].sort(
    (a, b) => a.quantidade - b.quantidade,
  );
}

/** The columns of a price row that belong to each of its bands. */
const COLUNAS_DAS_FAIXAS = [
  ['quantidade1', 'percentualDesconto1', 'precoFixo1'],
  ['quantidade2', 'percentualDesconto2', 'precoFixo2'],
  ['quantidade3', 'percentualDesconto3', 'precoFixo3'],
  ['quantidade4', 'percentualDesconto4', 'precoFixo4'],
  ['quantidade5', 'percentualDesconto5', 'precoFixo5'],
] as const;
export type LinhaComFaixas = Partial<Record<(typeof COLUNAS_DAS_FAIXAS)[number][number], Numero>>;

/** The last one that the quantity reaches, whether or not the quantities grow along the list. */
export function faixaEmVigor<F extends Faixa>(faixas: readonly F[], quantidade: Numero): F | undefined {
  return faixas.filter((faixa) => faixa.quantidade <= (quantidade ?? 0)).at(-1);
}

/** The discount of the band that the quantity reaches, or else that in force below the first. */
export function descontoDaFaixa(faixas: readonly DescontoPorQuantidade[], quantidade: Numero, abaixo: Numero): Numero {
  return faixaEmVigor(faixas, quantidade)?.desconto ?? abaixo;
}

/** From which quantities on the steps of a promotion hold, the smallest first; without steps it holds from 1. */
export function quantidadesDosPassos(passos: readonly FaixaDeDesconto[]): number[] {
  const quantidades = passos.map(({ quantidade, quantidadeMinima }) => Math.max(quantidade, quantidadeMinima ?? 0, 1));
  return quantidades.length ? quantidades.sort((a, b) => a - b) : [1];
}

/** The discount bands of a price row count instead of its discount. A band discount of 0 is one, a negative one is not. */
export function usaFaixasDaLinha(
  { percentualDesconto1 }: Colunas<TabelaPrecoProdutoModel, 'percentualDesconto1'>,
  usaFaixa: boolean,
): boolean {
  return usaFaixa && percentualDesconto1 != null && percentualDesconto1 >= 0;
}

export function faixasDaLinha(linha: LinhaComFaixas): FaixaDeDesconto[] {
  const faixas: FaixaDeDesconto[] = [];
  for (const [daQuantidade, doDesconto] of COLUNAS_DAS_FAIXAS) {
    const quantidade = linha[daQuantidade] ?? 0;
    const desconto = linha[doDesconto] ?? 0;
    if (quantidade > 0) faixas.push({ quantidade, desconto });
  }
  return faixas;
}

/** The bands of a price row together with further discounts by quantity: from each quantity on the higher one counts. */
export function comDescontosPorQuantidade(
  daLinha: readonly FaixaDeDesconto[],
  outros: readonly DescontoPorQuantidade[],
  descontoMaximo: Numero,
): FaixaDeDesconto[] {
  const faixas = [...new Set([1, ...[...daLinha, ...outros].map(({ quantidade }) => quantidade)])]
    .sort((a, b) => a - b)
    .map((quantidade) => {
      const doPreco = descontoDaFaixa(daLinha, quantidade, descontoMaximo) ?? 0;
      const desconto = Math.max(doPreco, descontoDaFaixa(outros, quantidade, 0) ?? 0);
      return { quantidade, desconto };
    });
  return faixas.filter(({ desconto }, i) => desconto !== faixas.at(i - 1)?.desconto || i === 0);
}

/** The first band without a quantity ends the list; one without a price is left out. */
export function faixasDePrecoFixo(linha: LinhaComFaixas): FaixaDePrecoFixo[] {
  const faixas: FaixaDePrecoFixo[] = [];
  for (const [daQuantidade, , doPreco] of COLUNAS_DAS_FAIXAS) {
    const quantidade = linha[daQuantidade] ?? 0;
    if (!(quantidade > 0)) break;
    const precoFixo = linha[doPreco];
    if (precoFixo) faixas.push({ quantidade, precoFixo });
  }
  return faixas;
}

/** Between its steps, and below the first one, a promotion sells from the smallest to the largest quantity of them all. */
export function limitesDosPassos(passos: readonly FaixaDeDesconto[]) {
  if (!passos.length) return {};
  const maximas = passos.map(({ quantidadeMaxima }) => quantidadeMaxima || Infinity);
  const maxima = Math.max(...maximas);
  return {
    quantidadeMinima: Math.min(...passos.map(({ quantidadeMinima }) => quantidadeMinima ?? 0)),
    quantidadeMaxima: Number.isFinite(maxima) ? maxima : 0,
  };
}

type PassoDaPromocao = Colunas<
  PromocaoDoProduto,
  'quantidadeCombo' | 'percentualDesconto' | 'quantidadeMinima' | 'quantidadeMaxima'
>;

/** The stepped discounts of a promotion, one row for each discount. */
export function faixasDaPromocao(passos: readonly PassoDaPromocao[]): FaixaDeDesconto[] {
  return passos.map(({ quantidadeCombo, percentualDesconto, quantidadeMinima, quantidadeMaxima }) => ({
    quantidade: quantidadeCombo ?? 0,
    desconto: percentualDesconto ?? 0,
    quantidadeMinima,
    quantidadeMaxima,
  }));
}
