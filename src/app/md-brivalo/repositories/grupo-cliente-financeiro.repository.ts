/*
 * Reads the clients of a financial group along with their credit, and finds those in a given
 * client's group whose limit is used up.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import type { ClienteModel, GrupoClienteFinanceiroModel } from '../model/cliente.model';
import { repositorioDe } from './generic.repository';

export type ClienteDoGrupo = GrupoClienteFinanceiroModel & { statusAtivo: ClienteModel['statusAtivo'] | null };

/** Clients that share one credit limit. */
@Service()
export class GrupoClienteFinanceiroRepository extends repositorioDe('grupo_cliente_financeiro') {
  /** Those of the client's group that have no credit left. */
  findAllSemLimite(clienteId: number): Promise<ClienteDoGrupo[]> {
    // A limit of exactly 0 counts as used up, and the client itself may be among the rows. LEFT
    // JOIN keeps members without a CLIENTE row, with statusAtivo null.
    return this.findGeneric(
      `SELECT grupo.*, cli.statusAtivo
         FROM grupo_cliente_financeiro grupo LEFT JOIN CLIENTE cli ON cli.id = grupo.clienteId
        WHERE grupo.limiteDisponivel <= 0
          AND grupo.grupoClienteId IN (SELECT grupoClienteId FROM grupo_cliente_financeiro WHERE clienteId = ?)
        ORDER BY ${semAcento('grupo.fantasia')}`,
      [clienteId],
    );
  }
}
