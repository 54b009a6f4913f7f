import { Service } from '@angular/core';
import { sql, valor } from '../../../../public/providers/banco/trecho';
import { repositorioDe } from '../../../repositories/generic.repository';

/** What clients have signed. */
@Service()
export class AssinaturaDigitalPedidoTempRepository extends repositorioDe('assinatura_digital_pedido_temp') {
  /** In place of the one that the order has. An empty picture leaves it without any. */
  async troca(pedidoTempId: number, imagem: string): Promise<void> {
    await this.sqliteProvider.executeBatch([
      sql`DELETE FROM assinatura_digital_pedido_temp WHERE pedidoTempId = ${valor(pedidoTempId)}`,
      ...(imagem ? [this.sqlInsert({ pedidoTempId, imagem })] : []),
    ]);
  }
}
