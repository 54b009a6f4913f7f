import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { fixo, sql, valor } from '../../public/providers/banco/trecho';
import type { PedidoTempMultiEmpresaModel, PrazoModel } from '../model/pedido.model';
import { colunasDoPrazo } from '../regras/prazos';
import { colunaUnidades } from '../regras/unidades';
import { repositorioDe } from './generic.repository';

/** The company parts of the orders. */
@Service()
export class PedidoTempMultiempresaRepository extends repositorioDe('pedido_temp_multiempresa') {
  private readonly flags = inject(ValidaFlagsUtil);

  /** First company first. */
  findAllByPedido(pedidoTempId: number): Promise<PedidoTempMultiEmpresaModel[]> {
    return this.findAllByOrderingBy(['id'], { pedidoTempId });
  }

  /**
   * Days of a payment term (`prazo.codigoPrazo`) times the value of the lines that they hold for. Divided by the order's
   * net total it is the average term allowed. Null when the price table of the part sets no days for any line.
   */
  async findMediaPedidoItens(parte: PedidoTempMultiEmpresaModel, codigoPrazo: number): Promise<number | null> {
    const soma = await this.findGenericSingle<{ mediaPedidoItens: number | null }>(
      sql`SELECT SUM(linha.diasPrazo * ${fixo(colunaUnidades(this.flags))} * it.valorLiquidoItem) AS mediaPedidoItens
            FROM item_pedido_temp it
            JOIN TABELA_PRECO_PRODUTO tpp
              ON tpp.id = (SELECT MIN(id) FROM TABELA_PRECO_PRODUTO
                            WHERE produtoId = it.produtoId AND tabelaPrecoId = ${valor(parte.tabelaPrecoId)}
                              AND empresaId = ${valor(parte.empresaId)})
            JOIN PRAZO_LINHA_TABELA_PRECO linha
              ON linha.tabelaPrecoId = tpp.tabelaPrecoId AND linha.linhaId = tpp.linhaId
             AND linha.prazoId = ${valor(codigoPrazo)}
           WHERE it.pedidoTempId = ${valor(parte.pedidoTempId)}`,
    );
    return soma?.mediaPedidoItens ?? null;
  }

  /**
   * The server may number its terms anew: a part keeps the one whose name it has, also when its order is sent and may be
   * copied. A term that only its own price table calls otherwise now stays, and another company's is the last resort.
   */
  async seguePrazosDoServidor(): Promise<void> {
    if (!(await this.sqliteProvider.existeTabela('prazo'))) return;
    const mudados = await this.findGeneric<PrazoModel & { parteId: number }>(
      sql`SELECT prazo.*, parte.id AS parteId
            FROM pedido_temp_multiempresa parte
            JOIN prazo ON prazo.id =
                 (SELECT novo.id FROM prazo novo
                   WHERE novo.descricao = parte.prazoDescricaoStr OR novo.id = parte.codigoPrazo
                   ORDER BY CASE WHEN novo.empresaId <> parte.empresaId THEN 4
                                 WHEN novo.descricao <> parte.prazoDescricaoStr
                                  AND novo.quantidadeDias <> parte.prazoQuantidadeDiasStr THEN 3
                                 WHEN novo.tabelaPrecoId = parte.tabelaPrecoId THEN 0
                                 WHEN novo.tabelaPrecoId = 0 THEN 1 ELSE 2 END,
                            novo.descricao = parte.prazoDescricaoStr DESC, novo.id = parte.codigoPrazo DESC, novo.id
                   LIMIT 1)
           WHERE parte.codigoPrazo > 0 AND prazo.id <> parte.codigoPrazo
             AND NOT EXISTS (SELECT 1 FROM prazo atual
                              WHERE atual.id = parte.codigoPrazo AND atual.descricao = parte.prazoDescricaoStr
                                AND atual.empresaId = parte.empresaId AND atual.tabelaPrecoId IN (0, parte.tabelaPrecoId))`,
    );
    await this.sqliteProvider.executeBatch(
      mudados.map((prazo) => this.sqlUpdate({ ...colunasDoPrazo(prazo), id: prazo.parteId })),
    );
  }
}
