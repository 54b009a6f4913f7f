import type { DadosGerais } from './carga-inicial.util';

/** The edition for those who visit and sell nothing: without the sales side of the app. */
export function soAgenda({ perfilContaModuloChave }: Pick<DadosGerais, 'perfilContaModuloChave'>): boolean {
  return perfilContaModuloChave === 'zelt-agenda';
}
