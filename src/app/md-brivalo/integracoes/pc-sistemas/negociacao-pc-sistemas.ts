/*
 * Sets what the negotiation window shows about price tables, on top of the standard content. Each
 * fact is a function from a table to a label and value, and undefined leaves that fact out.
 */
import { Component } from '@angular/core';
import { reais } from '../../../public/util/reais';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import {
  comissao,
  condicaoQb,
  gordura,
  type MostraFatoDaTabela,
  quantidadeMinima,
} from '../../components/negociacao/fatos-da-tabela';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';

const precoDaTabela: MostraFatoDaTabela = ({ precoTabela }) =>
  precoTabela ? { rotulo: 'Preço Base', valor: reais(precoTabela) } : undefined;

/** Quantities that the table sells; a maximum of 0 is none. */
const minimaMaxima: MostraFatoDaTabela = (tabela) => {
  // Missing and negative quantities count as 0. A minimum of 5 without a maximum reads 5 / sem
  // limite, a maximum of 10 alone reads 0 / 10, and with both at 0 the fact is left out.
  const [minima, maxima] = [tabela.quantidadeMinima, tabela.quantidadeMaxima].map((n) => Math.max(n ?? 0, 0));
  return minima || maxima ? { rotulo: 'Mínima / Máxima', valor: `${minima} / ${maxima || 'sem limite'}` } : undefined;
};

@Component({
  selector: 'app-negociacao-pc-sistemas',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export class NegociacaoPcSistemasComponent extends NegociacaoBase {
  /**
   * The chosen table shows more than the others in the list: its base price and gordura come on
   * top.
   */
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    fatosDaTabela: [comissao, minimaMaxima, quantidadeMinima, condicaoQb],
    fatosDaEscolhida: [precoDaTabela, gordura, condicaoQb, comissao, minimaMaxima, quantidadeMinima],
  };
}

export default NegociacaoPcSistemasComponent;
