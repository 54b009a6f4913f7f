/** The colour of a text that can be read on a background given as "#rrggbb". */
export function fonteSobre(fundo: string | undefined): string {
  const [r, g, b] = [1, 3, 5].map((i) => parseInt((fundo ?? '#ffffff').slice(i, i + 2), 16));
  return r * 0.299 + g * 0.587 + b * 0.114 > 150 ? '#1b2430' : '#ffffff';
}
