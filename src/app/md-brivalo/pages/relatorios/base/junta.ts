/** Facts in one line; what is empty is left out. */
export function junta(...partes: readonly (string | number | false | null | undefined)[]): string {
  return partes.filter(Boolean).join(' · ');
}
