import { onde, ordemDe, type Trecho } from '../../public/providers/banco/trecho';
import { condicaoDe } from '../../public/providers/banco/condicao';

/** The groupings of the summary, by the value that its popover answers. Any other text groups by supplier. */
const AGRUPAMENTOS = { 'fab.nome': 'fab.nome', 'tabPreco.descricao': 'tabPreco.descricao' };

export type Agrupamento = keyof typeof AGRUPAMENTOS;

export interface ResumoItens {
  nomePolitica: string;
  nomeFabricante: string;
  qutPedidos: number;
  valorTotalItens: number;
  /** Number of lines. */
  itens: number;
}

/** Lines added up by price table or supplier; all into one row when a supplier is named. */
export function resumoDeItens(resumo: {
  itens: string;
  /** The price tables, each with `id` and `descricao`. */
  politicas: Trecho;
  somas: string;
  condicoes: readonly Trecho[];
  agrupamento: string;
  nomeFabricante?: string;
}): Trecho {
  const { nomeFabricante, condicoes } = resumo;
  const todos = nomeFabricante === undefined;
  const { sql, valores } = onde(todos ? condicoes : [...condicoes, condicaoDe('fab.nome', nomeFabricante)]);
  return {
    sql: `SELECT MIN(tabPreco.descricao) AS nomePolitica, MIN(fab.nome) AS nomeFabricante, COUNT(*) AS itens,
                 ${resumo.somas}
            FROM ${resumo.itens} it
            JOIN PRODUTO prod ON prod.id = it.produtoId
            JOIN fabricante fab ON fab.id = prod.fabricanteId
            JOIN ${resumo.politicas.sql} tabPreco ON tabPreco.id = it.tabelaPrecoId${sql}
            ${todos ? `GROUP BY ${ordemDe(AGRUPAMENTOS, resumo.agrupamento)}` : ''}`,
    valores: [...resumo.politicas.valores, ...valores],
  };
}
