import { EmCurso } from '../util/em-curso';

const emUso = new EmCurso();

/**
 * For steps that ask a server about rows and note its answer there. Until they end no other seller's databases open:
 * his rows have the same numbers.
 */
export function usaOsBancos<R>(passos: Promise<R>): Promise<R> {
  return emUso.segue(passos);
}

export function bancosLivres(): Promise<void> {
  return emUso.terminam();
}
