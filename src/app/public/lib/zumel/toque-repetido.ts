/** As long after a tap, or after a window has come or gone, one at the same place still belongs to it. */
const LOGO_MS = 400;
const PERTO_PX = 30;
/** The small windows that come are deaf by themselves, for long enough (`surdo` in `tema.css`). */
const MUDANCAS = [
  'ionModalDidPresent',
  ...['ionActionSheet', 'ionAlert', 'ionModal', 'ionPopover'].map((janela) => `${janela}DidDismiss`),
];

interface Toque {
  alvo: Element;
  x: number;
  y: number;
}

/**
 * A tap that comes twice answers nothing that the first one has uncovered or moved under the finger. Elsewhere the
 * seller goes on at once. What counts is when the finger was there: a slow phone answers later.
 */
export function ignoraToqueRepetido(): void {
  let primeiro: Toque | undefined;
  let ate = 0;
  const espera = (desde: number) => (ate = Math.max(ate, desde + LOGO_MS));
  for (const mudanca of MUDANCAS) document.addEventListener(mudanca, () => espera(performance.now()));
  const olha = (evento: PointerEvent) => {
    // Neither keys nor a mouse.
    if (evento.pointerType !== 'touch') return;
    const toque = { alvo: evento.target as Element, x: evento.clientX, y: evento.clientY };
    const repetido = evento.timeStamp < ate && primeiro !== undefined && perto(primeiro, toque) && sumiu(primeiro);
    if (!repetido) {
      espera(evento.timeStamp);
      primeiro = toque;
      return;
    }
    // It starts nothing anew: whoever taps on gets through.
    evento.preventDefault();
    evento.stopImmediatePropagation();
  };
  document.addEventListener('click', olha, { capture: true });
}

function perto(a: Toque, b: Toque): boolean {
  return Math.hypot(a.x - b.x, a.y - b.y) < PERTO_PX;
}

/** Something else lies there by now. */
function sumiu({ alvo, x, y }: Toque): boolean {
  return !alvo.contains(document.elementFromPoint(x, y));
}
