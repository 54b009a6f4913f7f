/*
 * Asks a callback for the colour of each pixel, packs the rows, and wraps them compressed in the
 * chunks of a PNG.
 */
import { crc32, deflateSync } from 'node:zlib';

export type Cor = readonly [vermelho: number, verde: number, azul: number];

/** A PNG picture whose colour at each point a function tells. */
export function png(largura: number, altura: number, corEm: (x: number, y: number) => Cor): Buffer {
  // A row starts with its filter byte, left at 0 for none; with a width of 2 it takes 7 bytes.
  const linha = 1 + 3 * largura;
  const pontos = Buffer.alloc(linha * altura);
  for (let y = 0; y < altura; y++) for (let x = 0; x < largura; x++) pontos.set(corEm(x, y), y * linha + 1 + 3 * x);
  const cabecalho = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 2, 0, 0, 0]);
  cabecalho.writeUInt32BE(largura, 0);
  cabecalho.writeUInt32BE(altura, 4);
  const assinatura = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([assinatura, bloco('IHDR', cabecalho), bloco('IDAT', deflateSync(pontos)), bloco('IEND')]);
}

function bloco(tipo: string, dados = Buffer.alloc(0)): Buffer {
  const inteiro = Buffer.concat([Buffer.alloc(4), Buffer.from(tipo), dados, Buffer.alloc(4)]);
  inteiro.writeUInt32BE(dados.length, 0);
  // The checksum covers type and data but not the length, hence the cut of 4 bytes at both ends.
  inteiro.writeUInt32BE(crc32(inteiro.subarray(4, -4)), inteiro.length - 4);
  return inteiro;
}
