import type { SQLOutputValue } from 'node:sqlite';
import { AGENDA_SERVIDOR } from '../../src/app/esquema/agenda.ts';
import { VENDAS_MANTIDAS } from '../../src/app/esquema/vendas-aparelho.ts';
import { VENDAS_SERVIDOR } from '../../src/app/esquema/vendas-servidor.ts';
import { alcanceDe, quemPede } from '../servidor/alcance.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import { Arquivo, Recusa } from '../../http/resposta.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { zip } from '../servidor/zip.ts';
import { MARCAS_DO_LOGIN } from './noticias.ts';

const LINHAS_POR_PAGINA = 500;

export const TABELAS: RotasDaConta = {
  'GET api/sync/tabelas': ({ banco }) =>
    Object.keys(VENDAS_SERVIDOR)
      .map((descricao, i) => ({ id: i + 1, descricao }))
      .filter(({ descricao }) => banco.colunas(descricao).length),
  'GET api/sync/tabela': paginaDaTabela,
};

function paginaDaTabela({ banco, login, query, vendedores }: ChamadaDaConta): Arquivo {
  const inicio = performance.now();
  const tabela = query.tabela ?? '';
  const doBanco = query.banco === 'agenda' ? AGENDA_SERVIDOR : { ...VENDAS_SERVIDOR, ...VENDAS_MANTIDAS };
  const colunas = Object.hasOwn(doBanco, tabela) ? banco.colunas(tabela) : [];
  if (!colunas.length) throw new Recusa(404, `Tabela ${tabela} não encontrada.`);
  const pedidos = query.vendedoresIds ? query.vendedoresIds.split(',').map(Number) : vendedores;
  const alcance = { tabela, onde: alcanceDe(tabela, colunas), quem: quemPede(login, pedidos) };
  const cortes = inicioDasPaginas(banco, alcance);
  const pagina = Number(query.pagina ?? 0);
  if (pagina && !(pagina in cortes)) throw new Recusa(404, `A tabela ${tabela} não tem a página ${pagina}.`);
  const inserts = cortes.length ? linhasComoInsert(banco, alcance, colunas, cortes[pagina]) : [];
  const corpo = inserts.length ? zip(`${tabela}.json`, Buffer.from(JSON.stringify(inserts))) : '';
  return new Arquivo('application/zip', corpo, {
    sqlCreateTable: createTable(banco, tabela),
    totalPages: Math.max(cortes.length, 1),
    size: inserts.length,
    timeTotal: Math.round(performance.now() - inicio),
  });
}

interface Alcance {
  tabela: string;
  onde: string;
  quem: string;
}

const cortesConhecidos = new WeakMap<BancoDaConta, Map<string, { mudancas: number; cortes: number[] }>>();

/** The row id that each page begins with. Kept while nothing changes, so that the last page comes as fast as the first. */
function inicioDasPaginas(banco: BancoDaConta, { tabela, onde, quem }: Alcance): number[] {
  const conhecidos = cortesConhecidos.get(banco) ?? new Map<string, { mudancas: number; cortes: number[] }>();
  cortesConhecidos.set(banco, conhecidos);
  const { mudancas } = banco.linha<{ mudancas: number }>('SELECT total_changes() AS mudancas')!;
  const conhecido = conhecidos.get(tabela + quem);
  if (conhecido?.mudancas === mudancas) return conhecido.cortes;
  const cortes = banco
    .linhas<{ id: number }>(
      `SELECT id FROM (SELECT t.rowid AS id, row_number() OVER (ORDER BY t.rowid) - 1 AS n FROM ${tabela} t WHERE ${onde})
        WHERE n % ${LINHAS_POR_PAGINA} = 0`,
      quem,
    )
    .map(({ id }) => id);
  conhecidos.set(tabela + quem, { mudancas, cortes });
  return cortes;
}

function linhasComoInsert(banco: BancoDaConta, { tabela, onde, quem }: Alcance, colunas: string[], de: number) {
  const valores = colunas.map((coluna) => valorDe(tabela, coluna)).join();
  const sql = `SELECT ${valores} FROM ${tabela} t WHERE t.rowid >= ?2 AND ${onde} ORDER BY t.rowid LIMIT ${LINHAS_POR_PAGINA}`;
  return banco.listas(sql, quem, de).map((linha) => `INSERT INTO ${tabela} VALUES(${linha.map(literal).join()})`);
}

function literal(valor: SQLOutputValue): string {
  return typeof valor === 'string' ? `'${valor.replaceAll("'", "''")}'` : String(valor ?? 'NULL');
}

function valorDe(tabela: string, coluna: string): string {
  return (tabela === 'NOTICIA' && MARCAS_DO_LOGIN[coluna]) || `t.${coluna}`;
}

/** The table and its indexes. */
function createTable(banco: BancoDaConta, tabela: string): string {
  const sql = "SELECT group_concat(sql, '; ' ORDER BY rowid) AS texto FROM sqlite_master WHERE tbl_name = ?";
  return banco.linha<{ texto: string }>(sql, tabela)!.texto;
}
