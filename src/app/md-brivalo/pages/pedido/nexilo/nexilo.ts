/*
 * Sets up the order wizard for the value `NEXILO` of `emTipoIntegracao`. The host and the five
 * tabs are empty shells over the bases, and each hands itself to its component as `p`. The options
 * that tell it from other wizards stand in one constant, which the host exposes as `v`. The
 * default export is the routes, which `integracoes.ts` imports when they are needed.
 */
import { Component } from '@angular/core';
import { AssistenteDoPedidoComponent } from '../base/assistente-do-pedido.component';
import { BonificacoesBase } from '../base/bonificacoes.base';
import { BonificacoesComponent } from '../base/bonificacoes.component';
import { CheckPedidoBase } from '../base/check-pedido.base';
import { CheckPedidoComponent } from '../base/check-pedido.component';
import { DadosPedidoBase } from '../base/dados-pedido.base';
import { DadosPedidoComponent } from '../base/dados-pedido.component';
import { DetalhePedidoBase } from '../base/detalhe-pedido.base';
import { ItensPedidoBase } from '../base/itens-pedido.base';
import { ItensPedidoComponent } from '../base/itens-pedido.component';
import { rotasDoPedido } from '../base/rotas-do-pedido';
import { TotaisPedidoBase } from '../base/totais-pedido.base';
import { TotaisPedidoComponent } from '../base/totais-pedido.component';
import { PEDIDO_PADRAO, type VariantePedido } from '../base/variante-pedido';

/**
 * Two options on top of the default ones. The wizard of `HADREL_MULTI_EMPRESAS` spreads this
 * object, so a key added here holds there too, unless that wizard sets it again.
 */
export const NEXILO: VariantePedido = { ...PEDIDO_PADRAO, botaoBonusPorLinha: true, faixasDaEmpresa: true };

@Component({
  selector: 'app-detalhe-pedido-nexilo',
  imports: [AssistenteDoPedidoComponent],
  template: '<assistente-do-pedido [p]="this" />',
})
export class DetalhePedidoNexiloPage extends DetalhePedidoBase {
  /**
   * The same object for each instance of the page; it is meant to be read, not written.
   */
  readonly v = NEXILO;
}

@Component({ selector: 'app-dados-nexilo', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosNexiloPage extends DadosPedidoBase {}

@Component({ selector: 'app-itens-nexilo', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensNexiloPage extends ItensPedidoBase {}

@Component({
  selector: 'app-bonificacoes-nexilo',
  imports: [BonificacoesComponent],
  template: '<bonificacoes-pedido [p]="this" />',
})
export class BonificacoesNexiloPage extends BonificacoesBase {}

@Component({
  selector: 'app-totais-nexilo',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisNexiloPage extends TotaisPedidoBase {}

@Component({ selector: 'app-check-nexilo', imports: [CheckPedidoComponent], template: '<check-pedido [p]="this" />' })
export class CheckNexiloPage extends CheckPedidoBase {}

/**
 * `integracoes.ts` expects the routes as the default export of the module, so they must stay that.
 */
export default rotasDoPedido({
  host: DetalhePedidoNexiloPage,
  dados: DadosNexiloPage,
  itens: ItensNexiloPage,
  bonificacoes: BonificacoesNexiloPage,
  totais: TotaisNexiloPage,
  check: CheckNexiloPage,
});
