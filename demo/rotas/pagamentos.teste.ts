/*
 * Runs payments by card and by link through the server and checks that an order is paid once,
 * whichever way and however often it is tried. Each test uses order keys of its own, "a" to "e",
 * since all share one demonstration and its stored payments. A POST to a link's URL plays the
 * client who pays.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente } = await abreDemonstracao();

interface Resposta {
  statusPagamento: string;
  codigoUrl: string;
  url?: string;
}

/**
 * The number decides the outcome: one that ends in 0002 is refused.
 */
const cartao = (numero: number) => ({ tipo: 2, cartao: { numero, valorPedido: 10 } });
const link = { tipo: 3, pagamentoUrl: { clienteId: 1001, valorPedido: 10 } };
/**
 * The request's key depends on the order alone, so a second try with another card or a link counts
 * as the same request.
 */
const pagamento = (dados: object, pedidoUuid: string) => ({
  corpo: { ...dados, pedidoUuid },
  chave: `${pedidoUuid}-PAG`,
});
const paga = (dados: object, pedidoUuid: string) =>
  cliente.json<Resposta>('POST api/pagamento', pagamento(dados, pedidoUuid));

test('a paid order is not paid twice, a refused card pays nothing', async () => {
  // The refusal comes before anything is stored, so the same order can still be paid below.
  const recusado = await cliente.chama('POST api/pagamento', pagamento(cartao(4111111111110002), 'a'));
  assert.equal(recusado.status, 422);
  const primeiro = await paga(cartao(4111111111111111), 'a');
  assert.equal(primeiro.statusPagamento, 'APROVADO');
  // Equal down to `codigoUrl`: the first answer is repeated and the second card is not charged.
  assert.deepEqual(await paga(cartao(5500000000000004), 'a'), primeiro);
  assert.deepEqual(await paga(link, 'a'), primeiro);
});

test('a payment link binds the order only once the client has paid', async () => {
  const aberto = await paga(link, 'b');
  assert.equal(aberto.statusPagamento, 'AGUARDANDO');
  // The first link is still unpaid, so the request is carried out anew and gives another code.
  const outro = await paga({ ...link, pagamentoUrl: { ...link.pagamentoUrl, valorPedido: 12 } }, 'b');
  assert.notEqual(outro.codigoUrl, aberto.codigoUrl);
  const clientes = await cliente.baixa('CLIENTE');
  const { razaoSocial } = clientes.prepare('SELECT razaoSocial FROM CLIENTE WHERE id = 1001').get()!;
  const pagina = await (await fetch(outro.url!)).text();
  for (const texto of [razaoSocial as string, 'Solvéria Distribuidora']) assert.ok(pagina.includes(texto));
  await fetch(outro.url!, { method: 'POST' });
  const depois = await paga(cartao(4111111111111111), 'b');
  // The card was not charged: paying the link has rewritten the answer kept for this key, hence 12
  // and not the card's 10.
  assert.deepEqual(depois, { ...outro, statusPagamento: 'APROVADO', valorPago: 12 });
});

test('whichever way an order was paid, no other takes money for it', async () => {
  const sobra = await paga(link, 'c');
  await paga(cartao(4111111111111111), 'c');
  // The link that is left over shows the receipt, which has no button to pay.
  assert.doesNotMatch(await (await fetch(sobra.url!)).text(), /Pagar/);

  const antigo = await paga(link, 'd');
  const novo = await paga({ ...link, pagamentoUrl: { ...link.pagamentoUrl, valorPedido: 12 } }, 'd');
  const abre = async (url?: string) => (await fetch(url!, { method: 'POST' })).text();
  // The newer link has ended this one, so even a POST pays nothing, as the next query shows.
  assert.match(await abre(antigo.url), /não vale mais/);
  const consulta = (codigo: string) => cliente.json<Resposta>(`GET api/pagamento/${codigo}`);
  assert.deepEqual(await consulta('d'), { statusPagamento: 'AGUARDANDO' });
  assert.match(await abre(novo.url), /recebido/);
  // The order's key, the ended link and the paid one all lead to the same order and so to the same
  // answer.
  for (const codigo of ['d', antigo.codigoUrl, novo.codigoUrl]) {
    assert.deepEqual(await consulta(codigo), { statusPagamento: 'APROVADO', valorPago: 12 });
  }
});

test('after a lost answer the key of the order tells whether its card was charged', async () => {
  // One call goes through on the server, but its answer never reaches the client.
  const falha = { metodo: 'POST', caminho: 'api/pagamento', vezes: 1, perdeResposta: true };
  await cliente.json('POST demo/falhas', { corpo: falha });
  await assert.rejects(paga(cartao(4111111111111111), 'e'));
  // The code was lost with the answer, so the order's key is all that the device can ask by.
  const { statusPagamento } = await cliente.json<Resposta>('GET api/pagamento/e');
  assert.equal(statusPagamento, 'APROVADO');
});

test('an unknown code has the text that the payment screen looks for', async () => {
  const resposta = await cliente.chama('GET api/pagamento/nenhum');
  assert.equal(resposta.status, 404);
  // The screen compares this text, so its wording is part of the interface.
  assert.equal(((await resposta.json()) as { message: string }).message, 'Pedido não encontrado na base de dados.');
});
