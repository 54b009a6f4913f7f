/** The order's note, its second note, and the client's own order number. */
export type CampoDaNota = 'observacao' | 'observacao2' | 'numPedCli';

const FORA_DA_NOTA = /[^\p{L}\p{N}\p{P}\p{Z}]/gu;

/**
 * `msgTamanhoMaximoTexto`: what stays in the field while the seller types, and what he is told. `modoCinquenta`:
 * PC_SISTEMAS, or `enviaNumPedCliNoPedido`. Otherwise `guardaNotaDois` limits the second note too.
 */
export function guardaNota(
  texto: string,
  campo: CampoDaNota,
  modoCinquenta: boolean,
  guardaNotaDois = false,
): { texto: string; aviso?: string } {
  // Accents written as marks of their own would be filtered out.
  const composto = texto.normalize('NFC');
  const limite = limiteDaNota(campo, modoCinquenta, guardaNotaDois);
  if (limite === undefined) return { texto };
  if (composto.length >= limite) {
    return { texto: composto.slice(0, limite), aviso: `Número máximo de caracteres é ${limite}!` };
  }
  return { texto: campo === 'numPedCli' ? texto : composto.replace(FORA_DA_NOTA, '') };
}

function limiteDaNota(campo: CampoDaNota, modoCinquenta: boolean, guardaNotaDois: boolean): number | undefined {
  if (modoCinquenta) return campo === 'numPedCli' ? 15 : 50;
  return campo === 'observacao' || (campo === 'observacao2' && guardaNotaDois) ? 100 : undefined;
}
