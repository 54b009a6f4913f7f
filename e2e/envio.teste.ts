/*
 * Sends three finished orders along with a synchronisation and loses the answer to the second. The
 * two that the app still holds as unsent go out again from the first screen. A last query compares
 * the seller's orders with those on the server, where the one sent twice must exist once.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, avisou, baixou, entra, escolhe, fotografa, responde } from './app.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();

test('finished orders leave with the synchronisation, each exactly once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  guardaPedidos(app.vendas(), {}, {}, {});
  let envios = 0;
  const sincroniza = async (quantos: number) => {
    await pagina.goto(new URL('/conexao', pagina.url()).href);
    await pagina.getByText('Selecionar todos').click();
    await fotografa(pagina, 'conexao-pedidos');
    await pagina.getByRole('button', { name: `Enviar ${quantos} pedidos e sincronizar` }).click();
  };

  // The connection breaks off with the second order, which reaches the server all the same.
  await pagina.route('**/api/pedidoTemp/salvar', async (envio) => {
    // The count goes up only for a POST, since the first condition ends the test for other
    // methods. POST 1 passes, POST 2 goes to the branch below, and POST 3 and later pass again.
    if (envio.request().method() !== 'POST' || ++envios !== 2) return envio.continue();
    // fetch() delivers the order to the server, abort() then keeps the answer from the page: the
    // app must take the order for unsent although it has arrived.
    await envio.fetch();
    await envio.abort();
  });
  await sincroniza(3);
  await pagina.getByText('Pedidos enviados: 1 de 3').waitFor();
  // After the failure the third order isn't tried, so two remain: the one with the lost answer and
  // the one never sent.
  assert.equal(envios, 2);
  await fotografa(pagina, 'conexao-nao-enviados');
  await responde(pagina);
  await baixou(pagina);
  await fotografa(pagina, 'inicio-com-prontos');
  await pagina.getByRole('button', { name: 'Enviar todos os 2' }).click();
  await avisou(pagina, '2 pedidos enviados!');
  await pagina.getByText('Prontos para enviar').waitFor({ state: 'detached' });

  // What became of them shows on the first screen too.
  const indicador = pagina.locator('app-home app-barra').first();
  // Kept from before the update, to show later that the returned orders have changed the
  // indicator.
  const antes = await indicador.textContent();
  await pagina.goto(new URL('/pedido', pagina.url()).href);
  await pagina.getByLabel('Retorno: atualizar').click();
  await pagina.getByText('Atualizando pedidos...').waitFor({ state: 'detached' });
  await pagina.getByText('NOVO PEDIDO').waitFor();
  await pagina.goto(new URL('/home', pagina.url()).href);
  await indicador.waitFor();
  assert.notEqual(await indicador.textContent(), antes);

  const banco = app.vendas();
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
