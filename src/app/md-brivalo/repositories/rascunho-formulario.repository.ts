import { Service } from '@angular/core';
import { sql, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

type Parte = Pick<LinhaDe<'RASCUNHO_FORMULARIO'>, 'parte' | 'conteudo'>;

/** Forms that wait to be sent, a row for each part of one. */
@Service()
export class RascunhoFormularioRepository extends repositorioDe('RASCUNHO_FORMULARIO') {
  /** The other parts stay as they are. */
  troca(formulario: string, partes: readonly Parte[]): Promise<void> {
    return this.sqliteProvider.executeBatch(
      partes.flatMap((parte) => [
        sql`DELETE FROM RASCUNHO_FORMULARIO WHERE formulario = ${valor(formulario)} AND parte = ${valor(parte.parte)}`,
        this.sqlInsert({ formulario, ...parte }),
      ]),
    );
  }
}
