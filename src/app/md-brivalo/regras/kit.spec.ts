/*
 * Checks that the scarcest product decides: at 2 and 3 units per kit, 7 and 5 units make min(3, 1)
 * = 1 kit.
 */
import { kitsNoPedido } from './kit';

it.each([
  { compradas: [7, 9], kits: 3 },
  { compradas: [7, 5], kits: 1 },
  { compradas: [7], kits: 0 },
])('$compradas units of the two products of a kit make up $kits whole ones', ({ compradas, kits }) => {
  const produtos = [
    { produtoId: 11, quantidadeNoKit: 2 },
    { produtoId: 12, quantidadeNoKit: 3 },
  ];
  // A single quantity leaves product 12 without a line, which counts as 0.
  const linhas = compradas.map((quantidadeComprada, i) => ({ id: 11 + i, quantidadeComprada }));
  expect(kitsNoPedido(produtos, linhas)).toBe(kits);
});
