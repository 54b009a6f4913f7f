/*
 * Puts together the standard content of a negotiation window: tools, extra inputs, figures and
 * facts, each as a list of components or functions. The window takes them from this one object, so
 * a variant can spread it and replace single entries. The chosen table gets more facts than the
 * ones on offer, and the number of earlier purchases has no limit.
 */
import { CampoDescontoFabricaComponent } from './campos/campo-desconto-fabrica.component';
import { CampoDescontoVerbaComponent } from './campos/campo-desconto-verba.component';
import { CELULAS_DA_COMISSAO, CELULAS_DO_ITEM } from './celulas';
import type { ConteudoDaJanela } from './conteudo-da-janela';
import { comissao, condicaoQb, gordura, quantidadeMinima, valorMinimo } from './fatos-da-tabela';
import { FATOS_DO_PRODUTO } from './fatos-do-produto';
import { CalculadoraBotaoComponent } from './ferramentas/calculadora-botao.component';
import { EstoqueReguladorBotaoComponent } from './ferramentas/estoque-regulador-botao.component';
import { FaixasBotaoComponent } from './ferramentas/faixas-botao.component';
import { MixBotaoComponent } from './ferramentas/mix-botao.component';
import { PoliticaOlComponent } from './ol/politica-ol.component';

/** The window of every ERP that has none of its own, and what the others build on. */
export const CONTEUDO_PADRAO: ConteudoDaJanela = {
  ferramentas: [FaixasBotaoComponent, EstoqueReguladorBotaoComponent, MixBotaoComponent, CalculadoraBotaoComponent],
  campos: [CampoDescontoVerbaComponent, CampoDescontoFabricaComponent],
  celulas: [...CELULAS_DO_ITEM, ...CELULAS_DA_COMISSAO],
  // The label follows the item, so it changes once the item carries ST.
  rotuloDoTotal: ({ item }) => (item.stUnitario ? 'Total + ST' : 'Valor Total'),
  blocos: [PoliticaOlComponent],
  fatosDaTabela: [comissao, condicaoQb, quantidadeMinima],
  fatosDaEscolhida: [comissao, gordura, valorMinimo, condicaoQb, quantidadeMinima],
  fatosDoProduto: FATOS_DO_PRODUTO,
  compras: Infinity,
};
