import type { DatabaseSync, SQLInputValue } from 'node:sqlite';
import { AGENDA_SERVIDOR } from '../../src/app/esquema/agenda.ts';
import { INDICES_VENDAS } from '../../src/app/esquema/indices-vendas.ts';
import { type Colunas, criaIndices, criaTabela, type Linha } from '../../src/app/esquema/tabela.ts';
import { VENDAS_MANTIDAS } from '../../src/app/esquema/vendas-aparelho.ts';
import { VENDAS_SERVIDOR } from '../../src/app/esquema/vendas-servidor.ts';
import type { Conta } from './contas.ts';

/** Tables that change the app by being there, and the only integration that sends them. */
const EXCLUSIVAS: Record<string, string> = { tipo_operacao_cliente: 'QUEMBO_PROTHEUS' };
/** Figures that not every ERP works out, and the integration that sends none of them. */
const DOS_PAINEIS = /^(COCKPIT|CARD_|KPI_|MAPA_SUCESSO_|META_(PRODUTO|FORNECEDOR|CLIENTE))/i;
const SEM_PAINEIS = 'WENDRO';
const TABELAS = { ...VENDAS_SERVIDOR, ...AGENDA_SERVIDOR };
export type Tabela = keyof typeof TABELAS;
export type LinhaDe<T extends Tabela> = Linha<(typeof TABELAS)[T]>;

export interface Bancos {
  vendas: DatabaseSync;
  agenda: DatabaseSync;
}

export interface Origem {
  conta: Conta;
  escala: 'normal' | 'grande';
  /** All dates count from this day. */
  hoje: Date;
}

/** What every theme of the data writes through. */
export class Gerador {
  readonly conta: Conta;
  readonly grande: boolean;
  private readonly bancos: Bancos;
  private readonly hoje: Date;

  constructor(bancos: Bancos, { conta, escala, hoje }: Origem) {
    this.bancos = bancos;
    this.conta = conta;
    this.grande = escala === 'grande';
    this.hoje = hoje;
  }

  criaTabelas(): void {
    for (const [nome, colunas] of Object.entries({ ...VENDAS_SERVIDOR, ...VENDAS_MANTIDAS }))
      if (this.tem(nome)) this.bancos.vendas.exec(criaTabela(nome, colunas));
    for (const [nome, colunas] of Object.entries(AGENDA_SERVIDOR)) this.bancos.agenda.exec(criaTabela(nome, colunas));
  }

  /** After the rows: an index built at once is quicker than one that grows with each row. */
  criaIndices(): void {
    for (const [tabela, indices] of Object.entries(INDICES_VENDAS))
      if (this.tem(tabela)) for (const comando of criaIndices(tabela, indices)) this.bancos.vendas.exec(comando);
  }

  /** A column that a row leaves out becomes 0, an empty text or, where the table allows it, null; an `id` is numbered. */
  insere<T extends Tabela>(tabela: T, linhas: Iterable<Partial<LinhaDe<T>>>): void {
    if (!this.tem(tabela)) return;
    const colunas = Object.entries(TABELAS[tabela] as Colunas).map(([nome, tipo]) => [nome, vazioDe(tipo)] as const);
    const banco = tabela in AGENDA_SERVIDOR ? this.bancos.agenda : this.bancos.vendas;
    const comando = banco.prepare(`INSERT INTO ${tabela} VALUES (${colunas.map(() => '?').join()})`);
    for (const linha of linhas as Iterable<Record<string, SQLInputValue>>)
      comando.run(...colunas.map(([nome, vazio]) => linha[nome] ?? vazio));
  }

  /** Of the sales database. */
  linhas<L = Record<string, SQLInputValue>>(sql: string, ...valores: SQLInputValue[]): L[] {
    return this.bancos.vendas.prepare(sql).all(...valores) as L[];
  }

  esvazia(tabela: Tabela): void {
    if (this.tem(tabela)) this.bancos.vendas.exec(`DELETE FROM ${tabela}`);
  }

  /** The month so many months from this one, as yyyy-mm. */
  mes(meses = 0): string {
    const { hoje } = this;
    return new Date(Date.UTC(hoje.getFullYear(), hoje.getMonth() + meses)).toISOString().slice(0, 7);
  }

  /** The day so many days from today, as yyyy-mm-dd. */
  dia(dias: number): string {
    const { hoje } = this;
    const dia = new Date(Date.UTC(hoje.getFullYear(), hoje.getMonth(), hoje.getDate() + dias));
    return dia.toISOString().slice(0, 10);
  }

  private tem(tabela: string): boolean {
    if (this.conta.emTipoIntegracao === SEM_PAINEIS && DOS_PAINEIS.test(tabela)) return false;
    return (EXCLUSIVAS[tabela] ?? this.conta.emTipoIntegracao) === this.conta.emTipoIntegracao;
  }
}

function vazioDe(tipo: string): SQLInputValue {
  if (/PRIMARY KEY|NULL$/.test(tipo)) return null;
  return tipo.startsWith('TEXT') ? '' : 0;
}
