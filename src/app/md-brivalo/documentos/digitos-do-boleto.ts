/* Check digits of a boleto. The demonstration server makes its numbers with them. */

export function modulo10(campo: string): number {
  const soma = [...campo].reverse().reduce((total, digito, i) => {
    const parcela = Number(digito) * (i % 2 ? 1 : 2);
    return total + (parcela > 9 ? parcela - 9 : parcela);
  }, 0);
  return (10 - (soma % 10)) % 10;
}

export function modulo11(codigo: string): number {
  const soma = [...codigo].reverse().reduce((total, digito, i) => total + Number(digito) * ((i % 8) + 2), 0);
  const resto = 11 - (soma % 11);
  return resto > 9 ? 1 : resto;
}
