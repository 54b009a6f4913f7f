/*
 * Picks the SQL columns of a line `it` that hold its promotions: under `umaPromocaoPorLinha` both
 * functions give `promocaoId`, otherwise `promocaoCmvId` is read as well.
 */
import type { Integracao } from '../contrato/integracao';

/* What names the promotions of an order's line. */

export type PromocoesDaLinha = Pick<Integracao, 'umaPromocaoPorLinha'>;

export function promocoesDoItem({ umaPromocaoPorLinha }: PromocoesDaLinha): string {
  return umaPromocaoPorLinha ? 'it.promocaoId' : 'it.promocaoId, it.promocaoCmvId';
}

export function promocaoCmvDoItem({ umaPromocaoPorLinha }: PromocoesDaLinha): string {
  return umaPromocaoPorLinha ? 'it.promocaoId' : 'it.promocaoCmvId';
}
