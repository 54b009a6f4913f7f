/*
 * Holds the filter of one report, which comes in two kinds: one with a `contexto` opens the client
 * search, the other a window built from its sections. `atual` is the single state; the window's
 * answer, the kept choices and the clearing all end in it. It starts again from the report's own
 * choices when the report changes. Loading rows is left to the caller, which learns from `abre`
 * whether there is a reason to.
 */
import { computed, inject, linkedSignal } from '@angular/core';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { FiltroComponent } from '../../../../public/lista/filtro.component';
import type { Escolhas, SecaoDeFiltro } from '../../../../public/lista/secoes.component';
import { BuscaClienteComponent, type FiltroDaBusca } from '../../../components/busca-cliente/busca-cliente.component';
import { CONTEXTOS } from '../../../components/busca-cliente/contextos';
import type { Relatorio } from './relatorio';

const SEM_FILTRO: FiltroDaBusca = { descricao: '', ordernar: '', filtros: [], escolhas: {} };

/** What the seller has chosen in a report's window. Whatever narrows the rows is told by `descricao`. */
export class FiltroEscolhido {
  private readonly janelaService = inject(JanelaService);

  /**
   * Only a filter of sections may have a default; for the other kind, or for none, it is empty.
   */
  private readonly padrao = computed<Escolhas>(() => {
    const filtro = this.filtro();
    return (filtro && 'padrao' in filtro && filtro.padrao) || {};
  });
  /**
   * Kept choices win over the default as a whole and are not merged with it here. The description
   * stays empty until `descreve` has read the sections.
   */
  readonly atual = linkedSignal<FiltroDaBusca>(() => {
    const filtro = this.filtro();
    const guardadas = filtro && 'guardadas' in filtro ? filtro.guardadas : undefined;
    return { ...SEM_FILTRO, escolhas: guardadas ?? this.padrao() };
  });

  constructor(private readonly filtro: () => Relatorio<never>['filtro']) {}

  /** For what was kept from the last time. */
  async descreve(): Promise<void> {
    // The choices already count before this; running them through `escolhe` adds the texts, which
    // only the sections know.
    const filtro = this.filtro();
    if (filtro && 'guardadas' in filtro) this.escolhe(await filtro.secoes(), this.atual().escolhas);
  }

  /** Answers whether something was applied. */
  async abre(): Promise<boolean> {
    const filtro = this.filtro();
    if (!filtro) return false;
    if ('contexto' in filtro) {
      // An earlier answer is handed to the window only while it has a description.
      const atual = this.atual().descricao ? this.atual() : undefined;
      const entradas = { contexto: filtro.contexto, tipoCanalVenda: filtro.canais?.(), atual };
      const escolhido = await this.janelaService.abreJanela(BuscaClienteComponent, entradas);
      if (escolhido) this.atual.set(escolhido);
      return !!escolhido;
    }
    const secoes = await filtro.secoes();
    const { escolhas } = this.atual();
    const escolhidas = await this.janelaService.abreJanela(FiltroComponent, {
      titulo: filtro.titulo,
      secoes,
      escolhas,
    });
    // Closing the window without an answer leaves the earlier choices in force.
    if (escolhidas) this.escolhe(secoes, escolhidas);
    return !!escolhidas;
  }

  limpa(): void {
    const filtro = this.filtro();
    // What was taken back is not ticked again in the window.
    if (filtro && 'contexto' in filtro) localStorage.removeItem(CONTEXTOS[filtro.contexto].chave);
    // Goes back to the default, not to the choices kept from last time.
    this.atual.set({ ...SEM_FILTRO, escolhas: this.padrao() });
  }

  /**
   * A section left without values falls back to its default, and default values are not described.
   * With a default of ordem: ['nome'], the answer ordem: [], canal: ['A'] becomes ordem: ['nome'],
   * canal: ['A'], and only the text of A is told.
   */
  private escolhe(secoes: readonly SecaoDeFiltro[], escolhidas: Escolhas): void {
    const padrao = this.padrao();
    const feitas = Object.entries(escolhidas).filter(([, valores]) => valores.length);
    const escolhas: Escolhas = { ...padrao, ...Object.fromEntries(feitas) };
    const textos = secoes.flatMap(({ chave, opcoes }) =>
      opcoes
        .filter(({ valor }) => escolhas[chave]?.includes(valor) && !padrao[chave]?.includes(valor))
        .map(({ texto }) => texto),
    );
    this.atual.set({ ...SEM_FILTRO, escolhas, descricao: textos.join(', ') });
  }
}
