/*
 * Serves the tables that an app downloads: a list of their names, and pages of rows as zipped
 * INSERT statements with the CREATE TABLE text beside them. A page request passes the check of the
 * table name, gets its scope of sellers from alcanceDe and quemPede, and asks paginasFeitas for
 * the row ids where pages begin. fazPagina then lets SQLite write the statements from such an id
 * on. Cuts and finished pages are shared by requests for the same table, sellers and day until the
 * database changes.
 */
import { AGENDA_SERVIDOR } from '../../src/app/esquema/agenda.ts';
import { VENDAS_MANTIDAS } from '../../src/app/esquema/vendas-aparelho.ts';
import { VENDAS_SERVIDOR } from '../../src/app/esquema/vendas-servidor.ts';
import { colunasEnxutas, CONTA_ENXUTA, createTableEnxuto, tabelaEnxuta } from '../dados/conta-enxuta.ts';
import type { Conta } from '../dados/contas.ts';
import { ePainel, geraPainel } from '../dados/paineis.ts';
import { alcanceDe, quemPede } from '../servidor/alcance.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import { exige } from '../servidor/exige.ts';
import { Arquivo, Recusa } from '../../http/resposta.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { zip } from '../servidor/zip.ts';
import { MARCAS_DO_LOGIN } from './noticias.ts';

const LINHAS_POR_PAGINA = 5000;

export const TABELAS: RotasDaConta = {
  'GET api/sync/tabelas': ({ banco, conta, query }) => {
    // The sellers must be named, although the list doesn't depend on them.
    exige<typeof query>(query, 'vendedoresIds');
    return Object.keys(VENDAS_SERVIDOR)
      .map((descricao, i) => ({ id: i + 1, descricao }))
      .filter(({ descricao }) => colunasDe(banco, conta, descricao).length);
  },
  'POST api/sync/tabela': paginaDaTabela,
};

interface PaginaPedida {
  banco: string;
  tabela: string;
  pagina: number;
  vendedoresIds: string;
}

function paginaDaTabela({ demo, banco, conta, login, corpo }: ChamadaDaConta): Promise<Arquivo> {
  const pedida = exige<PaginaPedida>(corpo, 'banco', 'tabela', 'pagina', 'vendedoresIds');
  const { banco: qual, tabela, pagina, vendedoresIds } = pedida;
  const doBanco = qual === 'agenda' ? AGENDA_SERVIDOR : { ...VENDAS_SERVIDOR, ...VENDAS_MANTIDAS };
  // The table name is later written into the SQL text, where it can't be a bound value, so just
  // the names of the schema go on. hasOwn keeps out inherited ones such as "constructor".
  const colunas = Object.hasOwn(doBanco, tabela) ? colunasDe(banco, conta, tabela) : [];
  if (!colunas.length) throw new Recusa(404, `Tabela ${tabela} não encontrada.`);
  const pedidos = vendedoresIds.split(',').map(Number);
  const alcance = { tabela, onde: alcanceDe(tabela, colunas), quem: quemPede(login, pedidos) };
  const { cortes, paginas } = paginasFeitas(banco, `${tabela} ${alcance.quem} ${demo.hoje.toDateString()}`, () => {
    // Panel rows are generated before the cuts are taken, because the cuts are ids of rows that
    // must already be there.
    if (ePainel(tabela)) banco.transacao(() => geraPainel(banco.gerador(demo.hoje), tabela, pedidos));
    return inicioDasPaginas(banco, alcance);
  });
  // Page 0 passes even without cuts, so an empty table still answers with its CREATE TABLE and a
  // totalPages of 1.
  if (pagina && !(pagina in cortes)) throw new Recusa(404, `A tabela ${tabela} não tem a página ${pagina}.`);
  // The promise is kept, not its result, so a second request that comes while the page is being
  // made waits for the same one.
  return (paginas[pagina] ??= fazPagina(banco, { ...alcance, conta, colunas, cortes, pagina }));
}

type PaginaAFazer = Alcance & { conta: Conta; colunas: string[]; cortes: number[]; pagina: number };

async function fazPagina(banco: BancoDaConta, aFazer: PaginaAFazer): Promise<Arquivo> {
  const inicio = performance.now();
  const { tabela, conta, colunas, cortes, pagina } = aFazer;
  const enxuta = eEnxuta(conta, tabela);
  const { tamanho, inserts } = linhasComoInsert(banco, aFazer, colunas, cortes[pagina] ?? 0);
  const arquivo = { nome: `${tabela}.json`, conteudo: Buffer.from(inserts), comprime: !enxuta };
  // Without rows the body is empty, not a zip of an empty list.
  return new Arquivo('application/zip', tamanho ? await zip(arquivo) : '', {
    sqlCreateTable: enxuta ? createTableEnxuto(tabela) : createTable(banco, tabela),
    totalPages: Math.max(cortes.length, 1),
    size: tamanho,
    timeTotal: Math.round(performance.now() - inicio),
  });
}

