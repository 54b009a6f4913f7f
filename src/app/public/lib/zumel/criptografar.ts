/** Shared with the server. */
export interface Mistura {
  chave: string;
  deslocamento: number;
  modulo: number;
}

/** The text as hexadecimal, each character mixed with the key and the one before it. */
export function criptografar(frase: string, { chave, deslocamento, modulo }: Mistura): string {
  let anterior = deslocamento;
  let saida = hexadecimal(deslocamento);
  const texto = frase.trim();
  for (let i = 0; i < texto.length; i++) {
    anterior = ((texto.charCodeAt(i) + anterior) % modulo) ^ chave.charCodeAt(i % chave.length);
    saida += hexadecimal(anterior);
  }
  return saida;
}

function hexadecimal(valor: number): string {
  return valor.toString(16).padStart(2, '0').slice(-2);
}
