import { TestBed } from '@angular/core/testing';
import type { CopyOptions, StatResult } from '@capacitor/filesystem';
import { DriverSqlite } from '../providers/banco/driver-sqlite';
import { BancosEmArquivoCelular } from './bancos-em-arquivo-celular';

/** Contents by address. Like some phones, it copies over no file that is there. */
const arquivos = new Map<string, string>();
/** From the moment at which the copy of yesterday is read, nothing works any more. */
let acaba = false;
let acabou = false;

function falha(motivo: string): never {
  throw new Error(motivo);
}
const le = (path: string) => arquivos.get(path) ?? falha(`não existe ${path}`);

class BancosDeTeste extends BancosEmArquivoCelular {
  protected override readonly sistema = {
    getUri: async ({ path }: { path: string }) => ({ uri: `copias/${path}` }),
    stat: async ({ path }: { path: string }) => ({ size: le(path).length }) as StatResult,
    deleteFile: async ({ path }: { path: string }) => void (le(path), arquivos.delete(path)),
    copy: async ({ from, to }: CopyOptions) => {
      if (arquivos.has(to)) falha(`já existe ${to}`);
      acabou ||= acaba && le(from) === 'ontem';
      if (acabou) falha('fim');
      arquivos.set(to, le(from));
      return { uri: to };
    },
    rename: async (opcoes: CopyOptions) => {
      await this.sistema.copy(opcoes);
      arquivos.delete(opcoes.from);
    },
  };
}

const BANCO = 'bancos/vendas.db';
const COPIA = 'copias/vendas.db';
let bancos: BancosEmArquivoCelular;

beforeEach(() => {
  arquivos.clear();
  acaba = acabou = false;
  const driver = { comArquivo: (nome: string, passo: (endereco: string) => unknown) => passo(`bancos/${nome}`) };
  TestBed.configureTestingModule({ providers: [BancosDeTeste, { provide: DriverSqlite, useValue: driver }] });
  bancos = TestBed.inject(BancosDeTeste);
});

it('brings a database back from its copy, and undoes that the second time', async () => {
  arquivos.set(BANCO, 'anteontem');
  await bancos.copia('vendas.db');
  arquivos.set(BANCO, 'ontem');
  await bancos.copia('vendas.db');
  arquivos.set(BANCO, 'hoje');

  await bancos.troca('vendas.db');
  expect([...arquivos].sort()).toEqual([
    [BANCO, 'ontem'],
    [COPIA, 'hoje'],
  ]);
  await bancos.troca('vendas.db');
  expect([...arquivos].sort()).toEqual([
    [BANCO, 'hoje'],
    [COPIA, 'ontem'],
  ]);
});

it('keeps the database when the app ends while the copy is brought back', async () => {
  arquivos.set(BANCO, 'hoje').set(COPIA, 'ontem');
  acaba = true;
  await expect(bancos.troca('vendas.db')).rejects.toThrow('fim');
  expect(arquivos.get(BANCO)).toBe('hoje');
  expect(arquivos.get(COPIA)).toBe('ontem');
});

it('says that there is no copy', async () => {
  arquivos.set(BANCO, 'hoje');
  await expect(bancos.troca('vendas.db')).rejects.toMatchObject({ motivo: 'semCopia' });
  expect(arquivos.get(BANCO)).toBe('hoje');
});
