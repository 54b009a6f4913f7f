import type { Type } from '@angular/core';
import type { MostraCelula } from './celulas';
import type { MostraFatoDaTabela } from './fatos-da-tabela';
import type { MostraFato } from './fatos-do-produto';
import type { Negociacao } from '../../precos/passos-da-negociacao';

/**
 * What a negotiation window shows around quantity, price and discount, which every one has. Its components find the
 * window with `inject(NegociacaoBase)`.
 */
export interface ConteudoDaJanela {
  /** Of a new item, and of one that is changed. Missing: as its destination has them. */
  titulos?: readonly [string, string];
  /** Buttons in its bar. */
  ferramentas: readonly Type<unknown>[];
  /** Further inputs. */
  campos: readonly Type<unknown>[];
  celulas: readonly MostraCelula[];
  rotuloDoTotal: (negociacao: Negociacao) => string;
  /** Under the price table. */
  blocos: readonly Type<unknown>[];
  /** On each price table that the seller can choose, and on the one chosen. */
  fatosDaTabela: readonly MostraFatoDaTabela[];
  fatosDaEscolhida: readonly MostraFatoDaTabela[];
  fatosDoProduto: readonly MostraFato[];
  /** How many earlier purchases of the client it lists. */
  compras: number;
}
