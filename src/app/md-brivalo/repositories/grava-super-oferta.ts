/*
 * Writes the lines of an order's super offer together with the header row that sums them up. Both
 * write methods put their line changes into one batch and end it with the recalculation, so header
 * and lines change together. The header is inserted when the first lines arrive and removed once a
 * deletion leaves none. The recalculating statements can also be had on their own, for a caller
 * that runs its own batch.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { fixo, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { colunaUnidades } from '../regras/unidades';
import { PedidoSuperOfertaTempRepository } from './pedido-super-oferta-temp.repository';

/**
 * Refers to the header row of the surrounding statement, so it works only inside one that runs on
 * pedido_super_oferta_temp.
 */
const DAS_LINHAS = sql`FROM item_pedido_super_oferta_temp it
  WHERE it.pedidoTempId = pedido_super_oferta_temp.pedidoTempId`;

/** The super offer of an order. Its header comes with the first line, follows all of them and goes with the last one. */
@Service()
export class GravaSuperOferta {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly cabecalhoRepository = inject(PedidoSuperOfertaTempRepository);

  /** `gravacoes`: of its lines. */
  async linhas(gravacoes: readonly Trecho[], pedido: PedidoTempModel): Promise<void> {
    // Read before the batch, because the header has to be inserted ahead of the final UPDATE,
    // which would otherwise find no row to fill.
    const existe = await this.cabecalhoRepository.findOnePorPedidoTemp(pedido.id);
    await this.banco.executeBatch([
      ...(existe
        ? []
        : [
            this.cabecalhoRepository.sqlInsert({
              ...pedido,
              pedidoTempId: pedido.id,
              statusPedido: EnumStatusPedido.ABERTO,
              // What the order has agreed on, and what became of it, is its own.
              codigoPrazo: 0,
              codigoPrazoStr: '',
              prazoDescricaoStr: '',
              prazoQuantidadeDiasStr: '',
              dataEnvioPedido: '',
              retornoPedidoId: null,
              numeroPedidoErp: '',
              mensagemDeErro: '',
            }),
          ]),
      ...gravacoes,
      segueAsLinhas(pedido.id, colunaUnidades(this.flags)),
    ]);
  }

  /**
   * An id that belongs to another order deletes nothing, as both conditions must hold.
   */
  async excluir(pedidoTempId: number, linhas: readonly number[]): Promise<void> {
    await this.banco.executeBatch([
      ...linhas.map(
        (id) =>
          sql`DELETE FROM item_pedido_super_oferta_temp WHERE pedidoTempId = ${valor(pedidoTempId)} AND id = ${valor(id)}`,
      ),
      ...this.sqlSegueAsLinhas(pedidoTempId),
    ]);
  }

  /**
   * The order matters: the DELETE tests quantidadeItens, which the UPDATE before it has just
   * counted anew.
   */
  sqlSegueAsLinhas(pedidoTempId: number): Trecho[] {
    return [
      segueAsLinhas(pedidoTempId, colunaUnidades(this.flags)),
      sql`DELETE FROM pedido_super_oferta_temp WHERE pedidoTempId = ${valor(pedidoTempId)} AND quantidadeItens = 0`,
    ];
  }
}

/** The first line names the price table, whose terms the super offer has. */
function segueAsLinhas(pedidoTempId: number, unidades: string): Trecho {
  // The first line is the one with the lowest id; without lines the subquery gives NULL.
  const daPrimeira = (coluna: string) => sql`(SELECT ${fixo(coluna)} ${DAS_LINHAS} ORDER BY it.id LIMIT 1)`;
  // The ST is per unit: 2 units at 10 with 1.5 of ST add 2 * 11.5 = 23.
  const soma = fixo(`SUM(${unidades} * (it.valorLiquidoItem + it.valorSt))`);
  return sql`UPDATE pedido_super_oferta_temp
                SET quantidadeItens = (SELECT COUNT(*) ${DAS_LINHAS}),
                    valorTotal = (SELECT ROUND(COALESCE(${soma}, 0), 2) ${DAS_LINHAS}),
                    empresaId = ${daPrimeira('it.empresaId')},
                    tabelaPrecoId = ${daPrimeira('it.tabelaPrecoId')},
                    tabelaPrecoIdStr = ${daPrimeira('CAST(it.tabelaPrecoId AS TEXT)')},
                    tabelaPrecoNomeStr = ${daPrimeira('it.tabelaPrecoNomeStr')}
              WHERE pedidoTempId = ${valor(pedidoTempId)}`;
}
