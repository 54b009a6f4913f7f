/*
 * Checks the profitability of an order whose lines belong to another company than its header, with
 * batches that differ in company, stock and cost.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import type { PedidoTempModel } from '../model/pedido.model';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { PedidoTempUtil } from '../repositories/pedido-temp.util';
import { RentabilidadeUtil } from './rentabilidade.util';

it('takes the cost of each line from the batch that its company sells', async () => {
  await abreBancoDeTeste();
  TestBed.inject(ValidaFlagsUtil).define({ usaRentabilidade: true, versaoCalculoRentabilidade: 2 });
  await insere(
    'estoque_lote',
    { id: 1, produtoId: 1, empresaId: 1, precoCustoMedioComercial: 5 },
    { id: 2, produtoId: 1, empresaId: 2, quantidade: 0, precoCustoMedioComercial: 6 },
    { id: 3, produtoId: 1, empresaId: 2, quantidade: 9, precoCustoMedioComercial: 8 },
  );
  const linha = { pedidoTempId: 3, produtoId: 1, quantidadeComprada: 1, valorLiquidoItem: 10 };
  // The second company has no stock of product 2: its cost is unknown, and it does not count.
  await insere('item_pedido_temp', { ...linha, empresaId: 2 }, { ...linha, empresaId: 2, produtoId: 2 });
  // The order is put straight into the signal, and its id 3 ties it to the lines inserted above.
  TestBed.inject(PedidoTempUtil).pedidoTemp.set({ id: 3, empresaId: 1 } as PedidoTempModel);
  // (10 - 8) / 8 is 25 percent, with the cost of batch 3. Batch 1 belongs to company 1, and batch
  // 2 has a quantity of 0.
  expect(await TestBed.inject(RentabilidadeUtil).rentabilidadeDoPedido()).toBe(25);
});
