import { computed, Service, signal } from '@angular/core';
import type { TrabalhoAberto } from '../../public/conta/trabalho-aberto';
import type { PedidoTempModel } from '../model/pedido.model';

/** Holds the order being edited for those who only need to know which one it is. */
@Service()
export class PedidoTempUtil implements TrabalhoAberto {
  readonly pedidoTemp = signal<PedidoTempModel | undefined>(undefined);
  readonly aberto = computed(() => this.pedidoTemp() !== undefined);

  larga(): void {
    this.pedidoTemp.set(undefined);
  }
}
