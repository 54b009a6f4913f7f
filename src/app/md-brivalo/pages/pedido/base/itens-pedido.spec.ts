/*
 * Runs the items tab against a test database with a phone whose answers to dialogs are given in
 * advance. The helper abre builds one finished order of six lines, and the tests then delete,
 * select, search or look at them through the tab's own methods. Results are read from the signals
 * of pedidoUtil or directly from the tables. Raw SQL does not touch those signals, so most tests
 * that use it call atualizarCabecalhoPedidoTemp or enter the tab again before they look.
 */
import { TestBed } from '@angular/core/testing';
import { abreAbaDoPedido } from '../../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../../testes/abre-banco-de-teste';
import { ItensPage } from './paginas';

/**
 * One number serves as the id of the kit, as promocaoId and as kitId of its lines, which is how a
 * line is tied to its kit.
 */
const KIT = 50;

/**
 * A finished order: products 1 and 5 alone, 2 and 3 by a kit, 3 once more alone, and 4 by a promotion that is gone from
 * the last download.
 */
async function abre(...toques: string[]) {
  // Each name in toques is a button that the test phone presses when asked. Without any, a
  // question goes unconfirmed and nothing is deleted.
  const aberta = await abreAbaDoPedido(ItensPage, { toques });
  const { pedidoUtil, aba, banco } = aberta;
  const daEmpresa = { empresaId: 1, tabelaPrecoId: 10 };
  await pedidoUtil.salvarPedidoTemp({ clienteId: 7, ...daEmpresa }, [daEmpresa]);
  const linha = (produtoId: number, promocaoId: number | null = null) => ({
    pedidoTempId: 1,
    pedidoTempMultiempresaId: 1,
    ...daEmpresa,
    produtoId,
    produtoNomeStr: `Produto ${produtoId}`,
    promocaoId,
    kitId: promocaoId === KIT ? KIT : 0,
    quantidadeComprada: 1,
    valorLiquidoItem: 10,
  });
  // The tests address lines by their place here: 0 is product 1, 1 and 2 are the kit's products 2
  // and 3, 3 is product 3 alone, 4 is product 4 and 5 is product 5. A change of order breaks their
  // indexes.
  await insere('item_pedido_temp', linha(1), linha(2, KIT), linha(3, KIT), linha(3), linha(4, 99), linha(5));
  await pedidoUtil.finalizarPedido([]);
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const doKit = { empresaId: 1, descricao: 'Kit inverno', tipoPromocao: 'F' };
  // Only the kit gets a row of its own. Promotion 99 of product 4 has none, which makes it the
  // unknown one.
  await insere('KIT', { id: KIT, ...doKit });
  await insere('KIT_PRODUTO', { kitId: KIT, empresaId: 1, produtoId: 2 }, { kitId: KIT, empresaId: 1, produtoId: 3 });
  const linhas = () => pedidoUtil.produtosInseridosPedido();
  return {
    ...aberta,
    linhas,
    // Looks the line up at the time of the call, so an index means another line once an earlier
    // one has been deleted.
    item: (i: number) => linhas()[i],
    // The id of a listed line is its product, so product 3 appears twice: once from the kit and
    // once alone.
    restam: () => linhas().map(({ id }) => id),
    aba,
    banco,
  };
}

