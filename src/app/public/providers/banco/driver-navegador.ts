import { inject } from '@angular/core';
import { comLiterais } from '../../../md-brivalo/model/generic/utils';
import { ConnectorExternoProvider } from '../connector-externo.provider';
import { DriverSqlite, type ResultadoSql } from './driver-sqlite';
import type { Trecho } from './trecho';

/** The databases behind the back end of the browser mode, which takes statements as texts. */
export class DriverNavegador extends DriverSqlite {
  readonly noAparelho = false;
  private readonly connector = inject(ConnectorExternoProvider);

  async abrir(banco: string): Promise<void> {
    await this.connector.sendToBackNodeJs(banco, 'create');
  }

  async fechar(): Promise<void> {
    // The back end keeps its databases open.
  }

  async executar(banco: string, comando: Trecho): Promise<ResultadoSql> {
    const resposta = await this.connector.executePost(comLiterais(comando), banco);
    return Array.isArray(resposta)
      ? { linhas: resposta, rowsAffected: 0 }
      : { linhas: [], rowsAffected: 0, ...resposta };
  }

  async executarLote(banco: string, comandos: readonly Trecho[]): Promise<void> {
    await this.connector.executePost(comandos.map(comLiterais), banco);
  }
}
