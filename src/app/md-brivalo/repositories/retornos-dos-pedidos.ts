import { inject, Service } from '@angular/core';
import { Repositorio } from '../../public/providers/banco/repositorio';
import { emLista } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe } from '../model/linha';

type Pedido = LinhaDe<'retorno_status_pedido'>;
type Item = LinhaDe<'retorno_status_item_pedido'>;

/** The states in the ERP, as a download has them. */
export interface RetornoDosPedidos {
  pedidos: Omit<Pedido, 'id'>[];
  itens: Omit<Item, 'id'>[];
}

/** What the server says about orders that it has had from this device. They are known by its ids. */
@Service()
export class RetornosDosPedidos {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly retornos = new Repositorio<Pedido>(this.banco, 'retorno_status_pedido');
  private readonly retornosDosItens = new Repositorio<Item>(this.banco, 'retorno_status_item_pedido');

  async troca(pedidosIds: readonly number[], { pedidos, itens }: RetornoDosPedidos): Promise<void> {
    const antigos = emLista('pedidoTempId', pedidosIds);
    const itensAntigos = emLista('pedidoId', pedidosIds);
    await this.banco.executeBatch([
      { ...antigos, sql: `DELETE FROM retorno_status_pedido WHERE ${antigos.sql}` },
      { ...itensAntigos, sql: `DELETE FROM retorno_status_item_pedido WHERE ${itensAntigos.sql}` },
      ...pedidos.map((retorno) => this.retornos.sqlInsert(retorno)),
      ...itens.map((retorno) => this.retornosDosItens.sqlInsert(retorno)),
    ]);
  }

  /** A visit made on the device gets another id from the server; its order follows. */
  async mudaVisitas(visitas: readonly { pedidoId: number; agendaId: number }[]): Promise<void> {
    await this.banco.executeBatch(
      visitas.map(({ pedidoId, agendaId }) => ({
        sql: 'UPDATE pedido_temp SET agendaId = ? WHERE retornoPedidoId = ?',
        valores: [agendaId, pedidoId],
      })),
    );
  }
}
