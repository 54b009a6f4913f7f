const JANELAS = ['alert', 'action-sheet', 'loading', 'modal', 'popover'];
const FECHOU = ['Alert', 'ActionSheet', 'Loading', 'Modal', 'Popover'].map((janela) => `ion${janela}DidDismiss`);

/**
 * A window keeps what is under it from screen readers. When another one closes at the same moment, each leaves it to the
 * other to give that back, and the screen, or the window now on top, would stay out of reach.
 */
export function liberaATela(): void {
  const aberta = JANELAS.map((janela) => `ion-${janela}:not(.overlay-hidden)`).join();
  const libera = () => {
    const doAlto = [...document.querySelectorAll(aberta)].at(-1);
    if (doAlto) return doAlto.removeAttribute('aria-hidden');
    document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  };
  // It is taken out of the page right after the event.
  for (const evento of FECHOU) document.addEventListener(evento, () => queueMicrotask(libera));
}
