import { existsSync, globSync, mkdirSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { crc32 } from 'node:zlib';
import { AGENDA_SERVIDOR } from '../../src/app/esquema/agenda.ts';
import { VENDAS_SERVIDOR } from '../../src/app/esquema/vendas-servidor.ts';
import type { Conta } from '../dados/contas.ts';
import { geraConta } from '../dados/gera-conta.ts';
import { ePainel } from '../dados/paineis.ts';
import { BancoDaConta, PRIMEIRO_ID_RECEBIDO, TABELAS_DO_SERVIDOR } from './banco-da-conta.ts';
import { marcaPrimeirasVisitas } from './primeiras-visitas.ts';

export interface OrigemDosDados {
  escala: 'normal' | 'grande';
  /** Day that all dates count from. */
  hoje: Date;
  /** Where the accounts outlive a restart; without it they live in memory. */
  pasta?: string;
}

const TABELAS = Object.keys({ ...VENDAS_SERVIDOR, ...AGENDA_SERVIDOR });
const COM_DADOS = "SELECT name AS tabela FROM sqlite_master WHERE type = 'table'";

/** A file made by another version of these is made anew. */
const PROGRAMA = ['demo/dados', 'demo/servidor', 'src/app/esquema'].map((pasta) =>
  fileURLToPath(new URL(`../../${pasta}/*.ts`, import.meta.url)),
);

/** The account as it was left, with new data when the day or the program that makes them has changed. */
export function abreConta(conta: Conta, origem: OrigemDosDados): BancoDaConta {
  const arquivo = arquivoDe(conta, origem);
  const antes = arquivo && existsSync(arquivo) ? new BancoDaConta(conta, arquivo) : undefined;
  if (antes?.versao === versaoDosDados(origem.hoje)) return antes;
  return renovaConta(conta, origem, antes, 'recebidos');
}

/** The first data again, and of those before either all that came in or only who is logged in. */
export function renovaConta(
  conta: Conta,
  origem: OrigemDosDados,
  antes: BancoDaConta | undefined,
  ficam: 'recebidos' | 'logins',
): BancoDaConta {
  const arquivo = arquivoDe(conta, origem);
  const provisorio = arquivo && `${arquivo}.novo`;
  if (provisorio) rmSync(provisorio, { force: true });
  const novo = new BancoDaConta(conta, provisorio);
  // No table of the agenda has the name of one of the sales tables.
  geraConta({ vendas: novo.banco, agenda: novo.banco }, { conta, ...origem });
  novo.transacao(() => {
    for (const [tabela, colunas] of Object.entries(TABELAS_DO_SERVIDOR))
      novo.banco.exec(`CREATE TABLE ${tabela} (${colunas})`);
    if (antes) copia(antes, novo, 'token');
    if (antes && ficam === 'recebidos') copiaRecebidos(antes, novo);
    if (!novo.documentos('agendamento').length) marcaPrimeirasVisitas(novo, origem.hoje);
    anotaMudancas(novo);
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

function copiaRecebidos(antes: BancoDaConta, novo: BancoDaConta): void {
  for (const tabela of Object.keys(TABELAS_DO_SERVIDOR)) copia(antes, novo, tabela);
  for (const tabela of TABELAS) {
    const mudadas = JSON.stringify(
      novo.linhas('SELECT linha FROM mudanca WHERE tabela = ?', tabela).map(({ linha }) => linha),
    );
    const estaoEntre = 'id IN (SELECT value FROM json_each(?))';
    if (novo.colunas(tabela).length) novo.executa(`DELETE FROM ${tabela} WHERE ${estaoEntre}`, mudadas);
    copia(antes, novo, tabela, `id >= ${PRIMEIRO_ID_RECEBIDO} OR ${estaoEntre}`, mudadas);
  }
}

/** A receipt lowers a bill that was there from the start, a visit ends one: the next day's data leave them so. */
function anotaMudancas({ banco }: BancoDaConta): void {
  for (const { tabela } of banco.prepare(COM_DADOS).all() as { tabela: string }[]) {
    if (!TABELAS.includes(tabela) || ePainel(tabela)) continue;
    for (const [mudanca, linha] of [
      ['INSERT', 'NEW'],
      ['UPDATE', 'OLD'],
      ['DELETE', 'OLD'],
    ])
      banco.exec(`CREATE TRIGGER ${tabela}_${mudanca} AFTER ${mudanca} ON ${tabela} WHEN ${linha}.id < ${PRIMEIRO_ID_RECEBIDO}
        BEGIN INSERT OR IGNORE INTO mudanca VALUES ('${tabela}', ${linha}.id); END`);
  }
}

function copia(antes: BancoDaConta, novo: BancoDaConta, tabela: string, onde = '1', ...valores: string[]): void {
  if (!antes.colunas(tabela).length) return;
  for (const linha of antes.linhas(`SELECT * FROM ${tabela} WHERE ${onde}`, ...valores)) novo.copia(tabela, linha);
}

function arquivoDe({ identificadorConta }: Conta, { escala, pasta }: OrigemDosDados): string | undefined {
  if (!pasta) return undefined;
  mkdirSync(pasta, { recursive: true });
  return join(pasta, `${identificadorConta}-${escala}.db`);
}

/** Another number for another day and for another program. */
function versaoDosDados(hoje: Date): number {
  const programa = globSync(PROGRAMA).map((arquivo) => readFileSync(arquivo, 'utf8'));
  return crc32(hoje.toDateString() + programa.join('')) >>> 1;
}
