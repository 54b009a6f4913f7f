/*
 * Reads payment terms, leaving out those that a restriction row ties to the given client by their
 * code.
 */
import { Service } from '@angular/core';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class PrazoPagamentoRepository extends repositorioDe('PRAZO_PAGAMENTO') {
  /** All but those that a restriction forbids to the client. */
  findAllPermitidos(clienteId: number): Promise<LinhaDe<'PRAZO_PAGAMENTO'>[]> {
    // The sort order travels at the end of the condition text, after the single bound parameter.
    return this.findAllWithWhere(
      `NOT EXISTS (SELECT 1 FROM restricao_plano_pagamento
                    WHERE planoPagamentoId = PRAZO_PAGAMENTO.codigoPrazo AND restricaoId = ?)
       ORDER BY id`,
      [clienteId],
    );
  }
}
