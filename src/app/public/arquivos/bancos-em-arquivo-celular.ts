import { inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { type DeleteFileOptions, Directory, Filesystem, type FilesystemPlugin } from '@capacitor/filesystem';
import { PASTA_DO_APP } from '../aparelho/imagens-guardadas-celular';
import type { DriverCelular } from '../providers/banco/driver-celular';
import { DriverSqlite } from '../providers/banco/driver-sqlite';
import { BancosEmArquivo } from './bancos-em-arquivo';
import { FalhaArquivo } from './falha-arquivo';

/** What an interrupted step leaves beside a copy. */
const SOBRAS = ['.parte', '.troca', '.troca.parte'];

/** A database is named by its whole address, its copy by a name in the folder that only this app reads. */
export class BancosEmArquivoCelular extends BancosEmArquivo {
  private readonly driver = inject(DriverSqlite) as DriverCelular;
  protected readonly sistema: Pick<FilesystemPlugin, 'readdir' | 'getUri' | 'stat' | 'copy' | 'rename' | 'deleteFile'> =
    Filesystem;

  readonly temCopias = true;

  async copia(banco: string): Promise<void> {
    for (const sobra of SOBRAS) await this.limpa(copiaDe(banco + sobra));
    await this.driver.comArquivo(banco, (atual) => this.copiaArquivo(atual, copiaDe(banco)));
  }

  async troca(banco: string): Promise<void> {
    const copia = copiaDe(banco);
    await this.sistema.stat(copia).catch(() => {
      throw new FalhaArquivo('semCopia');
    });
    const { uri } = await this.sistema.getUri(copia);
    await this.driver.comArquivo(banco, async (atual) => {
      await this.copiaArquivo(atual, copiaDe(`${banco}.troca`));
      await this.copiaArquivo(uri, { path: atual });
    });
    await this.move(copiaDe(`${banco}.troca`), banco);
  }

  async excluiCopia(banco: string): Promise<void> {
    for (const extensao of ['', ...SOBRAS]) {
      await this.limpa(copiaDe(banco + extensao));
      await this.limpa({ path: banco + extensao, directory: Directory.Cache });
    }
  }

  /** Earlier versions kept copies and documents where other apps read them. A copy moves, unless a newer one is there. */
  override async excluiArquivosAntigos(): Promise<void> {
    if (PASTA_DO_APP === PASTA_DAS_COPIAS) return;
    const { files } = await this.sistema.readdir({ path: '', directory: PASTA_DO_APP });
    for (const { name: path } of files.filter(({ type }) => type === 'file')) {
      const antigo = { path, directory: PASTA_DO_APP };
      const fica =
        path.endsWith('.db') && (await this.sistema.stat(copiaDe(path)).catch(() => undefined)) === undefined;
      if (fica) await this.copiaArquivo((await this.sistema.getUri(antigo)).uri, copiaDe(path));
      await this.limpa(antigo);
    }
  }

  exclui(banco: string): Promise<void> {
    return this.driver.excluir(banco);
  }

  /** From a passing copy: the web view may not read where the databases are. */
  async le(banco: string): Promise<Blob> {
    const copia = { path: banco, directory: Directory.Cache };
    await this.driver.comArquivo(banco, (atual) => this.copiaArquivo(atual, copia));
    try {
      const resposta = await fetch(Capacitor.convertFileSrc((await this.sistema.getUri(copia)).uri));
      if (!resposta.ok) throw new Error(`O arquivo ${banco} não pôde ser lido.`);
      return await resposta.blob();
    } finally {
      await this.limpa(copia);
    }
  }

  /** The former file stays until the copy is whole: the seller may end the app halfway. */
  private async copiaArquivo(from: string, { path, directory }: DeleteFileOptions): Promise<void> {
    const parte = { path: `${path}.parte`, directory };
    await this.limpa(parte);
    try {
      await this.sistema.copy({ from, to: parte.path, toDirectory: directory });
    } catch (erro) {
      // Half a copy would take the room that the download needs.
      await this.limpa(parte);
      throw erro;
    }
    await this.move(parte, path);
  }

  /** Within its folder. */
  private async move({ path: from, directory }: DeleteFileOptions, to: string): Promise<void> {
    await this.limpa({ path: to, directory });
    await this.sistema.rename({ from, to, directory });
  }

  /** Not every phone writes over a file. */
  private async limpa(arquivo: DeleteFileOptions): Promise<void> {
    await this.sistema.deleteFile(arquivo).catch(() => undefined);
  }
}

const PASTA_DAS_COPIAS = Directory.Data;
const copiaDe = (banco: string) => ({ path: banco, directory: PASTA_DAS_COPIAS });
