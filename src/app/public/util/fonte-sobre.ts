const ESCURA = '#1b2430';
const CLARA = '#ffffff';

/** The colour of a text on a background given as "#rrggbb": of the dark and the light one, that with more contrast. */
export function fonteSobre(fundo: string | undefined): string {
  const [r, g, b] = [1, 3, 5].map((i) => (parseInt((fundo ?? CLARA).slice(i, i + 2), 16) / 255) ** 2.2);
  return r * 0.2126 + g * 0.7152 + b * 0.0722 > 0.21 ? ESCURA : CLARA;
}
