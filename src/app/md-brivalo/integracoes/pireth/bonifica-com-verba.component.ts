import { Component, inject } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import type NegociacaoPirethComponent from './negociacao-pireth';

/** Gives the item away instead of selling it, as far as the seller's budget pays for it. */
@Component({
  selector: 'app-bonifica-com-verba',
  template: `
    @if (p.ofereceBonus()) {
      <ion-toggle
        justify="space-between"
        [checked]="p.produtoBonificado()"
        [disabled]="p.jaBonificado() || p.touchSalvarItemPedidoTemp.ocupado()"
        (ionChange)="touchBonificar($event.target)"
        >{{ p.jaBonificado() ? 'Já está nas bonificações do pedido' : 'Bonificar com a verba' }}</ion-toggle
      >
    }
  `,
  styles: `
    :host {
      grid-column: 1 / -1;
    }

    ion-toggle {
      width: 100%;
      min-height: 44px;
    }
  `,
  imports: [IonToggle],
})
export class BonificaComVerbaComponent {
  protected readonly p = inject(NegociacaoBase) as NegociacaoPirethComponent;

  /** The switch stands as the item does: a bonus may be refused. */
  protected async touchBonificar(chave: { checked: boolean }): Promise<void> {
    if (chave.checked === this.p.produtoBonificado()) return;
    await this.p.setProdutoParaBonificacao();
    chave.checked = this.p.produtoBonificado();
  }
}
