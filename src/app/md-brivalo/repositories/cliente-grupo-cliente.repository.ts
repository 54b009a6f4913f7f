/*
 * Looks up the CLIENTE_GRUPO_CLIENTE row of a client by its `clienteId`, through the finder of the
 * generic repository.
 */
import { Service } from '@angular/core';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class ClienteGrupoClienteRepository extends repositorioDe('CLIENTE_GRUPO_CLIENTE') {
  findOneByClienteId(clienteId: number): Promise<LinhaDe<'CLIENTE_GRUPO_CLIENTE'> | undefined> {
    return this.findOneBy({ clienteId });
  }
}
