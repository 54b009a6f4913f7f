import { arredonda } from './arredonda';

const BRL = new Intl.NumberFormat('pt-BR', { style: 'currency', currency: 'BRL' });

/** For texts; templates have the `currency` pipe. Rounded as totals are, so that figures beside each other add up. */
export function reais(valor: number, casas = 2): string {
  if (casas === 2) return BRL.format(arredonda(valor, casas));
  const decimais = { minimumFractionDigits: casas, maximumFractionDigits: casas };
  return arredonda(valor, casas).toLocaleString('pt-BR', { style: 'currency', currency: 'BRL', ...decimais });
}
