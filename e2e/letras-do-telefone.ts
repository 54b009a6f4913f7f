import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';

const PASTA = 'node_modules/pdfmake/fonts/Roboto';
const PESOS = { Regular: '100 500', Medium: '501 900' };

const letras = Object.entries(PESOS).map(([nome, weight]) => {
  const dados = readFileSync(`${PASTA}/Roboto-${nome}.ttf`, 'base64');
  return `new FontFace('Roboto', Uint8Array.from(atob('${dados}'), (letra) => letra.charCodeAt(0)), { weight: '${weight}' })`;
});

/** Runs in each page: texts are as wide as on a phone, whatever letters this machine has. */
export const LETRAS_DO_TELEFONE = `
  for (const letra of [${letras.join()}]) document.fonts.add(letra);
  document.addEventListener('DOMContentLoaded', () =>
    document.documentElement.style.setProperty('--ion-font-family', 'Roboto'));`;

/** As the seller does it in the system of his phone: texts grow, lengths don't. */
export function mudaLetras(pagina: Page, porcento: number): Promise<void> {
  return pagina.evaluate(async (porcento) => {
    for (const { style } of [document.documentElement, document.body])
      style.setProperty('text-size-adjust', `${porcento}%`, 'important');
    // Rows follow in the next frame.
    await new Promise((desenhou) => requestAnimationFrame(() => requestAnimationFrame(desenhou)));
  }, porcento);
}
