/*
 * Composes the negotiation window by replacing parts of the standard content with its own lists.
 * Each fact or cell is a small function that returns a label and a value, or undefined to show
 * nothing. The component only holds the resulting lists and passes itself to the shared window.
 */
import { Component } from '@angular/core';
import { reais } from '../../../public/util/reais';
import { CELULAS_DO_ITEM, type MostraCelula } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import {
  comissao,
  condicaoQb,
  type MostraFatoDaTabela,
  quantidadeMinima,
  valorMinimo,
} from '../../components/negociacao/fatos-da-tabela';
import { FATOS_DO_PRODUTO, type MostraFato } from '../../components/negociacao/fatos-do-produto';
import { EstoqueReguladorBotaoComponent } from '../../components/negociacao/ferramentas/estoque-regulador-botao.component';
import { FaixasBotaoComponent } from '../../components/negociacao/ferramentas/faixas-botao.component';
import { MixBotaoComponent } from '../../components/negociacao/ferramentas/mix-botao.component';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';

const TIPOS_DE_VENDA: Record<number, string | undefined> = { 1: 'ATACADO', 2: 'VAREJO' };

/**
 * Any code other than 1 or 2 reads as NÃO DECLARADO.
 */
const tipoDeVenda: MostraFatoDaTabela = ({ atacadoVarejo }) => ({
  rotulo: 'Tipo Venda',
  valor: TIPOS_DE_VENDA[atacadoVarejo] ?? 'NÃO DECLARADO',
});

/**
 * IPI is kept per unit while totalMaisSt is for the whole line: 100.00 with 2.00 of IPI on 5 units
 * shows 110.00. Without IPI the cell is left out.
 */
const totalComIpi: MostraCelula = ({ item: { ipiUnitario, totalMaisSt, unidades } }) =>
  ipiUnitario ? { rotulo: 'Total + ST + IPI', valor: reais(totalMaisSt + ipiUnitario * unidades) } : undefined;

/**
 * Compared with the labels letter by letter, so a fact whose label is changed elsewhere disappears
 * from the panel.
 */
const NO_PAINEL = ['Estoque', 'Controlado', 'Preço Fábrica', 'Data Validade', 'Princípio Ativo', 'Fabricante'];

/**
 * Wraps a fact so that it keeps its value but shows only when its label is listed. The order on
 * screen stays that of FATOS_DO_PRODUTO.
 */
const soNoPainel =
  (mostra: MostraFato): MostraFato =>
  (produto) => {
    const fato = mostra(produto);
    return fato && NO_PAINEL.includes(fato.rotulo) ? fato : undefined;
  };

@Component({
  selector: 'app-negociacao-ruvena',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoRuvenaComponent extends NegociacaoBase {
  /**
   * The standard content has to be spread first, because the keys after it replace its own.
   */
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    ferramentas: [FaixasBotaoComponent, EstoqueReguladorBotaoComponent, MixBotaoComponent],
    campos: [],
    celulas: [...CELULAS_DO_ITEM, totalComIpi],
    fatosDaTabela: [comissao, tipoDeVenda, quantidadeMinima, condicaoQb],
    fatosDaEscolhida: [valorMinimo, condicaoQb, comissao, tipoDeVenda, quantidadeMinima],
    fatosDoProduto: FATOS_DO_PRODUTO.map(soNoPainel),
  };
}
