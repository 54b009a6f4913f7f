import { computed, signal } from '@angular/core';

const escala = signal(1);

/** How much larger than ours the letters of this phone are; the seller sets that in its system. */
export const escalaDaLetra = escala.asReadonly();

/** What stands side by side goes below each other on a phone. Style sheets know it as `.letras-grandes`. */
export const letrasGrandes = computed(() => escala() >= 1.15);

/** Keeps both in step with the phone. Style sheets multiply the heights of lines of text by `--letra`. */
export function acompanhaALetra(): void {
  const letra = document.createElement('div');
  letra.style.cssText = 'position: absolute; visibility: hidden; font-size: 1rem; line-height: 1';
  letra.textContent = '\u00a0';
  document.body.append(letra);
  new ResizeObserver(([{ contentRect }]) => {
    escala.set(contentRect.height / 16 || 1);
    const { style, classList } = document.documentElement;
    style.setProperty('--letra', String(escala()));
    classList.toggle('letras-grandes', letrasGrandes());
  }).observe(letra);
}
