import { HttpHeaders, HttpResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { strToU8, zipSync } from 'fflate';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../conta/valida-flags.util';
import { ApiService, FalhaServidor } from '../lib/zumel/api.service';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import { EnumStatusAuditoria } from '../conta/auditoria-sync.dto';
import { BaixaTabelas, type FalhaNaTabela } from './baixa-tabelas';

type Pagina = string[] | Uint8Array | Error;

const TABELAS = ['uma', 'duas', 'tres'].map((descricao, i) => ({ id: i + 1, descricao }));

/** Tables whose old row is 0. The server has the pages given, of the second table or of all. */
async function abre(daSegunda: Pagina[], antes?: (tabela: string) => void, totalPages?: string) {
  const chama = async (_metodo: string, _url: string, { tabela, pagina }: { tabela: string; pagina: number }) => {
    antes?.(tabela);
    const paginas = tabela === 'duas' ? daSegunda : [[`INSERT INTO ${tabela} VALUES(1)`]];
    const corpo = paginas[pagina];
    if (corpo instanceof Error) throw corpo;
    return new HttpResponse({
      headers: new HttpHeaders({
        sqlCreateTable: `CREATE TABLE ${tabela} (id INTEGER); CREATE INDEX ind_${tabela} ON ${tabela} (id);`,
        totalPages: totalPages ?? String(paginas.length),
        // Only a table of one page may be empty.
        size: String(corpo.length || paginas.length - 1),
      }),
      body: !Array.isArray(corpo) ? corpo.buffer : zipSync({ 'a.json': strToU8(JSON.stringify(corpo)) }).buffer,
    });
  };
  TestBed.configureTestingModule({ providers: [{ provide: ApiService, useValue: { chama } }] });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    usuarioVendedores: [],
    enderecoIpCliente: '',
  } as never as DadosGerais;
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await banco.initDatabase();
  for (const { descricao } of TABELAS) {
    await banco.executeBatch([`CREATE TABLE ${descricao} (id INTEGER)`, `INSERT INTO ${descricao} VALUES (0)`]);
  }
  const sobras = () => banco.findGeneric("SELECT name FROM sqlite_master WHERE name LIKE 'baixando%'");
  const linhas = async () => {
    expect(await sobras()).toEqual([]);
    return Promise.all(
      TABELAS.map(async ({ descricao }) =>
        (await banco.findGeneric<{ id: number }>(`SELECT id FROM ${descricao}`)).map(({ id }) => id),
      ),
    );
  };
  return { baixaTabelas: TestBed.inject(BaixaTabelas), banco, linhas };
}

describe('BaixaTabelas', () => {
  it.each([
    { onde: 'page by page', porPaginas: true },
    { onde: 'at once, where only statements are known', porPaginas: false },
  ])('replaces every table by its pages in their order, $onde', async ({ porPaginas }) => {
    const paginas = [3, 1, 2].map((id) => [`INSERT INTO duas VALUES(${id})`]);
    const { baixaTabelas, banco, linhas } = await abre(paginas);
    vi.spyOn(banco, 'recebePaginas').mockResolvedValue(porPaginas);
    await baixaTabelas.baixar('brivalo', TABELAS);
    expect(await linhas()).toEqual([[1], [3, 1, 2], [1]]);
    expect(await banco.findGeneric("SELECT name FROM sqlite_master WHERE name = 'ind_duas'")).toHaveLength(1);
  });

  it.each([
    { quem: 'a seller with two codes', isUsuarioSupervisor: false, figuras: '58' },
    { quem: 'a supervisor', isUsuarioSupervisor: true, figuras: '57,58' },
  ])(
    'asks for the figures that $quem sees, and for the rows of all codes',
    async ({ isUsuarioSupervisor, figuras }) => {
      const { baixaTabelas } = await abre([]);
      const chama = vi.spyOn(TestBed.inject(ApiService), 'chama');
      TestBed.inject(ValidaFlagsUtil).define({ usaModuloSupervisor: true });
      TestBed.inject(CargaInicialUtil).dadosGerais = {
        usuarioVendedores: [{ vendedorId: 57 }, { vendedorId: 58 }],
        vendedorEscolhido: { vendedorId: 58 },
        isUsuarioSupervisor,
      } as DadosGerais;
      await baixaTabelas.createTable('brivalo', 'COCKPIT_FINANCEIRO');
      await baixaTabelas.createTable('brivalo', 'pedido');
      expect(chama.mock.calls.map(([, , corpo]) => (corpo as { vendedoresIds: string }).vendedoresIds)).toEqual([
        figuras,
        '57,58',
      ]);
    },
  );

  it.each(['muitas', '2.5', '-1'])('keeps the rows of before when the number of pages is %s', async (totalPages) => {
    const { baixaTabelas, linhas } = await abre([['INSERT INTO duas VALUES(1)']], undefined, totalPages);
    await expect(baixaTabelas.baixar('brivalo', TABELAS)).rejects.toThrow();
    expect(await linhas()).toEqual([[0], [0], [0]]);
  });

  it('empties a table that has no rows any more', async () => {
    const vazia = await abre([new Uint8Array()]);
    await vazia.baixaTabelas.baixar('brivalo', TABELAS);
    expect(await vazia.linhas()).toEqual([[1], [], [1]]);
  });

  it.each([
    {
      caso: 'a page that does not arrive',
      pagina: new FalhaServidor(500, 'Erro'),
      status: EnumStatusAuditoria.FALHA_GERAR_DADOS,
    },
    { caso: 'a page that is no archive', pagina: strToU8('<html>'), status: EnumStatusAuditoria.FALHA_INSERT },
    {
      caso: 'a page that has lost its body',
      pagina: new Uint8Array(),
      status: EnumStatusAuditoria.FALHA_GERAR_DADOS,
    },
    {
      caso: 'a row that the table refuses',
      pagina: ['INSERT INTO duas VALUES(1, 2)'],
      status: EnumStatusAuditoria.FALHA_INSERT,
    },
  ])('keeps the former rows after $caso, and names the table', async ({ pagina, status }) => {
    const { baixaTabelas, linhas } = await abre([['INSERT INTO duas VALUES(1)'], pagina]);
    const falha = (await baixaTabelas.baixar('brivalo', TABELAS).catch((erro: unknown) => erro)) as FalhaNaTabela;
    expect([falha.tabela, falha.status]).toEqual([TABELAS[1], status]);
    expect(await linhas()).toEqual([[1], [0], [0]]);
  });

  it('stops when the seller cancels, with no table half filled', async () => {
    const cancelamento = new AbortController();
    const { baixaTabelas, linhas } = await abre([['INSERT INTO duas VALUES(1)']], () => cancelamento.abort());
    await expect(baixaTabelas.baixar('brivalo', TABELAS, { sinal: cancelamento.signal })).rejects.toThrow();
    expect(await linhas()).toEqual([[0], [0], [0]]);
  });
});
