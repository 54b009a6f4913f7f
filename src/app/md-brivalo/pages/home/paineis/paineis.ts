/*
 * Reads the figures of the home screen and keeps them in one signal that the cards draw from. Each
 * entry of leitores reads one figure; carrega starts them all together but publishes the results
 * in their order, so cards appear from top to bottom. A key made of account, seller, day and state
 * of the database decides whether anything has to be read at all, and also tells a running load
 * that a newer one has replaced it.
 */
import { inject, Service, signal } from '@angular/core';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import type { Repositorio } from '../../../../public/providers/banco/repositorio';
import { SQLiteBrivaloProvider } from '../../../../public/providers/sqlite-brivalo.provider';
import { DateUtil } from '../../../../public/util/date.util';
import { type Indicador, indicadorDe } from '../../../regras/indicador';
import { MapaDoSucessoMetasRepository } from '../../../repositories/mapa-do-sucesso-metas.repository';
import { MetaFornecedorRepository } from '../../../repositories/meta-fornecedor.repository';
import { MetaProdutoRepository } from '../../../repositories/meta-produto.repository';
import {
  CardBeneficioRepository,
  CardCategoriaVendaRepository,
  CockpitFinanceiroRepository,
  CockpitRepository,
  CockpitVendaCanalRepository,
  CockpitVendaPainelRepository,
} from '../../../repositories/repositorios-simples';
import { IndicadoresDoMes } from '../../../util/indicadores-do-mes';
import { LeitorDoMapa } from './mapa-do-sucesso';

/**
 * Both types are derived from the readers, so a new entry in leitores gets its typed place in
 * Figuras without further declaration.
 */
type Leitores = Paineis['leitores'];
/** Undefined: not read yet, or the account has no such table. */
export type Figuras = { [F in keyof Leitores]?: Awaited<ReturnType<Leitores[F]>> };

/** The figures of the home screen. They outlive it, so that it shows them at once when the seller comes back. */
@Service()
export class Paineis {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly vendas = inject(SQLiteBrivaloProvider);
  private readonly indicadoresDoMes = inject(IndicadoresDoMes);
  private readonly leitorDoMapa = inject(LeitorDoMapa);
  private readonly cockpitRepository = inject(CockpitRepository);
  private readonly cockpitFinanceiroRepository = inject(CockpitFinanceiroRepository);
  private readonly cockpitVendaCanalRepository = inject(CockpitVendaCanalRepository);
  private readonly cockpitVendaPainelRepository = inject(CockpitVendaPainelRepository);
  private readonly cardBeneficioRepository = inject(CardBeneficioRepository);
  private readonly cardCategoriaVendaRepository = inject(CardCategoriaVendaRepository);
  private readonly metaProdutoRepository = inject(MetaProdutoRepository);
  private readonly metaFornecedorRepository = inject(MetaFornecedorRepository);
  private readonly mapaDoSucessoMetasRepository = inject(MapaDoSucessoMetasRepository);

  /**
   * An absent key means not read yet; a present key holding undefined means read without a result.
   * PaineisComponent relies on this when it looks for "categorias" before showing the chart of
   * orders.
   */
  readonly figuras = signal<Figuras>({});
  /**
   * The key of the load that is done or under way. Empty forces the next call to read.
   */
  private lidas = '';

