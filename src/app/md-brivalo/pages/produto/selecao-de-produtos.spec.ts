/*
 * Takes one selection through picks, toggles and marks with plain signals and no TestBed; each
 * step starts from the picks that the one before left.
 */
import { signal } from '@angular/core';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { SelecaoDeProdutos } from './selecao-de-produtos';

const lista = (...ids: number[]) => ids.map((id) => ({ id }) as ProdutoListagemDto);

it('picks all but what the order holds, then takes them back and keeps the picks of other searches', () => {
  const noPedido = signal<ReadonlySet<number>>(new Set([2]));
  const selecao = new SelecaoDeProdutos(noPedido);
  const escolhidos = () => selecao.multiProdutos().map(({ id }) => id);
  const produtos = lista(1, 2, 3);
  // Product 9 is not in the list that gets toggled, so it has to outlast every toggle below.
  selecao.muda(lista(9)[0], true);

  selecao.alternaTodos(produtos);
  expect(escolhidos()).toEqual([9, 1, 3]);
  expect(selecao.marca(produtos)).toMatchObject([
    { id: 1, produtoSelecionado: true },
    { id: 2, produtoSelecionado: false, estaInseridoPedido: true },
    { id: 3, produtoSelecionado: true },
  ]);

  // With 1 taken back there is something left to pick, so the toggle adds 1 at the end; only the
  // next one clears 1 and 3.
  selecao.muda(produtos[0], false);
  selecao.alternaTodos(produtos);
  expect(escolhidos()).toEqual([9, 3, 1]);
  selecao.alternaTodos(produtos);
  expect(escolhidos()).toEqual([9]);
  expect(selecao.marca(produtos)[0]).toBe(produtos[0]);
});
