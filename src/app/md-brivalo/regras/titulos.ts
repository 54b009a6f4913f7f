import type { TituloModel } from '../model/cliente.model';
import { type Colunas, type Numero, soma } from './numero';

/** Integrations whose totals count a partly paid bill with its whole value. */
const PELO_VALOR = ['VORLAN', 'TEMBRA'];

export function totalDosTitulos(
  titulos: readonly Colunas<TituloModel, 'valorTitulo' | 'saldo'>[],
  emTipoIntegracao: string,
): number {
  const coluna = PELO_VALOR.includes(emTipoIntegracao) ? 'valorTitulo' : 'saldo';
  return soma(titulos, (titulo) => titulo[coluna] ?? 0);
}

/** What the client would pay today, where the account charges him for paying late. */
export function saldoComEncargos(titulo: Colunas<TituloModel, 'saldo' | 'jurosDescontos' | 'valorMulta'>): Numero {
  const { saldo, jurosDescontos, valorMulta } = titulo;
  return saldo == null ? saldo : saldo + (jurosDescontos ?? 0) + (valorMulta ?? 0);
}
