/*
 * Reads the goals of clients as metasDe adds them up: one row for each client and unit, even when
 * several sellers share the client.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, sql } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';
import { type Meta, metasDe } from './metas';

export type MetaDoCliente = Meta & { cliente: string; clienteId: number };

@Service()
export class MetaClienteRepository extends repositorioDe('META_CLIENTE') {
  /** Of one seller or of all. */
  findAllMetaCliente(vendedorId?: number): Promise<MetaDoCliente[]> {
    // Grouping by clienteId as well keeps two clients of the same name apart.
    const metas = metasDe('META_CLIENTE', ['cliente', 'clienteId'], vendedorId);
    return this.findGeneric(sql`${metas} ORDER BY ${fixo(semAcento('cliente'))}, emQuantidade`);
  }
}
