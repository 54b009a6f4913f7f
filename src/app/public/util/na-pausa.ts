import { DestroyRef, inject } from '@angular/core';

const PAUSA_MS = 500;

/** For what a seller types without a button to store it: once no further key follows, since a phone may close the app any time. */
export function naPausa(guarda: () => Promise<unknown>): () => void {
  let espera: ReturnType<typeof setTimeout> | undefined;
  inject(DestroyRef).onDestroy(() => clearTimeout(espera));
  return () => {
    clearTimeout(espera);
    espera = setTimeout(() => void guarda(), PAUSA_MS);
  };
}
