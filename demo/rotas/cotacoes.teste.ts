import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

interface Cotacao {
  id: number;
  uuid: string;
  status: string;
  json: string;
}

const item = { produtoId: 101, quantidadeComprada: 2, valorLiquidoItem: 5, valorSt: 1 };
const cotacao = (itens: object[]) => ({
  ...{ clienteId: 1001, vendedorId: 57, status: 'PENDENTE' },
  json: JSON.stringify({ itemPedidoDTOs: itens }),
});
const listadas = () => cliente.json<Cotacao[]>('GET api/cotacao?vendedorId=57');

test('a quotation changes until the client has answered it, and ends with its order', async () => {
  const chave = 'cotacao-1';
  const { id, uuid } = await cliente.json<Cotacao>('POST api/cotacao', { corpo: cotacao([item]), chave });
  const mudada = await cliente.json<Cotacao>('POST api/cotacao', { corpo: cotacao([item, item]), chave });
  assert.deepEqual([mudada.id, mudada.uuid, uuid], [id, uuid, chave]);

  const pagina = await (await cliente.chama(`GET open/cotacao/1/${uuid}`)).text();
  assert.equal(pagina.match(/R\$\s12,00/g)?.length, 2);
  const resposta = new FormData();
  resposta.append('recusado', '1');
  assert.equal((await cliente.chama(`POST open/cotacao/1/${uuid}`, { corpo: resposta })).status, 200);
  const [respondida] = await listadas();
  const { itemPedidoDTOs } = JSON.parse(respondida.json) as { itemPedidoDTOs: object[] };
  assert.equal(respondida.status, 'EM_ANALISE');
  assert.deepEqual(itemPedidoDTOs, [item, { ...item, itemPedidoTempHelperCodNeg: 'RE' }]);
  assert.equal((await cliente.chama('POST api/cotacao', { corpo: cotacao([item]), chave })).status, 409);

  const pedido = { clienteId: 1001, vendedorId: 57, dataPedido: '23/12/2026', valorTotal: 10, itemPedidoDTOs: [item] };
  await cliente.json('POST api/pedidoTemp/salvar', { corpo: pedido, chave });
  assert.deepEqual(await listadas(), []);
});

test('a quotation is deleted only by its own seller', async () => {
  const { id } = await cliente.json<Cotacao>('POST api/cotacao', { corpo: cotacao([item]), chave: 'cotacao-2' });
  assert.equal((await (await entra('heitor')).chama(`DELETE api/cotacao/${id}`)).status, 404);
  assert.deepEqual(await cliente.json(`DELETE api/cotacao/${id}`), { id });
  assert.deepEqual(await listadas(), []);
});
