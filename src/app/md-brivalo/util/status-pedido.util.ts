/*
 * Turns the number of an order's status into a Portuguese label; a number outside the two listed
 * reads 'ENVIADO'.
 */
import { Service } from '@angular/core';
import { EnumStatusPedido } from '../model/pedido.model';

const TEXTOS: Readonly<Record<number, string>> = {
  [EnumStatusPedido.FINALIZADO]: 'NÃO ENVIADO',
  [EnumStatusPedido.ABERTO]: 'EM ABERTO',
};

@Service()
export class StatusPedidoUtil {
  atualizarStatusSemCor(statusPedido: number): string {
    return TEXTOS[statusPedido] ?? 'ENVIADO';
  }
}
