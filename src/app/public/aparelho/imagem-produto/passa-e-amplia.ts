/*
 * Keeps the state of a row of pictures and hands it to the page as two CSS transforms: one for the
 * row, one for the enlarged picture. A press goes through `toca`, `move` and `solta`, which share
 * `dedos`. With two fingers `move` enlarges, with one it shifts an enlarged picture, else it drags
 * the row. Enlarging by fingers, double tap or wheel goes through `ampliaEm`, which does nothing
 * unless `amplia()` allows it, and then `mostra`, which keeps the shift within the edges.
 */
import { computed, linkedSignal, signal } from '@angular/core';

interface Ponto {
  x: number;
  y: number;
}

const AMPLIACAO_MAXIMA = 5;
const AMPLIACAO_DO_TOQUE_DUPLO = 2.5;
/** Part of the width after which a swipe turns to the next picture. */
const PASSA_EM = 0.18;
const INTEIRA = { escala: 1, x: 0, y: 0 };

/** Turns and enlarges a row of pictures, by fingers and by mouse alike. */
export class PassaEAmplia {
  readonly indice: ReturnType<typeof linkedSignal<number, number>>;
  readonly arrastando = signal(false);
  readonly faixa = computed(() => `translateX(calc(${-100 * this.indice()}% + ${this.deslocada()}px))`);
  readonly ampliada = computed(() => {
    const { escala, x, y } = this.vista();
    return `translate(${x}px, ${y}px) scale(${escala})`;
  });

  private readonly vista = signal(INTEIRA);
  private readonly deslocada = signal(0);
  /** Fingers on the screen, or the pressed mouse. */
  private readonly dedos = new Map<number, Ponto>();

  constructor(
    private readonly quantas: () => number,
    private readonly amplia: () => boolean,
    primeira: () => number = () => 0,
  ) {
    // Holds what `vai` sets until `quantas` changes; then the row starts again at `primeira()`.
    this.indice = linkedSignal({ source: this.quantas, computation: () => primeira() });
  }

  vai(passos: number): void {
    // Stops at both ends. An empty row gives a maximum of -1, which the outer limit turns into 0.
    const indice = Math.max(0, Math.min(this.quantas() - 1, this.indice() + passos));
    // A step that leads nowhere, at the end of the row, leaves the enlargement as it is.
    if (indice !== this.indice()) this.vista.set(INTEIRA);
    this.indice.set(indice);
  }

  toca(evento: PointerEvent): void {
    if (evento.button) return;
    // Later events of this finger keep coming to this element, even when it slides off.
    (evento.currentTarget as Element).setPointerCapture(evento.pointerId);
    this.dedos.set(evento.pointerId, evento);
    this.arrastando.set(true);
  }

  move(evento: PointerEvent): void {
    const antes = this.dedos.get(evento.pointerId);
    if (!antes) return;
    // With three fingers down, the one among the others that touched first counts.
    const [outro] = [...this.dedos].filter(([id]) => id !== evento.pointerId).map(([, ponto]) => ponto);
    this.dedos.set(evento.pointerId, evento);
    const area = areaDe(evento);
    if (outro) {
      const meio = { x: (evento.x + outro.x) / 2, y: (evento.y + outro.y) / 2 };
      // The fingers going from 100 to 150 pixels apart give a factor of 1.5. This needs `antes`,
      // read before the map took the new place.
      this.ampliaEm(area, meio, entre(evento, outro) / entre(antes, outro));
    } else if (this.vista().escala > 1) {
      const { escala, x, y } = this.vista();
      this.mostra(area, { escala, x: x + evento.x - antes.x, y: y + evento.y - antes.y });
    } else {
      this.deslocada.update((x) => x + evento.x - antes.x);
    }
  }

  solta(evento: PointerEvent): void {
    if (!this.dedos.delete(evento.pointerId) || this.dedos.size) return;
    this.arrastando.set(false);
    // A row 400 wide dragged by -80 gives -0.2, past the limit, so `vai(1)` shows the next
    // picture.
    const parte = this.deslocada() / areaDe(evento).width;
    this.deslocada.set(0);
    if (Math.abs(parte) > PASSA_EM) this.vai(-Math.sign(parte));
  }

  toqueDuplo(evento: MouseEvent): void {
    // The factor 0 is raised to scale 1 in `ampliaEm`, where `mostra` allows no shift, so the
    // whole picture is back.
    const fator = this.vista().escala > 1 ? 0 : AMPLIACAO_DO_TOQUE_DUPLO;
    this.ampliaEm(areaDe(evento), evento, fator);
  }

  roda(evento: WheelEvent): void {
    if (!this.amplia()) return;
    evento.preventDefault();
    // Equal turns up and down cancel out: -100 gives about 1.4, and 100 gives about 0.72.
    this.ampliaEm(areaDe(evento), evento, Math.exp(-evento.deltaY / 300));
  }

  /** The place under the fingers stays where it is. */
  private ampliaEm(area: DOMRect, { x, y }: Ponto, fator: number): void {
    if (!this.amplia()) return;
    const antes = this.vista();
    const escala = Math.max(1, Math.min(AMPLIACAO_MAXIMA, antes.escala * fator));
    // Measured from the centre of the area, as the shift is. Going from scale 1 to 2 at 100 right
    // of the centre gives x = 100 - 100 * 2 = -100.
    const meio = { x: x - area.x - area.width / 2, y: y - area.y - area.height / 2 };
    const cresce = escala / antes.escala;
    this.mostra(area, {
      escala,
      x: meio.x - (meio.x - antes.x) * cresce,
      y: meio.y - (meio.y - antes.y) * cresce,
    });
  }

  /** No further than to the edge of the picture. */
  private mostra({ width, height }: DOMRect, { escala, x, y }: typeof INTEIRA): void {
    const ate = (lado: number, valor: number) => {
      // A width of 400 at scale 2 overhangs by 200 on each side; at scale 1 by nothing.
      const borda = (lado * (escala - 1)) / 2;
      return Math.max(-borda, Math.min(borda, valor));
    };
    this.vista.set({ escala, x: ate(width, x), y: ate(height, y) });
  }
}

function areaDe(evento: Event): DOMRect {
  // `currentTarget` is set only while the event is being handled, so this must not be called after
  // an await.
  return (evento.currentTarget as Element).getBoundingClientRect();
}

function entre(a: Ponto, b: Ponto): number {
  // At least 1, because `move` divides by it.
  return Math.max(1, Math.hypot(a.x - b.x, a.y - b.y));
}
