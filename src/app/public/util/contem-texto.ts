function normal(texto: string): string {
  return texto.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();
}

/** Whether one of the fields holds the text. Neither case nor accents count; an empty text is in every field. */
export function contemTexto(texto: string, ...campos: readonly (string | number | null | undefined)[]): boolean {
  const procurado = normal(texto);
  return !procurado || campos.some((campo) => normal(String(campo ?? '')).includes(procurado));
}
