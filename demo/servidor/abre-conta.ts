import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { crc32 } from 'node:zlib';
import type { Conta } from '../dados/contas.ts';
import { geraConta } from '../dados/gera-conta.ts';
import { BancoDaConta, PRIMEIRO_ID_RECEBIDO, TABELAS_DO_SERVIDOR } from './banco-da-conta.ts';
import { marcaPrimeirasVisitas } from './primeiras-visitas.ts';

export interface OrigemDosDados {
  escala: 'normal' | 'grande';
  /** Day that all dates count from. */
  hoje: Date;
  /** Where the accounts outlive a restart; without it they live in memory. */
  pasta?: string;
}

const FONTES = ['../dados/', '../../src/app/esquema/'].map((pasta) => fileURLToPath(new URL(pasta, import.meta.url)));

/** The account as it was left, with new data when the day or the program that makes them has changed. */
export function abreConta(conta: Conta, origem: OrigemDosDados): BancoDaConta {
  const arquivo = arquivoDe(conta, origem);
  const antes = arquivo && existsSync(arquivo) ? new BancoDaConta(conta, arquivo) : undefined;
  if (antes?.versao === versaoDosDados(origem.hoje)) return antes;
  return renovaConta(conta, origem, antes, Object.keys(TABELAS_DO_SERVIDOR));
}

/** The first data again. Of the server's own tables those named stay; with all of them also the rows received. */
export function renovaConta(conta: Conta, origem: OrigemDosDados, antes?: BancoDaConta, mantidas: string[] = []) {
  const arquivo = arquivoDe(conta, origem);
  const provisorio = arquivo && `${arquivo}.novo`;
  if (provisorio) rmSync(provisorio, { force: true });
  const novo = new BancoDaConta(conta, provisorio);
  // No table of the agenda has the name of one of the sales tables.
  geraConta({ vendas: novo.banco, agenda: novo.banco }, { conta, ...origem });
  novo.transacao(() => {
    for (const [tabela, colunas] of Object.entries(TABELAS_DO_SERVIDOR))
      novo.banco.exec(`CREATE TABLE ${tabela} (${colunas})`);
    if (antes) copia(antes, novo, mantidas);
    if (!novo.documentos('agendamento').length) marcaPrimeirasVisitas(novo, origem.hoje);
    novo.versao = versaoDosDados(origem.hoje);
  });
  antes?.banco.close();
  if (!arquivo || !provisorio) return novo;
  novo.banco.close();
  renameSync(provisorio, arquivo);
  return new BancoDaConta(conta, arquivo);
}

export function esqueceConta(conta: Conta, origem: OrigemDosDados): void {
  const arquivo = arquivoDe(conta, origem);
  if (arquivo) rmSync(arquivo, { force: true });
}

function copia(antes: BancoDaConta, novo: BancoDaConta, mantidas: string[]): void {
  for (const tabela of mantidas) for (const linha of antes.linhas(`SELECT * FROM ${tabela}`)) novo.copia(tabela, linha);
  if (mantidas.length < Object.keys(TABELAS_DO_SERVIDOR).length) return;
  const comId = `SELECT m.name AS tabela FROM sqlite_master m JOIN pragma_table_info(m.name) c ON c.name = 'id'
    WHERE m.type = 'table' AND m.name <> 'documento'`;
  for (const { tabela } of antes.linhas<{ tabela: string }>(comId))
    for (const linha of antes.linhas(`SELECT * FROM ${tabela} WHERE id >= ?`, PRIMEIRO_ID_RECEBIDO))
      novo.copia(tabela, linha);
}

function arquivoDe({ identificadorConta }: Conta, { escala, pasta }: OrigemDosDados): string | undefined {
  if (!pasta) return undefined;
  mkdirSync(pasta, { recursive: true });
  return join(pasta, `${identificadorConta}-${escala}.db`);
}

/** Another number for another day and for another program. */
function versaoDosDados(hoje: Date): number {
  const programa = FONTES.flatMap((pasta) => readdirSync(pasta).map((nome) => readFileSync(join(pasta, nome), 'utf8')));
  return crc32(hoje.toDateString() + programa.join('')) >>> 1;
}
