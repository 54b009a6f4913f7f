/*
 * Checks how client, search text and page combine in findAllComCliente, with four invoices whose
 * ids rise with their dates.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { NfeRepository } from './nfe.repository';

// Newest first is 14, 13, 12, 11, so limit 2 after offset 1 gives 13 and 12. The text "agata"
// finds Ágata's 14, 12 and 11, cut to two. Order 900 is on 13 and 14, but only 14 is of client 1.
it.each([
  { caso: 'a page of all', clienteId: 0, pagina: { limite: 2, offset: 1 }, notas: [13, 12] },
  { caso: 'the first that a search finds', clienteId: 0, pagina: { limite: 2, texto: 'agata' }, notas: [14, 12] },
  { caso: 'those of a client, by the order', clienteId: 1, pagina: { texto: '900' }, notas: [14] },
  { caso: 'all without a page', clienteId: 2, pagina: undefined, notas: [13] },
])('reads the newest invoices first: $caso', async ({ clienteId, pagina, notas }) => {
  await abreBancoDeTeste();
  await insere('CLIENTE', { id: 1, razaoSocial: 'Ágata' }, { id: 2, razaoSocial: 'Bento' });
  await insere(
    'NFE',
    { id: 11, clienteId: 1, numeroNfe: '501', pedidoId: 7, dataEmissao: '2026-03-01' },
    { id: 12, clienteId: 1, numeroNfe: '502', pedidoId: 8, dataEmissao: '2026-03-02' },
    { id: 13, clienteId: 2, numeroNfe: '503', pedidoId: 900, dataEmissao: '2026-03-03' },
    { id: 14, clienteId: 1, numeroNfe: '504', pedidoId: 900, dataEmissao: '2026-03-04' },
  );
  const lidas = await TestBed.inject(NfeRepository).findAllComCliente(clienteId, pagina);
  expect(lidas.map(({ id }) => id)).toEqual(notas);
});
