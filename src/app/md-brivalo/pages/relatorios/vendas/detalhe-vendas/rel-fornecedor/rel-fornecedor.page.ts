/*
 * Splits what lies behind one row of the sales report into tabs of clients, products and, unless
 * the row is itself a price table, price tables. The row's `agrupa` and `chave` make the filter,
 * which stays the same for each tab while the grouping changes. A client's row leads on to his
 * orders under that filter.
 */
import { Component, computed, inject, input } from '@angular/core';
import { JanelaService } from '../../../../../../public/lib/zumel/janela.service';
import type { Periodo } from '../../../../../../public/util/periodo';
import {
  type FiltroDeVendas,
  type GrupoDeVendas,
  type Venda,
  VendasRepository,
} from '../../../../../repositories/vendas.repository';
import { junta } from '../../../base/junta';
import type { Relatorio } from '../../../base/relatorio';
import { RelatorioBaseComponent } from '../../../base/relatorio-base.component';
import { LISTA_DE_VENDAS } from '../../relatorio-de-vendas';
import { DetalharPedidoClienteComponent } from '../detalhar-pedido-cliente.component';

/**
 * Each `valor` goes to the repository as the grouping.
 */
const ABAS = [
  { valor: 'cliente', texto: 'Clientes' },
  { valor: 'produto', texto: 'Produtos' },
];

/** What was sold of one supplier or brand, in one city or under one price table. */
@Component({
  selector: 'app-rel-fornecedor',
  template: '<app-relatorio [relatorio]="relatorio()" />',
  imports: [RelatorioBaseComponent],
})
export class RelFornecedorPage {
  private readonly janelaService = inject(JanelaService);
  private readonly vendasRepository = inject(VendasRepository);

  readonly periodo = input.required<Periodo>();
  readonly filtros = input<FiltroDeVendas['filtros']>();
  /** Its row in the sales report. */
  readonly fornecedor = input.required<Venda>();

  protected readonly relatorio = computed<Relatorio<Venda>>(() => {
    const { agrupa, chave, rotulo, detalhe } = this.fornecedor();
    const daPolitica = agrupa === 'politica' || agrupa === 'politicaFornecedor';
    // The row's grouping becomes the name of the filter: `agrupa` 'marca' with `chave` 7 adds
    // `marca: 7`, replacing a `marca` already in the filters.
    const recorte = { periodo: this.periodo(), filtros: { ...this.filtros(), [agrupa]: chave } };
    // The filter goes along, so the client's window can name the part of his orders that counts.
    const abreCliente = (dadosCliente: Venda) =>
      this.janelaService.mostraJanela(DetalharPedidoClienteComponent, { ...recorte, dadosCliente });
    return {
      ...LISTA_DE_VENDAS,
      titulo: junta(rotulo, detalhe),
      abas: [...ABAS, ...(daPolitica ? [] : [{ valor: 'politica', texto: 'Políticas' }])],
      // The cast silences the compiler, so a tab whose `valor` is no known grouping shows up only
      // when it runs.
      busca: ({ aba }) => this.vendasRepository.vendas({ ...recorte, agrupa: aba as GrupoDeVendas }),
      // Rows of the other tabs get undefined and so no action.
      abre: (venda) => (venda.agrupa === 'cliente' ? () => abreCliente(venda) : undefined),
    };
  });
}
