const BRL = new Intl.NumberFormat('pt-BR', { style: 'currency', currency: 'BRL' });

/** For texts; templates have the `currency` pipe. */
export function reais(valor: number): string {
  return BRL.format(valor);
}
