import { Service } from '@angular/core';
import type { EmpresaModel } from '../model/cliente.model';
import { repositorioDe } from './generic.repository';

@Service()
export class EmpresaRepository extends repositorioDe('empresa') {
  /** The companies from which the client may buy. */
  findAllWithWhereClienteEmpresa(clienteId: number): Promise<EmpresaModel[]> {
    return this.findAllWithWhere('id IN (SELECT empresaId FROM cliente_empresa WHERE clienteId = ?)', [clienteId]);
  }

  /** The companies that have a seller. */
  findAllComVendedor(): Promise<EmpresaModel[]> {
    return this.findAllWithWhere('id IN (SELECT empresaId FROM VENDEDOR)');
  }
}
