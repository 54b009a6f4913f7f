/*
 * Runs four suggestion lookups against one small test database and compares the product ids they
 * return, order included. The setup before each case opens the database and stores products and
 * past purchases; the case itself then fills the suggestion tables and calls its lookup. Client 5
 * has bought product 12 and client 6 product 13, so the purchase filter must drop 12 for client 5
 * and keep 13.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import {
  CheckFocoRepository,
  CheckReposicaoGarantida2Repository,
  CheckVendaGarantidaRepository,
  VendaGarantidaRepository,
} from './repositorios-de-sugestoes';

describe('Suggestions', () => {
  beforeEach(async () => {
    await abreBancoDeTeste();
    // Suggestions join PRODUTO, so these three ids are the ones that can come back at all.
    await insere('PRODUTO', { id: 11, nome: 'Xarope' }, { id: 12, nome: 'Gel' }, { id: 13, nome: 'Creme' });
    await insere('pedido', { id: 1, clienteId: 5 }, { id: 2, clienteId: 6 });
    // The purchase of 13 belongs to client 6. It shows that the filter looks at the client of the
    // order, not at the mere presence of a product in `item_pedido`.
    await insere('item_pedido', { pedidoId: 1, produtoId: 12 }, { pedidoId: 2, produtoId: 13 });
  });

  // Each lookup is wrapped in a function because this table is built before `beforeEach` runs; the
  // repository may be injected only once the database is open.
  it.each([
    {
      caso: 'what the client replenishes, in the order of the account',
      // Client 5 has 11 with qtdOrdem 2 and 12 with qtdOrdem 1, hence 12 before 11. The row of
      // client 6 stays out.
      lista: () => TestBed.inject(CheckReposicaoGarantida2Repository).findAllWithWhereCheckReposicaoGarantida2(5, true),
      ids: [12, 11],
    },
    {
      caso: 'best sellers of the company that he has not bought, the best first',
      // Company 1 sells 11, 12 and 13 in quantities 11, 12 and 13. Without 12, which was bought,
      // the descending order is 13, 11.
      lista: () => TestBed.inject(CheckVendaGarantidaRepository).findAllCheckVendaGarantida(5, 1, true),
      ids: [13, 11],
    },
    {
      caso: 'best sellers of all companies that he has not bought',
      lista: () => TestBed.inject(VendaGarantidaRepository).findAllNotInClientId(5),
      ids: [11, 13],
    },
    {
      caso: 'featured products of the company',
      // Product 12 is expected although client 5 has bought it, since this lookup doesn't ask
      // about purchases.
      lista: () => TestBed.inject(CheckFocoRepository).findAllCheckFoco(1),
      ids: [12],
    },
  ])('offer $caso', async ({ lista, ids }) => {
    await insere(
      'CHECK_REPOSICAO_GARANTIDA_2',
      { clienteId: 5, produtoId: 11, qtdOrdem: 2 },
      { clienteId: 5, produtoId: 12, qtdOrdem: 1 },
      { clienteId: 6, produtoId: 13, qtdOrdem: 1 },
    );
    // The extra row of company 2 would bring 11 a second time if the company were not filtered.
    await insere(
      'CHECK_VENDA_GARANTIDA',
      ...[11, 12, 13].map((produtoId) => ({ empresaId: 1, produtoId, quantidade: produtoId })),
      { empresaId: 2, produtoId: 11, quantidade: 1 },
    );
    // Each product gets a company of its own, so a lookup tied to one company could not return
    // both 11 and 13.
    await insere('VENDA_GARANTIDA', ...[11, 12, 13].map((produtoId) => ({ empresaId: produtoId, produtoId })));
    await insere('CHECK_FOCO', { empresaId: 2, produtoId: 11 }, { empresaId: 1, produtoId: 12 });
    expect((await lista()).map((p) => p.id)).toEqual(ids);
  });
});
