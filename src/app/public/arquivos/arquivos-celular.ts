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
    try {
      await Share.share({ files: [await this.endereco(nome)], dialogTitle: 'Enviar' });
    } catch (erro) {
      if (!/cancel/i.test(mensagemDe(erro))) throw erro;
    }
  }

  async copiaParaDownloads(nome: string): Promise<void> {
    const toDirectory = Directory.ExternalStorage;
    await Filesystem.copy({ from: nome, directory: PASTA_DO_APP, to: `Download/${nome}`, toDirectory });
  }

  private async endereco(nome: string): Promise<string> {
    return (await Filesystem.getUri({ path: nome, directory: PASTA_DO_APP })).uri;
  }
}
