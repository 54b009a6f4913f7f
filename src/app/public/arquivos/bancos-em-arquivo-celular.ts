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

  async copia(banco: string): Promise<void> {
    const copia = await this.enderecoDaCopia(banco);
    await this.driver.comArquivo(banco, (atual) => this.copiaArquivo(atual, copia));
  }

  async troca(banco: string): Promise<void> {
    const copia = await this.enderecoDaCopia(banco);
    await this.sistema.stat({ path: copia }).catch(() => {
      throw new FalhaArquivo('semCopia');
    });
    await this.driver.comArquivo(banco, async (atual) => {
      await this.copiaArquivo(atual, `${copia}.troca`);
      await this.copiaArquivo(copia, atual);
    });
    await this.move(`${copia}.troca`, copia);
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

  /** The former file stays until the copy is whole: the seller may end the app halfway. */
  private async copiaArquivo(from: string, to: string): Promise<void> {
    await this.limpa(`${to}.parte`);
    await this.sistema.copy({ from, to: `${to}.parte` });
    await this.move(`${to}.parte`, to);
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
