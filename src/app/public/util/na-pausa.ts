import { DestroyRef, inject } from '@angular/core';

const PAUSA_MS = 500;

/**
 * Answers what a seller types once no further key follows: a search that takes its time, or what has no button to store
 * it, since a phone may close the app any time.
 */
export function naPausa(responde: () => Promise<unknown>, pausaMs = PAUSA_MS): () => void {
  let espera: ReturnType<typeof setTimeout> | undefined;
  inject(DestroyRef).onDestroy(() => clearTimeout(espera));
  return () => {
    clearTimeout(espera);
    espera = setTimeout(() => void responde(), pausaMs);
  };
}
