/*
 * Totals bills by face value or by balance, and works out what one bill costs with its charges,
 * both as flags of the integration decide.
 */
import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';
import type { Integracao } from '../contrato/integracao';
import type { TituloModel } from '../model/cliente.model';
import type { Colunas, Numero } from './numero';

export function totalDosTitulos(
  titulos: readonly Colunas<TituloModel, 'valorTitulo' | 'saldo'>[],
  { somaTitulosPeloValor }: Pick<Integracao, 'somaTitulosPeloValor'>,
): number {
  const coluna = somaTitulosPeloValor ? 'valorTitulo' : 'saldo';
  return soma(titulos, (titulo) => titulo[coluna] ?? 0);
}

/** What the client would pay today; some accounts charge him for paying late. */
export function saldoDoTitulo(
  { saldo, jurosDescontos, valorMulta }: Colunas<TituloModel, 'saldo' | 'jurosDescontos' | 'valorMulta'>,
  { titulosComEncargos }: Pick<Integracao, 'titulosComEncargos'>,
): Numero {
  // The loose comparison catches undefined as well as null, so an unknown balance never turns into
  // a number; a balance of 0 goes on and takes the charges.
  if (saldo == null || !titulosComEncargos) return saldo;
  return arredonda(saldo + (jurosDescontos ?? 0) + (valorMulta ?? 0), 2);
}
