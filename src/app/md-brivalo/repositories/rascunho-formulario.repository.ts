import { Service } from '@angular/core';
import { emLista, juntaTrechos, sql, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

type Parte = Pick<LinhaDe<'RASCUNHO_FORMULARIO'>, 'parte' | 'conteudo'>;

/** Forms that wait to be sent, a row for each part of one. The name of a form begins with its kind. */
@Service()
export class RascunhoFormularioRepository extends repositorioDe('RASCUNHO_FORMULARIO') {
  async findPartes<F extends object>(formulario: string): Promise<Partial<F>> {
    return comoFormulario<F>(await this.findAllBy({ formulario }));
  }

  /** These parts of all forms of some kinds, by the names of the forms, in the order in which they were begun. */
  async findFormularios<F extends object>(
    tipos: readonly string[],
    partes: readonly (keyof F & string)[],
  ): Promise<Map<string, Partial<F>>> {
    const dosTipos = juntaTrechos(
      tipos.map((tipo) => sql`formulario LIKE ${valor(`${tipo} %`)}`),
      ' OR ',
    );
    const linhas = await this.findAllWithWhere(sql`(${dosTipos}) AND ${emLista('parte', partes)} ORDER BY id`);
    const grupos = Map.groupBy(linhas, ({ formulario }) => formulario);
    return new Map([...grupos].map(([formulario, doFormulario]) => [formulario, comoFormulario<F>(doFormulario)]));
  }

  renomeia(formulario: string, novo: string): Promise<void> {
    return this.sqliteProvider.executeBatch([
      sql`UPDATE RASCUNHO_FORMULARIO SET formulario = ${valor(novo)} WHERE formulario = ${valor(formulario)}`,
    ]);
  }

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

function comoFormulario<F extends object>(partes: readonly Parte[]): Partial<F> {
  return Object.fromEntries(partes.map(({ parte, conteudo }) => [parte, JSON.parse(conteudo)])) as Partial<F>;
}
