import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, test } from 'node:test';
import { ClienteDeTeste } from '../cliente-de-teste.ts';
import { iniciaDemonstracao } from '../principal.ts';

const pasta = mkdtempSync(join(tmpdir(), 'demonstracao-'));
after(() => rmSync(pasta, { recursive: true }));

test('orders and sessions outlive a restart, also on the next day, until the data begin anew', async () => {
  const item = { produtoId: 101, quantidadeComprada: 1 };
  const corpo = { clienteId: 1001, vendedorId: 57, dataPedido: '01/03/2027', valorTotal: 5, itemPedidoDTOs: [item] };
  let cliente: ClienteDeTeste | undefined;
  const noDia = async (dia: number, passos: (c: ClienteDeTeste) => Promise<void>) => {
    const { porta, fecha } = await iniciaDemonstracao({ porta: 0, origens: [], pasta, hoje: new Date(2027, 2, dia) });
    cliente = cliente ? cliente.em(porta) : await new ClienteDeTeste(porta).entra();
    await passos(cliente);
    await fecha();
  };
  const existe = async (c: ClienteDeTeste, id: number) =>
    (await c.baixa('pedido')).prepare('SELECT count(*) AS linhas FROM pedido WHERE id = ?').get(id)?.linhas === 1;

  let id = 0;
  await noDia(1, async (c) => {
    ({ id } = await c.json<{ id: number }>('POST api/pedidoTemp/salvar', { corpo, chave: 'a' }));
  });
  await noDia(1, async (c) => assert.ok(await existe(c, id)));
  await noDia(2, async (c) => {
    assert.ok(await existe(c, id));
    assert.equal((await c.json<{ id: number }>('POST api/pedidoTemp/salvar', { corpo, chave: 'a' })).id, id);
    await c.json('POST demo/reinicio');
    assert.ok(!(await existe(c, id)));
  });
});
