/** Those of the Latin script; a test for every script takes three times as long. */
const ACENTOS = /[\u0300-\u036f]/g;

/** A text as searches compare it: neither case nor accents count. */
export function semCaixaNemAcento(texto: string): string {
  return texto.normalize('NFD').replace(ACENTOS, '').toLowerCase().trim();
}

type Campo = string | number | null | undefined;

/** Whether one of the fields holds the text. An empty text is in every field. */
export function contemTexto(texto: string, ...campos: readonly Campo[]): boolean {
  // Lists of thousands ask before anything is typed.
  if (!texto) return true;
  const procurado = semCaixaNemAcento(texto);
  return !procurado || campos.some((campo) => semCaixaNemAcento(String(campo ?? '')).includes(procurado));
}

/** Whether one of the fields begins with the text. */
export function comecaComTexto(texto: string, ...campos: readonly Campo[]): boolean {
  const procurado = semCaixaNemAcento(texto);
  return campos.some((campo) => semCaixaNemAcento(String(campo ?? '')).startsWith(procurado));
}
