/* The numbers of a boleto, with their check digits as every bank reads them. */

import { modulo10, modulo11 } from '../../src/app/md-brivalo/documentos/digitos-do-boleto.ts';

const DIA = 24 * 60 * 60_000;
/** The due date stands as days from here, in four digits that began again at 1000 on 2025-02-22. */
const BASE_DO_VENCIMENTO = Date.UTC(1997, 9, 7);

export interface NumerosDoBoleto {
  codigoBarra: string;
  linhaDigitavel: string;
}

export function numerosDoBoleto(
  banco: string,
  nossoNumero: string,
  valor: number,
  vencimento: string,
): NumerosDoBoleto {
  const dias = Math.round((Date.parse(vencimento) - BASE_DO_VENCIMENTO) / DIA);
  const fator = dias > 9999 ? dias - 9000 : dias;
  const inicio = `${banco.padStart(3, '0').slice(-3)}9`;
  const dinheiro = digitos(fator, 4) + digitos(Math.round(valor * 100), 10);
  const livre = nossoNumero.replace(/\D/g, '').padStart(25, '0').slice(-25);
  const digito = modulo11(inicio + dinheiro + livre);
  const campos = [inicio + livre.slice(0, 5), livre.slice(5, 15), livre.slice(15)].map((c) => c + modulo10(c));
  const pontuados = campos.map((c) => `${c.slice(0, 5)}.${c.slice(5)}`);
  return {
    codigoBarra: inicio + digito + dinheiro + livre,
    linhaDigitavel: [...pontuados, digito, dinheiro].join(' '),
  };
}

function digitos(numero: number, quantidade: number): string {
  return String(numero).padStart(quantidade, '0').slice(-quantidade);
}
