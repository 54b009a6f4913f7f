import { Service } from '@angular/core';

/** A 0 stands for a character that is typed. */
const MOLDES = {
  documento: (letras: string) => (/^\d{0,11}$/.test(letras) ? '000.000.000-00' : '00.000.000/0000-00'),
  cnpj: () => '00.000.000/0000-00',
  telefone: ({ length }: string) => (length > 10 ? '(00) 00000-0000' : '(00) 0000-0000'),
  cep: () => '00000-000',
  data: () => '00/00/0000',
  uf: () => '00',
  inteiro: () => '000000',
};
const SOBRA: Partial<Record<Mascara, RegExp>> = {
  documento: /[^0-9A-Z]/g,
  cnpj: /[^0-9A-Z]/g,
  uf: /[^A-Z]/g,
};

export type Mascara = keyof typeof MOLDES;

export function temMascara(tipo = ''): tipo is Mascara {
  return tipo in MOLDES;
}

/** What has been typed so far, with its signs in place. Characters beyond the end are dropped. */
export function mascara(tipo: Mascara, texto: string): string {
  const semPais = tipo === 'telefone' ? texto.replace(/^\s*\+55/, '') : texto;
  const letras = semPais.toUpperCase().replace(SOBRA[tipo] ?? /\D/g, '');
  let inteira = '';
  let usadas = 0;
  for (const sinal of MOLDES[tipo](letras)) {
    if (usadas === letras.length) break;
    inteira += sinal === '0' ? letras[usadas++] : sinal;
  }
  return inteira;
}

/** Documents, phones and card dates in their Brazilian form. Undefined: the text is none of them. */
@Service()
export class MascaraUtil {
  /** CPF or CNPJ; the CNPJ may hold letters. */
  format(texto: string): string | undefined {
    const codigo = texto.toUpperCase().replace(/[\s./-]/g, '');
    return /^(\d{11}|[0-9A-Z]{12}\d{2})$/.test(codigo) ? mascara('documento', codigo) : undefined;
  }

  /** With area code; a country code or a leading 0 is dropped. */
  formatTel(texto: string): string | undefined {
    const digitos = texto.replace(/\D/g, '').replace(/^(0|55(?=\d{10,11}$))/, '');
    return /^\d{10,11}$/.test(digitos) ? mascara('telefone', digitos) : undefined;
  }

  /** MM/YYYY */
  formatDataCartao(texto: string): string | undefined {
    const partes = /^(0[1-9]|1[0-2])(?:20)?(\d{2})$/.exec(texto.replace(/\D/g, ''));
    return partes ? `${partes[1]}/20${partes[2]}` : undefined;
  }
}
