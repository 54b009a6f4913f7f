/*
 * Table test for `recusaDaBonificacao`: each case changes one bonus that passes, 6 units of a
 * stock of 6 in multiples of 3.
 */
import { recusaDaBonificacao } from './bonificacao';

const BONUS = { nome: 'SORO', quantidadeBonificada: 6, estoque: 6, multiplicadorVerba: 3 };

it.each([
  { caso: 'as the budget gives it', bonus: {}, saldo: 0, texto: undefined },
  { caso: 'in broken multiples', bonus: { quantidadeBonificada: 4 }, saldo: 9, texto: 'múltiplos de <b>3</b>' },
  { caso: 'beyond the stock', bonus: { estoque: 5 }, saldo: 9, texto: '>5 un/cx<' },
  { caso: 'beyond the budget', bonus: {}, saldo: -1.5, texto: 'faltam <b>R$\u00a01,50</b>' },
  { caso: 'taken back', bonus: { quantidadeBonificada: null, estoque: -2 }, saldo: 9, texto: undefined },
])('bonus units $caso', ({ bonus, saldo, texto }) => {
  // With a null quantity, 0 units are asked for, so even a stock of -2 refuses nothing.
  const recusa = recusaDaBonificacao([{ ...BONUS, ...bonus }], saldo)?.texto;
  if (texto) expect(recusa).toContain(texto);
  else expect(recusa).toBeUndefined();
});
