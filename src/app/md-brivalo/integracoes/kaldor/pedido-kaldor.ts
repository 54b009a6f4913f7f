/*
 * Assembles the order pages of this integration: a data page of its own, with blocks for the cash
 * sale and the charging agents, and the imported bonus and totals pages with budgets. The default
 * export is what rotasDoPedido makes of the three classes.
 */
import { Component } from '@angular/core';
import type { PedidoTempModel } from '../../model/pedido.model';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import { AgentesCobradoresComponent } from './agentes-cobradores.component';
import { BonificacoesComVerbasPage, TotaisComVerbasPage } from '../../pages/pedido/blocos/paginas-com-verbas';
import { VendaAvistaComponent } from './venda-avista.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';

@Component({ selector: 'app-dados-kaldor', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosKaldorPage extends DadosPedidoBase {
  override readonly blocos = [VendaAvistaComponent, AgentesCobradoresComponent];

  /** The second charging agent goes with the second company. */
  protected override salvarPartes(
    partes: readonly ParteEscolhida[],
    mudancas?: Partial<PedidoTempModel>,
  ): Promise<void> {
    // The spread stands last, so with fewer than two parts its 0 wins over an agent that mudancas
    // may carry; with two or more, false spreads to nothing.
    return super.salvarPartes(partes, { ...mudancas, ...(partes.length < 2 && { agenteCobradorDois: 0 }) });
  }
}

export default rotasDoPedido({
  dados: DadosKaldorPage,
  bonificacoes: BonificacoesComVerbasPage,
  totais: TotaisComVerbasPage,
});
