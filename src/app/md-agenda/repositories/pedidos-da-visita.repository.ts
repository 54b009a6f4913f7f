import { inject, Service } from '@angular/core';
import { VENDEU, VENDEU_E_ESPERA } from '../../md-brivalo/repositories/por-enviar';
import { emLista, fixo, sql, valor } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';

/** The orders of the sales database that name a visit. */
const TABELAS = ['pedido_temp', 'pedido_super_oferta_temp', 'pedido_negociacao_temp'];

/** What the agenda asks about orders. There are none before the first download of the sales. */
@Service()
export class PedidosDaVisitaRepository {
  private readonly banco = inject(SQLiteBrivaloProvider);

  /** Made at visits and not sent. */
  async countNaoEnviados(): Promise<number> {
    if (!(await this.banco.existeTabela('pedido_temp'))) return 0;
    const consulta = `SELECT count(*) AS total FROM pedido_temp WHERE agendaId > 0 AND retornoPedidoId IS NULL AND ${VENDEU_E_ESPERA}`;
    return (await this.banco.findGeneric<{ total: number }>(consulta))[0].total;
  }

  /** Orders on this device by the visit that they name. */
  async countPorVisita(agendaIds: readonly number[]): Promise<Map<number, number>> {
    if (!(await this.banco.existeTabela('pedido_temp'))) return new Map();
    const linhas = await this.banco.findGeneric<{ agendaId: number; total: number }>(
      sql`SELECT agendaId, count(*) AS total FROM pedido_temp
           WHERE ${emLista('agendaId', agendaIds)} AND ${fixo(VENDEU)} GROUP BY agendaId`,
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
