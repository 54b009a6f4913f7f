import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { emLista, fixo, juntaTrechos, onde, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import type { PedidoTempModel } from '../model/pedido.model';
import { limitaAoEstoque } from '../regras/estoque';
import { colunaUnidades } from '../regras/unidades';
import { PedidoTempUtil } from './pedido-temp.util';

/** The companies whose stock counts, as conditions on a column; without a condition it is that of all. */
export type Empresas = (empresaId: string) => Trecho[];

/** The rules about stock that the queries of products and prices share. */
@Service()
export class EstoqueDisponivel {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly pedidoTempUtil = inject(PedidoTempUtil);

  /** The stock of a product, all batches of the companies together; null when there is no stock row. */
  soma(produtoId: string, empresas: Empresas): Trecho {
    return sql`(SELECT SUM(lote.quantidade) ${this.lotes(produtoId, empresas)})`;
  }

  /** FROM and WHERE of the stock rows `lote`. */
  lotes(produtoId: string, empresas: Empresas): Trecho {
    const doProduto = sql`lote.produtoId = ${fixo(produtoId)}`;
    return sql`FROM estoque_lote lote${onde([doProduto, ...empresas('lote.empresaId')])}`;
  }

  /**
   * A quantity less what other orders hold of the product until the ERP has answered them. It turns negative when they
   * hold more than there is.
   */
  descontaRetido(quantidade: Trecho, produtoId: string, empresas: Empresas): Trecho {
    const { retemEstoquePedidosTemporarios, negociaEstoqueDistinto } = this.validaFlagsUtil;
    if (!retemEstoquePedidosTemporarios) return quantidade;
    const retidos = onde([
      sql`retido.produtoId = ${fixo(produtoId)} AND dono.retornoPedidoId IS NULL AND dono.statusPedido IS NOT NULL`,
      sql`dono.id <> ${valor(this.pedidoTempUtil.pedidoTemp()?.id ?? 0)}`,
      ...(negociaEstoqueDistinto ? empresas('retido.empresaId') : []),
    ]);
    return sql`${quantidade} - COALESCE((
              SELECT SUM(${fixo(colunaUnidades(this.validaFlagsUtil, 'retido.quantidadeComprada', 'retido.fatorConversao'))})
                FROM item_pedido_temp retido JOIN pedido_temp dono ON dono.id = retido.pedidoTempId${retidos}), 0)`;
  }

  /** What a company can still sell of a product. */
  daEmpresa(produtoId: string, empresa: Trecho): Trecho {
    const daEmpresa: Empresas = (empresaId) => [sql`${fixo(empresaId)} = ${empresa}`];
    return this.descontaRetido(this.soma(produtoId, daEmpresa), produtoId, daEmpresa);
  }

  /** 1 where the company of a price `tpp` has the product to sell. Some sell what they don't have. */
  temOProduto(empresasIds: readonly number[]): Trecho {
    const semLimite = empresasIds.filter((id) => !limitaAoEstoque(id, this.validaFlagsUtil));
    const estoque = this.daEmpresa('tpp.produtoId', sql`tpp.empresaId`);
    return sql`CASE WHEN ${emLista('tpp.empresaId', semLimite)} OR ${estoque} > 0 THEN 1 ELSE 0 END`;
  }

  /** Of a product `prod`, that of the first of these companies that has it to sell, at whatever price. */
  doPrimeiroQueTem(empresasIds: readonly number[]): Trecho {
    const casos = empresasIds.map((id) => {
      const estoque = this.daEmpresa('prod.id', valor(id));
      const tem = limitaAoEstoque(id, this.validaFlagsUtil) && sql`${estoque} > 0 AND`;
      return sql`WHEN ${tem} EXISTS (SELECT 1 FROM TABELA_PRECO_PRODUTO tpp
                                      WHERE tpp.produtoId = prod.id AND tpp.empresaId = ${valor(id)} AND tpp.precoProduto > 0)
                 THEN ${estoque}`;
    });
    return sql`CASE ${juntaTrechos(casos, ' ')} ELSE 0 END`;
  }

  /** The companies that an order can buy from. */
  empresasDoPedido(empresaId: string, pedidoTemp?: PedidoTempModel): Trecho[] {
    const { utilizaClienteEmpresa, retemEstoquePedidosTemporarios, negociaEstoqueDistinto } = this.validaFlagsUtil;
    if (pedidoTemp && utilizaClienteEmpresa) {
      const doCliente = sql`SELECT ce.empresaId FROM cliente_empresa ce WHERE ce.clienteId = ${valor(pedidoTemp.clienteId)}`;
      return [sql`${fixo(empresaId)} IN (${doCliente})`];
    }
    const emEdicao = this.pedidoTempUtil.pedidoTemp();
    if (emEdicao?.id && retemEstoquePedidosTemporarios && negociaEstoqueDistinto) {
      return [sql`${fixo(empresaId)} = ${valor(emEdicao.empresaId)}`];
    }
    return [];
  }
}
