/*
 * Shows the search options as chips and passes a tap on to `ProdutoUtil`, which holds their state.
 * Nothing is kept here: the chips are drawn from its signal, and a change comes back as a whole
 * new row of chips.
 */
import { Component, inject } from '@angular/core';
import { type Ficha, FichasComponent } from '../../../public/lista/fichas.component';
import { ProdutoUtil } from '../../util/produto.util';

/** Where the product search looks, to choose under its field and in its filter. */
@Component({
  selector: 'app-opcoes-da-busca',
  imports: [FichasComponent],
  template: '<app-fichas [fichas]="produtoUtil.opcoesDeFiltro()" (fichasChange)="touchOpcoes($event)" />',
})
export class OpcoesDaBuscaComponent {
  protected readonly produtoUtil = inject(ProdutoUtil);

  protected touchOpcoes(fichas: readonly Ficha[]): void {
    const antes = this.produtoUtil.opcoesDeFiltro();
    // The event does not say which chip was tapped, so it is found by comparing places. Both rows
    // must have the same order and length, and the state in `ProdutoUtil` must still be the former
    // one.
    const tocada = fichas.find(({ isChecked }, i) => isChecked !== antes[i].isChecked);
    if (tocada) this.produtoUtil.checkIfFiltroSelecionado(tocada.val);
  }
}
