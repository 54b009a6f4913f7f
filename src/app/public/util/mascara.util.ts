import { Service } from '@angular/core';

/** Documents, phones and card dates in their Brazilian form. Undefined: the text is none of them. */
@Service()
export class MascaraUtil {
  /** CPF or CNPJ; the CNPJ may hold letters. */
  format(texto: string): string | undefined {
    const codigo = texto.toUpperCase().replace(/[\s./-]/g, '');
    const cpf = /^(\d{3})(\d{3})(\d{3})(\d{2})$/.exec(codigo);
    if (cpf) return `${cpf[1]}.${cpf[2]}.${cpf[3]}-${cpf[4]}`;
    const cnpj = /^(\w{2})(\w{3})(\w{3})(\w{4})(\d{2})$/.exec(codigo);
    return cnpj ? `${cnpj[1]}.${cnpj[2]}.${cnpj[3]}/${cnpj[4]}-${cnpj[5]}` : undefined;
  }

  /** With area code; a country code or a leading 0 is dropped. */
  formatTel(texto: string): string | undefined {
    const digitos = texto.replace(/\D/g, '').replace(/^(0|55(?=\d{10,11}$))/, '');
    const partes = /^(\d{2})(\d{4,5})(\d{4})$/.exec(digitos);
    return partes ? `(${partes[1]}) ${partes[2]}-${partes[3]}` : undefined;
  }

  /** MM/YY */
  formatDataCartao(texto: string): string | undefined {
    const partes = /^(0[1-9]|1[0-2])(?:20)?(\d{2})$/.exec(texto.replace(/\D/g, ''));
    return partes ? `${partes[1]}/${partes[2]}` : undefined;
  }
}
