import { fixo, onde, type Opcional, sql, type Trecho } from '../../public/providers/banco/trecho';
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

interface Resumo {
  itens: string;
  condicoes: readonly Opcional[];
  /** By supplier while it is empty. */
  agrupamento: Agrupamento | '';
  nomeFabricante?: string;
}

/** Lines added up by price table or supplier; all into one row when a supplier is named. */
export function resumoDeItens(
  resumo: Resumo & {
    /** Name of a line's price table, and the table that it stands in, if not in the line. */
    politica: { nome: Trecho; juncao?: Trecho };
    somas: Trecho;
  },
): Trecho {
  const { nomeFabricante, condicoes, politica } = resumo;
  const grupo = resumo.agrupamento === 'tabPreco.descricao' ? politica.nome : sql`fab.nome`;
  const doFabricante = nomeFabricante !== undefined && condicaoDe('fab.nome', nomeFabricante);
  return sql`SELECT MIN(${politica.nome}) AS nomePolitica, MIN(fab.nome) AS nomeFabricante, COUNT(*) AS itens,
                    ${resumo.somas}
               FROM ${fixo(resumo.itens)} it
               JOIN PRODUTO prod ON prod.id = it.produtoId
               JOIN fabricante fab ON fab.id = prod.fabricanteId ${politica.juncao}${onde([...condicoes, doFabricante])}
               ${!doFabricante && sql`GROUP BY ${grupo}`}`;
}

/** The same for the lines of an order or quotation as the ERP keeps it, at list prices. */
export function resumoDoPedido(resumo: Resumo): Trecho {
  return resumoDeItens({
    ...resumo,
    politica: { nome: sql`it.tabelaPrecoDescricao` },
    somas: sql`SUM(it.quantidade) AS qutPedidos, SUM(it.quantidade * it.valor) AS valorTotalItens`,
  });
}
