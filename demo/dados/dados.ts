import type { Cliente } from './clientes.ts';
import type { Produto } from './produtos.ts';

/** What the tables of every integration speak of. */
export interface Dados {
  produtos: readonly Produto[];
  clientes: readonly Cliente[];
}
