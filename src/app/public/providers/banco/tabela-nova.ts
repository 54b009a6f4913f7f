import { novoUuid } from '../../util/novo-uuid';
import { BAIXANDO, type BancoSqlite } from './banco-sqlite';
import { comDestino, juntaInserts, juntaSubstituindo } from './junta-inserts';
import { limpaTextos, semRepetidas } from './linhas-baixadas';
import { comandosDaPagina } from './pagina-zipada';

/** What takes the place of a table once all its pages are there. Until then the former rows stay. */
export interface TabelaNova {
  /** Whether it has rows. */
  readonly comLinhas: boolean;
  /** A page as it came from the gateway, and its number. */
  insere(pagina: number, zip: ArrayBuffer): Promise<void>;
  assume(): Promise<void>;
}

/** Grows in the database, under a name of its own. */
export class TabelaPorPaginas implements TabelaNova {
  comLinhas = false;
  private criada?: Promise<void>;

  constructor(
    private readonly banco: BancoSqlite,
    private readonly tabela: string,
    private readonly createTable: readonly string[],
    private readonly destino: string,
  ) {}

  async insere(_: number, zip: ArrayBuffer): Promise<void> {
    const { banco, tabela, destino } = this;
    await (this.criada ??= banco.executaComoVieram([comDestino(this.createTable[0], tabela, destino)]));
    this.comLinhas = true;
    await banco.inserirPagina({ zip, tabela, destino });
  }

  async assume(): Promise<void> {
    const { banco, tabela, destino } = this;
    const [createTable, ...indices] = this.createTable;
    const colunas = await banco.colunasDoServidor(tabela);
    const nova = this.comLinhas
      ? [...limpaTextos(destino, colunas, { createTable, soSujas: true }), `ALTER TABLE ${destino} RENAME TO ${tabela}`]
      : [createTable];
    // An index over all rows is made faster than one that grows with them.
    await banco.executaComoVieram([`DROP TABLE IF EXISTS ${tabela}`, ...nova, ...indices]);
  }
}

/** Replaces the old one in a single batch: small, or meant for a back end that knows nothing but statements. */
export class TabelaDeUmaVez implements TabelaNova {
  /** Still zipped: a large table takes a tenth of the memory that way. */
  private readonly paginas: ArrayBuffer[] = [];

  constructor(
    private readonly banco: BancoSqlite,
    private readonly tabela: string,
    private readonly createTable: readonly string[],
    private readonly opcoes: { emSqlite: boolean },
  ) {}

  get comLinhas(): boolean {
    return this.paginas.length > 0;
  }

  async insere(pagina: number, zip: ArrayBuffer): Promise<void> {
    this.paginas[pagina] = zip;
  }

  async assume(): Promise<void> {
    const { banco, tabela } = this;
    const { emSqlite } = this.opcoes;
    const [createTable, ...indices] = this.createTable;
    const linhas: string[] = [];
    for (const pagina of this.paginas) linhas.push(...(await comandosDaPagina(pagina)));
    const inserts = emSqlite
      ? juntaSubstituindo(linhas, tabela, tabela)
      : juntaInserts(semRepetidas(linhas, createTable), tabela, tabela);
    const colunas = linhas.length ? await banco.colunasDoServidor(tabela) : {};
    await banco.executaComoVieram([
      `DROP TABLE IF EXISTS ${tabela}`,
      createTable,
      ...inserts,
      ...limpaTextos(tabela, colunas, { createTable, soSujas: emSqlite }),
      ...indices,
    ]);
  }
}

/** The name that the new tables of a download begin with. A lock of that name tells other windows that they are in use. */
export function comNomeProprio(passos: (nome: string) => Promise<void>): Promise<void> {
  const nome = `${BAIXANDO}${novoUuid().replaceAll('-', '')}`;
  // Locks are missing where the page comes without HTTPS.
  return navigator.locks ? navigator.locks.request(nome, () => passos(nome)) : passos(nome);
}
