const JANELAS = ['alert', 'action-sheet', 'loading', 'modal', 'popover'];
const FECHOU = ['Alert', 'ActionSheet', 'Loading', 'Modal', 'Popover'].map((janela) => `ion${janela}DidDismiss`);

/**
 * A window keeps the screen under it from screen readers. When two close together, each leaves that to the other, and
 * the screen would stay out of reach.
 */
export function liberaATela(): void {
  const aberta = JANELAS.map((janela) => `ion-${janela}:not(.overlay-hidden)`).join();
  const libera = () => {
    if (document.querySelector(aberta)) return;
    document.querySelector('ion-router-outlet')?.removeAttribute('aria-hidden');
    document.body.classList.remove('backdrop-no-scroll');
  };
  // It is taken out of the page right after the event.
  for (const evento of FECHOU) document.addEventListener(evento, () => queueMicrotask(libera));
}