describe('ItensPage', () => {
  it.each([
    { caso: 'a plain line', i: 0, restam: [2, 3, 3, 4, 5] },
    { caso: 'a line of a kit with all that the kit has brought', i: 1, restam: [1, 3, 4, 5] },
    { caso: 'alone what was bought alone beside the kit', i: 3, restam: [1, 2, 3, 4, 5] },
    { caso: 'only the line when its promotion is unknown', i: 4, restam: [1, 2, 3, 3, 5] },
  ])('deletes $caso and opens the order again', async ({ i, restam: esperadas }) => {
    const { aba, item, restam, pedidoUtil } = await abre('Excluir');
    await aba.touchDeletarProdutoSelecionado(item(i));
    // Deleting index 1 takes product 2 and the kit's product 3 with it, while the 3 bought alone
    // stays: 1, 3, 4, 5. At 10 a line the total is then 40, and status 2 means open again.
    expect(restam()).toEqual(esperadas);
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ statusPedido: 2, valorTotal: esperadas.length * 10 });
  });

  it('leaves the kit that another company sells under the same id', async () => {
    const { aba, item, restam, pedidoUtil } = await abre('Excluir');
    // This seventh line has the kit's number but company 2. It comes last in the list, so the 2
    // that ends the expected result is this one and the 2 of company 1 is gone.
    await insere('item_pedido_temp', { pedidoTempId: 1, empresaId: 2, produtoId: 2, promocaoId: KIT, kitId: KIT });
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    await aba.touchDeletarProdutoSelecionado(item(1));
    expect(restam()).toEqual([1, 3, 4, 5, 2]);
  });

  it('deletes one of two products that a promotion has sold', async () => {
    const { aba, banco, item, restam } = await abre('Excluir');
    // Products 4 and 5 now both belong to a known promotion of type A. Unlike the kit of type F,
    // it does not pull its other lines along when one is deleted.
    await insere('promocao', { id: 99, empresaId: 1, descricao: 'Leve mais', tipoPromocao: 'A' });
    await insere('promocao_produto', ...[4, 5].map((produtoId) => ({ promocaoId: 99, empresaId: 1, produtoId })));
    await banco.executeSql('UPDATE item_pedido_temp SET promocaoId = 99 WHERE produtoId = 5');
    await aba.touchDeletarProdutoSelecionado(item(4));
    expect(restam()).toEqual([1, 2, 3, 3, 5]);
  });

  it('deletes the selection after one question, which names the rest of a kit too', async () => {
    const { aba, celular, item, restam } = await abre();
    aba.textoPesquisa.set('Produto');
    for (const i of [0, 1, 3, 5]) aba.onPress(item(i));
    await aba.touchDeleteListProducts();
    // The phone had no answer, so the first attempt leaves all six lines, the four selected ones
    // and the search text as they were.
    expect([restam().length, aba.listForDelete().length, aba.textoPesquisa()]).toEqual([6, 4, 'Produto']);
    celular.toques = ['Excluir'];
    await aba.touchDeleteListProducts();
    // The four selected lines are products 1, 2, 3 alone and 5. The kit adds its product 3, which
    // makes the five of the question, and only product 4 remains.
    expect([restam(), aba.listForDelete()]).toEqual([[4], []]);
    // The second notice is the confirmed question. Tags become spaces and runs of spaces shrink to
    // one, hence the space before the comma in the expected text.
    expect(celular.avisos[1].replace(/<[^>]*>/g, ' ').replace(/\s+/g, ' ')).toContain(
      'Excluir 5 itens do pedido? Produto 1 Produto 3 Produto 5 Kit inverno , o kit inteiro: Produto 2 Produto 3',
    );
  });

  it('marks and finds the lines of a kit and those of another price table', async () => {
    const { aba, banco, pedidoUtil } = await abre();
    await banco.executeSql(
      "UPDATE item_pedido_temp SET tabelaPrecoId = 11, tabelaPrecoNomeStr = 'ATACADO' WHERE produtoId IN (2, 5)",
    );
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    TestBed.tick();
    const achados = (texto: string) => {
      aba.textoPesquisa.set(texto);
      return aba.produtosInseridos().map(({ id, marcas }) => [id, marcas]);
    };
    // The kit's name is read asynchronously after the tick, so the search is repeated until both
    // lines carry it.
    await vi.waitFor(() => expect(achados('inverno')).toHaveLength(2));
    expect(achados('inverno')).toEqual([
      [2, ['ATACADO', 'Kit inverno']],
      [3, ['Kit inverno']],
    ]);
    // The search ignores case: the lower-case text finds the mark ATACADO on products 2 and 5.
    expect(achados('atacado').map(([id]) => id)).toEqual([2, 5]);
    // The rows keep their height while the names are read again.
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    TestBed.tick();
    expect(achados('inverno')).toHaveLength(2);
  });

  it('keeps the selection through a refresh, but for lines that are gone', async () => {
    const { aba, item, pedidoUtil, banco } = await abre();
    aba.onPress(item(0));
    aba.onPress(item(5));
    await banco.executeSql('DELETE FROM item_pedido_temp WHERE produtoId = 1');
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    expect(aba.listForDelete().map(({ id }) => id)).toEqual([5]);
    // With product 1 gone, product 5 has moved from index 5 to 4 and must still count as selected.
    expect(aba.selecionado(item(4))).toBe(true);
  });

  it.each<{ caso: string; olha: (aberta: Awaited<ReturnType<typeof abre>>) => Promise<unknown> }>([
    { caso: 'a look at an item', olha: ({ aba, item }) => aba.touchAlterarProdutoSelecionado(item(0)) },
    { caso: 'a look at the products', olha: ({ aba }) => aba.touchAbrirListaDeProdutos() },
    { caso: 'a deletion taken back', olha: ({ aba }) => aba.touchDeleteListProducts() },
  ])('$caso leaves a finished order finished', async ({ olha }) => {
    const aberta = await abre();
    await olha(aberta);
    // Read from the table and not from the signal, so a reopening that was saved would show.
    // Status 0 is the finished order.
    expect(await aberta.banco.findGeneric('SELECT statusPedido FROM pedido_temp')).toEqual([{ statusPedido: 0 }]);
  });

  it('adds up what another tab has changed meanwhile, while there is an order', async () => {
    const { aba, banco, pedidoUtil } = await abre();
    // Only products 1 and 5 get a manufacturer, so the summary has one row of 2 items, and of 1
    // after product 1 is deleted.
    await insere('PRODUTO', { id: 1, fabricanteId: 3 }, { id: 5, fabricanteId: 3 });
    await insere('fabricante', { id: 3, nome: 'Itajubel' });
    await insere('TABELA_PRECO', { id: 10, empresaId: 1, descricao: 'Geral' });
    await aba.resumo.touchVerbaPedido();
    const linhas = () => aba.resumo.lista.linhas().map(({ itens }) => itens);
    const antes = linhas();
    await banco.executeSql('DELETE FROM item_pedido_temp WHERE produtoId = 1');
    // Ionic calls this hook when a tab comes into view; here the test has to do it.
    await aba.ionViewWillEnter();
    expect([antes, linhas()]).toEqual([[2], [1]]);
    // Without an order the refresh must neither fail nor take the summary out of its ready state.
    pedidoUtil.pedidoTemp.set(undefined);
    await aba.atualizaPedido();
    expect(aba.resumo.lista.estado()).toBe('pronta');
  });

  it('changes nothing in a sent order, or when the seller goes back', async () => {
    const { aba, celular, item, restam, pedidoUtil } = await abre();
    await aba.touchDeletarProdutoSelecionado(item(0));
    pedidoUtil.pedidoTemp.update((pedido) => pedido && { ...pedido, statusPedido: 1 });
    // The phone would now confirm a deletion, so it is the sent status 1 that stops it and not a
    // missing answer.
    celular.toques = ['Excluir'];
    aba.onPress(item(0));
    await aba.touchDeletarProdutoSelecionado(item(0));
    await aba.touchDeleteListProducts();
    expect(restam()).toHaveLength(6);
    // The first notice is the question that was not confirmed. Both later attempts, on one line
    // and on the selection, must give the refusal and nothing else.
    expect(celular.avisos.slice(1)).toEqual(Array(2).fill(expect.stringContaining('pedido já enviado!')));
  });
});
