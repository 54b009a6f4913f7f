/*
 * Sets up the negotiation window for this integration. CONTEUDO_VORLAN starts from the standard
 * content and replaces its tools, cells and price table facts; the component adds no logic to
 * NegociacaoBase, but exposes that content and passes itself to the shared window as p.
 */
import { Component } from '@angular/core';
import { CELULAS_DO_ITEM, type MostraCelula } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import {
  comissao,
  condicaoQb,
  precoLiquido,
  quantidadeMinima,
  stUnitario,
  valorMinimo,
} from '../../components/negociacao/fatos-da-tabela';
import { EstoqueReguladorBotaoComponent } from '../../components/negociacao/ferramentas/estoque-regulador-botao.component';
import { FaixasBotaoComponent } from '../../components/negociacao/ferramentas/faixas-botao.component';
import { MixBotaoComponent } from '../../components/negociacao/ferramentas/mix-botao.component';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { reais } from '../../../public/util/reais';

/**
 * A missing margin and a margin of 0 both give undefined, so the cell is left out instead of
 * showing a zero amount.
 */
const mpm: MostraCelula = ({ linha }) => (linha.mpm ? { rotulo: 'MPM', valor: reais(linha.mpm) } : undefined);

/**
 * The spread has to come first: the keys below it replace the standard ones, and those not named
 * here stay as they are. The chosen table shows valorMinimo, while the list of tables has
 * precoLiquido and stUnitario instead.
 */
export const CONTEUDO_VORLAN: ConteudoDaJanela = {
  ...CONTEUDO_PADRAO,
  ferramentas: [FaixasBotaoComponent, EstoqueReguladorBotaoComponent, MixBotaoComponent],
  celulas: [...CELULAS_DO_ITEM, mpm],
  fatosDaTabela: [precoLiquido, stUnitario, comissao, condicaoQb, quantidadeMinima],
  fatosDaEscolhida: [comissao, valorMinimo, condicaoQb, quantidadeMinima],
};

@Component({
  selector: 'app-negociacao-vorlan',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoVorlanComponent extends NegociacaoBase {
  readonly conteudo = CONTEUDO_VORLAN;
}
