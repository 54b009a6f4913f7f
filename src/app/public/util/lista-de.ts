/** The entries of a list that a flag or a column keeps in one text; none when it is not set. */
export function listaDe(texto: string | false | null | undefined, separador: ':' | ','): string[] {
  return (texto || '').split(separador).flatMap((entrada) => entrada.trim() || []);
}
