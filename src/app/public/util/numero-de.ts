const MILHARES = /^-?\d{1,3}(\.\d{3})+,|^-?\d{1,3}(\.\d{3}){2,}$/;
const UM_MILHAR = /^-?[1-9]\d{0,2}\.\d{3}$/;

/**
 * A typed number, "1.234,50" or "1234.5"; undefined when the text is none. A single point separates the decimals, but
 * with `milhares` "1.000" is a thousand, as quantities and amounts of money are written here.
 */
export function numeroDe(texto: string | number | null | undefined, milhares = false): number | undefined {
  if (typeof texto === 'number') return texto;
  const limpo = (texto ?? '').replace(/R\$|%|\s/g, '');
  const semMilhares = MILHARES.test(limpo) || (milhares && UM_MILHAR.test(limpo)) ? limpo.replaceAll('.', '') : limpo;
  const numero = semMilhares.replace(',', '.');
  return /^-?(\d+\.?\d*|\.\d+)$/.test(numero) ? Number(numero) : undefined;
}
