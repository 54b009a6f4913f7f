/*
 * Runs the queue over two arrays: what is stored and not yet sent counts as pending, and a send
 * either throws the status set for that record or adds it to the sent ones.
 */
import { FalhaServidor } from '../lib/zumel/api.service';
import { FilaDeEnvio } from './fila-de-envio';

describe('FilaDeEnvio', () => {
  let guardados: string[];
  let enviados: string[];

  beforeEach(() => {
    guardados = [];
    enviados = [];
  });

  function fila(falhas: Record<string, number> = {}) {
    return new FilaDeEnvio<string>(
      async () => guardados.filter((registro) => !enviados.includes(registro)),
      async (registro) => {
        if (registro in falhas) throw new FalhaServidor(falhas[registro], 'não foi');
        await Promise.resolve();
        enviados.push(registro);
      },
    );
  }

  it('sends a record that was stored during a run, and each record once', async () => {
    const envio = fila();
    guardados.push('a', 'b');
    const primeira = envio.corre();
    // Lets the first run get as far as sending "a"; its list was read by then, so "c" has to wait
    // for another run. The limit of 99 keeps a stuck queue from looping forever.
    for (let vez = 0; vez < 99 && !enviados.length; vez++) await Promise.resolve();
    guardados.push('c');
    // Both calls share the one waiting run, hence a single "c".
    await Promise.all([envio.corre(), envio.corre(), primeira]);
    expect(enviados).toEqual(['a', 'b', 'c']);
  });

  it.each([
    { caso: 'a refused record stands in nobody’s way', status: 422, foram: ['b', 'c'], ficam: ['a'] },
    { caso: 'without a connection the rest waits', status: 0, foram: [], ficam: ['a', 'b', 'c'] },
    { caso: 'after the session has ended the rest waits', status: 401, foram: [], ficam: ['a', 'b', 'c'] },
  ])('$caso', async ({ status, foram, ficam }) => {
    guardados.push('a', 'b', 'c');
    const falhas = await fila({ a: status }).corre();
    expect([enviados, falhas.map(({ registro }) => registro)]).toEqual([foram, ficam]);
  });
});
