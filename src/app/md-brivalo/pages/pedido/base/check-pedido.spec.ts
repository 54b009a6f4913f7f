/*
 * Runs the suggestions page against a test database, from the order of the rows to the fallback on
 * older tables. `abre` gives every test the same order, products and purchases; the test then adds
 * or removes rows or tables. Nothing is read until `ionViewWillEnter`, so the data must be ready
 * by then, and later changes need another entry.
 */
import { abreAbaDoPedido } from '../../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../../testes/abre-banco-de-teste';
import { CheckPage } from './paginas';

async function abre() {
  const aberta = await abreAbaDoPedido(CheckPage);
  const daEmpresa = { empresaId: 1, tabelaPrecoId: 10 };
  await aberta.pedidoUtil.salvarPedidoTemp({ clienteId: 7, ...daEmpresa }, [daEmpresa]);
  await insere(
    'PRODUTO',
    { id: 1, nome: 'Água', nomeGrupoProduto: 'MERCEARIA' },
    { id: 2, nome: 'Sabão em pó', nomeGrupoProduto: 'LIMPEZA' },
    { id: 3, nome: 'Pó de café', nomeGrupoProduto: 'MERCEARIA' },
  );
  // Only product 3 has stock, which the first test looks for in the first row.
  await insere('estoque_lote', { id: 1, produtoId: 3, empresaId: 1, quantidade: 8 });
  const compra = { clienteId: 7 };
  // By `qtdOrdem` the products come as 3, 2, 1, which is neither the order of insertion nor that
  // of the ids. The row of client 8 must not show up.
  await insere(
    'CHECK_REPOSICAO_GARANTIDA_2',
    { ...compra, produtoId: 3, qtdOrdem: 1 },
    { ...compra, produtoId: 1, qtdOrdem: 3 },
    { ...compra, produtoId: 2, qtdOrdem: 2 },
    { clienteId: 8, produtoId: 1 },
  );
  // Holds product 2 alone, so a result of [2] with no label shows that this table was read.
  await insere('REPOSICAO_GARANTIDA', { ...compra, produtoId: 2 });
  // Reads the rows at the moment of the call, so it is called again after each step.
  return { ...aberta, ids: () => aberta.aba.lista.linhas().map(({ id }) => id) };
}

describe('CheckPage', () => {
  it('lists what the client buys in the order of the account, with stock, and searches in it', async () => {
    const { aba, ids } = await abre();
    await aba.ionViewWillEnter();
    expect([ids(), aba.checkMostraCampo()]).toEqual([[3, 2, 1], 'Reposicao Garantida']);
    expect(aba.lista.linhas()[0]).toMatchObject({ nome: 'Pó de café', estoque: 8 });
    // Matches 'pó' without its accent, in products 3 and 2; only 'Pó de café' also begins with it.
    await aba.filtrarItens('po');
    expect(ids()).toEqual([3, 2]);
    await aba.touchComecaCom();
    expect([ids(), aba.encontradas().length]).toEqual([[3], 1]);
  });

  it('narrows every segment to one group, in which the whole list is searched again', async () => {
    const { aba, ids } = await abre();
    await insere('CHECK_FOCO', { empresaId: 1, produtoId: 2 }, { empresaId: 1, produtoId: 3 });
    await aba.ionViewWillEnter();
    await aba.filtrarItens('sabao');
    await aba.escolheCategoria('MERCEARIA');
    expect(ids()).toEqual([3, 1]);
    // The group outlives the change of segment: of the featured products 2 and 3, only 3 is in it.
    await aba.touchSegmentChanged('ganhe-mais');
    expect(ids()).toEqual([3]);
  });

  it('offers what sells well to a client with nothing to restock, unless the address asks for a segment', async () => {
    const { aba, banco, ids } = await abre();
    await insere('CHECK_VENDA_GARANTIDA', { empresaId: 1, produtoId: 2 });
    await aba.ionViewWillEnter();
    expect([aba.segmento(), ids()]).toEqual(['reposicao-garantida', [3, 2, 1]]);
    // The table stays, only empty, so the older one with product 2 is not consulted and the tab
    // moves on to the next segment.
    await banco.executeSql('DELETE FROM CHECK_REPOSICAO_GARANTIDA_2');
    await aba.ionViewWillEnter();
    expect([aba.segmento(), ids()]).toEqual(['venda-garantida', [2]]);
  });

  it('suggests only what the client may buy', async () => {
    const { aba, ids } = await abre();
    await insere('CLIENTE', { id: 7 });
    // The second row belongs to another client, so product 1 stays hidden from client 7.
    await insere('PERMISSAO_VENDA_CLIENTE', { produtoId: 2, clienteId: 7 }, { produtoId: 1, clienteId: 8 });
    await aba.ionViewWillEnter();
    expect([ids(), aba.encontradas().length]).toEqual([[2], 1]);
  });

  it('reads the older table in accounts without the newer ones', async () => {
    const { aba, banco, ids } = await abre();
    await banco.executeBatch(['DROP TABLE CHECK_REPOSICAO_GARANTIDA_2', 'DROP TABLE CHECK_REPOSICAO_GARANTIDA']);
    await aba.ionViewWillEnter();
    expect([ids(), aba.checkMostraCampo()]).toEqual([[2], '']);
  });
});
