import { Component, inject } from '@angular/core';
import { BonificacaoPorVerba } from '../../components/bonificacao/bonificacao-por-verba';
import { VerbasDoPedidoComponent } from '../../components/bonificacao/verbas-do-pedido.component';
import type { PedidoTempModel } from '../../model/pedido.model';
import { BonificacoesBase } from '../../pages/pedido/base/bonificacoes.base';
import { BonificacoesComponent } from '../../pages/pedido/base/bonificacoes.component';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.base';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { AgentesCobradoresComponent } from '../../pages/pedido/blocos/agentes-cobradores.component';
import { VendaAvistaComponent } from '../../pages/pedido/blocos/venda-avista.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';

@Component({ selector: 'app-dados-kaldor', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosKaldorPage extends DadosPedidoBase {
  override readonly blocos = [VendaAvistaComponent, AgentesCobradoresComponent];

  /** The second charging agent goes with the second company. */
  protected override salvarPartes(
    partes: readonly ParteEscolhida[],
    mudancas?: Partial<PedidoTempModel>,
  ): Promise<void> {
    return super.salvarPartes(partes, { ...mudancas, ...(partes.length < 2 && { agenteCobradorDois: 0 }) });
  }
}

@Component({
  selector: 'app-bonificacoes-kaldor',
  imports: [BonificacoesComponent],
  template: '<bonificacoes-pedido [p]="this" />',
})
export class BonificacoesKaldorPage extends BonificacoesBase {
  override readonly blocos = [VerbasDoPedidoComponent];
}

@Component({
  selector: 'app-totais-kaldor',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisKaldorPage extends TotaisPedidoBase {
  private readonly bonificacaoPorVerba = inject(BonificacaoPorVerba);

  /** The budgets leave with the order, as its lines have them by now. */
  protected override async finalizarPedido(): Promise<void> {
    await this.bonificacaoPorVerba.atualizaVerba();
    await super.finalizarPedido();
  }
}

export default rotasDoPedido({
  dados: DadosKaldorPage,
  bonificacoes: BonificacoesKaldorPage,
  totais: TotaisKaldorPage,
});
