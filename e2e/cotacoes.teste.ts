/*
 * Takes an open order through a quotation: the seller shares a link, the client answers it in a
 * second page, and the seller turns the answer back into an order. Two endings run one after the
 * other on the same quotation. First the open order takes the answer in, then it has been deleted
 * and a new one is refused. The screens drive each step, while the test's own database handle
 * prepares rows and checks the outcome.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, espera, fotografa, fotografaNosDois, responde } from './app.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();

test('what the client refuses behind his link leaves the order that stayed open beside it', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  const [pedidoId] = guardaPedidos(app.vendas(), { valorTotal: 20 });
  // guardaPedidos closes the handle it is given, so the test needs one of its own, which stays
  // open until the last check.
  const banco = app.vendas();
  banco
    .prepare('INSERT INTO ITEM_PEDIDO_BONIFICACAO_TEMP (pedidoTempId, empresaId, produtoId) VALUES (?, 1, 101)')
    .run(pedidoId);
  banco.exec(`UPDATE pedido_temp_multiempresa SET tipoOperacaoId = 1, tipoOperacaoIdStr = '1'`);
  const doPedido = () =>
    banco
      .prepare(
        `SELECT statusPedido, cotacao, (SELECT count(*) FROM item_pedido_temp WHERE pedidoTempId = ped.id) AS itens
           FROM pedido_temp ped WHERE id = ?`,
      )
      .get(pedidoId);

  await pagina.goto(new URL(`/pedido-generico/${pedidoId}/itens`, pagina.url()).href);
  await pagina.evaluate(() => {
    // Records the address in window.aberto instead of opening it. This has to follow goto, since a
    // navigation brings a fresh window and would undo the replacement.
    Object.assign(window, { open: (endereco: string) => Object.assign(window, { aberto: endereco }) });
  });
  await pagina.getByRole('button', { name: 'Cotação' }).click();
  await pagina.getByText('Criar Link').click();
  await responde(pagina, 'CRIAR');
  await pagina.getByText('Fora da cotação: bonificações').waitFor();
  await responde(pagina);
  // Rows of node:sqlite have no prototype, which the strict deepEqual tells apart from a literal;
  // the spread makes a plain object.
  assert.deepEqual({ ...doPedido() }, { statusPedido: 2, cotacao: 1, itens: 2 });
  await fotografaNosDois(pagina, 'cotacoes');

  const compartilhado = new URL(await pagina.evaluate(() => (window as unknown as { aberto: string }).aberto));
  const doCliente = await pagina.context().newPage();
  // The address is the last thing in the shared text, so everything from "http" up to the end
  // without a blank is taken.
  await doCliente.goto(/http\S+$/.exec(compartilhado.searchParams.get('text')!)![0]);
  await fotografa(doCliente, 'cotacao-do-cliente');
  // One box is ticked out of an order with two lines, which is why itens goes from 2 to 1 further
  // down.
  await doCliente.getByRole('checkbox').first().check();
  await doCliente.getByRole('button', { name: 'Enviar resposta' }).click();
  await doCliente.getByText('Obrigado!').waitFor();

  await pagina.getByRole('button', { name: 'Atualizar' }).click();
  await pagina.getByText('Respondida pelo cliente').click();
  await pagina.getByText('Reprovado pelo cliente').waitFor();
  await fotografa(pagina, 'cotacao-respondida');
  await pagina.getByRole('button', { name: 'Fazer pedido' }).click();
  await pagina.getByText('O cliente recusou, e saiu do pedido').waitFor();
  await responde(pagina);
  await pagina.waitForURL('**/pedido-generico/**');
  assert.deepEqual({ ...doPedido() }, { statusPedido: 2, cotacao: 2, itens: 1 });

  // Without that order the quotation makes a new one, which the client may not have any more.
  for (const tabela of ['pedido_temp', 'pedido_temp_multiempresa', 'item_pedido_temp']) {
    banco.exec(`DELETE FROM ${tabela}`);
  }
  // 1002 is the client guardaPedidos uses by default, so this open title belongs to the client of
  // the quotation.
  banco.exec(`INSERT INTO TITULO (id, clienteId, dataVencimento, saldo) VALUES (999999, 1002, '2026-01-10', 50)`);
  await pagina.goto(new URL('/cotacao', pagina.url()).href);
  await pagina.getByText('Respondida pelo cliente').click();
  await pagina.locator('ion-modal').getByRole('button', { name: 'Fazer pedido' }).click();
  await pagina.getByText('A cotação não pode virar pedido').waitFor();
  await fotografa(pagina, 'cotacao-recusada');
  await responde(pagina);
  // Zero rows show that the refusal has not left a half-made order behind.
  await espera(() => banco.prepare('SELECT count(*) AS pedidos FROM pedido_temp').get()!.pedidos, 0);
  banco.close();
});
