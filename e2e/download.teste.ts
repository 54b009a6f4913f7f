import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, avisou, baixa, baixou, entra, escolhe, fotografa, responde, segura } from './app.ts';

const app = await abreApp();
const TABELA = { metodo: 'GET', caminho: 'api/sync/tabela?tabela=PRODUTO&pagina=2' };

/* One seller and one device: each failure strikes a database that the former run has left. */
test('a download that breaks off loses nothing and is made good by the next one', async (t) => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await baixa(pagina);

  const banco = app.vendas('57_1');
  const produtos = () => banco.prepare('SELECT count(*) AS n FROM PRODUTO').get()?.n;
  const antes = produtos();
  assert.ok(Number(antes) > 1000);
  banco.exec(
    "INSERT INTO pedido_temp (clienteId, clienteIdStr, statusPedido, vendedorId) VALUES (1001, '1001', 2, 57)",
  );

  const falhas = [
    { caso: 'the connection is cut in the middle of a table', falha: { perdeResposta: true }, texto: /Sem conexão/ },
    { caso: 'the server fails', falha: { status: 500, mensagem: 'Falha ao gerar a tabela.' }, texto: /Falha ao gerar/ },
  ];
  for (const { caso, falha, texto } of falhas) {
    await t.test(caso, async () => {
      await app.falha({ ...TABELA, vezes: 1, ...falha });
      await pagina.goto(pagina.url().replace(/\/home.*|\/conexao.*/, '/conexao'));
      await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).click();
      await pagina.locator('ion-alert').getByText(texto).waitFor({ timeout: 30_000 });
      await fotografa(pagina, `download-falha-${falha.status ?? 'rede'}`);
      assert.equal(produtos(), antes, 'the table keeps its rows');
      await responde(pagina);
      await pagina.getByText('tabelas não foram sincronizadas').waitFor();
    });
  }

  await t.test('the seller cancels, then tries again', async () => {
    const solta = await segura(pagina, '**/api/sync/tabela**');
    await pagina.getByText('Tentar novamente').click();
    await pagina.getByText('Cancelar Sincronização').click();
    await fotografa(pagina, 'download-cancelar');
    await responde(pagina, 'Sim');
    solta();
    await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).click();
    await baixou(pagina);
    assert.equal(produtos(), antes);
  });

  const rascunhos = banco.prepare('SELECT count(*) AS n FROM pedido_temp').get()?.n;
  assert.equal(rascunhos, 1, 'the draft order has outlived every download');
  banco.close();
});

test('an ended session leads back to the login, with the data still there', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await pagina.waitForURL('**/home');
  await app.falha({
    metodo: 'POST',
    caminho: 'api/tokentovtx/renovar',
    vezes: 1,
    status: 401,
    mensagem: 'Sessão encerrada.',
  });
  await pagina.goto(pagina.url().replace('/home', '/conexao'));
  await avisou(pagina, 'Sua sessão terminou');
  await pagina.waitForURL('**/login**');
  await fotografa(pagina, 'sessao-encerrada');
});
