/**
 * The position of the band that a value falls in. `teto`: the first limit that it does not exceed, undefined above all
 * of them. The others count limits reached, 0 below all of them: `alcancados` how many, whatever their order, `ultimo`
 * up to the last one reached.
 */
export function faixaDe(valor: number, limites: readonly number[], modo: 'teto'): number | undefined;
export function faixaDe(valor: number, limites: readonly number[], modo: 'alcancados' | 'ultimo'): number;
export function faixaDe(valor: number, limites: readonly number[], modo: 'teto' | 'alcancados' | 'ultimo') {
  if (modo === 'alcancados') return limites.filter((limite) => valor >= limite).length;
  if (modo === 'ultimo') return limites.reduce((faixa, limite, i) => (valor >= limite ? i + 1 : faixa), 0);
  const posicao = limites.findIndex((limite) => valor <= limite);
  return posicao < 0 ? undefined : posicao;
}
