/*
 * Follows two stored orders through a sync that is made to fail halfway, then the error report
 * that the app offers for it. Each step builds on what the former left on the page and in the
 * phone's database, so their order matters.
 */
import assert from 'node:assert/strict';
import { after, test } from 'node:test';
import { abreApp, baixa, entra, escolhe, fotografa } from './app.ts';
import { Celular } from './celular.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();
const celular = new Celular();
after(() => celular.desliga());

test('a day on a phone: orders leave it, documents open, and support gets the whole database', async () => {
  const pagina = await app.aparelho(undefined, (contexto) => celular.liga(contexto));
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await baixa(pagina);
  // One order is stored per object, hence the "Enviar 2 pedidos" button below.
  guardaPedidos(celular.vendas(), {}, {});

  // As after Android has closed the app.
  await pagina.goto(new URL('/conexao', pagina.url()).href);
  await pagina.getByText('Selecionar todos').click();
  await app.falha({ metodo: 'POST', caminho: 'api/sync/tabela', vezes: 1, status: 500, mensagem: 'Faltou a tabela.' });
  await pagina.getByRole('button', { name: 'Enviar 2 pedidos e sincronizar' }).click();
  await pagina.getByText('Faltou a tabela.').waitFor();
  const banco = celular.vendas();
  // count(column) skips NULL, so 2 means that both orders got their return id although a later
  // step failed.
  assert.equal(banco.prepare('SELECT count(retornoPedidoId) AS n FROM pedido_temp WHERE statusPedido = 1').get()?.n, 2);
  banco.close();

  await pagina.locator('ion-alert').getByRole('button', { name: 'Enviar erro' }).click();
  // The wait starts before the click that it belongs to, or a quick upload could be missed.
  const noSuporte = pagina.waitForRequest('**/nuvem/suporte/**', { timeout: 60_000 });
  await pagina.getByRole('button', { name: 'Abrir' }).click();
  assert.equal((await noSuporte).postDataBuffer()?.toString('latin1', 0, 15), 'SQLite format 3');
  assert.deepEqual(celular.entregues, ['A sincronização parou.pdf']);
  await pagina.getByText('Obrigado por nos ajudar!').waitFor();
  await fotografa(pagina, 'celular-erro-enviado');
});
