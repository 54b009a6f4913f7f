import { FalhaArquivo } from '../../public/arquivos/falha-arquivo';
import { modulo10, modulo11 } from './digitos-do-boleto';

/** The 44 digits under the bars. A wrong one would send the money elsewhere, so both check digits are looked at. */
export function confereBoleto({
  codigoBarra,
  linhaDigitavel,
}: Record<'codigoBarra' | 'linhaDigitavel', string>): string {
  const codigo = codigoBarra.replace(/\D/g, '');
  const confere = codigo.length === 44 && Number(codigo[4]) === modulo11(codigo.slice(0, 4) + codigo.slice(5));
  if (!confere || linhaDigitavel.replace(/\D/g, '') !== linhaDe(codigo)) throw new FalhaArquivo('boletoInvalido');
  return codigo;
}

/** The digits that are typed: those of the bars in another order, three of the fields with a check digit. */
function linhaDe(codigo: string): string {
  const livre = codigo.slice(19);
  const campos = [codigo.slice(0, 4) + livre.slice(0, 5), livre.slice(5, 15), livre.slice(15)];
  return campos.map((campo) => campo + modulo10(campo)).join('') + codigo.slice(4, 19);
}
