/*
 * Sets up the negotiation window for sales and the content that the bonus window shares with it.
 * The window also holds the item number in the client's order: it starts from the draft line, is
 * changed by the number field among the fields, and is handed on with the line's columns when the
 * line is saved.
 */
import { Component, linkedSignal } from '@angular/core';
import { CELULAS_DO_ITEM } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import {
  comissao,
  condicaoQb,
  gordura,
  precoLiquido,
  quantidadeMinima,
  stUnitario,
} from '../../components/negociacao/fatos-da-tabela';
import { EstoqueReguladorBotaoComponent } from '../../components/negociacao/ferramentas/estoque-regulador-botao.component';
import { FaixasBotaoComponent } from '../../components/negociacao/ferramentas/faixas-botao.component';
import { MixBotaoComponent } from '../../components/negociacao/ferramentas/mix-botao.component';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import type { LinhaDoDestino } from '../../repositories/linhas-do-destino';
import { NumeroDoItemComponent } from './numero-do-item.component';
import { UltimaContagemComponent } from './ultima-contagem.component';

/** What the window shows of a sale and of a bonus alike. */
export const CONTEUDO: ConteudoDaJanela = {
  ...CONTEUDO_PADRAO,
  campos: [...CONTEUDO_PADRAO.campos, NumeroDoItemComponent],
  celulas: CELULAS_DO_ITEM,
  fatosDaTabela: [precoLiquido, stUnitario, ...CONTEUDO_PADRAO.fatosDaTabela],
};

@Component({
  selector: 'app-negociacao-quembo-protheus',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export class NegociacaoQuemboProtheusComponent extends NegociacaoBase {
  /**
   * The flags come from the base class, whose fields are set before this one. One purchase is
   * added to the flag, so 0 still shows one and 2 shows three.
   */
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO,
    ferramentas: [FaixasBotaoComponent, EstoqueReguladorBotaoComponent, MixBotaoComponent],
    blocos: [...CONTEUDO.blocos, UltimaContagemComponent],
    fatosDaEscolhida: [comissao, gordura, condicaoQb, quantidadeMinima],
    compras: this.flags.quantidadeUltimaCompraProduto + 1,
  };

  /** Of the line in the client's own order; null: none. */
  readonly nItem = linkedSignal<number | null>(() => this.dados()?.itemPedidoTemp?.nItem || null);

  /**
   * No number is stored as 0, and the signal above turns 0 back into null, so a line saved without
   * a number opens without one again.
   */
  protected override colunasDaJanela(): LinhaDoDestino {
    return { nItem: this.nItem() ?? 0 };
  }
}

/**
 * The integration loads this module lazily for its window, while the bonus window extends the
 * class by its name.
 */
export default NegociacaoQuemboProtheusComponent;
