/*
 * Stands in for a map service: it finds a place for an address and draws the tiles around it. Both
 * are computed from the request alone, so nothing is stored and repeated requests agree. The zoom
 * level is not read, so a tile looks the same at every zoom with the same x and y.
 */
import { crc32 } from 'node:zlib';
import { CIDADES } from '../dados/cidades.ts';
import { type Cor, png } from '../servidor/png.ts';
import { Arquivo } from '../../http/resposta.ts';
import type { Rotas } from '../servidor/rotas.ts';

const LADO = 256;
const QUADRA: Cor = [238, 240, 236];
const PARQUE: Cor = [200, 226, 190];
const RUA: Cor = [255, 255, 255];
const AVENIDA: Cor = [250, 214, 130];

export const MAPA: Rotas = {
  'GET mapa/geocode/json': ({ query }) => ({
    results: query.address ? [{ geometry: { location: localDe(query.address) } }] : [],
  }),
  'GET mapa/{z}/{x}/{y}.png': ({ partes }) =>
    new Arquivo('image/png', quadro(Number(partes.x), Number(partes.y)), { 'Cache-Control': 'max-age=86400' }),
};

/** The same address always lies at the same place, some kilometres around the centre of its city. */
function localDe(endereco: string) {
  // The first city whose name occurs in the address wins, and without a match the first of the
  // list.
  const { latitude, longitude } = CIDADES.find(({ nome }) => endereco.toUpperCase().includes(nome)) ?? CIDADES[0];
  const soma = crc32(endereco);
  // A checksum of 1234567 moves the point by 0.0067 degrees in latitude and -0.0217 in longitude.
  // Neither shift exceeds 0.05.
  return { lat: latitude + ((soma % 1000) - 500) / 10_000, lng: longitude + ((soma % 997) - 498) / 10_000 };
}

/** Streets and blocks that fit together from tile to tile. */
function quadro(colunaDoQuadro: number, linhaDoQuadro: number): Buffer {
  return png(LADO, LADO, (x, y) => {
    const [rua, travessa] = [x % 64, y % 64];
    // Must come before the streets, which also cover the first 4 pixels.
    if (x < 8 || y < 8) return AVENIDA;
    if (rua < 4 || travessa < 4) return RUA;
    // Blocks are numbered across tiles, four to a tile each way, and a row further down adds 7. In
    // tile 5/0 the pixel (200, 30) lies in block 20 + 3 = 23, a park.
    const quadra = colunaDoQuadro * 4 + Math.floor(x / 64) + (linhaDoQuadro * 4 + Math.floor(y / 64)) * 7;
    return quadra % 23 === 0 ? PARQUE : QUADRA;
  });
}
