/*
 * Runs tables of plain numbers through the rounding to whole packages, the group check and the box
 * suggestion; the cases share no state.
 */
import { caixasASugerir, emEmbalagens, usaEmbalagem } from './embalagem';

// 25 / 12 truncates to 2 packages, so 24; 5 and null truncate to 0 and are raised to one package.
it.each([
  { quantidade: 25, embalagem: 12, fica: 24 },
  { quantidade: 36, embalagem: 12, fica: 36 },
  { quantidade: 5, embalagem: 12, fica: 12 },
  { quantidade: null, embalagem: 12, fica: 12 },
  { quantidade: 5, embalagem: 0, fica: 5 },
  { quantidade: 5, embalagem: null, fica: 5 },
])('$quantidade units in packages of $embalagem: $fica', ({ quantidade, embalagem, fica }) => {
  expect(emEmbalagens(quantidade, embalagem)).toBe(fica);
});

// Entries of the list are compared whole, so '70' does not pass for '7'.
it.each([
  { codigoGrupoProduto: '7', usa: true },
  { codigoGrupoProduto: '70', usa: false },
  { codigoGrupoProduto: null, usa: false },
])('group $codigoGrupoProduto goes in packages: $usa', ({ codigoGrupoProduto, usa }) => {
  expect(usaEmbalagem({ codigoGrupoProduto }, '3:7')).toBe(usa);
});

// 33 leaves 9 in the open box, and 9 * 100 reaches 70 * 12 = 840; 32 leaves 8, and 800 does not.
it.each([
  { quantidade: 33, caixa: 12, percentual: 70, sugere: 3 },
  { quantidade: 32, caixa: 12, percentual: 70, sugere: undefined },
  { quantidade: 36, caixa: 12, percentual: 70, sugere: undefined },
  { quantidade: 3, caixa: 2, percentual: 50, sugere: 2 },
  { quantidade: 35, caixa: 12, percentual: 0, sugere: undefined },
  { quantidade: 5, caixa: 1, percentual: 70, sugere: undefined },
  { quantidade: 5, caixa: null, percentual: 70, sugere: undefined },
])('$quantidade units in boxes of $caixa suggest $sugere boxes', ({ quantidade, caixa, percentual, sugere }) => {
  expect(caixasASugerir(quantidade, caixa, percentual)).toBe(sugere);
});
