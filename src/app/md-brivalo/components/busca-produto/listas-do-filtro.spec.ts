/*
 * Checks how the lists of names share one filter without disturbing each other's choices.
 */
import { TestBed } from '@angular/core/testing';
import type { OpcaoBuscaProduto } from '../../model/opcao-busca-produto';
import { SEM_FILTRO } from './config-filtro';
import { ListasDoFiltro } from './listas-do-filtro';

it('keeps the names of one list apart from those of others, and a price table for itself', () => {
  const opcoes = (['Forn', 'P.A', 'Prom'] as OpcaoBuscaProduto[]).map((val) => ({ val, isChecked: false }));
  const [fornecedores, principios, promocoes, , tabelas] = TestBed.inject(ListasDoFiltro).da(opcoes);
  let filtro = fornecedores.escolhe({ ...SEM_FILTRO, filtros: ['ABC'], estoqueZero: true }, ['ÁGIL', 'BETA']);
  filtro = principios.escolhe(filtro, ['DIPIRONA']);
  // Choosing again replaces only this list's names: ÁGIL goes, BETA moves to the end, and the
  // typed ABC, which belongs to no list, stays.
  filtro = fornecedores.escolhe(filtro, ['BETA']);
  expect(filtro.filtros).toEqual(['ABC', 'DIPIRONA', 'BETA']);
  expect([fornecedores, principios, promocoes].map((lista) => lista.escolhidos(filtro))).toEqual([
    ['BETA'],
    ['DIPIRONA'],
    [],
  ]);
  // A price table resets everything else, even `estoqueZero`.
  expect(tabelas.escolhe(filtro, ['ATACADO'])).toEqual({ ...SEM_FILTRO, tabelasPrecoSelecionadas: ['ATACADO'] });
});
