/*
 * Reads invoices with the name of their client, filtered and paged in SQL, and the clients by whom
 * they can be filtered.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import type { Pagina } from '../../public/lista/lista';
import { contem, onde, sql, umaPagina, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

export type NotaDoRelatorio = LinhaDe<'NFE'> & { razaoSocial: string | null };

@Service()
export class NfeRepository extends repositorioDe('NFE') {
  /** The newest first; of all clients for 0. */
  findAllComCliente(
    clienteId: number,
    { texto = '', ...pagina }: Pagina & { texto?: string } = {},
  ): Promise<NotaDoRelatorio[]> {
    // A clienteId of 0 or a blank text leaves a falsy entry, which adds no condition.
    const notas = onde([
      clienteId && sql`nfe.clienteId = ${valor(clienteId)}`,
      texto.trim() && contem(['nfe.numeroNfe', 'nfe.clienteId', 'cli.razaoSocial', 'nfe.pedidoId'], texto),
    ]);
    // The LEFT JOIN keeps an invoice whose client is not in CLIENTE, with a null name. The id
    // settles the order within one date, so that successive pages neither repeat nor skip an
    // invoice.
    return this.findGeneric(
      sql`SELECT nfe.*, cli.razaoSocial FROM NFE nfe LEFT JOIN CLIENTE cli ON cli.id = nfe.clienteId${notas}
           ORDER BY nfe.dataEmissao DESC, nfe.id DESC ${umaPagina(pagina)}`,
    );
  }

  /** The clients that have invoices. */
  findAllClientes(): Promise<{ id: number; razaoSocial: string }[]> {
    return this.findGeneric(
      `SELECT id, razaoSocial FROM CLIENTE WHERE id IN (SELECT clienteId FROM NFE) ORDER BY ${semAcento('razaoSocial')}`,
    );
  }
}
