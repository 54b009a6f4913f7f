/*
 * Runs the news service against a test database and replaces its two outside contacts, the server
 * calls and the toast messages, with stubs that record what they receive. The recordings are
 * shared by the whole suite and cleared before each test, so a test can compare them whole. The
 * cases cover loading with pictures, the order of reports, a database without tables, deletion,
 * and marks that must outlive a failed download.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { MessageService } from '../../public/lib/zumel/message.service';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { NoticialUtil } from './noticial.util';
import { ZeltViewNoticiaAmazonService } from './zelt-view-noticia-amazon.service';

/**
 * The four rows cover each combination of the two marks, so a filter that mixes them up gives a
 * wrong list of ids.
 */
const LIDA = { id: 1, titulo: 'Lida', isLida: 1, isExcluida: 0 };
const EXCLUIDA = { id: 2, titulo: 'Excluída', isLida: 0, isExcluida: 1 };
const LIDA_E_EXCLUIDA = { id: 3, titulo: 'As duas', isLida: 1, isExcluida: 1 };
const NOVA = { id: 4, titulo: 'Nova', isLida: 0, isExcluida: 0 };

let avisos: string[];
let envios: [string, readonly number[]][];
let falha: Error | undefined;

beforeEach(() => {
  avisos = [];
  envios = [];
  falha = undefined;
  // The stub looks at `falha` when it is called, not when it is built, so a test can still make
  // the server fail after the setup. A failing call is not recorded.
  const recebe = (caminho: string) => async (ids: readonly number[]) => {
    if (falha) throw falha;
    envios.push([caminho, ids]);
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: MessageService, useValue: { sucssesLoading: async (texto: string) => avisos.push(texto) } },
      {
        provide: ZeltViewNoticiaAmazonService,
        useValue: { noticiaLida: recebe('lida'), removerNoticiaLida: recebe('excluida') },
      },
    ],
  });
});

it('shows what the seller has not deleted, with all pictures', async () => {
  await abreBancoDeTeste();
  await insere('NOTICIA', LIDA, EXCLUIDA, NOVA);
  await insere('IMAGEM_NOTICIA', { noticiaId: 4, urlImage: 'a' }, { noticiaId: 4, urlImage: 'b' });
  // A news item without pictures gets no `imagens` key at all, and a column left out of the insert
  // comes back as null.
  expect(await TestBed.inject(NoticialUtil).carregaNoticiaVendedor()).toEqual(
    [LIDA, { ...NOVA, imagens: ['a', 'b'] }].map((n) => ({ descricao: null, ...n })),
  );
});

it('reports read news first, then deleted ones', async () => {
  await abreBancoDeTeste();
  await insere('NOTICIA', LIDA, EXCLUIDA, LIDA_E_EXCLUIDA, NOVA);
  await TestBed.inject(NoticialUtil).montaListaNoticiasParaEnvio();
  expect(envios).toEqual([
    ['lida', [1, 3]],
    ['excluida', [2, 3]],
  ]);
});

it('does nothing before the first download', async () => {
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // The name has to be set before the database is initialised, which then opens one that has no
  // news table yet.
  banco.nomeDataBase = 'vazio.db';
  await banco.initDatabase();
  const noticialUtil = TestBed.inject(NoticialUtil);
  expect(await noticialUtil.carregaNoticiaVendedor()).toEqual([]);
  await noticialUtil.montaListaNoticiasParaEnvio();
  expect(envios).toEqual([]);
});

it('deletes a news item, and ignores one that is gone', async () => {
  await abreBancoDeTeste();
  await insere('NOTICIA', NOVA);
  const noticialUtil = TestBed.inject(NoticialUtil);
  await noticialUtil.atualizarStatusNoticia(99, true, true);
  // An unknown id ends the call before the message, so silence here shows that nothing was claimed
  // to be deleted.
  expect(avisos).toEqual([]);
  await noticialUtil.atualizarStatusNoticia(4, true, true);
  expect(avisos).toEqual(['Notícia excluída!']);
  expect(noticialUtil.listaNoticiaVendedor()).toEqual([]);
});

it('keeps marks that did not reach the server over a download, even one that breaks off', async () => {
  const banco = await abreBancoDeTeste();
  await insere('NOTICIA', LIDA, NOVA);
  const noticialUtil = TestBed.inject(NoticialUtil);
  falha = new FalhaServidor(0, 'Sem conexão com o servidor.');
  await expect(noticialUtil.montaListaNoticiasParaEnvio()).rejects.toBe(falha);
  const baixa = async () => {
    // Stands for a download that overwrites the row and then breaks: the read mark is lost and a
    // deleted mark arrives.
    await banco.executeSql('UPDATE NOTICIA SET isLida = 0, isExcluida = 1 WHERE id = 1');
    throw new Error('queda');
  };
  await expect(noticialUtil.mantemMarcas(baixa)).rejects.toThrow('queda');
  const [noticia] = await banco.findGeneric('SELECT isLida, isExcluida FROM NOTICIA WHERE id = 1');
  // The read mark is back from before the download, while the deleted mark stays, because only
  // marks that were set are written again.
  expect(noticia).toEqual({ isLida: 1, isExcluida: 1 });
});
