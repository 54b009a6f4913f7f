/*
 * Checks how goals are read from the text of a flag: those by supplier become numbers and are
 * narrowed to one company, while those by product stay text.
 */
import { metasPorFornecedor, metasPorProduto } from './metas';

it('reads the goals of one company', () => {
  expect(metasPorFornecedor('1,40,12:2,40,8', 2)).toEqual([{ empresaId: 2, fabricanteId: 40, qutProdutos: 8 }]);
  expect(metasPorProduto('A7,10:9,5')).toEqual([
    { codigoProduto: 'A7', quantidadeProduto: '10' },
    { codigoProduto: '9', quantidadeProduto: '5' },
  ]);
});

it.each(['-1', '', false, undefined] as const)('%j sets no goal', (flag) => {
  expect(metasPorFornecedor(flag, 1)).toEqual([]);
  expect(metasPorProduto(flag)).toEqual([]);
});
