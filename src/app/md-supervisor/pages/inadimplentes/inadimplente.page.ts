/*
 * Feeds the shared report with overdue bills under three tabs: the bills themselves, the bills
 * narrowed by delay and client, and sums by seller. The relatorio object answers what the report
 * component asks for, and its search goes to busca, which picks the query by tab. The period chips
 * and the client choice belong to the consolidated tab. Both write their signal before base.muda()
 * is called, because busca reads the chosen period and client from those signals and not from the
 * filter it receives.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { type Coluna, textoDe } from '../../../public/arquivos/documento';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { type Ficha, FichasComponent } from '../../../public/lista/fichas.component';
import { codigoENome } from '../../../public/util/codigo-e-nome';
import { soma } from '../../../public/util/soma';
import { DetalheClientePage } from '../../../md-brivalo/pages/cliente/detalhe/detalhe-cliente.page';
import type {
  FiltroDoRelatorio,
  LinhaDoRelatorio,
  Relatorio,
} from '../../../md-brivalo/pages/relatorios/base/relatorio';
import { fantasiaDe } from '../../../md-brivalo/pages/relatorios/base/linha-do-cliente';
import { RelatorioBaseComponent } from '../../../md-brivalo/pages/relatorios/base/relatorio-base.component';
import { KpiInadimplenciaConsolidadoRepository } from '../../../md-brivalo/repositories/repositorios-simples';
import {
  type ResumoVencidos,
  TituloRepository,
  type TituloVencido,
} from '../../../md-brivalo/repositories/titulo.repository';

/** Days overdue; without a limit for all of them. */
interface Atraso extends Ficha {
  inicio: number;
  fim: number;
}

/**
 * Stands for no limit. Its zeros never reach the query as a range, because atraso() turns this
 * entry into undefined; a received period that is also named TOTAL would be treated the same way.
 */
const TOTAL: Atraso = { val: 'TOTAL', inicio: 0, fim: 0, isChecked: false };

/**
 * Serves both as the label and as the value of the choice, so doCliente() recognises it by
 * comparing the text.
 */
const TODOS = 'Todos os clientes';

/**
 * One search yields rows of a single kind, decided by the tab; eResumo tells the two apart.
 */
type Linha = TituloVencido | ResumoVencidos;

const COLUNAS_DO_TITULO: readonly Coluna<TituloVencido>[] = [
  { titulo: 'Cód.', campo: 'clienteId', formato: 'codigo' },
  { titulo: 'Razão social', campo: 'razaoSocial' },
  { titulo: 'Fantasia', campo: 'fantasia' },
  { titulo: 'Título', campo: 'numeroTitulo', formato: 'codigo' },
  { titulo: 'Parcela', campo: 'parcela', formato: 'codigo' },
  { titulo: 'Vencimento', campo: 'dataVencimento', formato: 'data' },
  { titulo: 'Valor', campo: 'valorTitulo', formato: 'reais' },
];
const COLUNAS_DO_RESUMO: readonly Coluna<ResumoVencidos>[] = [
  { titulo: 'Cód.', campo: 'vendedorId', formato: 'codigo' },
  { titulo: 'Vendedor', campo: 'nomeVendedor' },
  { titulo: 'Clientes', campo: 'clientes', formato: 'numero' },
  { titulo: 'Títulos', campo: 'titulos', formato: 'numero' },
  { titulo: 'Valor', campo: 'valorTitulo', formato: 'reais' },
];

/** The overdue bills of the sellers' clients: all, by how long they are overdue, and summed up by seller. */
@Component({
  selector: 'app-inadimplente',
  template: `
    <app-relatorio #base [relatorio]="relatorio">
      <app-fichas
        [fichas]="base.aba() === 'consolidado' ? filtroDePeriodo() : []"
        (tocada)="filtraKpiConsolidado($event); base.muda()"
      />
      <app-escolha
        rotulo="Clientes"
        [hidden]="base.aba() !== 'consolidado'"
        [opcoes]="clientes()"
        [valor]="cliente()"
        [texto]="cliente()"
        (escolhe)="cliente.set($event); base.muda()"
      />
    </app-relatorio>
  `,
  styles: `
    app-escolha {
      padding: 8px var(--beira);
    }

    app-escolha[hidden] {
      display: none;
    }
  `,
  imports: [EscolhaComponent, FichasComponent, RelatorioBaseComponent],
})
export class InadimplentePage {
  private readonly janelaService = inject(JanelaService);
  private readonly tituloRepository = inject(TituloRepository);
  private readonly periodos = inject(KpiInadimplenciaConsolidadoRepository);

  /**
   * Empty until the first search in the consolidated tab. It then keeps the chips together with
   * their checked state, so the choice outlives later searches.
   */
  protected readonly filtroDePeriodo = signal<readonly Atraso[]>([]);

  /** Whose clients are there to choose from. */
  private vendedorId?: number;
  /** By name, as he is chosen. */
  protected readonly cliente = signal(TODOS);
  /**
   * Client names found by the last consolidated search, taken before the list is narrowed to one
   * client, so that the others can still be chosen.
   */
  private readonly nomes = signal<readonly string[]>([]);
  protected readonly clientes = computed(() => [TODOS, ...this.nomes()].map((nome) => ({ valor: nome, texto: nome })));

