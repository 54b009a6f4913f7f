import { inject, Service } from '@angular/core';
import { EnumStatusPedido } from '../../md-brivalo/model/pedido.model';
import { emLista, fixo, sql, valor } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';

/** The orders of the sales database that name a visit. */
const TABELAS = ['pedido_temp', 'pedido_super_oferta_temp', 'pedido_negociacao_temp'];

/** Where the lines of an order stand. A request for a price is none yet. */
const LINHAS = [
  'item_pedido_temp',
  'ITEM_PEDIDO_BONIFICACAO_TEMP',
  'item_troca_pedido_temp',
  'KIT_PEDIDO_TEMP',
  'item_pedido_super_oferta_temp',
];
const finalizadoOuCom = (linhas: readonly string[]) =>
  `(statusPedido <> ${EnumStatusPedido.ABERTO} OR ${linhas
    .map((tabela) => `EXISTS (SELECT 1 FROM ${tabela} linha WHERE linha.pedidoTempId = pedido_temp.id)`)
    .join(' OR ')})`;
/** An order that was opened and got no line says nothing about the visit. */
const COM_LINHAS = finalizadoOuCom([...LINHAS, 'item_pedido_temp_ol']);
/** The baskets of an order leave without it. */
const CESTAS_ABERTAS = `(SELECT item.pedidoTempId FROM item_pedido_temp_ol item
  JOIN pedido_temp_ol cesta ON cesta.id = item.pedidoTempOlId WHERE cesta.statusPedido <> ${EnumStatusPedido.ENVIADO})`;
const COM_LINHAS_POR_ENVIAR = finalizadoOuCom([...LINHAS, CESTAS_ABERTAS]);

/** What the agenda asks about orders. There are none before the first download of the sales. */
@Service()
export class PedidosDaVisitaRepository {
  private readonly banco = inject(SQLiteBrivaloProvider);

  /** Made at visits and not sent. */
  async countNaoEnviados(): Promise<number> {
    if (!(await this.banco.existeTabela('pedido_temp'))) return 0;
    const sql = `SELECT count(*) AS total FROM pedido_temp WHERE agendaId > 0 AND retornoPedidoId IS NULL AND ${COM_LINHAS_POR_ENVIAR}`;
    return (await this.banco.findGeneric<{ total: number }>(sql))[0].total;
  }

  /** Orders on this device by the visit that they name. */
  async countPorVisita(agendaIds: readonly number[]): Promise<Map<number, number>> {
    if (!(await this.banco.existeTabela('pedido_temp'))) return new Map();
    const linhas = await this.banco.findGeneric<{ agendaId: number; total: number }>(
      sql`SELECT agendaId, count(*) AS total FROM pedido_temp
           WHERE ${emLista('agendaId', agendaIds)} AND ${fixo(COM_LINHAS)} GROUP BY agendaId`,
    );
    return new Map(linhas.map(({ agendaId, total }) => [agendaId, total]));
  }

  /** Former id of a visit → the one that the server gave it. */
  async renumera(novosIds: ReadonlyMap<number, number>): Promise<void> {
    if (!novosIds.size || !(await this.banco.existeTabela('pedido_temp'))) return;
    await this.banco.executeBatch(
      [...novosIds].flatMap(([antes, id]) =>
        TABELAS.map(
          (tabela) => sql`UPDATE ${fixo(tabela)} SET agendaId = ${valor(id)} WHERE agendaId = ${valor(antes)}`,
        ),
      ),
    );
  }
}
