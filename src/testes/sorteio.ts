/**
 * Draws list items from a repeatable sequence, whose 31-bit state moves on with each draw.
 */
export type Sorteio = <T>(lista: readonly T[]) => T;

/** The same seed draws the same. */
export function sorteio(semente: number): Sorteio {
  let estado = semente;
  return (lista) => {
    estado = (Math.imul(estado, 1_103_515_245) + 12_345) & 0x7fffffff;
    // The quotient stays below 1, so the index stays below the length; an empty list gives
    // undefined.
    return lista[Math.floor((estado / 0x80000000) * lista.length)];
  };
}
