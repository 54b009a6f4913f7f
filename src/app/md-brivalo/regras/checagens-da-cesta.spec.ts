/*
 * Checks the refusals of supplier baskets, one changed basket at a time, then how several refusals
 * join into one text.
 */
import { recusaDaCesta } from './checagens-da-cesta';

const CESTA = {
  nomeFabricante: 'Alfa',
  total: 300,
  quantidadeComprada: 10,
  valorMinimoPedido: 300,
  quantidadeMinimaUnidade: 10,
  prazos: [{}],
  prazo: {},
};

// The minimums themselves pass: 300.00 and 10 units are enough, 299.99 or 9 are not. A missing
// term only counts while `prazos` offers one.
it.each([
  { caso: 'at its minimums', mudanca: {}, recusa: undefined },
  { caso: 'a cent short', mudanca: { total: 299.99 }, recusa: 'valor mínimo' },
  { caso: 'a unit short', mudanca: { quantidadeComprada: 9 }, recusa: 'no mínimo <b>10 unidades' },
  { caso: 'without a term', mudanca: { prazo: undefined }, recusa: 'Escolha um prazo' },
  { caso: 'without a term to choose', mudanca: { prazo: undefined, prazos: [] }, recusa: undefined },
])('a basket $caso', ({ mudanca, recusa }) => {
  const texto = recusaDaCesta([CESTA, { ...CESTA, ...mudanca }])?.texto;
  if (recusa) expect(texto).toContain(recusa);
  else expect(texto).toBeUndefined();
});

// The policy's own minimum of 450 appears only once no basket is refused.
it('names each supplier with what his basket lacks, and only then a minimum of the terms', () => {
  const alcance = { politica: 'OL Norte', valorMinimo: 450 };
  const faltam = [
    { ...CESTA, total: 10 },
    { ...CESTA, nomeFabricante: 'Beta', prazo: undefined },
  ];
  // `[^]*` also crosses line breaks, which `.` does not.
  expect(recusaDaCesta(faltam, alcance)?.texto).toMatch(/Alfa<.*valor mínimo[^]*Escolha um prazo para <b>Beta</);
  expect(recusaDaCesta([CESTA], alcance)?.texto).toMatch(/OL Norte<.*450,00/);
});
