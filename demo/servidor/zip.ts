import { promisify } from 'node:util';
import { crc32, deflateRaw } from 'node:zlib';

const deflate = promisify(deflateRaw);

interface ArquivoAZipar {
  nome: string;
  conteudo: Buffer;
  /** Else it is stored as it is, as some programs do. */
  comprime: boolean;
}

/** An archive of one file. Several times quicker than a library in JavaScript, and the next page is read meanwhile. */
export async function zip({ nome, conteudo, comprime }: ArquivoAZipar): Promise<Buffer> {
  const comprimido = comprime ? await deflate(conteudo, { level: 1 }) : conteudo;
  // Version, flags (UTF-8 name), method, time, date, checksum, sizes, name length, no extra field.
  const dados = Buffer.alloc(26);
  dados.writeUInt16LE(20, 0);
  dados.writeUInt16LE(0x800, 2);
  dados.writeUInt16LE(comprime ? 8 : 0, 4);
  dados.writeUInt16LE(0x21, 8);
  dados.writeUInt32LE(crc32(conteudo), 10);
  dados.writeUInt32LE(comprimido.length, 14);
  dados.writeUInt32LE(conteudo.length, 18);
  dados.writeUInt16LE(Buffer.byteLength(nome), 22);
  const arquivo = Buffer.concat([Buffer.from('PK\x03\x04'), dados, Buffer.from(nome), comprimido]);
  const indice = Buffer.concat([Buffer.from('PK\x01\x02\x14\x00'), dados, Buffer.alloc(14), Buffer.from(nome)]);
  const fim = Buffer.alloc(18);
  fim.writeUInt16LE(1, 4);
  fim.writeUInt16LE(1, 6);
  fim.writeUInt32LE(indice.length, 8);
  fim.writeUInt32LE(arquivo.length, 12);
  return Buffer.concat([arquivo, indice, Buffer.from('PK\x05\x06'), fim]);
}
