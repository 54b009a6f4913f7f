const TIPOS: Record<number, string> = { 14: 'Pessoa Física', 18: 'Pessoa Jurídica' };

/** By the length of a CPF or CNPJ with its signs. While it is unfinished the last type stays. */
export function tipoDaPessoa(cpfCnpj: string, anterior = ''): string {
  return TIPOS[cpfCnpj.length] ?? anterior;
}
