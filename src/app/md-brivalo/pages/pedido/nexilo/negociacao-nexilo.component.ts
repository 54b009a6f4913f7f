/*
 * Gives the negotiation window for `NEXILO` its options, which the window of
 * `HADREL_MULTI_EMPRESAS` also starts from.
 */
import { Component } from '@angular/core';
import { JanelaNegociacaoComponent } from '../../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../../components/negociacao/negociacao-base';
import { NEGOCIACAO_PADRAO, type VarianteNegociacao } from '../../../components/negociacao/variante-negociacao';

/**
 * Keys left out keep the value of `NEGOCIACAO_PADRAO`. Before changing one, check whether the
 * variant that spreads this object overrides it.
 */
export const NEGOCIACAO_NEXILO: VarianteNegociacao = {
  ...NEGOCIACAO_PADRAO,
  faixasRentabilidade: 'pedido',
  faixasNoCartao: 'ambas',
  rotuloOl: 'porcento',
};

@Component({
  selector: 'app-negociacao-nexilo',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export class NegociacaoNexiloComponent extends NegociacaoBase {
  override readonly v = NEGOCIACAO_NEXILO;
}
