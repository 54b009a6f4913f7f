/*
 * Checks the basket queries against a small test database that is filled before each test. The
 * rows are chosen so that joins and filters show: two suppliers with one name, a line without a
 * product, a line without a condition, and a second order. The expected values of every test
 * depend on these rows, so a change to them reaches beyond one case.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { ItemPedidoTempOlRepository } from './item-pedido-temp-ol.repository';

describe('ItemPedidoTempOlRepository', () => {
  let cesta: ItemPedidoTempOlRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    cesta = TestBed.inject(ItemPedidoTempOlRepository);
    // Two suppliers share a name.
    await insere('fabricante', { id: 1, nome: 'Alfa' }, { id: 2, nome: 'Beta' }, { id: 3, nome: 'Alfa' });
    await insere(
      'PRODUTO',
      { id: 11, nome: 'Xarope', fabricanteId: 1 },
      { id: 12, nome: 'Gel', fabricanteId: 1 },
      { id: 21, nome: 'Creme', fabricanteId: 2 },
      { id: 31, nome: 'Pomada', fabricanteId: 3 },
    );
    await insere('COND_OL', {
      id: 5,
      descricao: 'Política 5',
      valorMinimoPedido: 150,
      valorMinimoParcela: 50,
      quantidadeMinimaUnidade: 10,
    });
    // The first supplier has had a basket before.
    const doPedido = { pedidoTempId: 1, fabricanteId: 1 };
    // Baskets 2 and 3 have the same status, yet the totals below leave out 2 and count 3. Status
    // alone therefore doesn't decide: supplier 1 also has basket 1, while supplier 3 has no other.
    await insere(
      'pedido_temp_ol',
      { ...doPedido, id: 1, statusPedido: 2 },
      { ...doPedido, id: 2, statusPedido: 1 },
      { ...doPedido, id: 3, statusPedido: 1, fabricanteId: 3 },
    );
    const linha = {
      pedidoTempId: 1,
      pedidoTempOlId: 1,
      tabelaPrecoId: 5,
      quantidadeComprada: 2,
      valorLiquidoItem: 10,
      valorSt: 1.5,
    };
    // Product 21 names condition 6, which COND_OL doesn't have; product 99 is not in PRODUTO; the
    // last line belongs to order 2.
    await insere(
      'item_pedido_temp_ol',
      { ...linha, produtoId: 11 },
      { ...linha, produtoId: 12, quantidadeComprada: 3 },
      { ...linha, produtoId: 21, tabelaPrecoId: 6 },
      { ...linha, produtoId: 31, pedidoTempOlId: 3 },
      { ...linha, produtoId: 99 },
      { ...linha, produtoId: 11, pedidoTempId: 2 },
    );
  });

  it('adds up the lines of each supplier, ST included, where the condition is known', async () => {
    const minimos = { valorMinimoPedido: 150, valorMinimoParcela: 50, quantidadeMinimaUnidade: 10 };
    const condicao = { tabelaPrecoId: 5, descricao: 'Política 5', ...minimos };
    const enviada = { pedidoTempId: 1, pedidoTempOlId: 2, produtoId: 12, tabelaPrecoId: 5, quantidadeComprada: 50 };
    await insere('item_pedido_temp_ol', enviada);
    const totais = await cesta.findTotaisPorFabricante(1);
    // Supplier 1 has 2 + 3 = 5 units, so 5 * 1.5 = 7.5 of ST and 5 * 11.5 = 57.5 in total;
    // supplier 3 has 2 * 11.5 = 23. The 50 units in basket 2 stay out, and so do products 21 and
    // 99.
    expect(totais.sort((a, b) => a.fabricanteId - b.fabricanteId)).toEqual([
      { fabricanteId: 1, nomeFabricante: 'Alfa', quantidadeComprada: 5, valorSt: 7.5, total: 57.5, ...condicao },
      { fabricanteId: 3, nomeFabricante: 'Alfa', quantidadeComprada: 2, valorSt: 3, total: 23, ...condicao },
    ]);
    expect(await cesta.findTotaisPorFabricante(3)).toEqual([]);
  });

  it('keeps a line whose product is gone in the basket', async () => {
    // Here `id` is the product's, which is why 99 still has one while its name is null.
    const linhas = await cesta.findAllPorPedidoTemp(1);
    expect(linhas.map((l) => [l.id, l.nome])).toEqual([
      [11, 'Xarope'],
      [12, 'Gel'],
      [21, 'Creme'],
      [31, 'Pomada'],
      [99, null],
    ]);
  });

  // The name alone matches suppliers 1 and 3, so Pomada comes along; the id narrows it to supplier
  // 1. Product 99 has no supplier to match.
  it.each([
    { caso: 'by name', fabricanteId: undefined, produtos: ['Gel', 'Pomada', 'Xarope'] },
    { caso: 'by name and id', fabricanteId: 1, produtos: ['Gel', 'Xarope'] },
  ])('mails the lines of a supplier: $caso', async ({ fabricanteId, produtos }) => {
    const linhas = await cesta.findAllItensEmail(1, 'Alfa', fabricanteId);
    expect(linhas.map((l) => l.produtoNome)).toEqual(produtos);
  });

  // Product 99 is missing even from the full export, because that query needs the product's row.
  // An empty list of suppliers must give no lines, not all of them.
  it.each([
    { caso: 'all', lista: () => cesta.getAllPedidoTempOl(1), ids: [11, 12, 21, 31] },
    { caso: 'some suppliers', lista: () => cesta.getAllPedidoTempOlFornecedor(1, [2, 3]), ids: [21, 31] },
    { caso: 'no supplier', lista: () => cesta.getAllPedidoTempOlFornecedor(1, []), ids: [] },
  ])('exports lines: $caso', async ({ lista, ids }) => {
    // sort() without a comparator compares as text, which suits these ids as all have two digits.
    expect((await lista()).map((l) => l.id).sort()).toEqual(ids);
  });
});
