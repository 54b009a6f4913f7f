/*
 * Lists price tables as cards and closes the window with the tapped one. The caller supplies the
 * tables and, if it has them, the parts of the order by company, which go unchanged to every card.
 * With no tables, a message takes the place of the list.
 */
import { Component, inject, input } from '@angular/core';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import type { PedidoTempMultiEmpresaModel } from '../../../model/pedido.model';
import { CartaoDaTabelaComponent } from '../cartao-da-tabela.component';
import type { PrecoOferecido } from '../dados-da-negociacao';

/** The price tables of a product, as a window; the one tapped is the answer. */
@Component({
  selector: 'app-tabela-listagem',
  template: `
    @for (tabela of tabelasPreco(); track tabela.id) {
      <button type="button" class="cartao" (click)="touchTabelaEscohida(tabela)">
        <app-cartao-da-tabela [tabela]="tabela" [partes]="pedidosTempMultiEmpresa()" />
      </button>
    } @empty {
      <div class="vazio">
        <img src="assets/imgs/semRegistro.svg" alt="" />
        <p>Não existe preço na condição selecionada!</p>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 12px;
    }

    button {
      width: 100%;
    }
  `,
  imports: [CartaoDaTabelaComponent],
})
export class TabelaListagemComponent {
  readonly janela = inject<Janela<PrecoOferecido>>(Janela);

  readonly tabelasPreco = input.required<readonly PrecoOferecido[]>();
  /**
   * Optional, so a caller without such parts can leave it out; the cards then get an empty list.
   */
  readonly pedidosTempMultiEmpresa = input<readonly PedidoTempMultiEmpresaModel[]>([]);

  protected touchTabelaEscohida(tabela?: PrecoOferecido): Promise<void> {
    // Answers with the object from the input list itself, so the caller can compare it with its
    // own tables by identity.
    return this.janela.fecha(tabela);
  }
}
