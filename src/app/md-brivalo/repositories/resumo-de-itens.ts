import { onde, type Trecho } from '../../public/providers/banco/trecho';
import { condicaoDe } from '../../public/providers/banco/condicao';

/** The groupings of the summary, as its popover answers them. */
export type Agrupamento = 'fab.nome' | 'tabPreco.descricao';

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
  /** Name of a line's price table, and the table that it stands in, if not in the line. */
  politica: { nome: string; juncao?: string };
  somas: string;
  condicoes: readonly Trecho[];
  /** By supplier while it is empty. */
  agrupamento: Agrupamento | '';
  nomeFabricante?: string;
}): Trecho {
  const { nomeFabricante, condicoes, politica } = resumo;
  const todos = nomeFabricante === undefined;
  const { sql, valores } = onde(todos ? condicoes : [...condicoes, condicaoDe('fab.nome', nomeFabricante)]);
  return {
    sql: `SELECT MIN(${politica.nome}) AS nomePolitica, MIN(fab.nome) AS nomeFabricante, COUNT(*) AS itens,
                 ${resumo.somas}
            FROM ${resumo.itens} it
            JOIN PRODUTO prod ON prod.id = it.produtoId
            JOIN fabricante fab ON fab.id = prod.fabricanteId ${politica.juncao ?? ''}${sql}
            ${todos ? `GROUP BY ${resumo.agrupamento === 'tabPreco.descricao' ? politica.nome : 'fab.nome'}` : ''}`,
    valores,
  };
}
