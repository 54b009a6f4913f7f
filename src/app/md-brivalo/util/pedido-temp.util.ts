import { Service, signal } from '@angular/core';
import type { PedidoTempModel } from '../model/pedido.model';

/** Holds the order being edited for those who only need to know which one it is. */
@Service()
export class PedidoTempUtil {
  readonly pedidoTemp = signal<PedidoTempModel | undefined>(undefined);
}
