/** A column or an input that may be empty. An empty one counts as 0 unless a rule says otherwise. */
export type Numero = number | null | undefined;

/** The columns of a row that a rule reads, each of which an account may leave empty. */
export type Colunas<L, C extends keyof L> = { readonly [coluna in C]: L[coluna] | null | undefined };

/** 0 for a divisor of 0: an order without value or a product without cost has no margin to show. */
export function divide(dividendo: number, divisor: number): number {
  return divisor === 0 ? 0 : dividendo / divisor;
}
