import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { repositorioDe } from './generic.repository';
import { type Meta, metasDe } from './metas';

export type MetaDoCliente = Meta & { cliente: string; clienteId: number };

@Service()
export class MetaClienteRepository extends repositorioDe('META_CLIENTE') {
  /** Of one seller or of all. */
  findAllMetaCliente(vendedorId?: number): Promise<MetaDoCliente[]> {
    const { sql, valores } = metasDe('META_CLIENTE', ['cliente', 'clienteId'], vendedorId);
    return this.findGeneric(`${sql} ORDER BY ${semAcento('cliente')}, emQuantidade`, valores);
  }
}
