import type { HttpResponse } from '@angular/common/http';
import { inject, Service, type WritableSignal } from '@angular/core';
import { strFromU8, unzipSync } from 'fflate';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ApiService } from '../../public/lib/zumel/api.service';
import type { BancoSqlite } from '../../public/providers/banco/banco-sqlite';
import { BancosDoVendedor, type TipoDeBanco } from '../../public/providers/bancos-do-vendedor';
import { emParalelo } from '../../public/util/em-paralelo';
import { mensagemDe } from '../../public/util/mensagem-de';
import { EnumStatusAuditoria } from '../../public/conta/auditoria-sync.dto';
import { juntaInserts } from './junta-inserts';

/** Page requests of a table under way at the same time, and tables fetched at the same time. */
const PAGINAS_JUNTAS = 4;
const ADIANTADAS = 4;

const INCOMPLETA = 'A tabela não chegou inteira.';

export interface TabelaDaSync {
  id: number;
  descricao: string;
  /** Where it is not that of the run. */
  banco?: TipoDeBanco;
}

export interface ProgressoDaSync {
  tabela: string;
  /** Tables that are done, and all of this run. */
  feitas: number;
  total: number;
  pagina: number;
  paginas: number;
  inserindo: boolean;
}

const INICIO: ProgressoDaSync = { tabela: '', feitas: 0, total: 0, pagina: 0, paginas: 0, inserindo: false };

export interface OpcoesDaBaixa {
  progresso?: WritableSignal<ProgressoDaSync | undefined>;
  /** Cancels the run: the table under way keeps its former rows. */
  sinal?: AbortSignal;
}

/** A table that did not arrive, or that the database refused. It keeps its former rows. */
export class FalhaNaTabela extends Error {
  constructor(
    readonly tabela: TabelaDaSync,
    readonly status: EnumStatusAuditoria,
    causa: unknown,
  ) {
    super(mensagemDe(causa), { cause: causa });
  }
}

interface TabelaBaixada {
  createTable: string[];
  /** Still zipped: a large table takes a tenth of the memory that way. */
  paginas: Uint8Array[];
}

