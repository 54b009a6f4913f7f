/*
 * Finds the payment terms listed for one client. The codes come from `PRAZO_CLIENTE`, the terms
 * themselves from `PrazoRepository`, for the order's company and price table.
 */
import { inject, Service } from '@angular/core';
import { sql, valor } from '../../../../public/providers/banco/trecho';
import { repositorioDe } from '../../../repositories/generic.repository';
import type { PrazoModel } from '../../../model/pedido.model';
import { type PoliticaDoPedido, PrazoRepository } from '../../../repositories/prazo.repository';

@Service()
export class PrazoClienteRepository extends repositorioDe('PRAZO_CLIENTE') {
  private readonly prazoRepository = inject(PrazoRepository);

  findAllPrazoCliente(clienteId: number, pedido: PoliticaDoPedido): Promise<PrazoModel[]> {
    // Only built here and not run: `findAllByCodigos` receives it as a query in place of a list.
    const codigos = sql`SELECT codigoPrazo FROM PRAZO_CLIENTE WHERE clienteId = ${valor(clienteId)}`;
    return this.prazoRepository.findAllByCodigos(codigos, pedido);
  }
}
