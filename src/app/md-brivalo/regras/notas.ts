/** The order's note, its second note, and the client's own order number. */
export type CampoDaNota = 'observacao' | 'observacao2' | 'numPedCli';

export interface GuardaDasNotas {
  /** PC_SISTEMAS, or `enviaNumPedCliNoPedido`. */
  modoCinquenta: boolean;
  notasNoModoCinquenta: 'todas' | 'numero' | 'nenhuma';
  /** Outside that mode too the second note is guarded. */
  guardaNotaDois: boolean;
  /** A note at its limit loses one character more. */
  notaGuardaUmMenos: boolean;
  /** 0 counts as 100. */
  tamanhoMaximoObservacao: number;
}

const FORA_DA_NOTA = /[^\p{L}\p{N}\p{P}\p{Z}]/gu;

/** `msgTamanhoMaximoTexto`: what stays in the field while the seller types, and what he is told. */
export function guardaNota(
  texto: string,
  campo: CampoDaNota,
  guarda: GuardaDasNotas,
): { texto: string; aviso?: string } {
  // Accents written as marks of their own would be filtered out.
  const composto = texto.normalize('NFC');
  const limite = limiteDaNota(campo, guarda);
  if (limite === undefined) return { texto };
  if (composto.length >= limite) {
    const cortado = composto.slice(0, guarda.notaGuardaUmMenos ? limite - 1 : limite);
    return { texto: cortado, aviso: `Número máximo de caracteres é ${limite}!` };
  }
  return { texto: campo === 'numPedCli' ? texto : composto.replace(FORA_DA_NOTA, '') };
}

function limiteDaNota(campo: CampoDaNota, guarda: GuardaDasNotas): number | undefined {
  if (guarda.modoCinquenta) {
    if (guarda.notasNoModoCinquenta === 'nenhuma') return undefined;
    if (campo === 'numPedCli') return 15;
    return guarda.notasNoModoCinquenta === 'todas' ? 50 : undefined;
  }
  const guardada = campo === 'observacao' || (campo === 'observacao2' && guarda.guardaNotaDois);
  return guardada ? guarda.tamanhoMaximoObservacao || 100 : undefined;
}
