/*
 * Joins the state and logic of a tab, inherited from its base class, to the component that draws
 * it. Each page has an empty body and a template of one element, to which it passes itself as p.
 * The view therefore reads the signals and calls the methods of that very page instance, and a
 * page with other logic can reuse the view by extending the same base.
 */
import { Component } from '@angular/core';
import { BonificacoesBase } from './bonificacoes.base';
import { BonificacoesComponent } from './bonificacoes.component';
import { CheckPedidoBase } from './check-pedido.base';
import { CheckPedidoComponent } from './check-pedido.component';
import { DadosPedidoBase } from './dados-pedido.base';
import { DadosPedidoComponent } from './dados-pedido.component';
import { ItensPedidoBase } from './itens-pedido.base';
import { ItensPedidoComponent } from './itens-pedido.component';
import { TotaisPedidoBase } from './totais-pedido.base';
import { TotaisPedidoComponent } from './totais-pedido.component';

/* The tabs of every ERP that has none of its own. */

@Component({ selector: 'app-dados', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosPage extends DadosPedidoBase {}

/**
 * The view also provides this instance as ItensPedidoBase to the components inside it.
 */
@Component({ selector: 'app-itens', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensPage extends ItensPedidoBase {}

@Component({
  selector: 'app-bonificacoes',
  imports: [BonificacoesComponent],
  template: '<bonificacoes-pedido [p]="this" />',
})
export class BonificacoesPage extends BonificacoesBase {}

@Component({ selector: 'app-totais', imports: [TotaisPedidoComponent], template: '<totais-pedido [p]="this" />' })
export class TotaisPage extends TotaisPedidoBase {}

@Component({ selector: 'app-check', imports: [CheckPedidoComponent], template: '<check-pedido [p]="this" />' })
export class CheckPage extends CheckPedidoBase {}
