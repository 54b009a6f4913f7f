/*
 * Checks that the margin of an item and of an order follows the account's version, using one sale
 * whose numbers give a known result in each formula. The cases vary one input at a time from
 * `VENDA` and `DADOS`, so changing either constant shifts many expected values.
 */
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { rentabilidadeDoItem, rentabilidadeDoPedido, type DadosDaRentabilidade } from './rentabilidade-por-versao';

const VENDA = {
  precoBase: 11,
  precoVenda: 10,
  stUnitario: 2,
  quantidadeInserida: 3,
  descontoInserido: 8,
  precoCusto: 8,
};
/**
 * `precoDasFaixas` equals the sale's `precoBase`, so version 7 reads the entered discount. The
 * cost is 4 × 2 = 8 for versions 2, 5 and 8. Version 10 gives 0 because its two rows are absent.
 */
const DADOS: DadosDaRentabilidade = {
  excluida: false,
  lote: { precoCustoMedio: 4, precoCustoMedioComercial: 8, percentualDespesasVenda: 10, codigoClatri: '' },
  fatorConversao: 2,
  faixasRentabilidade7: [
    ['BAIXA', 20, 5],
    ['MÉDIA', 10, 11],
  ],
  precoDasFaixas: 11,
  faixasDaEmpresa: [],
};

it.each([
  { versao: 1, valor: 50 },
  { versao: 2, valor: 25 },
  { versao: 3, valor: 50 },
  { versao: 5, valor: 20 },
  { versao: 6, valor: 20 },
  { versao: 7, valor: 11 },
  { versao: 8, valor: 25 },
  { versao: 10, valor: 0 },
])('version $versao gives $valor %', ({ versao, valor }) => {
  const flags = { ...FLAGS_PADRAO, usaRentabilidade: true, versaoCalculoRentabilidade: versao };
  expect(rentabilidadeDoItem(VENDA, DADOS, flags, 2).valorRentabilidade).toBe(valor);
  // An excluded product has margin 0 in every version listed, whereas switching margins off yields
  // no fields.
  expect(rentabilidadeDoItem(VENDA, { ...DADOS, excluida: true }, flags, 2).valorRentabilidade).toBe(0);
  expect(rentabilidadeDoItem(VENDA, DADOS, { ...flags, usaRentabilidade: false }, 2)).toEqual({});
});

it('counts the discount paid from the budget in version 7', () => {
  const flags = { ...FLAGS_PADRAO, usaRentabilidade: true, versaoCalculoRentabilidade: 7 };
  // 8 + 5 = 13 passes the limit of 10, leaving only the band up to 20.
  expect(rentabilidadeDoItem({ ...VENDA, descontoVerbaInserido: 5 }, DADOS, flags, 2).valorRentabilidade).toBe(5);
});

it('a fixed price falls in the band that it reaches from the price of the table, in version 7', () => {
  const flags = { ...FLAGS_PADRAO, usaRentabilidade: true, versaoCalculoRentabilidade: 7 };
  // 9.5 lies about 13.6 % below 11, hence the band up to 20; the entered discount of 0 would have
  // given 11.
  const noPrecoFixo = { ...VENDA, precoBase: 9.5, precoVenda: 9.5, descontoInserido: 0 };
  expect(rentabilidadeDoItem(noPrecoFixo, DADOS, flags, 2).valorRentabilidade).toBe(5);
});

it('says nothing about a discount beyond the bands of version 7', () => {
  const flags = { ...FLAGS_PADRAO, usaRentabilidade: true, versaoCalculoRentabilidade: 7 };
  expect(rentabilidadeDoItem({ ...VENDA, descontoInserido: 25 }, DADOS, flags, 2)).toEqual({});
});

it('takes the colour of the company before that of the account', () => {
  const flags = { ...FLAGS_PADRAO, usaRentabilidade: true, versaoCalculoRentabilidade: 2, faixasRentabilidade: '0:30' };
  // The value 25 is both ends of this band, so the test also holds the limits to be inclusive.
  const faixa = { id: 1, empresaId: 1, descricao: 'Boa', valorInicial: 25, valorFinal: 25, cor: '#abcdef' };
  const faixasDaEmpresa = [{ ...faixa, valorInicial: 0, valorFinal: 24.99, cor: '#000000' }, faixa];
  expect(rentabilidadeDoItem(VENDA, DADOS, flags, 2).corRentabilidade).toBe('#FFFF00');
  const daEmpresa = rentabilidadeDoItem(VENDA, { ...DADOS, faixasDaEmpresa }, flags, 2);
  expect(daEmpresa.corRentabilidade).toBe('#abcdef');
});

it.each([
  { versao: 8, valor: 25 },
  { versao: 6, valor: 20 },
  { versao: 2, valor: 43 },
])('version $versao gives the order $valor %', ({ versao, valor }) => {
  // Versions 8 and 6 use `vlrCusto`: 4 over 16 and 4 over 20. Version 2 uses the average cost: 3 /
  // 7 rounds to 0.43 before it becomes percent.
  const linha = { unidades: 2, valorLiquidoItem: 10, vlrCusto: 8, precoCustoMedioComercial: 7 };
  expect(rentabilidadeDoPedido([linha], versao, 2)).toBe(valor);
});
