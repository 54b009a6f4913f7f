/*
 * Reads the returned orders of the current month or day for totals, daily sales, average ticket
 * and the list of what was sent. Each query joins its conditions with `onde`, and its dates come
 * from the two private helpers at the end, which rest on the injected clock. Dates are compared as
 * text, which works because yyyy-mm-dd sorts by time.
 */
import { inject, Service } from '@angular/core';
import { emLista, fixo, onde, sql, valor } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import { periodo } from '../../public/util/periodo';
import { repositorioDe } from './generic.repository';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { EnumStatusPedido } from '../model/pedido.model';
import { doVendedor } from './do-vendedor';
import { VENDIDO } from './medias-das-vendas';

/** The orders as the ERP returned them. Days are yyyy-mm-dd. */
@Service()
export class PedidoRepository extends repositorioDe('pedido') {
  /**
   * The specs replace `agora` on this clock to fix the current day.
   */
  private readonly relogio = inject(Relogio);

  /** From the first of the month up to today. Null without orders. */
  findValorTotalDeVendasNoMesAtual(vendedorId?: number): Promise<{ valorTotal: number | null }[]> {
    // An order with a time of day today still counts, though the limit is a bare day.
    const doMes = onde([
      periodo('dataPedido', this.primeiroDoMes(), this.hoje()),
      doVendedor('vendedorId', vendedorId),
    ]);
    return this.findGeneric(sql`SELECT SUM(valor) AS valorTotal FROM pedido${doMes}`);
  }

  /** What each day of this month brought. */
  findVendasPorDiaNoMesAtual(vendedorId?: number): Promise<{ data: string; valor: number }[]> {
    const doMes = onde([
      fixo(VENDIDO),
      periodo('ped.dataPedido', this.primeiroDoMes(), this.hoje()),
      doVendedor('ped.vendedorId', vendedorId),
    ]);
    // The first ten characters are the day, so 2026-03-01 and 2026-03-01 18:00:00 fall into one
    // group.
    return this.findGeneric(
      sql`SELECT substr(ped.dataPedido, 1, 10) AS data, SUM(ped.valor) AS valor
            FROM pedido ped${doMes} GROUP BY substr(ped.dataPedido, 1, 10)`,
    );
  }

  /** Orders dated ahead count too. */
  buscaValorDeTicketNoMesAtual(
    vendedorId?: number,
  ): Promise<{ valorTicketTotal: number | null; valorTicketMedio: number | null }[]> {
    // There is only a lower limit. A date with a time on the first also passes, as the longer text
    // sorts after the bare day.
    const desteMes = onde([
      fixo(VENDIDO),
      sql`ped.dataPedido >= ${valor(this.primeiroDoMes())}`,
      doVendedor('ped.vendedorId', vendedorId),
    ]);
    // Without orders both columns are null.
    return this.findGeneric(
      sql`SELECT SUM(valor) AS valorTicketTotal, SUM(valor) / NULLIF(COUNT(*), 0) AS valorTicketMedio
            FROM pedido ped${desteMes}`,
    );
  }

  /** In the form of `findAllPedidosEnviadosHoje`: `id` is that of the order on the device. */
  findAllPedidosEnviadosHojeTabelaPedido(
    clienteId: number | string,
    statusPedidosComplemento: readonly number[] = [EnumStatusPedido.ENVIADO],
  ): Promise<{ id: number; dataPedido: string; dataEnvioPedido: string; valorTotal: number }[]> {
    // A list given by the caller replaces the default instead of adding to it: [3] leaves out the
    // sent orders.
    const deHoje = onde([
      condicaoDe('clienteId', Number(clienteId)),
      periodo('dataPedido', this.hoje(), this.hoje()),
      emLista('statusPedido', statusPedidosComplemento),
    ]);
    return this.findGeneric(
      sql`SELECT pedidoTempId AS id, dataPedido, dataPedido AS dataEnvioPedido, valor AS valorTotal FROM pedido${deHoje}`,
    );
  }

  private hoje(): string {
    return dataDoBanco(this.relogio.agora());
  }

  /**
   * Keeps yyyy-mm- and adds the day: 2026-03-31 becomes 2026-03-01.
   */
  private primeiroDoMes(): string {
    return `${this.hoje().slice(0, 8)}01`;
  }
}
