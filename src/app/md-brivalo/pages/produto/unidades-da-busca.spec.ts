import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../../model/pedido.model';
import { PedidoUtil } from '../../util/pedido.util';
import { UnidadesDaBusca } from './unidades-da-busca';

it.each([
  { caso: 'without an order', pedido: undefined, usaPedidoMultiempresa: true, listadas: [1], comKits: [1] },
  { caso: 'of an order of one company', pedido: { id: 9 }, usaPedidoMultiempresa: false, listadas: [2], comKits: [2] },
  {
    caso: 'of an order that may have two',
    pedido: { id: 9 },
    usaPedidoMultiempresa: true,
    listadas: [1, 2],
    comKits: [2],
  },
])('the search $caso lists what it can sell', async ({ pedido, listadas, comKits, ...flags }) => {
  await abreBancoDeTeste();
  await insere('empresa', { id: 1, fantasia: 'MATRIZ' }, { id: 2, fantasia: 'FILIAL' });
  TestBed.inject(ValidaFlagsUtil).define({ usaPedidoMultiempresa: flags.usaPedidoMultiempresa });
  TestBed.inject(PedidoUtil).pedidosTempMultiempresa.set([{ empresaId: 2 } as PedidoTempMultiEmpresaModel]);
  const unidades = TestBed.runInInjectionContext(() => new UnidadesDaBusca(signal(pedido as PedidoTempModel)));
  await unidades.carregarUnidades();
  expect(unidades.empresasIds()).toEqual(listadas);
  expect(unidades.comKits().map(({ id }) => id)).toEqual(comKits);
});
