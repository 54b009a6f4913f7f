import type { HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { FIGURAS_DE_QUEM_PEDE } from '../../esquema/figuras-de-quem-pede';
import { CargaInicialUtil } from '../conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../conta/valida-flags.util';
import { ApiService } from '../lib/zumel/api.service';
import { PAGINA_INCOMPLETA } from '../providers/banco/pagina-zipada';
import { comNomeProprio, TabelaDeUmaVez, type TabelaNova, TabelaPorPaginas } from '../providers/banco/tabela-nova';
import { usaOsBancos } from '../providers/bancos-em-uso';
import { BancosDoVendedor, type TipoDeBanco } from '../providers/bancos-do-vendedor';
import { adiante } from '../util/adiante';
import type { OpcoesDaSync } from './corrida-da-sync';
import { emParalelo } from '../util/em-paralelo';
import { Fila } from '../util/fila';
import { mensagemDe } from '../util/mensagem-de';
import { EnumStatusAuditoria } from '../conta/auditoria-sync.dto';

/** Tables that fill up beside the one whose turn it is. */
const TABELAS_ADIANTE = 8;
/** Pages on their way to the device at the same time, of a table and of all. */
const PAGINAS_DA_TABELA = 8;
const PAGINAS_JUNTAS = 12;
/** A page has up to half a megabyte, and shares a bad connection with others. */
const ESPERA_MS = 180_000;

export interface TabelaDaSync {
  id: number;
  descricao: string;
  /** Where it is not that of the run. */
  banco?: TipoDeBanco;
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

interface TabelaEmCurso {
  tabela: TabelaDaSync;
  tipo: TipoDeBanco;
  /** Name of the new table; none where the database takes no pages. */
  destino?: string;
  vagas: Fila;
  sinal: AbortSignal;
  inserida: (pagina: number, paginas: number) => void;
}

/** Replaces tables of the device by those of the server. Knows no screen; each call has its own state. */
@Service()
export class BaixaTabelas {
  private readonly api = inject(ApiService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly bancos = inject(BancosDoVendedor);

  /**
   * The pages of each table fill a new one, which takes the place of the old one at the end. Ends at the first failure,
   * with `FalhaNaTabela`: that table and all after it keep their former rows.
   */
  async baixar(banco: TipoDeBanco, tabelas: readonly TabelaDaSync[], opcoes: OpcoesDaSync = {}): Promise<void> {
    try {
      await usaOsBancos(comNomeProprio((nome) => this.substitui(banco, tabelas, nome, opcoes)));
    } finally {
      for (const usado of new Set(tabelas.map((tabela) => tabela.banco ?? banco))) {
        await this.bancos[usado].descartaSobras();
        // The failure to tell is that of the run. The next opening completes them too.
        await this.bancos[usado].completaTabelas().catch((erro: unknown) => console.error(erro));
      }
    }
  }

  /** The CREATE statements of a table as the server has them now. */
  async createTable(banco: TipoDeBanco, tabela: string): Promise<string[]> {
    return comandosDe(await this.pagina(banco, tabela, 0));
  }

  private async substitui(
    banco: TipoDeBanco,
    tabelas: readonly TabelaDaSync[],
    nome: string,
    { progresso, sinal }: OpcoesDaSync,
  ): Promise<void> {
    const porPaginas = await this.bancos[banco].recebePaginas();
    const vagas = new Fila(PAGINAS_JUNTAS);
    /** By table; those ahead of their turn already have some. */
    const inseridas: { pagina: number; paginas: number }[] = [];
    let feitas = 0;
    const mostra = () =>
      progresso?.set({
        tabela: tabelas[feitas]?.descricao ?? '',
        feitas,
        total: tabelas.length,
        inserindo: feitas in inseridas,
        ...(inseridas[feitas] ?? { pagina: 0, paginas: 0 }),
      });
    const preenche = ([i, tabela]: [number, TabelaDaSync], sinais: AbortSignal) =>
      this.preenche({
        tabela,
        tipo: tabela.banco ?? banco,
        destino: porPaginas ? `${nome}_${i}` : undefined,
        vagas,
        sinal: sinais,
        inserida: (pagina, paginas) => {
          inseridas[i] = { pagina, paginas };
          if (i === feitas) mostra();
        },
      });
    for await (const nova of adiante(TABELAS_ADIANTE, tabelas.entries(), preenche, sinal)) {
      sinal?.throwIfAborted();
      await nova.assume().catch((erro: unknown) => recusada(tabelas[feitas], nova, erro));
      feitas++;
      mostra();
    }
  }

  private async preenche({ tabela, tipo, destino, vagas, sinal, inserida }: TabelaEmCurso): Promise<TabelaNova> {
    const busca = (pagina: number) =>
      this.pagina(tipo, tabela.descricao, pagina, sinal).catch((erro: unknown) => {
        sinal.throwIfAborted();
        throw new FalhaNaTabela(tabela, EnumStatusAuditoria.FALHA_GERAR_DADOS, erro);
      });
    const primeira = await vagas.naVez(() => busca(0));
    // A table without rows may have none.
    const total = Number(primeira.headers.get('totalPages')) || 1;
    const createTable = comandosDe(primeira);
    // What fits into one page needs no more than one batch.
    const nova =
      destino && total > 1
        ? new TabelaPorPaginas(this.bancos[tipo], tabela.descricao, createTable, destino)
        : new TabelaDeUmaVez(this.bancos[tipo], tabela.descricao, createTable, { emSqlite: destino !== undefined });
    let anterior = Promise.resolve();
    const insere = async (pagina: number, depoisDe: Promise<void>) => {
      const { body } = pagina ? await busca(pagina) : primeira;
      // Later rows take the place of earlier ones, and some tables have no other order than that of their rows.
      await depoisDe;
      sinal.throwIfAborted();
      // A table without rows has one page without a body.
      if (body?.byteLength) await nova.insere(pagina, body).catch((erro: unknown) => recusada(tabela, nova, erro));
      inserida(pagina + 1, total);
    };
    await emParalelo(PAGINAS_DA_TABELA, [...Array(total).keys()], (pagina) =>
      vagas.naVez(() => (anterior = insere(pagina, anterior))),
    );
    return nova;
  }

  private async pagina(banco: TipoDeBanco, tabela: string, pagina: number, sinal?: AbortSignal) {
    const vendedoresIds = this.vendedoresDe(tabela).join(',');
    const url = `${this.cargaInicialUtil.enderecoVtx}api/sync/tabela`;
    const pedido = { banco, tabela, pagina, vendedoresIds };
    const opcoes = { tipo: 'arraybuffer', semLoader: true, sinal, espera: ESPERA_MS, insiste: true } as const;
    const resposta = await this.api.chama<ArrayBuffer>('POST', url, pedido, opcoes);
    // Something between here and the server may answer in its place, or drop what the page brought.
    const { headers, body } = resposta;
    const perdeuLinhas = !body?.byteLength && Number(headers.get('size')) > 0;
    if (!headers.get('sqlCreateTable') || !/^\d{1,6}$/.test(headers.get('totalPages') ?? '') || perdeuLinhas) {
      throw new Error(PAGINA_INCOMPLETA);
    }
    return resposta;
  }

  /** Who supervises sees the figures of all his sellers, others those of the seller as whom they work. */
  private vendedoresDe(tabela: string): readonly number[] {
    const { listaVendedoresIds, dadosGerais } = this.cargaInicialUtil;
    const veTodos = this.flags.usaModuloSupervisor && dadosGerais.isUsuarioSupervisor;
    return FIGURAS_DE_QUEM_PEDE.test(tabela) && !veTodos
      ? [dadosGerais.vendedorEscolhido.vendedorId]
      : listaVendedoresIds;
  }
}

function recusada(tabela: TabelaDaSync, { comLinhas }: TabelaNova, causa: unknown): never {
  const { FALHA_INSERT, FALHA_TABELA } = EnumStatusAuditoria;
  throw new FalhaNaTabela(tabela, comLinhas ? FALHA_INSERT : FALHA_TABELA, causa);
}

function comandosDe({ headers }: HttpResponse<unknown>): string[] {
  const texto = headers.get('sqlCreateTable') ?? '';
  return texto.split(';').filter((comando) => comando.trim());
}