/** Replaces tables of the device by those of the server. Knows no screen; each call has its own state. */
@Service()
export class BaixaTabelas {
  private readonly api = inject(ApiService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly bancos = inject(BancosDoVendedor);

  /** Each table is fetched whole and then replaced in one batch. Ends at the first failure, with `FalhaNaTabela`. */
  async baixar(banco: TipoDeBanco, tabelas: readonly TabelaDaSync[], opcoes: OpcoesDaBaixa = {}): Promise<void> {
    const { progresso, sinal } = opcoes;
    const mostra = (passo: Partial<ProgressoDaSync>) =>
      progresso?.update((antes) => ({ ...INICIO, ...antes, total: tabelas.length, ...passo }));
    const fim = new AbortController();
    const sinais = AbortSignal.any(sinal ? [sinal, fim.signal] : [fim.signal]);
    let atual = 0;
    const busca = (tabela: TabelaDaSync, i: number) => {
      const baixada = this.busca(tabela.banco ?? banco, tabela, sinais, (pagina, paginas) => {
        if (i === atual) mostra({ tabela: tabela.descricao, pagina, paginas, inserindo: false });
      });
      // It is awaited later; until then a failure must not count as forgotten.
      baixada.catch(() => undefined);
      return baixada;
    };
    try {
      // While the database writes a table, the network fetches the next ones.
      const adiantadas = tabelas.slice(0, ADIANTADAS).map(busca);
      for (; atual < tabelas.length; atual++) {
        const baixada = await adiantadas[atual];
        sinal?.throwIfAborted();
        const seguinte = atual + ADIANTADAS;
        if (seguinte < tabelas.length) adiantadas.push(busca(tabelas[seguinte], seguinte));
        const { length: paginas } = baixada.paginas;
        mostra({ tabela: tabelas[atual].descricao, pagina: paginas, paginas, inserindo: true });
        await this.substitui(this.bancos[tabelas[atual].banco ?? banco], tabelas[atual], baixada);
        delete adiantadas[atual];
        mostra({ feitas: atual + 1, pagina: 0, paginas: 0 });
      }
    } finally {
      fim.abort();
    }
  }

  /** The CREATE statements of a table as the server has them now. */
  async createTable(banco: TipoDeBanco, tabela: string): Promise<string[]> {
    return comandosDe(await this.pagina(banco, tabela, 0));
  }

  private async busca(
    banco: TipoDeBanco,
    tabela: TabelaDaSync,
    sinal: AbortSignal,
    chegou: (pagina: number, paginas: number) => void,
  ): Promise<TabelaBaixada> {
    try {
      const primeira = await this.pagina(banco, tabela.descricao, 0, sinal);
      const total = Number(primeira.headers.get('totalPages'));
      const paginas = [new Uint8Array(primeira.body ?? new ArrayBuffer(0))];
      let recebidas = 1;
      chegou(recebidas, total);
      const outras = Array.from({ length: total - 1 }, (_, i) => i + 1);
      await emParalelo(PAGINAS_JUNTAS, outras, async (numero) => {
        const { body } = await this.pagina(banco, tabela.descricao, numero, sinal);
        paginas[numero] = new Uint8Array(body ?? new ArrayBuffer(0));
        chegou(++recebidas, total);
      });
      return { createTable: comandosDe(primeira), paginas };
    } catch (erro) {
      sinal.throwIfAborted();
      throw new FalhaNaTabela(tabela, EnumStatusAuditoria.FALHA_GERAR_DADOS, erro);
    }
  }

  private async pagina(banco: TipoDeBanco, tabela: string, pagina: number, sinal?: AbortSignal) {
    const vendedoresIds = this.cargaInicialUtil.listaVendedoresIds.join(',');
    const url = `${this.cargaInicialUtil.enderecoVtx}api/sync/tabela`;
    const resposta = await this.api.chama<ArrayBuffer>('GET', url, undefined, {
      params: { banco, tabela, pagina, vendedoresIds },
      tipo: 'arraybuffer',
      semLoader: true,
      sinal,
    });
    // Something between here and the server may answer in its place, or drop what the page brought.
    const { headers, body } = resposta;
    const perdeuLinhas = !body?.byteLength && Number(headers.get('size')) > 0;
    if (!headers.get('sqlCreateTable') || !headers.get('totalPages') || perdeuLinhas) {
      throw new Error(INCOMPLETA);
    }
    return resposta;
  }

  private async substitui(banco: BancoSqlite, tabela: TabelaDaSync, { createTable, paginas }: TabelaBaixada) {
    const [create, ...indices] = createTable;
    try {
      const linhas = juntaInserts(paginas.flatMap(inserts));
      // An index over all rows is made faster than one that grows with them.
      await banco.executaComoVieram([`DROP TABLE IF EXISTS ${tabela.descricao}`, create, ...linhas, ...indices]);
    } catch (erro) {
      const { FALHA_INSERT, FALHA_TABELA } = EnumStatusAuditoria;
      throw new FalhaNaTabela(tabela, paginas.some((zip) => zip.length) ? FALHA_INSERT : FALHA_TABELA, erro);
    }
  }
}

/** A page without rows has no body. */
function inserts(zip: Uint8Array): string[] {
  if (!zip.length) return [];
  try {
    return Object.values(unzipSync(zip)).flatMap((arquivo) => JSON.parse(strFromU8(arquivo)) as string[]);
  } catch (erro) {
    throw new Error(INCOMPLETA, { cause: erro });
  }
}

function comandosDe({ headers }: HttpResponse<unknown>): string[] {
  const texto = headers.get('sqlCreateTable') ?? '';
  return texto.split(';').filter((comando) => comando.trim());
}