  /** In the order in which they show. */
  private readonly leitores = {
    // The month is worked out only where the table is missing. A table without rows gives an empty
    // list, which ?? lets through.
    cockpit: async (vendedorId?: number): Promise<Indicador[]> =>
      (await linhasDe(this.cockpitRepository))?.map(indicadorDe) ?? this.indicadoresDoMes.calcula(vendedorId),
    financeiro: async () => (await linhasDe(this.cockpitFinanceiroRepository))?.map(indicadorDe),
    metasProdutos: async (vendedorId?: number) => {
      // Asked first, so that an account without this table gets undefined instead of a failed
      // query.
      if (!(await this.metaProdutoRepository.tableExists())) return undefined;
      const metas = await this.metaProdutoRepository.findAllMetaProduto(vendedorId);
      // Brought to the nome and dados that MetasComponent expects, the same shape for products and
      // suppliers.
      return metas.map(({ produto, dados }) => ({ nome: produto, dados }));
    },
    metaFornecedores: async (vendedorId?: number) => {
      if (!(await this.metaFornecedorRepository.tableExists())) return undefined;
      const metas = await this.metaFornecedorRepository.findAllMetaFornecedor(vendedorId);
      return metas.map(({ fornecedor, dados }) => ({ nome: fornecedor, dados }));
    },
    // No check here, as LeitorDoMapa looks for its table itself and can return a commission
    // without one.
    mapa: (vendedorId?: number) => this.leitorDoMapa.le(vendedorId),
    canais: () => linhasDe(this.cockpitVendaCanalRepository),
    paineis: () => linhasDe(this.cockpitVendaPainelRepository),
    promotores: () => this.mapaDoSucessoMetasRepository.findAllVendasPromotor(),
    beneficios: () => linhasDe(this.cardBeneficioRepository),
    categorias: () => linhasDe(this.cardCategoriaVendaRepository),
  };

  /** Reads once for each seller, day and state of the data; each figure shows as soon as it and those above it are there. */
  async carrega(): Promise<void> {
    const { contaId, vendedorEscolhido, isUsuarioSupervisor, diasTrabalho } = this.cargaInicialUtil.dadosGerais;
    const veTodos = this.validaFlagsUtil.usaModuloSupervisor && isUsuarioSupervisor;
    // Undefined asks the readers for everyone's figures, which takes both the supervisor module
    // and a supervisor.
    const vendedorId = veTodos ? undefined : vendedorEscolhido.vendedorId;
    const de = [contaId, vendedorEscolhido.vendedorId, veTodos, diasTrabalho, this.dateUtil.hoje()];
    // As text the parts are compared by value, so an equal but newly built diasTrabalho causes no
    // new reading. The generation of the database covers downloads that change the data within the
    // same day.
    const chave = JSON.stringify([...de, this.vendas.geracao]);
    // Also true while that load is still running, so a second caller returns before the figures
    // are there and has to follow the signal.
    if (chave === this.lidas) return;
    // Set before the first await; otherwise two calls in a row would both read.
    this.lidas = chave;
    // Emptied at once, so that no figure of another seller or day stands beside the new ones.
    this.figuras.set({});
    // Set by any reader that fails. The key is then cleared at the end, unless a newer load has
    // taken it; figures that did load stay in sight until the next call.
    let falhou = false;
    // The map starts every reader now; the loop below only waits. Object.entries keeps the order
    // in which leitores is written, and that order decides which card shows first.
    const leituras = Object.entries(this.leitores).map(async ([figura, le]): Promise<Figuras> => {
      try {
        // The error is caught within each reader's own promise, so one broken panel neither stops
        // the loop nor rejects unnoticed while an earlier one is awaited.
        return { [figura]: await le(vendedorId) };
      } catch (erro) {
        console.error(`O painel ${figura} não carregou`, erro);
        falhou = true;
        // The key is still set, as the figure counts as read and what waits for it must go on.
        return { [figura]: undefined };
      }
    });
    for (const leitura of leituras) {
      const lida = await leitura;
      // A newer call has emptied the signal and is filling it; a late result would mix two
      // sellers.
      if (chave !== this.lidas) return;
      // A new object each time, since a signal does not notice a change inside the old one.
      this.figuras.update((figuras) => ({ ...figuras, ...lida }));
    }
    // The next visit tries again.
    if (falhou && chave === this.lidas) this.lidas = '';
  }
}

/** Nothing where the account has no such table. */
async function linhasDe<L extends { id: number }>(repositorio: Repositorio<L>): Promise<L[] | undefined> {
  // Sorted by id, the order in which the rows are shown. An existing table without rows gives an
  // empty list, not undefined.
  return (await repositorio.tableExists()) ? repositorio.findAllOrderingBy(['id']) : undefined;
}
