/*
 * Sets up the order wizard for the value `HADREL_MULTI_EMPRESAS` of `emTipoIntegracao`. It has no
 * logic of its own: the bases bring the behaviour, the shared components draw it, and each page
 * passes itself to its component as `p`. What sets it apart is the set of options that the host
 * exposes as `v`, laid over those of `NEXILO`. The default export is the routes, loaded on demand
 * through `integracoes.ts`.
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
import type { VariantePedido } from '../base/variante-pedido';
import { NEXILO } from '../nexilo/nexilo';

/**
 * The spread has to come first, since later keys win. What is not named here follows `NEXILO`,
 * such as `botaoBonusPorLinha` and `faixasDaEmpresa`, both true, and behind it `PEDIDO_PADRAO`. A
 * change to either of those reaches this wizard too, unless the key is set below.
 */
const HADREL_MULTI_EMPRESAS: VariantePedido = {
  ...NEXILO,
  tipoOperacaoParteUm: false,
  janelaDoBonus: 'NEXILO',
  minimoPorPolitica: true,
  rentabilidadePorParte: true,
  marcaTotaisECheck: false,
};

@Component({
  selector: 'app-detalhe-pedido-hadrel-multi-empresas',
  imports: [AssistenteDoPedidoComponent],
  template: '<assistente-do-pedido [p]="this" />',
})
export class DetalhePedidoHadrelMultiEmpresasPage extends DetalhePedidoBase {
  /**
   * This is the constant itself, not a copy, so a write to it would show in every later instance
   * of the page.
   */
  readonly v = HADREL_MULTI_EMPRESAS;
}

@Component({
  selector: 'app-dados-hadrel-multi-empresas',
  imports: [DadosPedidoComponent],
  template: '<dados-pedido [p]="this" />',
})
export class DadosHadrelMultiEmpresasPage extends DadosPedidoBase {}

@Component({
  selector: 'app-itens-hadrel-multi-empresas',
  imports: [ItensPedidoComponent],
  template: '<itens-pedido [p]="this" />',
})
export class ItensHadrelMultiEmpresasPage extends ItensPedidoBase {}

@Component({
  selector: 'app-bonificacoes-hadrel-multi-empresas',
  imports: [BonificacoesComponent],
  template: '<bonificacoes-pedido [p]="this" />',
})
export class BonificacoesHadrelMultiEmpresasPage extends BonificacoesBase {}

@Component({
  selector: 'app-totais-hadrel-multi-empresas',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisHadrelMultiEmpresasPage extends TotaisPedidoBase {}

@Component({
  selector: 'app-check-hadrel-multi-empresas',
  imports: [CheckPedidoComponent],
  template: '<check-pedido [p]="this" />',
})
export class CheckHadrelMultiEmpresasPage extends CheckPedidoBase {}

/**
 * The keys say which part each page plays. A new page class has no effect until it stands here.
 */
export default rotasDoPedido({
  host: DetalhePedidoHadrelMultiEmpresasPage,
  dados: DadosHadrelMultiEmpresasPage,
  itens: ItensHadrelMultiEmpresasPage,
  bonificacoes: BonificacoesHadrelMultiEmpresasPage,
  totais: TotaisHadrelMultiEmpresasPage,
  check: CheckHadrelMultiEmpresasPage,
});
