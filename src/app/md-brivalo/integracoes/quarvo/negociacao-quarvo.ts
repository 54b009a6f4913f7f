/*
 * Defines what the negotiation window shows, on top of the default content: the switch for the
 * weighted discount comes before the other fields, and the promotions of the product after the
 * other blocks. The behaviour comes from NegociacaoBase, and the window component draws it from
 * the instance passed as p.
 */
import { Component } from '@angular/core';
import { reais } from '../../../public/util/reais';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import { comissao, condicaoQb, quantidadeMinima, valorMinimo } from '../../components/negociacao/fatos-da-tabela';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { DescontoPonderadoComponent } from './desconto-ponderado.component';
import { PromocoesDoProdutoComponent } from './promocoes-do-produto.component';

@Component({
  selector: 'app-negociacao-quarvo',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoQuarvoComponent extends NegociacaoBase {
  /**
   * Lists named after the first spread replace the default ones, so those that should keep them
   * spread them again. fatosDaEscolhida does not and shows just its own five.
   */
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    campos: [DescontoPonderadoComponent, ...CONTEUDO_PADRAO.campos],
    blocos: [...CONTEUDO_PADRAO.blocos, PromocoesDoProdutoComponent],
    fatosDaEscolhida: [
      ({ precoLiquido }) => ({ rotulo: 'Preço Base', valor: reais(precoLiquido) }),
      valorMinimo,
      condicaoQb,
      comissao,
      quantidadeMinima,
    ],
    fatosDoProduto: [
      ...CONTEUDO_PADRAO.fatosDoProduto,
      ({ dados }) => ({
        rotulo: 'Informação Adicional',
        valor: dados.produto.informacaoAdicional || 'NÃO DECLARADO',
      }),
    ],
  };
}
