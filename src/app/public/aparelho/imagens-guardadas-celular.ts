import { Capacitor } from '@capacitor/core';
import { Directory, type FileInfo, Filesystem, type GetUriOptions } from '@capacitor/filesystem';
import { base64De } from './base64';
import { ImagensGuardadas } from './imagens-guardadas';

/** The app's own folder for large files. */
export const PASTA_DO_APP = Capacitor.getPlatform() === 'android' ? Directory.External : Directory.Data;

/** What lies there already, to take it away. Without the permission the app has never written there, nor asks for it now. */
export async function guardadosNaPastaDoApp(): Promise<FileInfo[]> {
  if ((await Filesystem.checkPermissions()).publicStorage !== 'granted') return [];
  return (await Filesystem.readdir({ path: '', directory: PASTA_DO_APP })).files;
}

export class ImagensGuardadasCelular extends ImagensGuardadas {
  async criaPasta(pasta: string): Promise<void> {
    if (!(await existe(this.onde(pasta)))) await Filesystem.mkdir({ ...this.onde(pasta), recursive: true });
  }

  async nomes(pasta: string): Promise<string[]> {
    const { files } = await Filesystem.readdir(this.onde(pasta));
    return files.filter(({ name }) => name.endsWith('.png')).map(({ name }) => name.slice(0, -4));
  }

  existe(pasta: string, nome: string): Promise<boolean> {
    return existe(this.onde(pasta, nome));
  }

  async guarda(pasta: string, nome: string, imagem: Blob): Promise<void> {
    const destino = this.onde(pasta, nome);
    const parte = { ...destino, path: `${destino.path}.parte` };
    await Filesystem.writeFile({ ...parte, data: await base64De(imagem), recursive: true });
    await Filesystem.deleteFile(destino).catch(() => undefined);
    const { path: from, directory } = parte;
    await Filesystem.rename({ from, directory, to: destino.path, toDirectory: directory });
  }

  async apaga(pasta: string, nome: string): Promise<void> {
    await Filesystem.deleteFile(this.onde(pasta, nome));
  }

  async endereco(pasta: string, nome: string): Promise<string> {
    return Capacitor.convertFileSrc((await Filesystem.getUri(this.onde(pasta, nome))).uri);
  }

  async apagaPasta(pasta: string): Promise<void> {
    if (await existe(this.onde(pasta))) await Filesystem.rmdir({ ...this.onde(pasta), recursive: true });
  }

  override async apagaPastasDe(vendedor: string): Promise<void> {
    const passageiros = (await Filesystem.readdir({ path: '', directory: Directory.Cache })).files;
    for (const [directory, arquivos] of [
      [PASTA_DO_APP, await guardadosNaPastaDoApp()],
      [Directory.Cache, passageiros],
    ] as const) {
      const pastas = arquivos.filter(({ name, type }) => type === 'directory' && name.startsWith(`${vendedor}_`));
      for (const { name: path } of pastas) await Filesystem.rmdir({ path, directory, recursive: true });
    }
  }

  private onde(pasta: string, nome?: string): GetUriOptions {
    const path = `${this.chaveDoVendedor}_${pasta}${nome === undefined ? '' : `/${this.arquivo(nome)}`}`;
    return { path, directory: PASTA_DO_APP };
  }
}

function existe(onde: GetUriOptions): Promise<boolean> {
  return Filesystem.stat(onde).then(
    () => true,
    () => false,
  );
}
