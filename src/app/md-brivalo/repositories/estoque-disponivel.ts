import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { emLista, onde, type Trecho } from '../../public/providers/banco/trecho';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { PedidoTempUtil } from '../util/pedido-temp.util';

/** The companies whose stock counts, as conditions on a column; without a condition it is that of all. */
export type Empresas = (empresaId: string) => Trecho[];

/** The rules about stock that the queries of products and prices share. */
@Service()
export class EstoqueDisponivel {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly pedidoTempUtil = inject(PedidoTempUtil);

  /** The stock of a product, all batches of the companies together; null when there is no stock row. */
  soma(produtoId: string, empresas: Empresas): Trecho {
    const { sql, valores } = this.lotes(produtoId, empresas);
    return { sql: `(SELECT SUM(lote.quantidade) ${sql})`, valores };
  }

  /** FROM and WHERE of the stock rows `lote`. */
  lotes(produtoId: string, empresas: Empresas): Trecho {
    const { sql, valores } = onde([
      { sql: `lote.produtoId = ${produtoId}`, valores: [] },
      ...empresas('lote.empresaId'),
    ]);
    return { sql: `FROM estoque_lote lote${sql}`, valores };
  }

  /**
   * A quantity less what other orders hold of the product until the ERP has answered them. It turns negative when they
   * hold more than there is.
   */
  descontaRetido(quantidade: Trecho, produtoId: string, empresas: Empresas): Trecho {
    const { retemEstoquePedidosTemporarios, negociaEstoqueDistinto } = this.validaFlagsUtil;
    if (!retemEstoquePedidosTemporarios) return quantidade;
    const { sql, valores } = onde([
      { sql: `retido.produtoId = ${produtoId} AND dono.retornoPedidoId IS NULL`, valores: [] },
      emLista('dono.statusPedido', Object.values(EnumStatusPedido)),
      { sql: 'dono.id <> ?', valores: [this.pedidoTempUtil.pedidoTemp()?.id ?? 0] },
      ...(negociaEstoqueDistinto ? empresas('retido.empresaId') : []),
    ]);
    return {
      sql: `${quantidade.sql} - COALESCE((
              SELECT SUM(retido.quantidadeComprada)
                FROM item_pedido_temp retido JOIN pedido_temp dono ON dono.id = retido.pedidoTempId${sql}), 0)`,
      valores: [...quantidade.valores, ...valores],
    };
  }

  /** The companies that an order can buy from. */
  empresasDoPedido(empresaId: string, pedidoTemp?: PedidoTempModel): Trecho[] {
    const { utilizaClienteEmpresa, retemEstoquePedidosTemporarios, negociaEstoqueDistinto } = this.validaFlagsUtil;
    if (pedidoTemp && utilizaClienteEmpresa) {
      const sql = `${empresaId} IN (SELECT ce.empresaId FROM cliente_empresa ce WHERE ce.clienteId = ?)`;
      return [{ sql, valores: [pedidoTemp.clienteId] }];
    }
    const emEdicao = this.pedidoTempUtil.pedidoTemp();
    if (emEdicao?.id && retemEstoquePedidosTemporarios && negociaEstoqueDistinto) {
      return [{ sql: `${empresaId} = ?`, valores: [emEdicao.empresaId] }];
    }
    return [];
  }
}
