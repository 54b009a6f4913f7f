import {
  type CdkVirtualScrollViewport,
  VIRTUAL_SCROLL_STRATEGY,
  type VirtualScrollStrategy,
} from '@angular/cdk/scrolling';
import { computed, Directive, effect, input, untracked } from '@angular/core';
import { distinctUntilChanged, Subject } from 'rxjs';

/** Drawn above and below what is in view, in pixels. */
const FOLGA = 500;

/** Scrolls rows whose heights are known before they are drawn; they need not be the same. */
@Directive({
  selector: 'cdk-virtual-scroll-viewport[alturas]',
  providers: [{ provide: VIRTUAL_SCROLL_STRATEGY, useExisting: AlturasDirective }],
})
export class AlturasDirective implements VirtualScrollStrategy {
  /** Of every row, in pixels. */
  readonly alturas = input.required<readonly number[]>();

  private readonly indice = new Subject<number>();
  readonly scrolledIndexChange = this.indice.pipe(distinctUntilChanged());
  private janela?: CdkVirtualScrollViewport;
  /** A list in a window that is just opening has no height yet. */
  private readonly tamanho = new ResizeObserver(() => this.janela?.checkViewportSize());
  /** Where each row begins, and at last where the list ends. */
  private readonly inicios = computed(() => {
    let fim = 0;
    return [0, ...this.alturas().map((altura) => (fim += altura))];
  });

  constructor() {
    effect(() => {
      this.inicios();
      untracked(() => this.onDataLengthChanged());
    });
  }

  attach(janela: CdkVirtualScrollViewport): void {
    this.janela = janela;
    this.tamanho.observe(janela.elementRef.nativeElement);
    this.onDataLengthChanged();
  }

  detach(): void {
    this.tamanho.disconnect();
    this.indice.complete();
    this.janela = undefined;
  }

  onDataLengthChanged(): void {
    this.janela?.setTotalContentSize(this.inicios().at(-1)!);
    this.onContentScrolled();
  }

  onContentScrolled(): void {
    const { janela } = this;
    if (!janela) return;
    const topo = janela.measureScrollOffset();
    const end = Math.min(this.linhaEm(topo + janela.getViewportSize() + FOLGA) + 1, janela.getDataLength());
    const start = Math.min(this.linhaEm(topo - FOLGA), end);
    janela.setRenderedRange({ start, end });
    janela.setRenderedContentOffset(this.inicios()[start]);
    this.indice.next(this.linhaEm(topo));
  }

  scrollToIndex(indice: number, behavior: ScrollBehavior): void {
    this.janela?.scrollToOffset(this.inicios()[indice], behavior);
  }

  onContentRendered(): void {
    // Nothing is to be measured.
  }

  onRenderedOffsetChanged(): void {
    // Nothing is to be measured.
  }

  /** The last row that begins at or above this height. */
  private linhaEm(altura: number): number {
    const inicios = this.inicios();
    let [primeira, ultima] = [0, Math.max(inicios.length - 2, 0)];
    while (primeira < ultima) {
      const meio = Math.ceil((primeira + ultima) / 2);
      if (inicios[meio] <= altura) primeira = meio;
      else ultima = meio - 1;
    }
    return primeira;
  }
}
