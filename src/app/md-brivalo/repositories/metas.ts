import { fixo, onde, sql, type Trecho } from '../../public/providers/banco/trecho';
import { doVendedor } from './do-vendedor';

/** What was agreed, what is sold of it and what is missing, in money or in units. */
export interface Meta {
  emQuantidade: number;
  objetivo: number;
  venda: number;
  /** Negative above the goal. */
  falta: number;
}

type TabelaDeMetas = 'META_PRODUTO' | 'META_FORNECEDOR' | 'META_CLIENTE';

/** The goals of a seller, or those of all sellers added up. */
export function metasDe(tabela: TabelaDeMetas, colunas: readonly string[], vendedorId: number | undefined): Trecho {
  const grupo = fixo(`${colunas.join(', ')}, emQuantidade`);
  return sql`SELECT ${grupo}, SUM(objetivo) AS objetivo, SUM(venda) AS venda, SUM(falta) AS falta
               FROM ${fixo(tabela)}${onde([doVendedor('vendedorId', vendedorId)])} GROUP BY ${grupo}`;
}
