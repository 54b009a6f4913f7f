/*
 * Checks how a list copes with overlapping, paged and failing searches, using search functions
 * that stand in for a real source.
 */
import { Lista, type Pagina } from './lista';

describe('Lista', () => {
  it('drops the answer of an older search that comes late', async () => {
    // Keeps the resolvers, so that the test decides which search is answered first.
    const respostas: ((linhas: string[]) => void)[] = [];
    const lista = new Lista(() => new Promise<string[]>((responde) => respostas.push(responde)));
    const buscas = [lista.carrega(), lista.carrega()];
    respostas[1](['nova']);
    respostas[0](['velha']);
    await Promise.all(buscas);
    expect(lista.linhas()).toEqual(['nova']);
  });

  it('fetches page after page, each once, and begins anew', async () => {
    const todas = [1, 2, 3, 4, 5];
    const pedidos: Pagina[] = [];
    const lista = new Lista(async (pagina) => {
      pedidos.push(pagina);
      return todas.slice(pagina.offset, (pagina.offset ?? 0) + (pagina.limite ?? todas.length));
    }, 2);
    await lista.carrega();
    // The first call bars further pages before it waits, so the second returns without a request.
    await Promise.all([lista.mais(), lista.mais()]);
    // This page brings only [5], fewer than 2 rows, which marks the list complete; the call after
    // it asks for nothing, and the offsets stay 0, 2, 4.
    await lista.mais();
    await lista.mais();
    expect(lista.linhas()).toEqual(todas);
    expect(pedidos.map((p) => p.offset)).toEqual([0, 2, 4]);
    await lista.carrega();
    expect(lista.linhas()).toEqual([1, 2]);
  });

  it('adds no page to rows that are being read again', async () => {
    const lista = new Lista(async ({ offset = 0 }) => [offset + 1, offset + 2], 2);
    await lista.carrega();
    // `carrega` bars further pages synchronously, so `mais` returns at once.
    await Promise.all([lista.carrega(), lista.mais()]);
    expect(lista.linhas()).toEqual([1, 2]);
  });

  it('keeps the rows and says so when a search fails', async () => {
    let falha = false;
    const lista = new Lista(async () => {
      if (falha) throw new Error('sem banco');
      return ['a'];
    });
    await lista.carrega();
    falha = true;
    await lista.carrega();
    expect([lista.estado(), lista.linhas()]).toEqual(['falhou', ['a']]);
  });
});
