/*
 * Adds up numbers, or one figure per row, starting from 0 for an empty list; rounding is done
 * once, on the total.
 */
import { arredonda } from './arredonda';

/** Without `casas` unrounded: 0.1 + 0.2 comes out above 0.3. */
export function soma(valores: readonly number[]): number;
export function soma<L>(linhas: readonly L[], valor: (linha: L) => number, casas?: number): number;
export function soma<L>(linhas: readonly L[], valor: (linha: L) => number = Number, casas?: number): number {
  const total = linhas.reduce((parcial, linha) => parcial + valor(linha), 0);
  return casas === undefined ? total : arredonda(total, casas);
}
