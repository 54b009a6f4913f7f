/*
 * Reads a database by download in the browser and rejects whatever would copy, exchange or delete
 * one.
 */
import { inject } from '@angular/core';
import { ConnectorExternoProvider } from '../providers/connector-externo.provider';
import { BancosEmArquivo } from './bancos-em-arquivo';
import { FalhaArquivo } from './falha-arquivo';

/** The local back end keeps the databases; the app can only read them. */
export class BancosEmArquivoNavegador extends BancosEmArquivo {
  private readonly connector = inject(ConnectorExternoProvider);

  readonly temCopias = false;

  /**
   * The download leaves its content in `resultado`, so that is read only after the await.
   */
  async le(banco: string): Promise<Blob> {
    await this.connector.downloadFile(this.connector.getUrlBanco(banco), 'blob');
    return this.connector.resultado as Blob;
  }

  copia = semCopias;
  troca = semCopias;
  excluiCopia = semCopias;
  exclui = semCopias;
}

/**
 * Rejects instead of throwing, so callers can catch it as a promise.
 */
function semCopias(): Promise<never> {
  return Promise.reject(new FalhaArquivo('semCopia'));
}
