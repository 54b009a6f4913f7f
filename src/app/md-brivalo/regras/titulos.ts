import type { Integracao } from '../integracoes/integracao';
import type { TituloModel } from '../model/cliente.model';
import { type Colunas, type Numero, soma } from './numero';

export function totalDosTitulos(
  titulos: readonly Colunas<TituloModel, 'valorTitulo' | 'saldo'>[],
  { somaTitulosPeloValor }: Pick<Integracao, 'somaTitulosPeloValor'>,
): number {
  const coluna = somaTitulosPeloValor ? 'valorTitulo' : 'saldo';
  return soma(titulos, (titulo) => titulo[coluna] ?? 0);
}

/** What the client would pay today, where the account charges him for paying late. */
export function saldoComEncargos(titulo: Colunas<TituloModel, 'saldo' | 'jurosDescontos' | 'valorMulta'>): Numero {
  const { saldo, jurosDescontos, valorMulta } = titulo;
  return saldo == null ? saldo : saldo + (jurosDescontos ?? 0) + (valorMulta ?? 0);
}
