/*
 * Keeps documents in the local back end and reaches them by address. `guarda` uploads the content
 * as base64 under the folder and the seller's key; opening and sending build the address from the
 * same two, so a file is found only under the seller who kept it.
 */
import { inject } from '@angular/core';
import { base64De } from '../aparelho/base64';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { ConnectorExternoProvider } from '../providers/connector-externo.provider';
import { ArquivosDoApp } from './arquivos-do-app';
import { FalhaArquivo } from './falha-arquivo';

/** Folder of the seller's area in the local back end. */
const PASTA = 'relatorios';

export class ArquivosNavegador extends ArquivosDoApp {
  private readonly connector = inject(ConnectorExternoProvider);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /**
   * Tried with an empty PDF, because a browser may share text but no files. When this is
   * undefined, `ofereceArquivo` skips its question and opens the file at once.
   */
  readonly envio = navigator.canShare?.({ files: [new File([], 'x.pdf', { type: 'application/pdf' })] })
    ? 'Compartilhar'
    : undefined;
  readonly temDownloads = false;

  async guarda(arquivo: File): Promise<void> {
    const conteudo = await base64De(arquivo);
    await this.connector.arquivoGeral(PASTA, arquivo.name, conteudo, 'base64', this.cargaInicialUtil.chaveDoVendedor);
  }

  async abre(nome: string): Promise<void> {
    // `open` gives null when the browser blocks the window.
    if (!open(this.endereco(nome), '_blank')) throw new FalhaArquivo('janelaBloqueada');
  }

  async envia(nome: string): Promise<boolean> {
    await this.connector.downloadFile(this.endereco(nome), 'blob');
    // The content is picked up from a field of the connector, so it is read right after the
    // download, with no other wait between.
    const conteudo = this.connector.resultado as Blob;
    return this.compartilha([new File([conteudo], nome, { type: conteudo.type })]);
  }

  async compartilha(files: readonly File[], text?: string, title?: string): Promise<boolean> {
    try {
      await navigator.share({ files: [...files], text, title });
      return true;
    } catch (erro) {
      // The browser rejects with AbortError when the share sheet is closed.
      if ((erro as Error).name !== 'AbortError') throw erro;
      return false;
    }
  }

  copiaParaDownloads(): Promise<void> {
    // `temDownloads` is false here, so ArquivosUtil does not offer this.
    return Promise.reject(new Error('O navegador guarda os downloads'));
  }

  private endereco(nome: string): string {
    return this.connector.getUrlArquivoGeral(`${PASTA}/${nome}`, this.cargaInicialUtil.chaveDoVendedor);
  }
}