  protected readonly relatorio: Relatorio<Linha> = {
    titulo: 'Títulos vencidos',
    noMenu: true,
    tabela: 'TITULO',
    vazio: 'Nenhum resultado encontrado!',
    // A bill carries three facts and a summary row one, hence the two heights.
    altura: (linha) => (eResumo(linha) ? 72 : 112),
    abas: [
      { valor: 'analitico', texto: 'Analítico' },
      { valor: 'consolidado', texto: 'Consolidado' },
      { valor: 'resumo', texto: 'Resumo' },
    ],
    periodo: 'livre',
    porVendedor: true,
    busca: (filtro) => this.busca(filtro),
    campos: (linha) =>
      eResumo(linha)
        ? [linha.vendedorId, linha.nomeVendedor]
        : [linha.clienteId, linha.razaoSocial, linha.fantasia, linha.numeroTitulo],
    linha: (linha) => (eResumo(linha) ? linhaDoResumo(linha) : linhaDoTitulo(linha)),
    // A summary row stands for a seller with many clients, so there is no client page to open for
    // it.
    abre: (linha) =>
      eResumo(linha)
        ? undefined
        : () =>
            this.janelaService.mostraJanela(DetalheClientePage, {
              clienteId: linha.clienteId,
              segmentValue: 'TITULOS',
            }),
    totais: (linhas) => [['Valor total', soma(linhas, ({ valorTitulo }) => valorTitulo)]],
    // Needs at least one row, as the first one decides the title and the columns, and the check in
    // eResumo throws on undefined. The filter text joins what is chosen: a period and a client
    // give "period, client", one alone stands without a comma, and neither gives an empty text.
    pdf: (linhas, { aba }) => ({
      nome: eResumo(linhas[0]) ? 'Títulos Vencidos por Vendedor' : 'Títulos Vencidos',
      // All rows are of the first one's kind.
      colunas: (eResumo(linhas[0]) ? COLUNAS_DO_RESUMO : COLUNAS_DO_TITULO) as readonly Coluna<Linha>[],
      total: soma(linhas, ({ valorTitulo }) => valorTitulo),
      filtro: aba === 'consolidado' ? [this.atraso()?.val, this.doCliente()].filter(Boolean).join(', ') : undefined,
    }),
  };

  /** Periods are told apart by their names. */
  protected filtraKpiConsolidado(descricao: string): void {
    // Builds new objects instead of changing the old ones, which also leaves the TOTAL constant
    // unchecked. Exactly the entries with the given name end up checked, so a new choice clears
    // the previous one.
    this.filtroDePeriodo.update((periodos) => periodos.map((p) => ({ ...p, isChecked: p.val === descricao })));
  }

  /**
   * The tab is taken out of the filter before it goes to the repository. The two simple tabs
   * return early; what follows them concerns the consolidated tab alone.
   */
  private async busca({ aba, ...filtro }: FiltroDoRelatorio): Promise<Linha[]> {
    if (!(await this.tituloRepository.tableExists())) return [];
    if (aba === 'resumo') return this.tituloRepository.findAllKpisInadimplentesResumo(filtro);
    if (aba === 'analitico') return this.tituloRepository.findAllKpisInadimplentes(filtro);
    // Loaded once and then kept, since loading again would uncheck the chosen period. While the
    // list is still empty, the next consolidated search tries again.
    if (!this.filtroDePeriodo().length) await this.carregaPeriodos();
    // Another seller has other clients.
    if (filtro.vendedorId !== this.vendedorId) this.cliente.set(TODOS);
    // Stored after the comparison above; the other way round, a change of seller would go
    // unnoticed and the old client would remain chosen.
    this.vendedorId = filtro.vendedorId;
    const titulos = await this.tituloRepository.findAllKpisInadimplentes({ ...filtro, atraso: this.atraso() });
    // Several bills of one client give one name. Narrowing goes by that name too, so clients who
    // share a razaoSocial appear together.
    this.nomes.set([...new Set(titulos.map(({ razaoSocial }) => razaoSocial))]);
    const nome = this.doCliente();
    return nome ? titulos.filter(({ razaoSocial }) => razaoSocial === nome) : titulos;
  }

  /** Nobody for all of them. */
  private doCliente(): string | undefined {
    return this.cliente() === TODOS ? undefined : this.cliente();
  }

  /** The period chosen; none for all of them. */
  private atraso(): Atraso | undefined {
    // Undefined both when no chip is checked and when TOTAL is; in either case the query gets no
    // delay limit.
    return this.filtroDePeriodo().find(({ isChecked, val }) => isChecked && val !== TOTAL.val);
  }

  /** None where the account has no such table. */
  private async carregaPeriodos(): Promise<void> {
    // Leaves the chips empty, so atraso() finds nothing and the bills of all delays are listed.
    if (!(await this.periodos.tableExists())) return;
    const periodos = await this.periodos.findAll();
    // TOTAL goes last, after the received periods, and nothing is checked at first.
    this.filtroDePeriodo.set([
      ...periodos.map(({ descricao, inicio, fim }) => ({ val: descricao, inicio, fim, isChecked: false })),
      TOTAL,
    ]);
  }
}

/**
 * Relies on a bill having no field called titulos. If TituloVencido gained one, bills would be
 * drawn, opened and exported as summary rows.
 */
function eResumo(linha: Linha): linha is ResumoVencidos {
  return 'titulos' in linha;
}

function linhaDoTitulo(titulo: TituloVencido): LinhaDoRelatorio {
  const { clienteId, razaoSocial, numeroTitulo, parcela, dataVencimento, valorTitulo } = titulo;
  return {
    titulo: codigoENome(clienteId, razaoSocial),
    valor: valorTitulo,
    fatos: [fantasiaDe(titulo), `Título ${numeroTitulo} · ${parcela}`, `Venceu em ${textoDe(dataVencimento, 'data')}`],
  };
}

function linhaDoResumo({ vendedorId, nomeVendedor, clientes, titulos, valorTitulo }: ResumoVencidos): LinhaDoRelatorio {
  return {
    titulo: codigoENome(vendedorId, nomeVendedor),
    valor: valorTitulo,
    fatos: [`Clientes: ${clientes} · Títulos: ${titulos}`],
  };
}
