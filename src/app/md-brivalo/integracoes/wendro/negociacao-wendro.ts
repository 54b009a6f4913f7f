/*
 * Sets up the negotiation window for this integration. The standard content stays in place except
 * for the tools and the cells, where the effect of the payment term is put first; the component
 * then hands itself to the shared window as p.
 */
import { Component } from '@angular/core';
import { type MostraCelula, porcento } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import { EstoqueReguladorBotaoComponent } from '../../components/negociacao/ferramentas/estoque-regulador-botao.component';
import { FaixasBotaoComponent } from '../../components/negociacao/ferramentas/faixas-botao.component';
import { MixBotaoComponent } from '../../components/negociacao/ferramentas/mix-botao.component';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';

/** Already in the prices. */
const descontoPrazo: MostraCelula = ({ dados: { acrescimoPrazo } }) => {
  // Zero and a missing value both hide the cell.
  if (!acrescimoPrazo) return undefined;
  // The sign picks the word and is then dropped from the number: 3 reads "Desconto do prazo" and
  // -3 reads "Acréscimo do prazo", both with 3 %.
  return {
    rotulo: `${acrescimoPrazo > 0 ? 'Desconto' : 'Acréscimo'} do prazo`,
    valor: porcento(Math.abs(acrescimoPrazo)),
  };
};

@Component({
  selector: 'app-negociacao-wendro',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoWendroComponent extends NegociacaoBase {
  /**
   * The spread comes first so that the two keys below replace the standard ones. The standard
   * cells are taken up again after descontoPrazo, so none of them is lost.
   */
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    ferramentas: [FaixasBotaoComponent, EstoqueReguladorBotaoComponent, MixBotaoComponent],
    celulas: [descontoPrazo, ...CONTEUDO_PADRAO.celulas],
  };
}
