import { Service } from '@angular/core';
import { sql, valor } from '../../../../public/providers/banco/trecho';
import type { LinhaDe } from '../../../model/linha';
import { repositorioDe } from '../../../repositories/generic.repository';

type Assinatura = LinhaDe<'assinatura_digital_pedido_temp'>;

/** What clients have signed. */
@Service()
export class AssinaturaDigitalPedidoTempRepository extends repositorioDe('assinatura_digital_pedido_temp') {
  /** In place of the one that the order has. An empty picture leaves it without any. */
  async troca(pedidoTempId: number, imagem: string, valorAssinado: number): Promise<void> {
    await this.sqliteProvider.executeBatch([
      sql`DELETE FROM assinatura_digital_pedido_temp WHERE pedidoTempId = ${valor(pedidoTempId)}`,
      ...(imagem ? [this.sqlInsert({ pedidoTempId, imagem, valorAssinado })] : []),
    ]);
  }

  async doPedido(pedidoTempId: number): Promise<Assinatura | undefined> {
    return (await this.findAllBySeExiste({ pedidoTempId })).at(-1);
  }
}
