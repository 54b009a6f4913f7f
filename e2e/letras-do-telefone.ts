import { readFileSync } from 'node:fs';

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
