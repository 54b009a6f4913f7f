import type { LinhaDe } from '../model/linha';

/** What one supplier's lines add up to, with the ST of all units, and the policy they were negotiated under. */
export interface TotalPorFabricante extends Pick<
  LinhaDe<'COND_OL'>,
  'descricao' | 'valorMinimoPedido' | 'valorMinimoParcela' | 'quantidadeMinimaUnidade'
> {
  fabricanteId: number;
  nomeFabricante: string;
  tabelaPrecoId: number;
  quantidadeComprada: number;
  valorSt: number;
  total: number;
}

/**
 * A row for each supplier of an order's lines `it`. A supplier with lines of several policies `pol` shows that of the
 * last line. `unidades` of a line are what it is paid for.
 */
export function totaisPorFabricante(itens: string, politicas: string, daLinha: string, unidades: string): string {
  return `SELECT fab.nome AS nomeFabricante, soma.fabricanteId, soma.quantidadeComprada, soma.valorSt, soma.total,
                 it.tabelaPrecoId, pol.descricao, pol.valorMinimoPedido, pol.valorMinimoParcela,
                 pol.quantidadeMinimaUnidade
            FROM (SELECT prod.fabricanteId, MAX(it.id) AS ultimaLinha, SUM(${unidades}) AS quantidadeComprada,
                         SUM(${unidades} * it.valorSt) AS valorSt,
                         SUM(${unidades} * (it.valorLiquidoItem + COALESCE(it.valorSt, 0))) AS total
                    FROM ${itens} it
                    JOIN ${politicas} pol ON ${daLinha}
                    JOIN PRODUTO prod ON prod.id = it.produtoId
                   WHERE it.pedidoTempId = ? GROUP BY prod.fabricanteId) soma
            JOIN fabricante fab ON fab.id = soma.fabricanteId
            JOIN ${itens} it ON it.id = soma.ultimaLinha
            JOIN ${politicas} pol ON ${daLinha}`;
}