/** None for a table that the account does not send. */
function colunasDe(banco: BancoDaConta, conta: Conta, tabela: string): string[] {
  if (!eEnxuta(conta, tabela)) return banco.colunas(tabela);
  return tabelaEnxuta(tabela) ? colunasEnxutas(banco.colunas(tabela)) : [];
}

/** The agenda is kept by the same server everywhere. */
function eEnxuta({ identificadorConta }: Conta, tabela: string): boolean {
  return identificadorConta === CONTA_ENXUTA && !(tabela in AGENDA_SERVIDOR);
}

interface Alcance {
  tabela: string;
  onde: string;
  quem: string;
}

interface PaginasFeitas {
  /** The row id that each page begins with. */
  cortes: number[];
  paginas: Promise<Arquivo>[];
  /** Of the rows that they were made of. */
  versao: string;
}

/**
 * Held weakly, so the pages go when their database is no longer in use. preparos counts the row
 * changes made by preparing pages.
 */
const feitas = new WeakMap<BancoDaConta, { tabelas: Map<string, PaginasFeitas>; preparos: number }>();

/** Kept while nothing changes but what their own making writes. Two sellers of an account often ask for the same pages. */
function paginasFeitas(banco: BancoDaConta, chave: string, prepara: () => number[]): PaginasFeitas {
  const daConta = feitas.get(banco) ?? { tabelas: new Map<string, PaginasFeitas>(), preparos: 0 };
  feitas.set(banco, daConta);
  // The second number tells of changes by another program.
  const { daqui, deFora } = banco.linha<{ daqui: number; deFora: number }>(MUDANCAS)!;
  // Own writes are taken off, or a panel would outdate itself. With 100 changes before and 30 made
  // by prepara, preparos becomes 30 and the next request again finds 130 - 30 = 100.
  const versao = `${daqui - daConta.preparos} ${deFora}`;
  let tabela = daConta.tabelas.get(chave);
  if (tabela?.versao !== versao) {
    tabela = { cortes: prepara(), paginas: [], versao };
    daConta.preparos += banco.linha<{ daqui: number }>(MUDANCAS)!.daqui - daqui;
    daConta.tabelas.set(chave, tabela);
  }
  return tabela;
}

/**
 * total_changes counts the rows changed through this connection, and data_version moves when
 * another connection commits.
 */
const MUDANCAS = 'SELECT total_changes() AS daqui, data_version AS deFora FROM pragma_data_version';

/**
 * Takes the id of every 5000th row in scope: 12000 rows give the ids at positions 0, 5000 and
 * 10000, so three pages. Counting rows instead of ids keeps the pages full where ids have gaps.
 */
function inicioDasPaginas(banco: BancoDaConta, { tabela, onde, quem }: Alcance): number[] {
  return banco
    .linhas<{ id: number }>(
      `SELECT id FROM (SELECT t.rowid AS id, row_number() OVER (ORDER BY t.rowid) - 1 AS n FROM ${tabela} t WHERE ${onde})
        WHERE n % ${LINHAS_POR_PAGINA} = 0`,
      quem,
    )
    .map(({ id }) => id);
}

/** A JSON list of INSERT statements, written by SQLite itself: faster than in JavaScript, value by value. */
function linhasComoInsert(banco: BancoDaConta, { tabela, onde, quem }: Alcance, colunas: string[], de: number) {
  // quote turns a null into the text NULL. concat_ws would skip a real null, and the later values
  // would move into the wrong columns.
  const valores = colunas.map((coluna) => `quote(${valorDe(tabela, coluna)})`).join();
  return banco.linha<{ tamanho: number; inserts: string }>(
    `SELECT count(*) AS tamanho, json_group_array(sql) AS inserts
       FROM (SELECT 'INSERT INTO ${tabela} VALUES(' || concat_ws(',', ${valores}) || ')' AS sql
               FROM ${tabela} t WHERE t.rowid >= ?2 AND ${onde} ORDER BY t.rowid LIMIT ${LINHAS_POR_PAGINA})`,
    quem,
    de,
  )!;
}

function valorDe(tabela: string, coluna: string): string {
  // The news columns found in MARCAS_DO_LOGIN come from the expression given there instead of the
  // stored column.
  return (tabela === 'NOTICIA' && MARCAS_DO_LOGIN[coluna]) || `t.${coluna}`;
}

/** The table and its indexes. */
function createTable(banco: BancoDaConta, tabela: string): string {
  // The order by rowid puts the table before indexes created after it. Indexes that SQLite makes
  // by itself have no sql, and group_concat skips them.
  const sql =
    "SELECT group_concat(sql, '; ' ORDER BY rowid) AS texto FROM sqlite_master WHERE tbl_name = ? AND type <> 'trigger'";
  return banco.linha<{ texto: string }>(sql, tabela)!.texto;
}
