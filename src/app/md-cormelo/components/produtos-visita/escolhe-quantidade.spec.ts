/*
 * Tests how a typed quantity is read and how the choice of products changes with it. The second
 * test takes one list through several changes, each building on the result of the one before.
 */
import type { ProdutoDaVisita } from '../../model/visitas.model';
import { escolheQuantidade, quantidadeDe } from './escolhe-quantidade';

it.each([
  ['12', 12],
  ['3.7', 3],
  [' 12x', 12],
  ['', 0],
  ['-4', 0],
  ['x', 0],
])('quantity typed as "%s": %i', (texto, quantidade) => expect(quantidadeDe(texto)).toBe(quantidade));

it('a product moves to the end once it was out of the choice, and keeps its analysis while it stays', () => {
  const gel = { id: 1, nome: 'Gel', codigoBarra: '1' };
  const creme = { id: 2, nome: 'Creme', codigoBarra: '2' };
  let escolhidos: readonly ProdutoDaVisita[] = [
    { ...gel, quantidade: 1, aprovado: false, justificativa: 'x', codigoProduto: '' },
  ];
  const escolhe = (produto: typeof gel, quantidade: number) =>
    (escolhidos = escolheQuantidade(escolhidos, produto, quantidade));
  escolhe(gel, 4);
  expect(escolhe(creme, 2)).toMatchObject([
    { id: 1, quantidade: 4, justificativa: 'x' },
    { id: 2, quantidade: 2 },
  ]);
  // Zero removes product 1, so choosing it again appends it behind product 2 and the ids read 2,
  // 1.
  escolhe(gel, 0);
  expect(escolhe(gel, 5).map(({ id }) => id)).toEqual([2, 1]);
});
