/*
 * Removes sent orders from the device after asking the seller. It first sets apart those that have
 * no `retornoPedidoId` or still have something to send, so that the question already counts what
 * will really go.
 */
import { inject, Service } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { EnumStatusPedido } from '../../model/pedido.model';
import { PedidoInteiro } from '../../repositories/pedido-inteiro';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { SubpedidosRepository } from '../../repositories/subpedidos.repository';

/** Takes the orders that the server has off the device. */
@Service()
export class LimpaEnviados {
  private readonly messageService = inject(MessageService);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);

  /** Asks first. An order of which something still has to go stays. */
  async limpa(): Promise<void> {
    const enviados = await this.pedidoTempRepository.findAllBy({ statusPedido: EnumStatusPedido.ENVIADO });
    // Collected as a set of order ids, since several pending entries may belong to one order.
    const devem = new Set((await this.subpedidosRepository.faltaEnviar()).map(({ pedidoTempId }) => pedidoTempId));
    // `flatMap` drops the empty arrays: of orders 1, 2 and 3, with 2 still owing and 3 without a
    // `retornoPedidoId`, `[1]` is left.
    const ids = enviados.flatMap(({ id, retornoPedidoId }) => (retornoPedidoId && !devem.has(id) ? id : []));
    if (!ids.length) {
      // Sent orders may exist and yet be held back, which calls for another answer than having
      // none.
      const porque = enviados.some(({ id }) => devem.has(id))
        ? 'O que já foi enviado ainda tem algo por enviar.'
        : 'Não há pedidos enviados para limpar!';
      return this.messageService.alertaComOk('atencao', porque);
    }
    const texto =
      ids.length === 1
        ? html`Deseja limpar o <text>pedido enviado</text>?<br /><br />Ele somente deixará de aparecer no dispositivo!`
        : html`Deseja limpar os <text>${ids.length} pedidos enviados</text>?<br /><br />Eles somente deixarão de
            aparecer no dispositivo!`;
    if (await this.messageService.alertaComRetorno('deleteItem', texto, 'Limpar'))
      await this.pedidoInteiro.excluir(...ids);
  }
}
