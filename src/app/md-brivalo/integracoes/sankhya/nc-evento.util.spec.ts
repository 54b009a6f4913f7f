/*
 * Checks that events survive a failed request and that two overlapping calls do not deliver them
 * twice.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { NcEventoUtil } from './nc-evento.util';

const ENDERECO = 'POST http://fabricante.test/api/nc-evento';

it('keeps the events that the server did not get, and sends each of them once', async () => {
  // The answer 0 makes the first sending fail, so the event has to stay stored.
  const servidor = new ServidorFalso({ [ENDERECO]: 0 });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  await abreBancoDeTeste();
  const util = TestBed.inject(NcEventoUtil);
  const pedido = { id: 3, clienteId: 5, vendedorId: 57 };
  await util.insertEvent(pedido, { argumentoId: 8 }, 'view', 'view-recs', { id: 101 });
  await util.saveEvents();

  servidor.respostas = { [ENDERECO]: {} };
  await util.insertEvent(pedido, { argumentoId: 8 }, 'click', 'del-item', { id: 102 }, 9.5);
  // Both calls go through the same queue: the first sends and deletes both events, the second
  // finds none and posts nothing.
  await Promise.all([util.saveEvents(), util.saveEvents()]);
  // `slice(1)` skips the failed request, which leaves a single one with both events in order of
  // id.
  expect(servidor.pedidos.slice(1).map(({ body }) => body)).toMatchObject([
    [
      { pedidoTempId: 3, clienteId: 5, vendedorId: 57, argumentoId: 8, produtoId: 101, action: 'view-recs' },
      { type: 'click', action: 'del-item', produtoId: 102, valorLiquidoItem: 9.5 },
    ],
  ]);
});
