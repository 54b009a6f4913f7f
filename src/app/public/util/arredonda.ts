/** To so many decimal places, halves away from zero. */
export function arredonda(valor: number, casas: number): number {
  const fator = 10 ** casas;
  // 14 digits drop what binary fractions add or lack: 1.005 × 100 is 100.49999999999999.
  const inteiro = Math.round(Number((Math.abs(valor) * fator).toPrecision(14)));
  return (Math.sign(valor) * inteiro) / fator + 0; // no "-0"
}
