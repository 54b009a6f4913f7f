import { Service } from '@angular/core';
import { AGENDA_SERVIDOR } from '../../esquema/agenda';
import { BancoSqlite, marcaDaSync } from './banco/banco-sqlite';
import { GRUPOS_AGENDA } from './tabelas-de-trabalho';

const TROCA_A_AGENDA = 'DROP TABLE IF EXISTS AGENDA';
const POR_PAGINAS = /^ALTER TABLE (\w+) RENAME TO AGENDA$/;

/** The visit agenda of the chosen seller. */
@Service()
export class SQLiteAgendaProvider extends BancoSqlite {
  protected readonly gruposDeTrabalho = [marcaDaSync('AGENDA'), ...GRUPOS_AGENDA];

  protected override async tabelasDoServidor() {
    return AGENDA_SERVIDOR;
  }

  /** A download replaces all visits. Those that were changed meanwhile go back in with the same batch. */
  override async executaComoVieram(comandos: readonly string[]): Promise<void> {
    const troca = comandos.includes(TROCA_A_AGENDA) && (await this.existeTabela('AGENDA'));
    if (!troca) return super.executaComoVieram(comandos);
    const colunas = (await this.colunasEmComum(comandos)).join(', ');
    await super.executaComoVieram([
      'DROP TABLE IF EXISTS AGENDA_MUDADA',
      'CREATE TABLE AGENDA_MUDADA AS SELECT * FROM AGENDA WHERE id IN (SELECT agendaId FROM AGENDA_ENVIO)',
      ...comandos,
      'DELETE FROM AGENDA WHERE id IN (SELECT id FROM AGENDA_MUDADA)',
      `INSERT INTO AGENDA (${colunas}) SELECT ${colunas} FROM AGENDA_MUDADA`,
      'DROP TABLE AGENDA_MUDADA',
    ]);
  }

  /** The old table may have more: the app has given it what its server does not know. */
  private async colunasEmComum(comandos: readonly string[]): Promise<string[]> {
    const antigas = await this.colunasDe('AGENDA');
    const [, cheia] = comandos.map((comando) => POR_PAGINAS.exec(comando)).find(Boolean) ?? [];
    if (cheia) {
      const novas = await this.colunasDe(cheia);
      return antigas.filter((coluna) => novas.includes(coluna));
    }
    const createTable = comandos.find((comando) => /^\s*CREATE TABLE/i.test(comando)) ?? '';
    return antigas.filter((coluna) => new RegExp(`\\b${coluna}\\b`).test(createTable));
  }
}
