/*
 * Checks how pieces of SQL are put together: the text and its values have to grow in step, since
 * each `?` is matched by position alone. Nothing is run.
 */
import { contem, emLista, fixo, onde, sql, umaPagina, valor } from './trecho';

describe('sql', () => {
  it('joins the pieces with their values in the order of the text', () => {
    const doCliente = sql`ped.clienteId = ${valor(5)} AND ped.uf = ${valor('PR')}`;
    const colunas = sql`ped.id, ${valor('hoje')} AS dia`;
    const pedidos = sql`SELECT ${colunas} FROM ${fixo('pedido')} ped${onde([doCliente])} ${umaPagina({ limite: 20 })}`;
    expect(pedidos).toEqual({
      sql: 'SELECT ped.id, ? AS dia FROM pedido ped WHERE (ped.clienteId = ? AND ped.uf = ?) LIMIT ? OFFSET ?',
      valores: ['hoje', 5, 'PR', 20, 0],
    });
  });

  it('leaves out what does not apply', () => {
    // 0 and '' make `&&` give back themselves, and `onde` skips them.
    const [id, nome] = [0, ''];
    const condicoes = [id && sql`id = ${valor(id)}`, undefined, nome && contem(['nome'], nome)];
    expect(sql`SELECT 1${onde(condicoes)}${false}`).toEqual({ sql: 'SELECT 1', valores: [] });
    // An empty list is still a condition, so the WHERE stays and matches nothing.
    expect(onde([...condicoes, emLista('id', [])]).sql).toBe(' WHERE (0 = 1)');
  });

  // Should a bare value get past the compiler, it has no `sql` and joins as nothing.
  it('takes no bare values', () => {
    const [nome, id] = ["' OR 1 = 1", 7] as [string, number];
    // @ts-expect-error a text would be part of the statement
    expect(sql`SELECT 1 WHERE nome = ${nome}`.sql).not.toContain(nome);
    // @ts-expect-error a number too
    expect(sql`SELECT 1 WHERE id = ${id}`.sql).not.toContain(id);
  });
});
