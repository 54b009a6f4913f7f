/** A page of a table as it comes from the gateway, with the table that its rows go to. */
export interface PaginaZipada {
  /** An archive with a JSON list of INSERT statements. */
  zip: ArrayBuffer;
  /** The table that the statements name. */
  tabela: string;
  destino: string;
}

export const PAGINA_INCOMPLETA = 'A tabela não chegou inteira.';

/** The only file of an archive, still compressed. */
export function conteudoDoZip(zip: ArrayBuffer): Uint8Array<ArrayBuffer> {
  const dados = new DataView(zip);
  // The directory at the end always knows the size, the head of the file need not.
  const indice = dados.getUint32(zip.byteLength - 6, true);
  const arquivo = dados.getUint32(indice + 42, true);
  const inicio = arquivo + 30 + dados.getUint16(arquivo + 26, true) + dados.getUint16(arquivo + 28, true);
  return new Uint8Array(zip, inicio, dados.getUint32(indice + 20, true));
}

/** The INSERT statements of a page. */
export async function comandosDaPagina(zip: ArrayBuffer): Promise<string[]> {
  try {
    const aberto = new Response(conteudoDoZip(zip)).body?.pipeThrough(new DecompressionStream('deflate-raw'));
    return (await new Response(aberto).json()) as string[];
  } catch (erro) {
    throw new Error(PAGINA_INCOMPLETA, { cause: erro });
  }
}
