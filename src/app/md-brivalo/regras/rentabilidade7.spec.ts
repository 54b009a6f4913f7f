/*
 * Checks how a discount finds its version 7 band, and that the lowest price of a band leads back
 * to that same band.
 */
import { percentualAbaixo } from './preco-com-desconto';
import {
  camposDaFaixa7,
  faixaDoDesconto,
  faixasRentabilidade7,
  precoNaFaixa,
  type FaixaRentabilidade7,
} from './rentabilidade7';

/**
 * Limits must fall from first to last: the lookup takes the last band that still holds the
 * discount, so 8 passes 20 and 10 and stops at `MÉDIA`.
 */
const FAIXAS: FaixaRentabilidade7[] = [
  ['BAIXA', 20, 5],
  ['MÉDIA', 10, 10],
  ['BOA', 5, 15],
];

it.each([
  { desconto: 8, nome: 'MÉDIA', cor: '#fefe01', rentabilidade: 10 },
  { desconto: 3, nome: 'BOA', cor: '#33fe01', rentabilidade: 15 },
  { desconto: null, nome: 'BOA', cor: '#33fe01', rentabilidade: 15 },
  { desconto: 20, nome: 'BAIXA', cor: '#fe0101', rentabilidade: 5 },
])('a discount of $desconto % falls in $nome', ({ desconto, nome, cor, rentabilidade }) => {
  const faixa = faixaDoDesconto(FAIXAS, desconto);
  expect(faixa && camposDaFaixa7(faixa)).toEqual({
    valorRentabilidade: rentabilidade,
    valorFaixaRentabilidade: nome,
    corFonteRentabilidade: cor,
  });
});

it('has no band beyond the last limit', () => {
  expect(faixaDoDesconto(FAIXAS, 25)).toBeUndefined();
});

// These table prices test the rounding up to cents: one cent less must already exceed the limit.
it.each([13.2, 12.62, 7.1])('the lowest price of a band, of a table at %d, lies in it', (tabela) => {
  for (const faixa of FAIXAS) {
    const preco = precoNaFaixa(faixa, tabela, 2);
    expect(faixaDoDesconto(FAIXAS, percentualAbaixo(tabela, preco))).toBe(faixa);
    expect(percentualAbaixo(tabela, preco - 0.01)).toBeGreaterThan(faixa[1]);
  }
});

it('measures each band at its own price', () => {
  // A discount of 100 % makes the price 0, and the margin is then 0. At 20 % the price is 80, so
  // 20 / 80 gives 25.
  const faixas = faixasRentabilidade7({ f1: 100, f2: 20, f3: 0, f4: 0 }, 100, 60);
  expect(faixas.map(([nome, , rentabilidade]) => [nome, rentabilidade])).toEqual([
    ['BAIXA', 0],
    ['MÉDIA', 25],
    ['BOA', 40],
    ['ÓTIMA', 40],
  ]);
  expect(faixasRentabilidade7(null, 100, 60)).toEqual([]);
});
