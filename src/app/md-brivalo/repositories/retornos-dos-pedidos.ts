import { inject, Service } from '@angular/core';
import { Repositorio } from '../../public/providers/banco/repositorio';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { emLista, fixo, onde, sql, valor } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe } from '../model/linha';
import { TABELAS_DO_PEDIDO, type TipoSubpedido } from './tabelas-do-pedido';

type Pedido = LinhaDe<'retorno_status_pedido'>;
type Item = LinhaDe<'retorno_status_item_pedido'>;

/** The states in the ERP, as a download has them. */
export interface RetornoDosPedidos {
  pedidos: Omit<Pedido, 'id'>[];
  itens: Omit<Item, 'id'>[];
}

/** What one order of the device is on the server: itself, its stock locations, and its sub-orders. */
export interface PedidoNoServidor {
  /** On the device. */
  pedidoTempId: number;
  retornoPedidoId: number;
  tipoEnvio: 'PEDIDO' | TipoSubpedido;
  nomeLocal: string | null;
}

/** How one of them stands in the ERP, which may have made several orders of it. */
export type ParteRetornada = PedidoNoServidor & Omit<Pedido, 'id' | 'pedidoTempId'>;

/** In the ERP's words; empty until it has answered. Where it treats parts of the order differently, each state once. */
export function situacaoNoErp({ retornos }: { retornos: readonly ParteRetornada[] }): string {
  return [...new Set(retornos.flatMap(({ descricaoStatus }) => descricaoStatus || []))].join(' · ');
}

// An order without lines only carries its sub-orders.
const NO_SERVIDOR = fixo(
  [
    `SELECT id AS pedidoTempId, retornoPedidoId, 'PEDIDO' AS tipoEnvio, NULL AS nomeLocal, 0 AS ordem FROM pedido_temp
      WHERE COALESCE(quantidadeItens, 1) <> 0 AND id NOT IN (SELECT pedidoTempId FROM pedido_n_empresa_temp WHERE retornoPedidoId > 0)`,
    `SELECT pedidoTempId, retornoPedidoId, 'PEDIDO', nomeLocal, id FROM pedido_n_empresa_temp`,
    ...TABELAS_DO_PEDIDO.flatMap(({ tabela, subpedido }, i) =>
      subpedido
        ? `SELECT DISTINCT pedidoTempId, retornoPedidoId, '${subpedido.tipoEnvio}', NULL, ${1e9 + i} FROM ${tabela}`
        : [],
    ),
  ].join(' UNION ALL '),
);

/** What the server says about orders that it has had from this device. They are known by its ids. */
@Service()
export class RetornosDosPedidos {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly retornos = new Repositorio<Pedido>(this.banco, 'retorno_status_pedido');
  private readonly retornosDosItens = new Repositorio<Item>(this.banco, 'retorno_status_item_pedido');

  /** Of one order or of all. */
  noServidor(pedidoTempId?: number): Promise<PedidoNoServidor[]> {
    const numerados = onde([
      sql`retornoPedidoId > 0`,
      pedidoTempId !== undefined && condicaoDe('pedidoTempId', pedidoTempId),
    ]);
    return this.banco.findGeneric(
      sql`SELECT pedidoTempId, retornoPedidoId, tipoEnvio, nomeLocal FROM (${NO_SERVIDOR})${numerados}
           ORDER BY pedidoTempId, ordem`,
    );
  }

  /** The server's own, of all orders of these sellers. */
  async numeros(vendedoresIds: readonly number[]): Promise<number[]> {
    const linhas = await this.banco.findGeneric<{ retornoPedidoId: number }>(
      sql`SELECT DISTINCT retornoPedidoId FROM (${NO_SERVIDOR})
           WHERE retornoPedidoId > 0
             AND pedidoTempId IN (SELECT id FROM pedido_temp WHERE ${emLista('vendedorId', vendedoresIds)})
           ORDER BY retornoPedidoId`,
    );
    return linhas.map(({ retornoPedidoId }) => retornoPedidoId);
  }

  /** Rows with one number of the ERP are a history, of which the last one counts; another number is another order. */
  partesRetornadas(): Promise<ParteRetornada[]> {
    return this.banco.findGeneric(
      sql`SELECT parte.pedidoTempId, parte.retornoPedidoId, parte.tipoEnvio, parte.nomeLocal, ret.status,
              ret.descricaoStatus, ret.corStatus, ret.quantidadeCortada, ret.pedidoIdRetorno
         FROM (${NO_SERVIDOR}) parte JOIN retorno_status_pedido ret ON ret.pedidoTempId = parte.retornoPedidoId
        WHERE NOT EXISTS (SELECT 1 FROM retorno_status_pedido depois
                           WHERE depois.pedidoTempId = ret.pedidoTempId AND depois.id > ret.id
                             AND (COALESCE(ret.pedidoIdRetorno, '') = ''
                                  OR COALESCE(depois.pedidoIdRetorno, '') IN ('', ret.pedidoIdRetorno)))
        ORDER BY parte.pedidoTempId, parte.ordem, ret.id`,
    );
  }

  async troca(pedidosIds: readonly number[], { pedidos, itens }: RetornoDosPedidos): Promise<void> {
    await this.banco.executeBatch([
      sql`DELETE FROM retorno_status_pedido WHERE ${emLista('pedidoTempId', pedidosIds)}`,
      sql`DELETE FROM retorno_status_item_pedido WHERE ${emLista('pedidoId', pedidosIds)}`,
      ...pedidos.map((retorno) => this.retornos.sqlInsert(retorno)),
      ...itens.map((retorno) => this.retornosDosItens.sqlInsert(retorno)),
    ]);
  }

  /**
   * The server no longer knows these orders, and gives their numbers to others. They stay sent, without a number; what
   * hangs on them waits until they are known again.
   */
  async perde(pedidosIds: readonly number[], nota: string): Promise<void> {
    const daParte = TABELAS_DO_PEDIDO.filter((t) => t.subpedido).map(({ tabela }) => tabela);
    const partes = emLista('pedidoTempId', pedidosIds);
    await this.banco.executeBatch([
      sql`UPDATE pedido_temp SET retornoPedidoId = 0, numeroPedidoErp = '', mensagemDeErro = ${valor(nota)}
           WHERE ${emLista('id', pedidosIds)}`,
      ...['pedido_n_empresa_temp', ...daParte].map(
        (tabela) => sql`UPDATE ${fixo(tabela)} SET retornoPedidoId = NULL WHERE ${partes}`,
      ),
      sql`DELETE FROM verba_retida
           WHERE pedidoTempMultiempresaId IN (SELECT id FROM pedido_temp_multiempresa WHERE ${partes})`,
    ]);
  }

  /** A visit made on the device gets another id from the server; its order follows. */
  async mudaVisitas(visitas: readonly { pedidoId: number; agendaId: number }[]): Promise<void> {
    await this.banco.executeBatch(
      visitas.map(
        ({ pedidoId, agendaId }) =>
          sql`UPDATE pedido_temp SET agendaId = ${valor(agendaId)} WHERE retornoPedidoId = ${valor(pedidoId)}`,
      ),
    );
  }
}
