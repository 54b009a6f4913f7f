/* Numbers with valid check digits. */

/** With punctuation, such as 12.345.678/0001-95. `raiz` has at most 8 digits. */
export function cnpj(raiz: number, filial = 1): string {
  const base = String(raiz).padStart(8, '0') + String(filial).padStart(4, '0');
  const digitos = comDigitos(base, [5, 4, 3, 2, 9, 8, 7, 6, 5, 4, 3, 2], [6, 5, 4, 3, 2, 9, 8, 7, 6, 5, 4, 3, 2]);
  return digitos.replace(/(\d\d)(\d{3})(\d{3})(\d{4})(\d\d)/, '$1.$2.$3/$4-$5');
}

/** With punctuation, such as 123.456.789-09. */
export function cpf(base: number): string {
  const digitos = comDigitos(
    String(base).padStart(9, '0'),
    [10, 9, 8, 7, 6, 5, 4, 3, 2],
    [11, 10, 9, 8, 7, 6, 5, 4, 3, 2],
  );
  return digitos.replace(/(\d{3})(\d{3})(\d{3})(\d\d)/, '$1.$2.$3-$4');
}

/** Barcode of a product made in Brazil. */
export function ean13(numero: number): string {
  const base = `789${String(numero).padStart(9, '0')}`;
  return `${base}${(10 - (soma(base, [1, 3, 1, 3, 1, 3, 1, 3, 1, 3, 1, 3]) % 10)) % 10}`;
}

/** Access key of an invoice: 43 digits and their check digit. */
export function chaveNfe(base: string): string {
  return comDigitos(
    base,
    [...base].map((_, i) => ((base.length - 1 - i) % 8) + 2),
  );
}

function comDigitos(base: string, ...pesos: number[][]): string {
  return pesos.reduce((digitos, p) => {
    const resto = soma(digitos, p) % 11;
    return digitos + (resto < 2 ? 0 : 11 - resto);
  }, base);
}

function soma(digitos: string, pesos: number[]): number {
  return pesos.reduce((total, peso, i) => total + peso * Number(digitos[i]), 0);
}
