/**
 * "100-10%" is 90, as on a shop's calculator: a percentage after plus or minus is one of what stands before it.
 * Undefined: the expression has no value.
 */
export function calculaExpressao(expressao: string): number | undefined {
  if (!/^-?[\d,]+%?([-+*/][\d,]+%?)*$/.test(expressao)) return undefined;
  let total = 0;
  for (const [, sinal, produto] of expressao.matchAll(/([-+]?)([^-+]+)/g)) {
    const fatores = produto.split(/(?=[*/])/);
    const doTotal = sinal && total !== 0 && fatores.length === 1 && produto.endsWith('%');
    const valor = fatores.reduce((parcial, fator) => {
      const numero = numeroDoFator(fator.replace(/^[*/]/, ''));
      return fator.startsWith('/') ? parcial / numero : parcial * numero;
    }, 1);
    total += (sinal === '-' ? -1 : 1) * (doTotal ? total * valor : valor);
  }
  return Number.isFinite(total) ? Number(total.toPrecision(12)) : undefined;
}

function numeroDoFator(texto: string): number {
  const numero = Number(texto.replace('%', '').replace(',', '.'));
  return texto.endsWith('%') ? numero / 100 : numero;
}
