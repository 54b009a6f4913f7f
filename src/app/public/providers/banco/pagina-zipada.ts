/** A page of a table as it comes from the gateway, with the table that its rows go to. */
export interface PaginaZipada {
  /** An archive with a JSON list of INSERT statements. */
  zip: ArrayBuffer;
  /** The table that the statements name. */
  tabela: string;
  destino: string;
}

export const PAGINA_INCOMPLETA = 'A tabela não chegou inteira.';

/** "PK", 5, 6: where the directory ends. A comment may follow, so it is looked for from behind. */
const FIM_DO_INDICE = 0x06054b50;
const SEM_COMPRESSAO = 0;

/** The only file of an archive. `comprimido`: deflated, else stored as it is. */
export function conteudoDoZip(zip: ArrayBuffer): { bytes: Uint8Array<ArrayBuffer>; comprimido: boolean } {
  const dados = new DataView(zip);
  let fim = zip.byteLength - 22;
  while (dados.getUint32(fim, true) !== FIM_DO_INDICE) fim--;
  // The directory always knows the size, the head of the file need not.
  const indice = dados.getUint32(fim + 16, true);
  const arquivo = dados.getUint32(indice + 42, true);
  const inicio = arquivo + 30 + dados.getUint16(arquivo + 26, true) + dados.getUint16(arquivo + 28, true);
  return {
    bytes: new Uint8Array(zip, inicio, dados.getUint32(indice + 20, true)),
    comprimido: dados.getUint16(indice + 10, true) !== SEM_COMPRESSAO,
  };
}

/** The INSERT statements of a page. */
export async function comandosDaPagina(zip: ArrayBuffer): Promise<string[]> {
  try {
    const { bytes, comprimido } = conteudoDoZip(zip);
    const conteudo = new Response(bytes);
    const aberto = comprimido ? conteudo.body?.pipeThrough(new DecompressionStream('deflate-raw')) : conteudo.body;
    return (await new Response(aberto).json()) as string[];
  } catch (erro) {
    throw new Error(PAGINA_INCOMPLETA, { cause: erro });
  }
}
