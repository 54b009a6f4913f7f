import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, fotografa } from './app.ts';

const app = await abreApp();

/** Finished orders of the first clients, each with two lines. */
function fazPedidos(quantos: number): void {
  const banco = app.vendas('57_1');
  banco.exec('PRAGMA busy_timeout = 5000; BEGIN');
  const clientes = banco.prepare('SELECT id, razaoSocial FROM CLIENTE WHERE statusAtivo = 0 LIMIT ?').all(quantos);
  for (const { id: clienteId } of clientes) {
    const { lastInsertRowid: pedido } = banco
      .prepare(
        `INSERT INTO pedido_temp (clienteId, clienteIdStr, vendedorId, empresaId, agendaId, statusPedido, dataPedido,
                                  dataEnvioPedido, quantidadeItens, valorTotal, valorSt, tabelaPrecoId)
         VALUES (?1, ?1, 57, 1, 0, 0, '23/12/2026', '', 2, 12345.67, 0, 1)`,
      )
      .run(clienteId);
    const { lastInsertRowid: parte } = banco
      .prepare('INSERT INTO pedido_temp_multiempresa (pedidoTempId, pedidoZeltUUID, empresaId) VALUES (?, ?, 1)')
      .run(pedido, crypto.randomUUID());
    banco
      .prepare(
        `INSERT INTO item_pedido_temp (pedidoTempId, pedidoTempMultiempresaId, empresaId, produtoId, quantidadeComprada,
                                       valorLiquidoItem, valorSt)
         SELECT ?, ?, 1, id, 1, 10, 0 FROM PRODUTO LIMIT 2`,
      )
      .run(pedido, parte);
  }
  banco.exec('COMMIT');
  banco.close();
}

test('finished orders leave with the synchronisation, each exactly once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await pagina.getByText('Baixar meus dados').click();
  await pagina.getByText('Dados de').waitFor({ timeout: 60_000 });
  fazPedidos(3);
  const sincroniza = async () => {
    await pagina.goto(new URL('/conexao', pagina.url()).href);
    await pagina.getByText('Selecionar todos').click();
    await fotografa(pagina, 'conexao-pedidos');
    await pagina.getByRole('button', { name: 'Enviar 3 pedidos e sincronizar' }).click();
  };

  await app.falha({ metodo: 'POST', caminho: 'api/pedidoTemp/salvar', vezes: 1, perdeResposta: true });
  await sincroniza();
  await pagina.getByText('Não foram enviados e continuam aqui').waitFor();
  await fotografa(pagina, 'conexao-nao-enviados');
  await pagina.getByRole('button', { name: 'Ok' }).click();
  await pagina.waitForURL('**/home', { timeout: 60_000 });
  await sincroniza();
  await pagina.waitForURL('**/home', { timeout: 60_000 });

  const banco = app.vendas('57_1');
  const noServidor = banco.prepare(
    `SELECT ped.statusPedido, (SELECT count(*) FROM pedido p WHERE p.id = ped.retornoPedidoId) AS enviados,
            (SELECT count(*) FROM pedido p WHERE p.pedidoTempId = ped.id AND p.clienteId = ped.clienteId) AS todos
       FROM pedido_temp ped`,
  );
  assert.deepEqual(
    noServidor.all().map((linha) => ({ ...linha })),
    Array(3).fill({ statusPedido: 1, enviados: 1, todos: 1 }),
  );
  banco.close();
});
