/*
 * Checks the seller's budget from a single sale up to the balance: what an item earns or spends,
 * how that is stored in two columns, how lines add up, what a company leaves available and which
 * accounts keep a balance at all. Most cases are pure arithmetic; the last takes its rules from
 * the real integrations.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { calculaDescontoEVerba, colunasDaVerba, contaTemSaldoDeVerba, saldoDaVerba, verbaDisponivel } from './verba';

// The floor is 100 less 10%, so 90. At 95 each unit earns 5, but only the 4 in stock count: 20. At
// 85 each costs 5 and all 10 count: -50. Stock of 0 or less sets no cap, hence 50.
it.each([
  { precoVenda: 95, quantidade: 10, estoque: 4, verba: 20 },
  { precoVenda: 85, quantidade: 10, estoque: 4, verba: -50 },
  { precoVenda: 95, quantidade: 10, estoque: 0, verba: 50 },
  { precoVenda: 95, quantidade: 10, estoque: -3, verba: 50 },
  { precoVenda: 95, quantidade: 3, estoque: 4, verba: 15 },
  { precoVenda: 90, quantidade: 10, estoque: 4, verba: 0 },
  { precoVenda: null, quantidade: null, estoque: null, verba: 0 },
])('$quantidade units at $precoVenda with $estoque in stock: $verba', ({ precoVenda, quantidade, estoque, verba }) => {
  const venda = { precoBase: 100, descontoMaximo: 10, precoVenda, quantidadeInserida: quantidade };
  const resultado = calculaDescontoEVerba(venda, { precoVendaParaVerba: 100, estoque, casasDecimais: 2 });
  expect(resultado).toMatchObject({ precoXDesconto: 10, precoDescontado: 90 });
  // With null price and quantity the product is -90 * 0, which is -0; adding 0 makes it the plain
  // 0 that toBe tells apart.
  expect(resultado.verbaProduto + 0).toBe(verba);
});

it('rounds the lowest price before it measures the budget', () => {
  const venda = { precoBase: 37.45, descontoMaximo: 12, precoVenda: 34.99, quantidadeInserida: 1 };
  // 12% of 37.45 is 4.494, and 32.956 becomes 32.96 before it is taken from 34.99, which leaves
  // 2.03.
  expect(calculaDescontoEVerba(venda, { precoVendaParaVerba: 37.45, estoque: 10, casasDecimais: 2 })).toEqual({
    precoXDesconto: 4.494,
    precoDescontado: 32.96,
    verbaProduto: 2.03,
  });
});

it.each([
  { verba: 20, valorVerbaGerado: 20, valorVerbaConsumido: 0 },
  { verba: -50, valorVerbaGerado: 0, valorVerbaConsumido: -50 },
])('stores a budget of $verba', ({ verba, ...colunas }) => {
  expect(colunasDaVerba(verba)).toEqual(colunas);
});

// Consumption counts by its size, so -30 and 30 both give 70 - 30 = 40. The decimals check that
// float residue is rounded away.
it.each([
  {
    linhas: [
      [50, 0],
      [20, -30],
    ],
    saldo: 40,
  },
  {
    linhas: [
      [50, 0],
      [20, 30],
    ],
    saldo: 40,
  },
  {
    linhas: [
      [0.1, 0],
      [0.2, -0.3],
    ],
    saldo: 0,
  },
  { linhas: [[null, null]], saldo: 0 },
  { linhas: [], saldo: 0 },
])('balances $linhas to $saldo', ({ linhas, saldo }) => {
  const rows = linhas.map(([valorVerbaGerado, valorVerbaConsumido]) => ({ valorVerbaGerado, valorVerbaConsumido }));
  expect(saldoDaVerba(rows, 2)).toBe(saldo);
});

it('finds the budget of a company by its id, not by the position of its row', () => {
  const doVendedor = [
    { empresaId: 1, valorDisponivel: 100 },
    { empresaId: 2, valorDisponivel: 70 },
  ];
  const retidos = [
    { empresaId: 1, valorVerba: -10 },
    { empresaId: 2, valorVerba: -20.5 },
  ];
  const separada = { usaVerbaUnicaMultiempresa: false };
  // 70 less the 20.5 held back in company 2; a company without rows gets 0.
  expect(verbaDisponivel({ doVendedor, retidos }, 2, separada, 2)).toBe(49.5);
  expect(verbaDisponivel({ doVendedor, retidos }, 3, separada, 2)).toBe(0);
  // A shared budget takes the first row, 100, and everything held back: 100 - 10 - 20.5 = 69.5.
  expect(verbaDisponivel({ doVendedor, retidos }, 2, { usaVerbaUnicaMultiempresa: true }, 2)).toBe(69.5);
});

// QUARVO needs both flags on, and one alone is not enough.
it.each([
  ['NEXILO', {}, false],
  ['IVRA', {}, false],
  ['IVRA', { utilizaCalculoVerba: true }, true],
  ['QUARVO', { utilizaCalculoVerba: true }, false],
  ['QUARVO', { utilizaCalculoVerba: true, utilizaRegraPadraoQuarvo: true }, true],
  ['KALDOR', {}, true],
])('%s with %j keeps a balance: %s', (integracao, flags, tem) => {
  expect(contaTemSaldoDeVerba(integracaoDe(integracao, ''), { ...FLAGS_PADRAO, ...flags })).toBe(tem);
});
