/*
 * Draws the suggestions tab from the `CheckPedidoBase` passed in as `p`, which holds the segment,
 * the filters and the list. The provider hands that same object to the components inside, so they
 * work on the state shown here instead of getting a tab of their own.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { filterOutline } from 'ionicons/icons';
import { FichaComponent } from '../../../../public/lista/ficha.component';
import { FichasComponent } from '../../../../public/lista/fichas.component';
import { IconeComponent } from '../../../../public/lista/icone.component';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { TocavelDirective } from '../../../../public/lista/tocavel.directive';
import {
  alturaDoProduto,
  ProdutoListagemComponent,
} from '../../../components/produto-listagem/produto-listagem.component';
import { AbaDoPedidoComponent } from './aba-do-pedido.component';
import { CheckPedidoBase } from './check-pedido.base';
import { ContaPipe } from '../../../../public/util/conta.pipe';

addIcons({ filterOutline });

/** The view of every suggestions tab. */
@Component({
  selector: 'check-pedido',
  templateUrl: './check-pedido.component.html',
  styleUrl: './check-pedido.component.css',
  imports: [
    AbaDoPedidoComponent,
    ContaPipe,
    FichaComponent,
    FichasComponent,
    IconeComponent,
    IonButton,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    ListaComponent,
    NgComponentOutlet,
    ProdutoListagemComponent,
    TocavelDirective,
  ],
  providers: [{ provide: CheckPedidoBase, useFactory: () => inject(CheckPedidoComponent).p() }],
})
export class CheckPedidoComponent {
  /**
   * The provider's factory reads this input, and a required input throws when read before it is
   * set. Angular keeps what the factory returned, so a `p` exchanged later would not reach
   * components that inject the tab.
   */
  readonly p = input.required<CheckPedidoBase>();

  /**
   * Templates reach only members of the class, not its imports.
   */
  protected readonly alturaDoProduto = alturaDoProduto;
  /**
   * Has a text for each value of `segmento`, so a new segment needs one here too. The first names
   * 90 or 180 days, as `dias` says.
   */
  protected readonly legenda = computed(
    () =>
      ({
        'reposicao-garantida': `Produtos comprados pelo cliente nos últimos ${this.p().dias()} dias!`,
        'venda-garantida': 'Produtos mais vendidos não comprados pelo cliente!',
        'ganhe-mais': 'Produtos em destaque na Distribuidora!',
        proprio: '',
      })[this.p().segmento()],
  );
  /**
   * Derived from the tab's signal, so a change must go through `filtroComecaCom`, not through this
   * list.
   */
  protected readonly comecaCom = computed(() => [{ val: 'Começa com', isChecked: this.p().filtroComecaCom() }]);
}
