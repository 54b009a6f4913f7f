import { inject } from '@angular/core';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';

/** Whether the user supervises sellers, and chooses whose figures he sees. */
export function veTodos(): boolean {
  return inject(ValidaFlagsUtil).usaModuloSupervisor && inject(CargaInicialUtil).dadosGerais.isUsuarioSupervisor;
}

/** Whose figures a screen begins with: those of the seller as whom the user works; undefined where he sees all. */
export function vendedorInicial(): number | undefined {
  return veTodos() ? undefined : inject(CargaInicialUtil).dadosGerais.vendedorEscolhido.vendedorId;
}
