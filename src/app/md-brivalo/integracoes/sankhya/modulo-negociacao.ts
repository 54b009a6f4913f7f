/*
 * Runs the shared negotiation window for a price request instead of an order line. It changes the
 * titles, adds a field for the competitor and fills its two own values from the request already
 * saved, if there is one. On saving, `colunasDaJanela` hands these values over as columns of the
 * request.
 */
import { Component, input, linkedSignal } from '@angular/core';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import type { DadosDaNegociacao } from '../../precos/dados-da-negociacao';
import type { Negociacao } from '../../precos/passos-da-negociacao';
import type { LinhaDoDestino } from '../../repositories/linhas-do-destino';
import { ConcorrenteComponent } from './concorrente.component';

/** Asks the distributor for a better price. */
@Component({
  selector: 'app-modulo-negociacao',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class ModuloNegociacaoComponent extends NegociacaoBase {
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    titulos: ['Pedir preço melhor', 'Alterar a negociação'],
    campos: [...CONTEUDO_PADRAO.campos, ConcorrenteComponent],
  };

  /** In the window that it was opened from. */
  readonly precoAtual = input<number>();
  private readonly salvo = (): LinhaDoDestino | null | undefined => this.dados()?.itemPedidoTemp;
  /** What the client pays elsewhere. */
  readonly valorConcorrente = linkedSignal(() => this.salvo()?.vlrCusto ?? 0);
  /**
   * The seller can overwrite the value, but it starts again from the saved request whenever
   * `dados` changes.
   */
  readonly observacaoNegItem = linkedSignal(() => this.salvo()?.observacaoNegItem ?? '');

  protected override colunasDaJanela(): LinhaDoDestino {
    // Lines that belong to a kit are passed over, so the quantity is that of the product bought on
    // its own, or null if there is none.
    const linha = this.dados()?.linhasDoPedido.find(
      (doPedido) => !doPedido.kitId && doPedido.produtoId === this.produto()?.id,
    );
    return {
      vlrCusto: this.valorConcorrente(),
      observacaoNegItem: this.observacaoNegItem(),
      quantidadeNoPedido: linha?.quantidadeComprada ?? null,
    };
  }

  /** A new request begins at what the product costs so far. */
  protected override abre(dados: DadosDaNegociacao): Negociacao | undefined {
    const [inicio, preco] = [super.abre(dados), this.precoAtual()];
    // A saved request keeps its own price. A current price that is missing or 0 also leaves the
    // opening unchanged.
    return inicio && preco && !dados.itemPedidoTemp ? this.passos().digita(inicio, 'precoVenda', preco) : inicio;
  }
}
