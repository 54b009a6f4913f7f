import { inject } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Filesystem } from '@capacitor/filesystem';
import { PASTA_DO_APP } from '../aparelho/imagens-guardadas-celular';
import type { DriverCelular } from '../providers/banco/driver-celular';
import { DriverSqlite } from '../providers/banco/driver-sqlite';
import { BancosEmArquivo } from './bancos-em-arquivo';
import { FalhaArquivo } from './falha-arquivo';

/** Files are named by their whole addresses: a path in a folder can't be copied to one outside it. */
export class BancosEmArquivoCelular extends BancosEmArquivo {
  private readonly driver = inject(DriverSqlite) as DriverCelular;

  readonly temCopias = true;

  /** One that breaks off halfway leaves the former copy. */
  async copia(banco: string): Promise<void> {
    const copia = await enderecoDaCopia(banco);
    await this.driver.comArquivo(banco, (atual) => copiaArquivo(atual, `${copia}.parte`));
    await move(`${copia}.parte`, copia);
  }

  async troca(banco: string): Promise<void> {
    const copia = await enderecoDaCopia(banco);
    await Filesystem.stat({ path: copia }).catch(() => {
      throw new FalhaArquivo('semCopia');
    });
    await this.driver.comArquivo(banco, async (atual) => {
      await copiaArquivo(atual, `${copia}.parte`);
      try {
        await copiaArquivo(copia, atual);
      } catch (erro) {
        await copiaArquivo(`${copia}.parte`, atual);
        throw erro;
      }
    });
    await move(`${copia}.parte`, copia);
  }

  async excluiCopia(banco: string): Promise<void> {
    await Filesystem.deleteFile({ path: await enderecoDaCopia(banco) });
  }

  exclui(banco: string): Promise<void> {
    return this.driver.excluir(banco);
  }

  le(banco: string): Promise<Blob> {
    return this.driver.comArquivo(banco, async (url) => (await fetch(Capacitor.convertFileSrc(url))).blob());
  }
}

async function enderecoDaCopia(banco: string): Promise<string> {
  return (await Filesystem.getUri({ path: banco, directory: PASTA_DO_APP })).uri;
}

async function copiaArquivo(from: string, to: string): Promise<void> {
  await limpa(to);
  await Filesystem.copy({ from, to });
}

async function move(from: string, to: string): Promise<void> {
  await limpa(to);
  await Filesystem.rename({ from, to });
}

/** Not every phone writes over a file. */
async function limpa(path: string): Promise<void> {
  await Filesystem.deleteFile({ path }).catch(() => undefined);
}
