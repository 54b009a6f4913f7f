/*
 * Checks how a commission rate is found and what money it earns, for one line and for the whole
 * order. Missing rates, prices and amounts count as 0 throughout.
 */
import { comissaoDoFabricante, comissaoDoItem, comissaoDoPedido, comissaoDoProduto } from './comissao';

// A ceiling of 0 means none, so 8 stays 8. The seller's default steps in when the product has no
// positive rate, and the ceiling does not touch it: 3 stays 3 under a limit of 2.
it.each([
  { taxa: 8, padrao: 3, limite: 5, esperada: 5 },
  { taxa: 8, padrao: 3, limite: 0, esperada: 8 },
  { taxa: 4, padrao: 3, limite: 5, esperada: 4 },
  { taxa: 0, padrao: 3, limite: 2, esperada: 3 },
  { taxa: null, padrao: 0, limite: 0, esperada: 0 },
  { taxa: -1, padrao: null, limite: null, esperada: 0 },
])('a rate of $taxa % under $limite %, $padrao % by default, is $esperada %', ({ taxa, padrao, limite, esperada }) => {
  expect(comissaoDoProduto(taxa, { comissao: padrao, limite_comissao: limite })).toBe(esperada);
});

it('takes the last rate of the manufacturer, or keeps the present one', () => {
  expect(comissaoDoFabricante([{ percentualComissaoNormal: 2 }, { percentualComissaoNormal: 7 }], 4)).toBe(7);
  expect(comissaoDoFabricante([], 4)).toBe(4);
});

// 10.05 × 3 × 5 / 100 = 1.5075, rounded to 1.51.
it.each([
  { preco: 10.05, quantidade: 3, taxa: 5, valor: 1.51 },
  { preco: 10, quantidade: 0, taxa: 5, valor: 0 },
  { preco: 10, quantidade: -2, taxa: 5, valor: 0 },
  { preco: null, quantidade: 2, taxa: 5, valor: 0 },
])('$quantidade × $preco at $taxa % earn $valor', ({ preco, quantidade, taxa, valor }) => {
  expect(comissaoDoItem(preco, quantidade, taxa)).toBe(valor);
});

it('leaves the product on screen out of the order commission', () => {
  const linhas = [
    { produtoId: 1, valorComissao: 0.1 },
    { produtoId: 2, valorComissao: 0.2 },
    { produtoId: 3, valorComissao: null },
  ];
  // `toBe` compares exactly, and 0.1 + 0.2 is not 0.3 in floating point, so this holds only
  // because the sum is rounded to two decimals.
  expect(comissaoDoPedido(linhas)).toBe(0.3);
  expect(comissaoDoPedido(linhas, 2)).toBe(0.1);
  expect(comissaoDoPedido([])).toBe(0);
});
