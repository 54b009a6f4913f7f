let escala: number | undefined;

/** How much larger than ours the letters of this phone are; the seller sets that in its system. */
export function escalaDaLetra(): number {
  if (escala === undefined) {
    const letra = document.createElement('div');
    letra.style.cssText = 'position: absolute; visibility: hidden; font-size: 1rem; line-height: 1';
    letra.textContent = 'A';
    document.body.append(letra);
    escala = letra.offsetHeight / 16 || 1;
    letra.remove();
  }
  return escala;
}
