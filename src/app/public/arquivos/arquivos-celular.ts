/*
 * Keeps the seller's documents in the phone's cache directory and hands them to other apps by URI.
 * `guarda` writes into a folder named after the seller's key; opening, sending and copying find
 * the file again by its name, so they need it to be kept first and the same seller to be active.
 * `compartilha` works apart from that folder, with passing copies at the top of the cache.
 */
import { inject } from '@angular/core';
import { FileOpener } from '@capacitor-community/file-opener';
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share, type ShareOptions } from '@capacitor/share';
import { base64De } from '../aparelho/base64';
import { falhaAoGravar } from '../aparelho/falha-aparelho';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { mensagemDe } from '../util/mensagem-de';
import { ArquivosDoApp } from './arquivos-do-app';
import { FalhaArquivo } from './falha-arquivo';
import { TIPO_XLSX } from './gera-planilha';

const TIPOS: Record<string, string> = { pdf: 'application/pdf', csv: 'text/csv', xlsx: TIPO_XLSX };
const SEM_APLICATIVO = '8';

export class ArquivosCelular extends ArquivosDoApp {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  readonly envio = 'WhatsApp';
  readonly temDownloads = Capacitor.getPlatform() === 'android';

  async guarda(arquivo: File): Promise<void> {
    await escreve(this.doVendedor(arquivo.name), arquivo);
  }

  async abre(nome: string): Promise<void> {
    // 'pedido.pdf' gives 'pdf'. A name without a dot is looked up whole, since -1 + 1 is 0; an
    // extension not in the table leaves the type undefined.
    const contentType = TIPOS[nome.slice(nome.lastIndexOf('.') + 1)];
    try {
      await FileOpener.open({ filePath: await this.endereco(this.doVendedor(nome)), contentType });
    } catch (erro) {
      // Only this code gets a reason of its own; other errors go on unchanged to the caller.
      throw (erro as { code?: string }).code === SEM_APLICATIVO ? new FalhaArquivo('semAplicativo') : erro;
    }
  }

  async envia(nome: string): Promise<boolean> {
    return entrega({ files: [await this.endereco(this.doVendedor(nome))], dialogTitle: 'Enviar' });
  }

  async compartilha(arquivos: readonly File[], text: string, title?: string): Promise<boolean> {
    const copias: string[] = [];
    try {
      for (const arquivo of arquivos) {
        // Noted before the write, so that a file left half written by a failure is deleted too.
        copias.push(arquivo.name);
        await escreve(arquivo.name, arquivo);
      }
      const files = await Promise.all(copias.map((nome) => this.endereco(nome)));
      // The `await` matters: without it `finally` would delete the copies while the share is still
      // under way.
      return await entrega({ text, title, files, dialogTitle: 'Enviar via WhatsApp' });
    } finally {
      // A failed deletion is only logged, so it can't replace the result or the error of the
      // share.
      for (const path of copias) await Filesystem.deleteFile({ path, directory: Directory.Cache }).catch(console.warn);
    }
  }

  async copiaParaDownloads(nome: string): Promise<void> {
    const toDirectory = Directory.ExternalStorage;
    const from = this.doVendedor(nome);
    // The cached file stays, so it can still be opened or sent afterwards.
    await Filesystem.copy({ from, directory: Directory.Cache, to: `Download/${nome}`, toDirectory });
  }

  /** Documents name clients and prices: no other app reads them, and they go from the device with their seller. */
  private doVendedor(nome: string): string {
    return `${this.cargaInicialUtil.chaveDoVendedor}_documentos/${nome}`;
  }

  private async endereco(path: string): Promise<string> {
    // The opener and the share sheet know nothing of the cache directory and need the full URI.
    return (await Filesystem.getUri({ path, directory: Directory.Cache })).uri;
  }
}

async function escreve(path: string, arquivo: File): Promise<void> {
  const data = await base64De(arquivo);
  // `recursive` creates the seller's folder with his first document.
  await Filesystem.writeFile({ path, directory: Directory.Cache, data, recursive: true }).catch(falhaAoGravar);
}

/** Closing the share sheet is no failure. */
async function entrega(opcoes: ShareOptions): Promise<boolean> {
  try {
    await Share.share(opcoes);
    return true;
  } catch (erro) {
    // The plugin rejects when the sheet is closed. The pattern finds both "canceled" and
    // "cancelled", in capitals or not.
    if (!/cancel/i.test(mensagemDe(erro))) throw erro;
    return false;
  }
}
