const BRL = new Intl.NumberFormat('pt-BR', { style: 'currency', currency: 'BRL' });

/** For texts; templates have the `currency` pipe. */
export function reais(valor: number, casas = 2): string {
  if (casas === 2) return BRL.format(valor);
  const decimais = { minimumFractionDigits: casas, maximumFractionDigits: casas };
  return valor.toLocaleString('pt-BR', { style: 'currency', currency: 'BRL', ...decimais });
}
