/*
 * Runs the copying, exchanging and reading of databases on a phone against a file system held in
 * one Map, so that a test can compare what is left behind. The subclass replaces only `sistema`;
 * the steps and their order stay those of the class under test, while the fake driver hands out
 * addresses under bancos/. Tests fill the Map, then set a switch for failure; `beforeEach` resets
 * them all.
 */
import { TestBed } from '@angular/core/testing';
import type { CopyOptions, DeleteFileOptions, StatResult } from '@capacitor/filesystem';
import { DriverSqlite } from '../providers/banco/driver-sqlite';
import { BancosEmArquivoCelular } from './bancos-em-arquivo-celular';

/** Contents by address. Like some phones, it copies over no file that is there. */
const arquivos = new Map<string, string>();
/** From the moment at which the copy of yesterday is read, nothing works any more. */
let acaba = false;
/**
 * Once set it stays so for the rest of the test: each later copy fails, and with it each rename,
 * which goes through copy.
 */
let acabou = false;
/** What a file may still hold. */
let espaco = Infinity;

const PASTAS: Record<string, string> = { CACHE: 'cache/', DATA: 'copias/' };
/**
 * Without a directory the path is already a whole address, as bancos/vendas.db; with DATA,
 * vendas.db becomes copias/vendas.db.
 */
const endereco = ({ path, directory }: DeleteFileOptions) => (directory ? PASTAS[directory] : '') + path;

function falha(motivo: string): never {
  throw new Error(motivo);
}
const le = (path: string) => arquivos.get(path) ?? falha(`não existe ${path}`);

class BancosDeTeste extends BancosEmArquivoCelular {
  protected override readonly sistema = {
    readdir: async () => ({ files: [] }),
    getUri: async (arquivo: DeleteFileOptions) => ({ uri: endereco(arquivo) }),
    stat: async (arquivo: DeleteFileOptions) => ({ size: le(endereco(arquivo)).length }) as StatResult,
    // Looks the file up first, so that deleting a missing one rejects, which the class under test
    // has to swallow.
    deleteFile: async (arquivo: DeleteFileOptions) => void (le(endereco(arquivo)), arquivos.delete(endereco(arquivo))),
    copy: async ({ from, to, directory, toDirectory = directory }: CopyOptions) => {
      const conteudo = le(endereco({ path: from, directory }));
      const uri = endereco({ path: to, directory: toDirectory });
      if (arquivos.has(uri)) falha(`já existe ${uri}`);
      acabou ||= acaba && conteudo === 'ontem';
      if (acabou) falha('fim');
      // With room for 6, 'hoje, maior' leaves 'hoje, ' behind before it fails: half a file that
      // the caller has to remove.
      if (conteudo.length > espaco) {
        arquivos.set(uri, conteudo.slice(0, espaco));
        falha('No space left on device');
      }
      arquivos.set(uri, conteudo);
      return { uri };
    },
    // Refuses a taken name just as copy does, so the old file must be deleted before the rename.
    rename: async (opcoes: CopyOptions) => {
      await this.sistema.copy(opcoes);
      arquivos.delete(endereco({ path: opcoes.from, directory: opcoes.directory }));
    },
  };
}

const BANCO = 'bancos/vendas.db';
const COPIA = 'copias/vendas.db';
let bancos: BancosEmArquivoCelular;

beforeEach(() => {
  arquivos.clear();
  acaba = acabou = false;
  espaco = Infinity;
  const driver = { comArquivo: (nome: string, passo: (endereco: string) => unknown) => passo(`bancos/${nome}`) };
  TestBed.configureTestingModule({ providers: [BancosDeTeste, { provide: DriverSqlite, useValue: driver }] });
  bancos = TestBed.inject(BancosDeTeste);
});

afterEach(() => vi.unstubAllGlobals());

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

// 'hoje' is first set aside as copias/vendas.db.troca; then reading 'ontem' fails before the
// database is touched. The file set aside remains, so the two addresses are checked one by one.
it('keeps the database when the app ends while the copy is brought back', async () => {
  arquivos.set(BANCO, 'hoje').set(COPIA, 'ontem');
  acaba = true;
  await expect(bancos.troca('vendas.db')).rejects.toThrow('fim');
  expect(arquivos.get(BANCO)).toBe('hoje');
  expect(arquivos.get(COPIA)).toBe('ontem');
});

it('leaves nothing of a copy for which there is no room, and keeps the earlier one', async () => {
  arquivos.set(BANCO, 'hoje, maior').set(COPIA, 'ontem');
  espaco = 6;
  await expect(bancos.copia('vendas.db')).rejects.toThrow('No space');
  expect([...arquivos]).toEqual([
    [BANCO, 'hoje, maior'],
    [COPIA, 'ontem'],
  ]);
});

it('says that there is no copy', async () => {
  arquivos.set(BANCO, 'hoje');
  await expect(bancos.troca('vendas.db')).rejects.toMatchObject({ motivo: 'semCopia' });
  expect(arquivos.get(BANCO)).toBe('hoje');
});

it('reads a database, though the web view is refused the folder of the databases', async () => {
  arquivos.set(BANCO, 'hoje');
  // Only the passing copy under cache/ can be fetched; the last check shows that it is gone
  // afterwards.
  vi.stubGlobal('fetch', async (url: string) =>
    url.startsWith('bancos/') ? new Response(null, { status: 404 }) : new Response(le(url)),
  );
  expect(await (await bancos.le('vendas.db')).text()).toBe('hoje');
  expect([...arquivos.keys()]).toEqual([BANCO]);
});
