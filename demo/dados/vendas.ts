import type { SQLInputValue } from 'node:sqlite';
import type { Gerador } from './gerador.ts';

/** Whose sales count, and from when to when: months (yyyy-mm) or days (yyyy-mm-dd), both included. */
export interface Recorte {
  vendedores: readonly number[];
  de: string;
  ate: string;
}

interface VendaDoItem {
  nome: string;
  unidades: number;
  /** Net prices of the lines. */
  liquido: number;
  /** Their share of what the orders cost. */
  valor: number;
}

interface VendaAosClientes {
  nome: string;
  razaoSocial: string;
  clientes: number;
  valor: number;
}

/** Of `pedido ped`, with the values of `doRecorte`. */
export const NO_RECORTE = `ped.vendedorId IN (SELECT value FROM json_each(?1)) AND ped.dataPedido BETWEEN ?2 AND ?3 || 'z'`;
const LIQUIDO = 'it.quantidade * it.valorLiquidoItem';

export function doRecorte({ vendedores, de, ate }: Recorte): SQLInputValue[] {
  return [JSON.stringify(vendedores), de, ate];
}

/** What was sold of each, the most first. The lines of an order share its value by their net price. */
export function vendasPor(
  gerador: Gerador,
  recorte: Recorte,
  coluna: 'produtoNome' | 'fabricanteNome' | 'grupoNome',
): VendaDoItem[] {
  return gerador.linhas(
    `SELECT coalesce(nullif(nome, ''), 'NÃO DECLARADO') AS nome, total(unidades) AS unidades, total(liquido) AS liquido,
            round(sum(valor * coalesce(liquido / doPedido, 1)), 2) AS valor
       FROM (SELECT it.${coluna} AS nome, it.quantidade AS unidades, ${LIQUIDO} AS liquido, ped.valor,
                    sum(${LIQUIDO}) OVER (PARTITION BY ped.id) AS doPedido
               FROM pedido ped LEFT JOIN item_pedido it ON it.pedidoId = ped.id AND ${LIQUIDO} > 0 WHERE ${NO_RECORTE})
      GROUP BY 1 ORDER BY valor DESC, nome`,
    ...doRecorte(recorte),
  );
}

/** What clients bought, by what they have in common, the most first. */
export function vendasAosClientes(
  gerador: Gerador,
  recorte: Recorte,
  coluna: 'cli.id' | 'cli.canalVenda' | 'ende.cidade',
): VendaAosClientes[] {
  return gerador.linhas(
    `SELECT ${coluna} AS nome, max(cli.razaoSocial) AS razaoSocial, count(DISTINCT cli.id) AS clientes,
            round(sum(ped.valor), 2) AS valor
       FROM pedido ped JOIN CLIENTE cli ON cli.id = ped.clienteId
       JOIN cliente_endereco ende ON ende.id = (SELECT min(id) FROM cliente_endereco WHERE clienteId = cli.id)
      WHERE ${NO_RECORTE} GROUP BY 1 ORDER BY valor DESC, nome`,
    ...doRecorte(recorte),
  );
}
