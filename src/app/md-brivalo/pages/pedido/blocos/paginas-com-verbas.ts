/*
 * Two order tabs that extend the common bonus and totals pages with budgets. Both hand themselves
 * as p to the shared component that draws them. The totals page reads how much budget is left
 * along with the order, and checks the budgets again before the order may be finished.
 */
import { Component, inject, signal } from '@angular/core';
import { BonificacaoPorVerba } from '../../../components/bonificacao/bonificacao-por-verba';
import { VerbasDoPedidoComponent } from '../../../components/bonificacao/verbas-do-pedido.component';
import { BonificacoesBase } from '../base/bonificacoes.base';
import { BonificacoesComponent } from '../base/bonificacoes.component';
import { TotaisPedidoBase } from '../base/totais-pedido.base';
import { TotaisPedidoComponent } from '../base/totais-pedido.component';

/* Tabs of an order whose lines earn budgets for bonus units. */

@Component({
  selector: 'app-bonificacoes-com-verbas',
  imports: [BonificacoesComponent],
  template: '<bonificacoes-pedido [p]="this" />',
})
export class BonificacoesComVerbasPage extends BonificacoesBase {
  override readonly blocos = [VerbasDoPedidoComponent];
}

@Component({
  selector: 'app-totais-com-verbas',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisComVerbasPage extends TotaisPedidoBase {
  private readonly bonificacaoPorVerba = inject(BonificacaoPorVerba);

  override readonly verbaPorUsar = signal(0);

  protected override async lePedido(): Promise<void> {
    await super.lePedido();
    // Asked after the base has read the order, since both answers depend on it. An order already
    // sent, or one without bonuses, has nothing left to use and sets 0, which also clears an
    // earlier figure.
    const podeBonificar = !this.enviado() && this.detalhesPedido.exibeBonificacoes();
    this.verbaPorUsar.set(podeBonificar ? await this.bonificacaoPorVerba.porUsar() : 0);
  }

  /** The budgets leave with the order, as its lines have them by now. */
  protected override async finalizarPedido(): Promise<void> {
    // The order of steps matters: a false answer here ends the attempt, and the refusal is asked
    // for after this step has done its work. If the page was left meanwhile, neither a message nor
    // the finishing follows; a refusal text is shown and stops the order.
    if (!(await this.bonificacaoPorVerba.tiraSemVerba())) return;
    const recusa = await this.bonificacaoPorVerba.recusa();
    if (this.saiu()) return;
    if (recusa) return this.messageService.alertaComOk('atencao', recusa);
    await super.finalizarPedido();
  }
}
