import { inject } from '@angular/core';
import { CargaInicialUtil } from './carga-inicial.util';

interface OpcoesDaIntegracao<O> {
  integracao: string;
  filtros: readonly O[];
}

/** How the options of a list were last chosen. Each ERP offers others, so each has its own. */
export class OpcoesGuardadas<O> {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  constructor(private readonly chave: string) {}

  /** Empty before the first choice. */
  le(): readonly O[] {
    return this.todas().find(({ integracao }) => integracao === this.integracao)?.filtros ?? [];
  }

  guarda(filtros: readonly O[]): void {
    const outras = this.todas().filter(({ integracao }) => integracao !== this.integracao);
    localStorage.setItem(this.chave, JSON.stringify([...outras, { integracao: this.integracao, filtros }]));
  }

  /** A text that can't be read counts as none. */
  private todas(): OpcoesDaIntegracao<O>[] {
    try {
      return JSON.parse(localStorage.getItem(this.chave) ?? '[]') as OpcoesDaIntegracao<O>[];
    } catch (erro) {
      console.warn(`${this.chave} não foi lido`, erro);
      return [];
    }
  }

  private get integracao(): string {
    return this.cargaInicialUtil.dadosGerais.emTipoIntegracao;
  }
}
