/*
 * Keeps pictures as files on the phone, in one folder for each pair of seller and `pasta`, with
 * `onde` building the paths. `guarda` writes to a file with the extra ending ".parte" and renames
 * it when it is complete. Until then `nomes` and `existe` do not see the new picture.
 */
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem, type FilesystemPlugin, type GetUriOptions } from '@capacitor/filesystem';
import { base64De } from './base64';
import { falhaAoGravar } from './falha-aparelho';
import { ImagensGuardadas } from './imagens-guardadas';

/** The app's own folder for large files. */
export const PASTA_DO_APP = Capacitor.getPlatform() === 'android' ? Directory.External : Directory.Data;

/** Bytes that cross the bridge to the plugin at once. A video in one piece would take more memory than an app gets. */
const POR_REMESSA = 3_000_000;

export class ImagensGuardadasCelular extends ImagensGuardadas {
  /**
   * The calls that `guarda` makes, kept in a field so that a subclass can replace them. The other
   * methods call `Filesystem` directly.
   */
  protected readonly escrita: Pick<FilesystemPlugin, 'writeFile' | 'appendFile' | 'deleteFile' | 'rename'> = Filesystem;

  async criaPasta(pasta: string): Promise<void> {
    // `mkdir` rejects when the folder is already there, hence the question first.
    if (!(await existe(this.onde(pasta)))) await Filesystem.mkdir({ ...this.onde(pasta), recursive: true });
  }

  async nomes(pasta: string): Promise<string[]> {
    const { files } = await Filesystem.readdir(this.onde(pasta));
    // "foto.png" becomes "foto"; a leftover "foto.png.parte" is passed over.
    return files.filter(({ name }) => name.endsWith('.png')).map(({ name }) => name.slice(0, -4));
  }

  existe(pasta: string, nome: string): Promise<boolean> {
    return existe(this.onde(pasta, nome));
  }

  async guarda(pasta: string, nome: string, imagem: Blob): Promise<void> {
    const destino = this.onde(pasta, nome);
    const parte = { ...destino, path: `${destino.path}.parte` };
    try {
      await this.escrita.writeFile({ ...parte, data: await base64De(imagem.slice(0, POR_REMESSA)), recursive: true });
      // Each part waits for the one before, which keeps the bytes in order. 7,000,001 bytes take
      // two rounds, from 3,000,000 and from 6,000,000; a picture of up to 3,000,000 takes none.
      for (let inicio = POR_REMESSA; inicio < imagem.size; inicio += POR_REMESSA) {
        await this.escrita.appendFile({ ...parte, data: await base64De(imagem.slice(inicio, inicio + POR_REMESSA)) });
      }
    } catch (erro) {
      // Half a picture would take the last room.
      await this.escrita.deleteFile(parte).catch(() => undefined);
      // Has to throw: if it returned, the lines below would delete the old picture with no new one
      // to take its place.
      falhaAoGravar(erro);
    }
    // The old picture goes only once the new one is complete. On a first save there is none, and
    // that failure is ignored.
    await this.escrita.deleteFile(destino).catch(() => undefined);
    const { path: from, directory } = parte;
    await this.escrita.rename({ from, directory, to: destino.path, toDirectory: directory });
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
    for (const directory of [PASTA_DO_APP, Directory.Cache]) {
      const { files } = await Filesystem.readdir({ path: '', directory });
      // The underscore keeps sellers apart: "5" does not match "57_12_visitas", but "57" and
      // "57_12" do.
      const pastas = files.filter(({ name, type }) => type === 'directory' && name.startsWith(`${vendedor}_`));
      for (const { name: path } of pastas) await Filesystem.rmdir({ path, directory, recursive: true });
    }
  }

  private onde(pasta: string, nome?: string): GetUriOptions {
    // For the key "57_12", the folder is "57_12_visitas" and a picture in it
    // "57_12_visitas/foto.png".
    const path = `${this.chaveDoVendedor}_${pasta}${nome === undefined ? '' : `/${this.arquivo(nome)}`}`;
    return { path, directory: PASTA_DO_APP };
  }
}

function existe(onde: GetUriOptions): Promise<boolean> {
  // Any failure of `stat` counts as not being there, not only a missing file.
  return Filesystem.stat(onde).then(
    () => true,
    () => false,
  );
}
