/*
 * Runs findAllMetaProduto against a test database, once for one seller and once for all, to check
 * the summing in SQL together with the grouping done afterwards.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { MetaProdutoRepository } from './meta-produto.repository';

const XAROPE = { produto: 'Xarope', objetivo: 10, venda: 4, falta: 6 };

// For all sellers, Xarope in money is 10 + 10 = 20, with 4 + 4 sold and 6 + 6 missing; the row in
// units stays at 10. Gel is inserted last and still comes first.
it.each([
  { de: 'a seller', vendedorId: 57, metas: [{ produto: 'Gel' }, { produto: 'Xarope', dados: [{ objetivo: 10 }] }] },
  {
    de: 'all sellers, money and units apart',
    vendedorId: undefined,
    metas: [
      { produto: 'Gel', dados: [{ objetivo: 20 }] },
      {
        produto: 'Xarope',
        dados: [
          { emQuantidade: 0, objetivo: 20, venda: 8, falta: 12 },
          { emQuantidade: 1, objetivo: 10 },
        ],
      },
    ],
  },
])('gathers the goals of each product: $de', async ({ vendedorId, metas }) => {
  await abreBancoDeTeste();
  await insere(
    'META_PRODUTO',
    { ...XAROPE, vendedorId: 57, emQuantidade: 0 },
    { ...XAROPE, vendedorId: 58, emQuantidade: 0 },
    { ...XAROPE, vendedorId: 58, emQuantidade: 1 },
    { vendedorId: 57, emQuantidade: 0, produto: 'Gel', objetivo: 20 },
  );
  expect(await TestBed.inject(MetaProdutoRepository).findAllMetaProduto(vendedorId)).toMatchObject(metas);
});
