/*
 * Pins the edges of the price rules with small made-up rows: which table row is cheapest, when a
 * quantity bonus or a client's price type counts, and which table a client may not use. The cases
 * call pure functions and share only the row builder below.
 */
import { comCondicaoQb, melhorPreco, melhorPrecoDoCliente, tabelaProibida } from './tabela-preco';

const preco = (precoProduto: number | null, percentualDesconto: number | null, percentualDesconto1: number | null) => ({
  precoProduto,
  percentualDesconto,
  percentualDesconto1,
});

// Net price decides: 100 less 10% is 90 and beats 95. In the fourth case both rows net 90, so the
// first stays. A null price is left out instead of winning as 0.
it.each([
  { linhas: [preco(100, 10, null), preco(95, null, null)], melhor: 0 },
  { linhas: [preco(100, null, 5), preco(96, null, null)], melhor: 0 },
  { linhas: [preco(100, 0, 5), preco(94, 0, 0)], melhor: 1 },
  { linhas: [preco(90, null, null), preco(100, 10, null)], melhor: 0 },
  { linhas: [preco(null, null, null), preco(50, null, null)], melhor: 1 },
  { linhas: [], melhor: undefined },
])('the best of $linhas is number $melhor', ({ linhas, melhor }) => {
  expect(melhorPreco(linhas)).toBe(melhor === undefined ? undefined : linhas[melhor]);
});

// The second case has a match for table 3, but only the first condition is read, and that one is
// for table 4.
it.each([
  { condicoes: [{ tabelaPrecoId: 3, ped_bonif: 10, bonif: 1 }], ganha: { ped_bonif: 10, bonif: 1 } },
  {
    condicoes: [
      { tabelaPrecoId: 4, ped_bonif: 10, bonif: 1 },
      { tabelaPrecoId: 3, ped_bonif: 10, bonif: 1 },
    ],
    ganha: {},
  },
  { condicoes: [{ tabelaPrecoId: 3, ped_bonif: null, bonif: 1 }], ganha: {} },
  { condicoes: [], ganha: {} },
])('the quantity bonus of $condicoes adds $ganha', ({ condicoes, ganha }) => {
  expect(comCondicaoQb({ tabelaPrecoId: 3 }, condicoes)).toEqual({ tabelaPrecoId: 3, ...ganha });
});

// Type n picks the nth price. Type 2 finds a 0 and type 4 finds nothing, so both keep the 10.
it.each([
  { tipoPreco: 1, esperado: 9 },
  { tipoPreco: 2, esperado: 10 },
  { tipoPreco: 3, esperado: 9.5 },
  { tipoPreco: 4, esperado: 10 },
  { tipoPreco: null, esperado: 10 },
])('a client of price type $tipoPreco pays $esperado', ({ tipoPreco, esperado }) => {
  expect(melhorPrecoDoCliente(10, { precoVenda: 9, precoVenda2: 0, precoVenda3: 9.5 }, tipoPreco)).toBe(esperado);
});

it("names the order's own price table that a client may not use in its company", () => {
  const tabela = (tabelaPrecoId: number, empresaId = 1) => ({ tabelaPrecoId, empresaId });
  const partes = [
    { ...tabela(1), tabelaPrecoNomeStr: 'Atacado' },
    { ...tabela(2, 2), tabelaPrecoNomeStr: 'Varejo' },
  ];
  const aberta = (id: number, empresaId = 1) => ({ id, empresaId });
  // Table 2 is open in company 1 only, while the part that uses it belongs to company 2; id and
  // company must both match.
  expect(tabelaProibida([aberta(1), aberta(2)], partes)).toBe('Varejo');
  expect(tabelaProibida([aberta(1), aberta(2, 2)], partes)).toBe('');
});
