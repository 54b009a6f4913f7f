/*
 * Fills a test database with three companies and checks which of them the product search lists for
 * each kind of order.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../../model/pedido.model';
import { PedidoUtil } from '../../util/pedido.util';
import { UnidadesDaBusca } from './unidades-da-busca';

// The parts [3, 2] come out as [2, 3], because the ids follow the rows read from the table and not
// the parts of the order.
it.each([
  { caso: 'without an order', pedido: undefined, partes: [], listadas: [1] },
  { caso: 'of an order of one company', pedido: { id: 9 }, partes: [2], listadas: [2] },
  { caso: 'of an order of two', pedido: { id: 9 }, partes: [3, 2], listadas: [2, 3] },
])('the search $caso lists what it can sell', async ({ pedido, partes, listadas }) => {
  await abreBancoDeTeste();
  await insere(
    'empresa',
    { id: 1, fantasia: 'MATRIZ' },
    { id: 2, fantasia: 'FILIAL' },
    { id: 3, fantasia: 'DEPÓSITO' },
  );
  const doPedido = partes.map((empresaId) => ({ empresaId }) as PedidoTempMultiEmpresaModel);
  TestBed.inject(PedidoUtil).pedidosTempMultiempresa.set(doPedido);
  // The class calls inject() in its fields, so it has to be built inside an injection context.
  const unidades = TestBed.runInInjectionContext(() => new UnidadesDaBusca(signal(pedido as PedidoTempModel)));
  await unidades.carregarUnidades();
  expect(unidades.empresasIds()).toEqual(listadas);
});
