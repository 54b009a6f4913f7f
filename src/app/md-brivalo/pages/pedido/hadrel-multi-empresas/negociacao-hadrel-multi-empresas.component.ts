/*
 * Gives the negotiation window of this integration its options; `NegociacaoBase` has the behaviour
 * and `JanelaNegociacaoComponent` the view.
 */
import { Component } from '@angular/core';
import { JanelaNegociacaoComponent } from '../../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../../components/negociacao/negociacao-base';
import type { VarianteNegociacao } from '../../../components/negociacao/variante-negociacao';
import { NEGOCIACAO_NEXILO } from '../nexilo/negociacao-nexilo.component';

@Component({
  selector: 'app-negociacao-hadrel-multi-empresas',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export class NegociacaoHadrelMultiEmpresasComponent extends NegociacaoBase {
  /**
   * Only `faixasRentabilidade` differs, 'linha' in place of 'pedido'. The rest follows
   * `NEGOCIACAO_NEXILO`, so a change there arrives here as well.
   */
  override readonly v: VarianteNegociacao = { ...NEGOCIACAO_NEXILO, faixasRentabilidade: 'linha' };
}
