/** A name that every file system takes and that no path can hide in. */
export function nomeDeArquivo(nome: string, tipo: string): string {
  const limpo = nome.normalize('NFC').replace(/[^\p{L}\p{N} ._-]/gu, '-');
  return `${limpo.trim().replace(/^\.+/, '').slice(0, 120) || 'arquivo'}.${tipo}`;
}
