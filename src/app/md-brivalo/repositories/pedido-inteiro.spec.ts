/*
 * Exercises PedidoInteiro on a real test database: deleting, copying, marking as sent and taking
 * in the answers of the ERP. Each test starts from the same three orders, each with one part in
 * pedido_temp_multiempresa and one retained budget that hangs on that part. Order 1 is already
 * sent (status 1), 2 and 3 are open (status 2). The tests then compare whole tables, so that a
 * change to a neighbouring order shows as well.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import type { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import { PedidoInteiro } from './pedido-inteiro';
import { TABELAS_DO_PEDIDO } from './tabelas-do-pedido';

describe('An order with all that hangs on it', () => {
  let banco: SQLiteBrivaloProvider;
  let pedido: PedidoInteiro;
  const linhas = (tabela: string, colunas = '*') =>
    banco.findGeneric(`SELECT ${colunas} FROM ${tabela} ORDER BY ${tabela}.id`);

  beforeEach(async () => {
    banco = await abreBancoDeTeste();
    pedido = TestBed.inject(PedidoInteiro);
    // Half an hour before midnight, local time: a date taken in UTC would already be the 11th in
    // zones well west of Greenwich, and the copy is expected to carry the 10th.
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 10, 23, 30);
    await insere('pedido_temp', { id: 1, statusPedido: 1 }, { id: 2, statusPedido: 2 }, { id: 3, statusPedido: 2 });
    await insere(
      'pedido_temp_multiempresa',
      { id: 10, pedidoTempId: 1 },
      { id: 20, pedidoTempId: 2 },
      { id: 30, pedidoTempId: 3 },
    );
    await insere('verba_retida', ...[10, 20, 30].map((id) => ({ pedidoTempMultiempresaId: id })));
  });

  it('is deleted whole, in accounts that lack a table too; only a sent order leaves its budget behind', async () => {
    const tabelas: string[] = [];
    for (const { tabela } of TABELAS_DO_PEDIDO) {
      // The parts have their rows from beforeEach already; a table that this database lacks cannot
      // be filled.
      if (tabela === 'pedido_temp_multiempresa' || !(await banco.existeTabela(tabela))) continue;
      await insere(tabela as 'item_pedido_temp', ...[1, 2, 3].map((pedidoTempId) => ({ pedidoTempId })));
      tabelas.push(tabela);
    }
    // Two tables are left out: the parts, and exactly one that does not exist here. The count
    // keeps the loop from skipping more of them unnoticed.
    expect(tabelas).toHaveLength(TABELAS_DO_PEDIDO.length - 2);

    await pedido.excluir(1, 2);
    for (const tabela of tabelas) expect(await linhas(tabela, 'pedidoTempId')).toEqual([{ pedidoTempId: 3 }]);
    expect(await linhas('pedido_temp', 'id')).toEqual([{ id: 3 }]);
    // Part 10 belongs to the sent order 1 and keeps its budget though the order is gone; part 20
    // of the open order 2 loses it; part 30 was not touched.
    expect(await linhas('verba_retida', 'pedidoTempMultiempresaId AS parte')).toEqual([{ parte: 10 }, { parte: 30 }]);
  });

  // None of these is greater than 0, NaN included, so excluir throws before it runs any statement.
  it.each([NaN, 0, undefined, null])('is not deleted by the number %s', async (id) => {
    await expect(pedido.excluir(id as number)).rejects.toThrow('Não é o número de um pedido');
    expect(await linhas('pedido_temp')).toHaveLength(3);
  });

  it('leaves nothing behind that an older deletion forgot', async () => {
    // No order 77 exists, so its row is an orphan; the row of order 2 must survive.
    await insere('item_troca_pedido_temp', { pedidoTempId: 2 }, { pedidoTempId: 77 });
    await pedido.excluirOrfaos();
    expect(await linhas('item_troca_pedido_temp', 'pedidoTempId')).toEqual([{ pedidoTempId: 2 }]);
  });

  it('is copied with its parts, lines, bonus lines and locations', async () => {
    // A column that the code does not know by name: it reaches the copy only because the columns
    // are read from the database itself.
    await banco.executeSql('ALTER TABLE item_pedido_temp ADD COLUMN colunaNova TEXT');
    await insere('pedido_temp', {
      id: 4,
      clienteId: 5,
      clienteIdStr: '5',
      statusPedido: 1,
      retornoPedidoId: 900,
      dataEnvioPedido: '09/03/2026 10:00:00',
      agendaId: 3,
      tabelaPrecoId: 8,
      xPed: 'OC 1',
      clienteEntregaId: 7,
    });
    // Both parts have the same empresaId, so only their own ids and UUIDs can tell which copied
    // part a line belongs to.
    await insere(
      'pedido_temp_multiempresa',
      { id: 41, pedidoTempId: 4, empresaId: 1, pedidoZeltUUID: 'a' },
      { id: 42, pedidoTempId: 4, empresaId: 1, pedidoZeltUUID: 'b' },
    );
    // The first line hangs on part 42 and the second on 41, crosswise to the order of the parts,
    // so a mapping by position would fail.
    const linha = { pedidoTempId: 4, pedidoTempMultiempresaId: 42, nItem: 3 };
    await insere('item_pedido_temp', { ...linha, id: 51, produtoId: 11, colunaNova: 'x' } as object, {
      ...linha,
      produtoId: 13,
      promocaoId: 8,
      pedidoTempMultiempresaId: 41,
    });
    await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { ...linha, produtoId: 14, retornoPedidoId: 901 });
    await insere('pedido_n_empresa_temp', { pedidoTempId: 4, codLocal: 'A', statusPedido: 1, retornoPedidoId: 902 });
    await insere('parcela_pedido_temp', { pedidoTempId: 4 });

    const id = await pedido.clonar(4);
    expect((await linhas('pedido_temp')).at(-1)).toMatchObject({
      id,
      clienteId: 5,
      clienteIdStr: '5',
      statusPedido: 2,
      dataPedido: '10/03/2026',
      dataEnvioPedido: '',
      retornoPedidoId: null,
      agendaId: 0,
      tabelaPrecoId: 8,
      xPed: '',
      clienteEntregaId: 7,
    });
    const [parteA, parteB] = (await linhas('pedido_temp_multiempresa')).slice(-2);
    expect([parteA, parteB].map((p) => p['pedidoTempId'])).toEqual([id, id]);
    // Four different values: each copied part has a UUID of its own. Clonar finds the new parts by
    // these, so a repeated one would attach lines to the wrong part.
    expect(new Set(['a', 'b', parteA['pedidoZeltUUID'], parteB['pedidoZeltUUID']]).size).toBe(4);
    expect((await linhas('item_pedido_temp')).slice(2)).toMatchObject([
      { pedidoTempId: id, produtoId: 11, pedidoTempMultiempresaId: parteB['id'], colunaNova: 'x', nItem: 0 },
      { pedidoTempId: id, produtoId: 13, pedidoTempMultiempresaId: parteA['id'] },
    ]);
    expect((await linhas('ITEM_PEDIDO_BONIFICACAO_TEMP')).slice(1)).toMatchObject([
      { pedidoTempId: id, produtoId: 14, pedidoTempMultiempresaId: parteB['id'], retornoPedidoId: null },
    ]);
    expect((await linhas('pedido_n_empresa_temp')).slice(1)).toMatchObject([
      { pedidoTempId: id, codLocal: 'A', statusPedido: 2, retornoPedidoId: null },
    ]);
    // Still the one original row: instalments are not copied.
    expect(await linhas('parcela_pedido_temp')).toHaveLength(1);
  });

  // The rest pattern leaves lista and nota, and fora, in copia, which is thus the whole expected
  // result. For another client the list becomes null, the note is emptied, and foraDaCopia
  // announces the loss.
  it.each([
    { paraOutro: false, lista: '[{}]', nota: 'Pelos fundos', fora: [] },
    { paraOutro: true, lista: null, nota: '', fora: ['Observações'] },
  ])('keeps what its client has asked for in a copy for him alone: $paraOutro', async ({ paraOutro, ...copia }) => {
    await banco.executeSql(`UPDATE pedido_temp SET itensPlanilha = '[{}]' WHERE id = 3`);
    // The note stands on a location and not in the header, so it is found only if both places are
    // searched.
    await insere('pedido_n_empresa_temp', { pedidoTempId: 3, observacaoPedido: 'Pelos fundos' });
    const fora = await pedido.foraDaCopia(3, paraOutro);
    await pedido.clonar(3, {}, paraOutro);
    const [lista, nota] = [await linhas('pedido_temp'), await linhas('pedido_n_empresa_temp')].map((todas) =>
      todas.at(-1)!,
    );
    expect({ lista: lista['itensPlanilha'], nota: nota['observacaoPedido'], fora }).toEqual(copia);
  });

  it('takes the answer of the server into all its rows', async () => {
    await insere('pedido_n_empresa_temp', { id: 5, pedidoTempId: 2 }, { id: 6, pedidoTempId: 3 });
    // Row 6 belongs to order 3. Its number must not be taken in, since the update also asks for
    // the id of the order being marked.
    const pedidosNEmpresas = [
      { id: 5, retornoPedidoId: 801 },
      { id: 6, retornoPedidoId: 802 },
    ];
    // The 16 is the state in the ERP and goes to the budget alone; the order and its location take
    // the device's own status 1.
    await pedido.marcarEnviado(2, { id: 800, statusPedido: 16, pedidosNEmpresas });
    const marcas = 'statusPedido, retornoPedidoId';
    expect(await linhas('pedido_temp', marcas)).toEqual([
      { statusPedido: 1, retornoPedidoId: null },
      { statusPedido: 1, retornoPedidoId: 800 },
      { statusPedido: 2, retornoPedidoId: null },
    ]);
    const semResposta = { statusPedido: null, retornoPedidoId: null };
    expect(await linhas('verba_retida', marcas)).toEqual([
      semResposta,
      { statusPedido: 16, retornoPedidoId: 800 },
      semResposta,
    ]);
    expect(await linhas('pedido_n_empresa_temp', marcas)).toEqual([
      { statusPedido: 1, retornoPedidoId: 801 },
      semResposta,
    ]);
  });

  it('follows the last that the ERP said about it', async () => {
    await pedido.marcarEnviado(2, { id: 800, statusPedido: 16 });
    // Here pedidoTempId holds the number that the server gave, 800, and not the local id 2. Of its
    // two answers the higher id wins, so 25 and E-7 are taken over; 801 matches no order.
    await insere(
      'retorno_status_pedido',
      { id: 1, pedidoTempId: 800, status: 17, pedidoIdRetorno: '' },
      { id: 2, pedidoTempId: 800, status: 25, pedidoIdRetorno: 'E-7' },
      { id: 3, pedidoTempId: 801, status: 3, pedidoIdRetorno: 'E-8' },
    );
    await pedido.atualizaRetornos();
    expect((await linhas('pedido_temp', 'numeroPedidoErp')).map((p) => p['numeroPedidoErp'])).toEqual([
      null,
      'E-7',
      null,
    ]);
    expect((await linhas('verba_retida', 'statusPedido')).map((v) => v['statusPedido'])).toEqual([null, 25, null]);
  });
});
