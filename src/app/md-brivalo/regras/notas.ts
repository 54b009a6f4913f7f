import type { Integracao } from '../integracoes/integracao';

/** The order's note, its second note, and the client's own order number. */
export type CampoDaNota = 'observacao' | 'observacao2' | 'numPedCli';

const FORA_DA_NOTA = /[^\p{L}\p{N}\p{P}\p{Z}]/gu;

/** What an account lets its sellers write. */
export interface RegraDasNotas extends Partial<
  Pick<Integracao, 'guardaNotaDois' | 'notaGuardaUmMenos' | 'notasLongas'>
> {
  /** Short notes, and the client's own order number: PC_SISTEMAS, or `enviaNumPedCliNoPedido`. */
  modoCinquenta: boolean;
  /** Of the order's note. */
  limite?: number;
}

/** What stays in the field while the seller types, and what he is told. */
export function guardaNota(texto: string, campo: CampoDaNota, regra: RegraDasNotas): { texto: string; aviso?: string } {
  // Accents written as marks of their own would be filtered out.
  const composto = texto.normalize('NFC');
  const limite = limiteDaNota(campo, regra);
  if (limite === undefined) return { texto };
  if (composto.length >= limite) {
    return {
      texto: composto.slice(0, limite - Number(regra.notaGuardaUmMenos ?? false)),
      aviso: `Número máximo de caracteres é ${limite}!`,
    };
  }
  return { texto: campo === 'numPedCli' ? texto : composto.replace(FORA_DA_NOTA, '') };
}

function limiteDaNota(
  campo: CampoDaNota,
  { modoCinquenta, guardaNotaDois, notasLongas, limite = 100 }: RegraDasNotas,
): number | undefined {
  if (modoCinquenta && campo === 'numPedCli') return 15;
  if (modoCinquenta && !notasLongas) return 50;
  return campo === 'observacao' || (campo === 'observacao2' && guardaNotaDois) ? limite : undefined;
}
