/*
 * Pays three stored orders on one page, each in its own way. The first has its card refused and
 * then charged with the answer lost, the second is left with its payment uncertain, and the third
 * is paid through a link from outside the page. The last query counts how many of them were also
 * sent.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, fotografa, responde } from './app.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();

test('a paid order is charged once and leaves at once, also when the client pays his link later', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  const [porCartao, semResposta, porLink] = guardaPedidos(app.vendas(), {}, {}, {});
  const toca = (nome: string) => pagina.getByRole('button', { name: nome, exact: true }).click();
  const le = async (aviso: string) => {
    await pagina.getByText(aviso).waitFor();
    await responde(pagina);
  };
  const abre = async (pedidoId: number) => {
    await pagina.goto(new URL('/pagamentos', pagina.url()).href);
    // The blank after the number keeps order 1 from matching order 10, since a name is found by a
    // part of it.
    await pagina.getByRole('button', { name: `Pedido #${pedidoId} ` }).click();
  };
  const paga = async (fim: string) => {
    // Retypes just the last group of the card number, so `preenche` must have filled in the rest.
    await pagina.getByLabel('Nº 4').fill(fim);
    await toca('Confirmar');
    await responde(pagina, 'Sim');
  };

  const cartao = { 'Nº 1': '4111', 'Nº 2': '1111', 'Nº 3': '1111', Código: '123', 'Validade (MM/AA)': '1228' };
  const titular = { 'Nome do Titular': 'JOANA DA SILVA', 'CPF ou CNPJ do Titular': '52998224725' };
  const preenche = async (pedidoId: number) => {
    await abre(pedidoId);
    await toca('Cartão de Crédito');
    await toca('Próximo');
    for (const [campo, valor] of Object.entries({ ...cartao, ...titular })) await pagina.getByLabel(campo).fill(valor);
  };

  await preenche(porCartao);
  await fotografa(pagina, 'pagamento-cartao');
  await paga('0002');
  await le('O cartão foi recusado');
  await app.falha({ metodo: 'POST', caminho: 'api/pagamento', vezes: 1, perdeResposta: true });
  await paga('1111');
  // The charge went through although its answer was lost. Another try is met with this notice, and
  // confirming once more brings the approval.
  await le('um pedido pago não é cobrado outra vez');
  await paga('1111');
  await le('Pagamento aprovado!');

  await preenche(semResposta);
  await app.falha({ metodo: 'POST', caminho: 'api/pagamento', vezes: 1, perdeResposta: true });
  await paga('1111');
  await le('um pedido pago não é cobrado outra vez');
  await pagina.goto(new URL('/pedido', pagina.url()).href);
  await pagina.getByText('O pagamento pode ter passado!').waitFor();
  await fotografa(pagina, 'pagamento-incerto');
  await pagina.goto(new URL('/pagamentos', pagina.url()).href);
  // No button is pressed here: opening the payments again is enough to settle the uncertain one.
  await le('Pagamento aprovado!');

  await abre(porLink);
  await toca('Via Link');
  await pagina.getByLabel('Telefone').fill('41999991234');
  await pagina.getByLabel('E-mail').fill('compras@cliente.example');
  let url = '';
  // The request goes on to the server and its answer to the page unchanged. `url` is read before
  // the page gets the answer, so it is filled by the time the page reports the link.
  await pagina.route('**/api/pagamento', async (rota) => {
    const response = await rota.fetch();
    ({ url } = (await response.json()) as { url: string });
    await rota.fulfill({ response });
  });
  await toca('Gerar Link');
  await responde(pagina);
  await fetch(url, { method: 'POST' });
  await pagina.goto(new URL('/pagamentos', pagina.url()).href);
  await le('Pagamento aprovado!');

  const banco = app.vendas();
  // `count` of a column skips nulls, so 3 means that each order has both the status and an id from
  // the server.
  const enviados = banco.prepare('SELECT count(retornoPedidoId) AS quantos FROM pedido_temp WHERE statusPedido = 1');
  assert.deepEqual({ ...enviados.get() }, { quantos: 3 });
  banco.close();
});
