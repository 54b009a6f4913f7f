/*
 * Shows a button with the weighted discount of the price line, if the line has one, and switches
 * the item to it and back. The discount itself lives in the negotiation of the window, which this
 * component reads and changes; it holds only a snapshot for the way back.
 */
import { Component, computed, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkDoneCircle, ellipse } from 'ionicons/icons';
import { porcento } from '../../components/negociacao/celulas';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import type { Negociacao } from '../../precos/passos-da-negociacao';

// The template finds the icons by these names, so they must be registered first.
addIcons({ checkmarkDoneCircle, ellipse });

/** Changes between the weighted discount of the order's term and that of the price table. */
@Component({
  selector: 'app-desconto-ponderado',
  template: `
    @if (ponderado() !== undefined) {
      <button type="button" [attr.aria-pressed]="ligado()" [disabled]="p.travado()" (click)="touchExibePonderado()">
        <ion-icon [name]="ligado() ? 'checkmark-done-circle' : 'ellipse'" aria-hidden="true" />
        Pond. {{ porcento(ponderado()!) }}
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    button {
      display: inline-flex;
      grid-column: 1 / -1;
      align-items: center;
      justify-self: start;
      gap: 6px;
      min-height: 44px;
      padding: 0 14px;
      border-radius: 99px;
      background: #dde6f2;
      color: var(--azulprofundo);
      font-size: 0.875rem;
      font-weight: 600;
    }

    ion-icon {
      font-size: 20px;
    }
  `,
  imports: [IonIcon],
})
export class DescontoPonderadoComponent {
  protected readonly p = inject(NegociacaoBase);

  /** Undefined: the term has none. */
  protected readonly ponderado = computed(() => this.p.negociacao()?.linha.descontoPonderado);
  /**
   * Derived from the discount of the item, not stored: typing the same percentage by hand also
   * shows the button as pressed.
   */
  protected readonly ligado = computed(() => (this.p.negociacao()?.item.descontoInserido ?? 0) === this.ponderado());
  protected readonly porcento = porcento;

  /** The item as it was when the weighted discount took the place of another one. */
  private antes?: Negociacao;

  protected touchExibePonderado(): void {
    const negociacao = this.p.negociacao()!;
    const { linha, promocoes, item } = negociacao;
    if (!this.ligado()) {
      // Taken before the discount is replaced, as it is the only record of what was typed.
      this.antes = negociacao;
      return this.p.touchDigitar('descontoInserido', linha.descontoPonderado!);
    }
    // Without a snapshot, or with one of another price line or other promotions, the old values no
    // longer fit. The discount of the price table takes their place.
    if (this.antes?.linha !== linha || this.antes.promocoes !== promocoes) {
      return this.p.touchDigitar('descontoInserido', linha.percentualDesconto);
    }
    // Only the typed values come from the snapshot; recalcula works out the item from them again.
    const { digitados } = this.antes.item;
    this.p.negociacao.set(this.p.passos().recalcula(negociacao, { ...item, digitados }));
  }
}
