/*
 * Keeps a list of chosen order ids in step with the seller's taps. The orders and their number are
 * signals of PedidosNoAparelho, while the choice lives in a two-way model, so a parent that binds
 * it sees each change. One tap toggles a single id, another fills or empties the whole choice.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, model } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { PedidosNoAparelho } from '../../../envio/pedidos-no-aparelho';
import { NOMES_DOS_SUBPEDIDOS } from '../../../envio/textos-do-envio';
import { aPagar } from '../../../regras/a-pagar';
import { ContaPipe } from '../../../../public/util/conta.pipe';

/** The finished orders, of which the seller chooses those that go to the server. */
@Component({
  selector: 'app-pedidos-prontos',
  templateUrl: './pedidos-prontos.component.html',
  styleUrl: './pedidos-prontos.component.css',
  imports: [ContaPipe, CurrencyPipe, IonCheckbox, IonItem, IonLabel, IonList],
})
export class PedidosProntosComponent {
  private readonly pedidosNoAparelho = inject(PedidosNoAparelho);

  readonly listaPedidosParaEnvio = model<readonly number[]>([]);

  protected readonly pedidosProntos = this.pedidosNoAparelho.pedidosProntos;
  protected readonly devidos = this.pedidosNoAparelho.subpedidosDevidos;
  /**
   * Compares numbers, not ids, so the choice must hold no duplicates and no id from outside the
   * finished orders. With no orders and none chosen it is true, as 0 equals 0.
   */
  protected readonly allSelected = computed(
    () => this.listaPedidosParaEnvio().length === this.pedidosNoAparelho.qutPedidosProntos(),
  );
  protected readonly nomes = NOMES_DOS_SUBPEDIDOS;
  protected readonly aPagar = aPagar;

  protected touchAddPedido(id: number): void {
    // Builds a new array, since a signal notices a change by reference: from [3, 5], a tap on 3
    // gives [5] and a tap on 8 gives [3, 5, 8].
    this.listaPedidosParaEnvio.update((ids) => (ids.includes(id) ? ids.filter((i) => i !== id) : [...ids, id]));
  }

  protected touchSelectAllPedidos(): void {
    this.listaPedidosParaEnvio.set(this.allSelected() ? [] : this.pedidosProntos().map(({ id }) => id));
  }
}
