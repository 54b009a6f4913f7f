/*
 * Chooses what the negotiation window shows for SAP: the default content with its own three tools,
 * or a free zone variant derived from it. The variant changes labels only; the cells still compute
 * their values as before.
 */
import { Component } from '@angular/core';
import type { MostraCelula } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import { EstoqueReguladorBotaoComponent } from '../../components/negociacao/ferramentas/estoque-regulador-botao.component';
import { FaixasBotaoComponent } from '../../components/negociacao/ferramentas/faixas-botao.component';
import { MixBotaoComponent } from '../../components/negociacao/ferramentas/mix-botao.component';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';

const CONTEUDO: ConteudoDaJanela = {
  ...CONTEUDO_PADRAO,
  ferramentas: [FaixasBotaoComponent, EstoqueReguladorBotaoComponent, MixBotaoComponent],
};

/**
 * Wraps a cell function instead of changing it. An empty result passes through, and the copy
 * leaves the original cell with its label, from which the first " + ST" is cut.
 */
const semSt =
  (mostra: MostraCelula): MostraCelula =>
  (negociacao) => {
    const celula = mostra(negociacao);
    return celula && { ...celula, rotulo: celula.rotulo.replace(' + ST', '') };
  };

/** The order takes the ST as accessory expenses. */
const NA_ZONA_FRANCA: ConteudoDaJanela = {
  ...CONTEUDO,
  celulas: CONTEUDO.celulas.map(semSt),
  rotuloDoTotal: () => 'Total + Desp. Acess.',
};

@Component({
  selector: 'app-negociacao-sap',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoSapComponent extends NegociacaoBase {
  /**
   * Chosen once, when the window is created; a later change of the flag does not reach an open
   * window.
   */
  readonly conteudo = this.flags.utilizaRegraZonaFranca ? NA_ZONA_FRANCA : CONTEUDO;
}
