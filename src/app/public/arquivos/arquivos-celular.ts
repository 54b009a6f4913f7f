import { FileOpener } from '@capacitor-community/file-opener';
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { base64De } from '../aparelho/base64';
import { PASTA_DO_APP } from '../aparelho/imagens-guardadas-celular';
import { mensagemDe } from '../util/mensagem-de';
import { ArquivosDoApp } from './arquivos-do-app';
import { FalhaArquivo } from './falha-arquivo';
import { TIPO_XLSX } from './gera-planilha';

const TIPOS: Record<string, string> = { pdf: 'application/pdf', csv: 'text/csv', xlsx: TIPO_XLSX };
const SEM_APLICATIVO = '8';

export class ArquivosCelular extends ArquivosDoApp {
  readonly envio = 'Whatsapp';
  readonly temDownloads = Capacitor.getPlatform() === 'android';

  async guarda(arquivo: File): Promise<void> {
    await Filesystem.writeFile({ path: arquivo.name, directory: PASTA_DO_APP, data: await base64De(arquivo) });
  }

  async abre(nome: string): Promise<void> {
    const contentType = TIPOS[nome.slice(nome.lastIndexOf('.') + 1)];
    try {
      await FileOpener.open({ filePath: await this.endereco(nome), contentType });
    } catch (erro) {
      throw (erro as { code?: string }).code === SEM_APLICATIVO ? new FalhaArquivo('semAplicativo') : erro;
    }
  }

  async envia(nome: string): Promise<void> {
    await Share.share({ files: [await this.endereco(nome)], dialogTitle: 'Enviar' }).catch(seDesistiu);
  }

  async compartilha(arquivos: readonly File[], text: string, title?: string): Promise<void> {
    const copias: string[] = [];
    try {
      for (const arquivo of arquivos) {
        const onde = { path: arquivo.name, directory: Directory.Cache };
        copias.push(arquivo.name);
        await Filesystem.writeFile({ ...onde, data: await base64De(arquivo) });
      }
      const files = await Promise.all(copias.map((nome) => this.endereco(nome, Directory.Cache)));
      await Share.share({ text, title, files, dialogTitle: 'Enviar via WhatsApp' }).catch(seDesistiu);
    } finally {
      for (const path of copias) await Filesystem.deleteFile({ path, directory: Directory.Cache }).catch(console.warn);
    }
  }

  async copiaParaDownloads(nome: string): Promise<void> {
    const toDirectory = Directory.ExternalStorage;
    await Filesystem.copy({ from: nome, directory: PASTA_DO_APP, to: `Download/${nome}`, toDirectory });
  }

  private async endereco(path: string, directory = PASTA_DO_APP): Promise<string> {
    return (await Filesystem.getUri({ path, directory })).uri;
  }
}

/** Closing the share sheet is no failure. */
function seDesistiu(erro: unknown): void {
  if (!/cancel/i.test(mensagemDe(erro))) throw erro;
}
