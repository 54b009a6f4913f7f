import { comCondicaoQb, melhorPrecoDoCliente, tabelaProibida } from './tabela-preco';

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
  expect(tabelaProibida([aberta(1), aberta(2)], partes)).toBe('Varejo');
  expect(tabelaProibida([aberta(1), aberta(2, 2)], partes)).toBe('');
});
