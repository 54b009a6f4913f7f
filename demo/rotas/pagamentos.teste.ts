import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente } = await abreDemonstracao();

interface Resposta {
  statusPagamento: string;
  codigoUrl: string;
  url?: string;
}

const cartao = (numero: number) => ({ tipo: 2, pedidoUuid: 'p', cartao: { numero, valorPedido: 10 } });
const link = { tipo: 3, pedidoUuid: 'p', pagamentoUrl: { clienteId: 1001, valorPedido: 10 } };
const paga = (corpo: object, chave: string) => cliente.json<Resposta>('POST api/pagamento', { corpo, chave });

test('a paid order is not paid twice, a refused card pays nothing', async () => {
  const recusado = await cliente.chama('POST api/pagamento', { corpo: cartao(4111111111110002), chave: 'a-PAG' });
  assert.equal(recusado.status, 422);
  const primeiro = await paga(cartao(4111111111111111), 'a-PAG');
  assert.equal(primeiro.statusPagamento, 'APROVADO');
  assert.deepEqual(await paga(cartao(5500000000000004), 'a-PAG'), primeiro);
  assert.deepEqual(await paga(link, 'a-PAG'), primeiro);
});

test('a payment link binds the order only once the client has paid', async () => {
  const aberto = await paga(link, 'b-PAG');
  assert.equal(aberto.statusPagamento, 'AGUARDANDO');
  const outro = await paga({ ...link, pagamentoUrl: { ...link.pagamentoUrl, valorPedido: 12 } }, 'b-PAG');
  assert.notEqual(outro.codigoUrl, aberto.codigoUrl);
  await fetch(outro.url!, { method: 'POST' });
  const depois = await paga(cartao(4111111111111111), 'b-PAG');
  assert.deepEqual(depois, { ...outro, statusPagamento: 'APROVADO' });
});

test('an unknown code has the text that the payment screen looks for', async () => {
  const resposta = await cliente.chama('GET api/pagamento/nenhum');
  assert.equal(resposta.status, 404);
  assert.equal(((await resposta.json()) as { message: string }).message, 'Pedido não encontrado na base de dados.');
});
