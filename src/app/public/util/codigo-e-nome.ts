/** "1270 - FARMÁCIA CENTRAL". The name may be gone: a row outlives its client in the download. */
export function codigoENome(codigo: number | string, nome: string | null | undefined): string {
  return `${codigo} - ${nome || 'NÃO DECLARADO'}`;
}
