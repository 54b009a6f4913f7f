import type { LoginDaConta } from '../dados/contas.ts';

/* Which rows of a table a login gets. ?1 is who asks, as `quemPede` writes it. */

/** The seller id of totals over the whole account. */
const TODOS_JUNTOS = -1;

export function quemPede(login: LoginDaConta, vendedores: readonly number[]): string {
  const todosJuntos = login.isUsuarioSupervisor ? [TODOS_JUNTOS] : [];
  return JSON.stringify({ login: login.login, vendedores: [...vendedores, ...todosJuntos] });
}

const DOS_VENDEDORES = `IN (SELECT value FROM json_each(?1, '$.vendedores'))`;
const DOS_USUARIOS = `t.usuario_id IN (SELECT usuarioId FROM VENDEDOR WHERE id ${DOS_VENDEDORES})`;
/** Column → condition on it. The first column that a table has decides; rows that name nobody are for everybody. */
const DONOS: [string, string][] = [
  ['vendedorId', `(t.vendedorId ${DOS_VENDEDORES} OR coalesce(t.vendedorId, 0) = 0)`],
  ['cod_vendedor', `t.cod_vendedor ${DOS_VENDEDORES}`],
  ['clienteId', `(${doCliente('t.clienteId')} OR coalesce(t.clienteId, 0) = 0)`],
  ['cliente_id', doCliente('t.cliente_id')],
];
/** Tables whose rows belong to those of another table, or are named by their own id. */
const PROPRIOS: Record<string, string> = {
  CLIENTE: doCliente('t.id'),
  VENDEDOR: `t.id ${DOS_VENDEDORES}`,
  AGENDA: DOS_USUARIOS,
  relatorio_agenda: `t.id IN (SELECT t.id FROM AGENDA t WHERE ${DOS_USUARIOS})`,
  item_pedido: doPedido('pedido', 't.pedidoId'),
  retorno_status_pedido: doPedido('pedido', 't.pedidoTempId'),
  retorno_status_item_pedido: doPedido('pedido', 't.pedidoId'),
  ITEM_ORCAMENTO: doPedido('ORCAMENTO', 't.pedidoId'),
  itens_pedidos_status: `EXISTS (SELECT 1 FROM pedidos_status p WHERE p.cod_pedido = t.COD_PEDIDO AND p.cod_vendedor ${DOS_VENDEDORES})`,
};

export function alcanceDe(tabela: string, colunas: readonly string[]): string {
  // A table without an owner still has to name ?1, since the value comes along.
  return PROPRIOS[tabela] ?? DONOS.find(([coluna]) => colunas.includes(coluna))?.[1] ?? '?1 IS NOT NULL';
}

function doCliente(coluna: string): string {
  return `EXISTS (SELECT 1 FROM CLIENTE_VENDEDOR v WHERE v.clienteId = ${coluna} AND v.vendedorId ${DOS_VENDEDORES})`;
}

function doPedido(tabela: string, coluna: string): string {
  return `EXISTS (SELECT 1 FROM ${tabela} p WHERE p.id = ${coluna} AND p.vendedorId ${DOS_VENDEDORES})`;
}
