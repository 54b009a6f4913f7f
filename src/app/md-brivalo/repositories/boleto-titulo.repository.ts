import { Service } from '@angular/core';
import { sql, valor } from '../../public/providers/banco/trecho';
import type { TituloModel } from '../model/cliente.model';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class BoletoTituloRepository extends repositorioDe('BOLETO_TITULO') {
  /** The stored boleto of a bill. It names only an instalment: when another bill has the same, nothing says whose it is. */
  findOneDoTitulo({ id, parcela }: TituloModel): Promise<LinhaDe<'BOLETO_TITULO'> | undefined> {
    return this.findOneWithWhere(
      sql`numeroDocumento = ${valor(parcela)}
          AND NOT EXISTS (SELECT 1 FROM TITULO WHERE parcela = ${valor(parcela)} AND id <> ${valor(id)})`,
    );
  }
}
