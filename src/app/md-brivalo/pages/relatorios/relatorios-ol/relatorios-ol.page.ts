/*
 * Shows sales by price table for a period and a seller, with a grand total. The page only joins
 * the repository to the shared report component: it proposes the current month, passes the dates
 * and the seller on to the query, and adds up the rows it is handed.
 */
import { Component, inject } from '@angular/core';
import { Relogio } from '../../../../public/relogio';
import { esteMes } from '../../../../public/util/periodo';
import { soma } from '../../../../public/util/soma';
import { ItemPedidoRepository, type VendaDaPolitica } from '../../../repositories/item-pedido.repository';
import type { Relatorio } from '../base/relatorio';
import { RelatorioBaseComponent } from '../base/relatorio-base.component';

/** What was sold under the conditions of the logistics operators. */
@Component({
  selector: 'app-relatorios-ol',
  template: '<app-relatorio [relatorio]="relatorio" />',
  imports: [RelatorioBaseComponent],
})
export class RelatoriosOlPage {
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);

  protected readonly relatorio: Relatorio<VendaDaPolitica> = {
    titulo: 'Pedidos OL',
    tabela: 'cond_ol_rel',
    vazio: 'Nenhum lançamento encontrado!',
    altura: 64,
    periodo: esteMes(inject(Relogio).agora()),
    porVendedor: true,
    busca: ({ inicio, fim, vendedorId }) => this.itemPedidoRepository.findAllByRelatoriosOl(inicio, fim, vendedorId),
    // A row has nothing to tell beyond its title and its sum, so the list of facts is empty.
    linha: ({ tabelaPrecoDescricao, totalValor }) => ({ titulo: tabelaPrecoDescricao, valor: totalValor, fatos: [] }),
    totais: (vendas) => [['Total', soma(vendas, ({ totalValor }) => totalValor)]],
  };
}
