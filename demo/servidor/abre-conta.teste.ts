/*
 * Starts the demonstration server repeatedly over one folder to see which data outlive a restart
 * and a change of day. Each step starts a server for a day in March 2027, works through a client
 * whose session carries on, and closes the server. The steps of a test build on each other, so
 * their order matters. Results are read from the tables the client downloads.
 */
import assert from 'node:assert/strict';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, test } from 'node:test';
import { ClienteDeTeste } from '../cliente-de-teste.ts';
import { iniciaDemonstracao } from '../principal.ts';

const pasta = mkdtempSync(join(tmpdir(), 'demonstracao-'));
after(() => rmSync(pasta, { recursive: true }));

type NoDia = (dia: number, passos: (c: ClienteDeTeste) => Promise<void>) => Promise<void>;

/** Starts the server on a day of March, and the seller goes on with his session. */
function emMarco(pasta: string): NoDia {
  // Shared by the calls of one test: only the first logs in, so later ones also prove that the
  // session survived.
  let cliente: ClienteDeTeste | undefined;
  return async (dia, passos) => {
    // Port 0 lets the system pick a free port, which is why the client is pointed to a new one
    // each time. Months count from zero, so 2 is March.
    const { porta, fecha } = await iniciaDemonstracao({ porta: 0, origens: [], pasta, hoje: new Date(2027, 2, dia) });
    cliente = cliente ? cliente.em(porta) : await new ClienteDeTeste(porta).entra();
    await passos(cliente);
    await fecha();
  };
}

test('orders and sessions outlive a restart, also on the next day, until the data begin anew', async () => {
  const item = { produtoId: 101, quantidadeComprada: 1 };
  const corpo = { clienteId: 1001, vendedorId: 57, dataPedido: '01/03/2027', valorTotal: 5, itemPedidoDTOs: [item] };
  const noDia = emMarco(pasta);
  const existe = async (c: ClienteDeTeste, id: number) =>
    (await c.baixa('pedido')).prepare('SELECT count(*) AS linhas FROM pedido WHERE id = ?').get(id)?.linhas === 1;

  let id = 0;
  await noDia(1, async (c) => {
    ({ id } = await c.json<{ id: number }>('POST api/pedidoTemp/salvar', { corpo, chave: 'a' }));
  });
  await noDia(1, async (c) => assert.ok(await existe(c, id)));
  await noDia(2, async (c) => {
    assert.ok(await existe(c, id));
    // The same body under the same key must give back the first order even after the data were
    // made anew.
    assert.equal((await c.json<{ id: number }>('POST api/pedidoTemp/salvar', { corpo, chave: 'a' })).id, id);
    await c.json('POST demo/reinicio');
    // This download needs no new login: the restart drops orders but keeps sessions.
    assert.ok(!(await existe(c, id)));
  });
});

test('what was received for a bill and a visit that was made stay so on the next day', async () => {
  // A folder of its own keeps these accounts apart from those of the first test.
  const noDia = emMarco(join(pasta, 'dias'));
  const linhas = async (c: ClienteDeTeste, tabela: string, onde: string) =>
    (await c.baixa(tabela)).prepare(`SELECT * FROM ${tabela} WHERE ${onde}`).all();
  const mudados: Record<string, unknown>[] = [];
  await noDia(1, async (c) => {
    // Balances above 100 make sure that a payment of 100 leaves the second bill open.
    const [pago, aberto] = await linhas(c, 'TITULO', 'saldo > 100');
    for (const [titulo, valorPago] of [
      [pago, pago.saldo],
      [aberto, 100],
    ] as const)
      await c.json('POST api/titulo/recebimento', { corpo: { ...titulo, valorPago }, chave: String(titulo.id) });
    const [visita] = await linhas(c, 'AGENDA', "dataAgenda = '2027-03-01' AND emStatusAgendamento = 0");
    const feita = { ...visita, emStatusAgendamento: 4, version: '2027-03-01 10:00:00' };
    await c.json('POST api/agenda/sync/AGENDA', { corpo: { registrosASeremAtualizados: [feita] } });
    // The rows as they were before the changes, for comparison on the next day.
    mudados.push(pago, aberto, visita);
  });
  await noDia(2, async (c) => {
    const [pago, aberto, visita] = mudados;
    assert.deepEqual(await linhas(c, 'TITULO', `id = ${String(pago.id)}`), []);
    const [{ saldo }] = await linhas(c, 'TITULO', `id = ${String(aberto.id)}`);
    // Rounded to cents, since subtracting binary fractions can leave a tiny remainder.
    assert.equal(saldo, Math.round((Number(aberto.saldo) - 100) * 100) / 100);
    const [{ dataAgenda, emStatusAgendamento }] = await linhas(c, 'AGENDA', `id = ${String(visita.id)}`);
    assert.deepEqual([dataAgenda, emStatusAgendamento], ['2027-03-01', 4]);
    // Shows that the second day really has new data, not just the old file reopened.
    const deHoje = await linhas(c, 'AGENDA', "dataAgenda = '2027-03-02' AND emStatusAgendamento = 0");
    assert.ok(deHoje.length > 20, 'there are new visits to make');
  });
});
