/*
 * Shows the sales of a period under the group that `nomeRelatorio` picks, and opens a window
 * suited to that group from each row. The base component is given a description: `busca` loads and
 * sorts the rows for the current filter, `abre` yields the action of a row and `pdf` describes the
 * export. Loading and opening both take the seller from `doVendedor`, so a window that gets
 * filters covers the same seller as the row. The sellers' report opens this page again as the
 * orders of one seller.
 */
import { Component, computed, inject, input } from '@angular/core';
import { JanelaService } from '../../../../../public/lib/zumel/janela.service';
import { soma } from '../../../../../public/util/soma';
import { ORDENS_DAS_DATAS } from '../../../../components/busca-cliente/contextos';
import { DetalhePedidoComponent } from '../../../../components/pedido-leitura/detalhe-pedido.component';
import { type FiltroDeVendas, type Venda, VendasRepository } from '../../../../repositories/vendas.repository';
import type { FiltroDoRelatorio, Relatorio } from '../../base/relatorio';
import { RelatorioBaseComponent } from '../../base/relatorio-base.component';
import { GRUPOS_DO_RELATORIO, type NomeDoGrupo } from '../grupos-do-relatorio';
import { colunasDasVendas, LISTA_DE_VENDAS } from '../relatorio-de-vendas';
import { DetalharPedidoClienteComponent } from './detalhar-pedido-cliente.component';
import { RelFornecedorPage } from './rel-fornecedor/rel-fornecedor.page';
import { RelProdutosPage } from './rel-produtos/rel-produtos.page';

/**
 * The text shown is also the value, and `busca` compares it literally: a new wording here needs
 * the same change there.
 */
const opcoesDe = (textos: readonly string[]) => textos.map((texto) => ({ valor: texto, texto }));
const VALORES = opcoesDe(['Maior Valor', 'Menor Valor']);
/** The last orders come first unless the seller wants it otherwise. */
const DATAS = [...ORDENS_DAS_DATAS].reverse();
const POLITICAS = opcoesDe(['Política', 'Política e Fornecedor']);

/** The sales of a period by one of their groups, and the way from each row to what lies behind it. */
@Component({
  selector: 'app-detalhe-vendas',
  template: '<app-relatorio [relatorio]="relatorio()" />',
  imports: [RelatorioBaseComponent],
})
export class DetalheVendasPage {
  private readonly janelaService = inject(JanelaService);
  private readonly vendasRepository = inject(VendasRepository);

  readonly startDate = input.required<string>();
  readonly endDate = input.required<string>();
  readonly nomeRelatorio = input.required<NomeDoGrupo>();
  /** Whose orders these are, when it is the list of one seller. */
  readonly vendedor = input<Pick<Venda, 'chave' | 'rotulo'>>();

  private readonly periodo = computed(() => ({ inicio: this.startDate(), fim: this.endDate() }));
  protected readonly relatorio = computed<Relatorio<Venda>>(() => {
    const nome = this.nomeRelatorio();
    const { agrupa, pdf } = GRUPOS_DO_RELATORIO[nome];
    const politicas = nome === 'políticas';
    // The first option doubles as the default: 'Política' for the price tables, the first of the
    // reversed dates for orders and 'Maior Valor' for the other groups.
    const opcoes = politicas ? POLITICAS : nome === 'pedidos' ? [...DATAS, ...VALORES] : VALORES;
    // With a seller given, his name is the title and `porVendedor` is off, since `doVendedor`
    // would ignore a choice made there.
    return {
      ...LISTA_DE_VENDAS,
      titulo: this.vendedor()?.rotulo ?? pdf,
      comecaCom: true,
      porVendedor: !this.vendedor(),
      filtro: {
        titulo: politicas ? 'Agrupar Por' : 'Agrupar Ranking',
        // `busca` reads the choice under this same key, `ordem`.
        secoes: () => [{ chave: 'ordem', opcoes }],
        padrao: { ordem: [opcoes[0].valor] },
      },
      busca: (filtro) => this.busca(agrupa, filtro),
      abre: (venda, filtro) => () => this.abre(venda, filtro),
      // The total is summed from the rows passed in, without another query.
      pdf: (vendas) => ({
        nome: pdf,
        colunas: colunasDasVendas(agrupa),
        total: soma(vendas, ({ valor }) => valor),
        periodo: this.periodo(),
        filtro: this.vendedor()?.rotulo ?? undefined,
      }),
    };
  });

  private async busca(agrupa: FiltroDeVendas['agrupa'], filtro: FiltroDoRelatorio): Promise<readonly Venda[]> {
    const ordem = filtro.escolhas['ordem']?.[0];
    // For the price tables `ordem` holds a grouping, not a sort: it changes the query, then
    // matches none of the tests below, and the rows keep the repository's order.
    const vendas = await this.vendasRepository.vendas({
      agrupa: ordem === 'Política e Fornecedor' ? 'politicaFornecedor' : agrupa,
      periodo: this.periodo(),
      filtros: this.doVendedor(filtro),
    });
    // Ascending dates are the repository's order turned round, so the rows must arrive the other
    // way. `reverse` and `sort` change the array in place, so it must be one this page may alter.
    if (ordem === 'Crescente') return vendas.reverse();
    // Values of 50, 200 and 120 come out as 200, 120, 50.
    if (ordem === 'Maior Valor') return vendas.sort((a, b) => b.valor - a.valor);
    return ordem === 'Menor Valor' ? vendas.sort((a, b) => a.valor - b.valor) : vendas;
  }

  private abre(venda: Venda, filtro: FiltroDoRelatorio): Promise<unknown> {
    const recorte = { periodo: this.periodo(), filtros: this.doVendedor(filtro) };
    // This page takes its period as two strings, the other windows as one object in `recorte`.
    const [startDate, endDate] = [this.startDate(), this.endDate()];
    switch (this.nomeRelatorio()) {
      case 'clientes':
        return this.janelaService.mostraJanela(DetalharPedidoClienteComponent, { ...recorte, dadosCliente: venda });
      case 'pedidos':
        return this.janelaService.mostraJanela(DetalhePedidoComponent, {
          pedidoSelecionado: { id: Number(venda.chave) },
        });
      case 'produtos':
        return this.janelaService.mostraJanela(RelProdutosPage, { ...recorte, produto: venda });
      case 'grupos':
        return this.janelaService.mostraJanela(RelProdutosPage, { ...recorte, grupo: String(venda.chave) });
      case 'vendedores':
        // The row becomes the `vendedor` of the new window, which fixes the seller there and turns
        // its rows into orders.
        return this.janelaService.mostraJanela(DetalheVendasPage, {
          startDate,
          endDate,
          nomeRelatorio: 'pedidos',
          vendedor: venda,
        });
      // The remaining groups share one window, which reads from the row's `agrupa` what to filter
      // by. A new group lands here too unless it gets its own case.
      default:
        return this.janelaService.mostraJanela(RelFornecedorPage, { ...recorte, fornecedor: venda });
    }
  }

  private doVendedor({ vendedorId }: FiltroDoRelatorio): FiltroDeVendas['filtros'] {
    // The orders without a seller have a row of their own.
    const daLista = this.vendedor();
    // The row is tested, not its key: with `??` on the key, a null one would fall back to
    // `vendedorId` and list another seller's orders.
    return { vendedor: daLista ? daLista.chave : vendedorId };
  }
}
