import { inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Filesystem, type FilesystemPlugin } from '@capacitor/filesystem';
import { PASTA_DO_APP } from '../aparelho/imagens-guardadas-celular';
import type { DriverCelular } from '../providers/banco/driver-celular';
import { DriverSqlite } from '../providers/banco/driver-sqlite';
import { BancosEmArquivo } from './bancos-em-arquivo';
import { FalhaArquivo } from './falha-arquivo';

/** Files are named by their whole addresses: a path in a folder can't be copied to one outside it. */
export class BancosEmArquivoCelular extends BancosEmArquivo {
  private readonly driver = inject(DriverSqlite) as DriverCelular;
  protected readonly sistema: Pick<FilesystemPlugin, 'getUri' | 'stat' | 'copy' | 'rename' | 'deleteFile'> = Filesystem;

  readonly temCopias = true;

  /** One that breaks off halfway leaves the former copy. */
  async copia(banco: string): Promise<void> {
    const copia = await this.enderecoDaCopia(banco);
    await this.driver.comArquivo(banco, (atual) => this.copiaArquivo(atual, `${copia}.parte`));
    await this.move(`${copia}.parte`, copia);
  }

  async troca(banco: string): Promise<void> {
    const copia = await this.enderecoDaCopia(banco);
    await this.sistema.stat({ path: copia }).catch(() => {
      throw new FalhaArquivo('semCopia');
    });
    await this.driver.comArquivo(banco, async (atual) => {
      await this.copiaArquivo(atual, `${copia}.parte`);
      try {
        await this.copiaArquivo(copia, atual);
      } catch (erro) {
        await this.copiaArquivo(`${copia}.parte`, atual);
        throw erro;
      }
    });
    await this.move(`${copia}.parte`, copia);
  }

  async excluiCopia(banco: string): Promise<void> {
    await this.sistema.deleteFile({ path: await this.enderecoDaCopia(banco) });
  }

  exclui(banco: string): Promise<void> {
    return this.driver.excluir(banco);
  }

  le(banco: string): Promise<Blob> {
    return this.driver.comArquivo(banco, async (url) => (await fetch(Capacitor.convertFileSrc(url))).blob());
  }

  private async enderecoDaCopia(banco: string): Promise<string> {
    return (await this.sistema.getUri({ path: banco, directory: PASTA_DO_APP })).uri;
  }

  private async copiaArquivo(from: string, to: string): Promise<void> {
    await this.limpa(to);
    await this.sistema.copy({ from, to });
  }

  private async move(from: string, to: string): Promise<void> {
    await this.limpa(to);
    await this.sistema.rename({ from, to });
  }

  /** Not every phone writes over a file. */
  private async limpa(path: string): Promise<void> {
    await this.sistema.deleteFile({ path }).catch(() => undefined);
  }
}
