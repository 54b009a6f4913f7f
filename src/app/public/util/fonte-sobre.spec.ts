/*
 * Expects dark text on light backgrounds; an undefined one counts as white.
 */
import { fonteSobre } from './fonte-sobre';

it.each([
  ['#2dd36f', '#1b2430'],
  ['#ffff00', '#1b2430'],
  ['#008000', '#ffffff'],
  ['#0000ff', '#ffffff'],
  [undefined, '#1b2430'],
])('writes on %s in %s', (fundo, fonte) => expect(fonteSobre(fundo)).toBe(fonte));
