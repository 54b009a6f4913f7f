import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { Integracao } from '../contrato/integracao';

/** The order's note, its second note, and the client's own order number. */
export type CampoDaNota = 'observacao' | 'observacao2' | 'numPedCli';

const FORA_DA_NOTA = /[^\p{L}\p{N}\p{P}\p{Z}]/gu;

/** Characters in a note. */
export const LIMITE_DA_NOTA = 100;

/** Undefined: no limit. `curtas`: short notes, and the client's own order number. */
export function limiteDaNota(
  campo: CampoDaNota,
  curtas: boolean,
  { limiteDasNotas }: Pick<Integracao, 'limiteDasNotas'>,
  { qtdCaracteresObservacaoTotais }: Pick<FlagsDaConta, 'qtdCaracteresObservacaoTotais'>,
): number | undefined {
  if (curtas) return campo === 'numPedCli' ? 15 : 50;
  if (campo === 'observacao') return (limiteDasNotas === 'pelaFlag' && qtdCaracteresObservacaoTotais) || LIMITE_DA_NOTA;
  return campo === 'observacao2' && limiteDasNotas === 'ambas' ? LIMITE_DA_NOTA : undefined;
}

/** What stays of a note, and what the seller is told when it is full. */
export interface NotaGuardada {
  texto: string;
  aviso?: string;
}

/** What stays in the field while the seller types. */
export function guardaNota(texto: string, campo: CampoDaNota, limite: number | undefined): NotaGuardada {
  if (limite === undefined) return { texto };
  // Accents written as marks of their own would be filtered out.
  const composto = texto.normalize('NFC');
  if (composto.length >= limite) {
    return { texto: composto.slice(0, limite), aviso: `Número máximo de caracteres é ${limite}!` };
  }
  return { texto: campo === 'numPedCli' ? texto : composto.replace(FORA_DA_NOTA, '') };
}

/** Some ERPs take one character less than the seller is told. */
export function semUltimo({ texto, aviso }: NotaGuardada): NotaGuardada {
  return aviso ? { texto: texto.slice(0, -1), aviso } : { texto };
}
