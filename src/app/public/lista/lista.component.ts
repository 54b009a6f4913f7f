import { CdkVirtualForOf, CdkVirtualScrollViewport } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, contentChild, effect, input, TemplateRef, untracked, viewChild } from '@angular/core';
import { AlturasDirective } from './alturas.directive';
import { CargaComponent } from './carga.component';
import { escalaDaLetra } from './escala-da-letra';
import type { Lista } from './lista';

/** Rows before the end at which the next page is fetched. */
const ANTECEDENCIA = 20;

/**
 * A list with its four faces: loading, empty, failed, filled. Only the rows in view exist, so their heights are
 * given. It fills its place in an `ion-content` that does not scroll itself:
 *
 * `<app-lista [lista]="clientes" [altura]="88" vazia="Nenhum cliente encontrado para a sua pesquisa.">
 *    <ng-template let-cliente> … </ng-template>
 *  </app-lista>`
 */
@Component({
  selector: 'app-lista',
  templateUrl: './lista.component.html',
  styleUrl: './lista.component.css',
  imports: [AlturasDirective, CargaComponent, CdkVirtualForOf, CdkVirtualScrollViewport, NgTemplateOutlet],
})
export class ListaComponent<L> {
  /** Missing where the rows are at hand. */
  readonly lista = input<Lista<L>>();
  /** The rows that show; all of the list's unless given. */
  readonly visiveis = input<readonly L[]>();
  /** Of a row, in pixels, with letters of the usual size: rows grow with them. A function where the rows differ. */
  readonly altura = input.required<number | ((linha: L) => number)>();
  readonly vazia = input.required<string>();

  protected readonly linha = contentChild.required<TemplateRef<{ $implicit: L }>>(TemplateRef);
  private readonly janela = viewChild(CdkVirtualScrollViewport);
  protected readonly linhas = computed(() => this.visiveis() ?? this.lista()?.linhas() ?? []);
  protected readonly alturas = computed(() => {
    const altura = this.altura();
    const naEscala = (pixels: number) => Math.round(pixels * escalaDaLetra());
    return this.linhas().map((linha) => naEscala(typeof altura === 'number' ? altura : altura(linha)));
  });
  protected readonly alturaDoEsqueleto = computed(() => {
    const altura = this.altura();
    return escalaDaLetra() * (typeof altura === 'number' ? altura : 120);
  });
  /** The same row read again is no other one. */
  private readonly primeira = computed(() => this.linhas().at(0) as { id?: unknown } | undefined, {
    equal: (a, b) => a === b || (a?.id !== undefined && a.id === b?.id),
  });

  constructor() {
    // What a search finds is shown from its first row on.
    effect(() => {
      this.primeira();
      untracked(() => this.janela()?.scrollToIndex(0));
    });
  }

  /** A new search fills the rows that are there, which takes a fraction of the time of making others. */
  protected readonly porLugar = (lugar: number): number => lugar;

  /** For the answer to another question. */
  aoTopo(): void {
    this.janela()?.scrollToIndex(0);
  }

  protected rolou(): void {
    const fim = this.janela()?.getRenderedRange().end ?? 0;
    if (fim >= this.linhas().length - ANTECEDENCIA) void this.lista()?.mais();
  }
}
