/*
 * Reads sellers' budgets together with the names that a screen needs beside them. Both queries use
 * left joins, so a budget stays in the result when its company or seller is not on the device.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { repositorioDe } from './generic.repository';
import type { VerbaVendedorModel } from '../model/pedido.model';

type VerbaComEmpresa = VerbaVendedorModel & { fantasia: string | null };
/**
 * Null where no row of `VENDEDOR` has the id of the budget.
 */
export type VerbaDoSupervisor = VerbaComEmpresa & { nomeVendedor: string | null };

@Service()
export class VerbaVendedorRepository extends repositorioDe('VERBA_VENDEDOR') {
  /** First company first. */
  buscaVerbaVendedorComEmpresa(): Promise<VerbaComEmpresa[]> {
    return this.findGeneric(
      `SELECT verba.*, emp.fantasia
         FROM VERBA_VENDEDOR verba LEFT JOIN empresa emp ON emp.id = verba.empresaId
        ORDER BY verba.empresaId, verba.id`,
    );
  }

  /** The budgets of a supervisor's sellers; none in an account without budgets. */
  async buscaVerbasSupervisor(): Promise<VerbaDoSupervisor[]> {
    // The query would fail on a table that does not exist, so its absence is turned into an empty
    // list first.
    if (!(await this.tableExists())) return [];
    return this.findGeneric(
      `SELECT verba.*, emp.fantasia, ven.nome AS nomeVendedor
         FROM VERBA_VENDEDOR verba
         LEFT JOIN empresa emp ON emp.id = verba.empresaId
         LEFT JOIN VENDEDOR ven ON ven.id = verba.vendedorId
        ORDER BY ${semAcento('ven.nome')}, verba.empresaId`,
    );
  }
}
