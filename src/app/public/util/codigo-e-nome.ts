/** "1270 - FARMÁCIA CENTRAL". The name may be gone: a row outlives its client in the download. Some never had a code. */
export function codigoENome(codigo: number | string | null, nome: string | null | undefined): string {
  return [codigo, nome || 'NÃO DECLARADO'].filter(Boolean).join(' - ');
}
