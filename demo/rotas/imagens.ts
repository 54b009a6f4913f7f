/*
 * Serves the pictures of products and the fixed one for the order's header. The list gives bare
 * file names, cut from the stored URLs, and the client asks for each by that name. A product's
 * picture is not read from anywhere: embalagem computes it pixel by pixel from the product's id,
 * so the same id always gives the same picture.
 */
import { readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { type Cor, png } from '../servidor/png.ts';
import { Arquivo, Recusa } from '../../http/resposta.ts';
import type { RotasDaConta } from '../servidor/sessao.ts';

const LADO = 240;
const FUNDO: Cor = [255, 255, 255];
const CORES: readonly Cor[] = [
  [0, 121, 140],
  [209, 73, 91],
  [237, 174, 73],
  [48, 99, 142],
  [102, 161, 130],
  [124, 92, 168],
  [214, 120, 60],
];

/** Stands above the client in the header of every order. */
const IMAGEM_FIXA = 'campanha-do-mes.png';

export const IMAGENS: RotasDaConta = {
  'GET api/imagens/imgAws': ({ banco }) =>
    banco
      .linhas<{ urlImagem: string }>('SELECT urlImagem FROM PRODUTO_URL_IMAGEM ORDER BY id')
      .map(({ urlImagem }) => basename(urlImagem)),
  'GET api/imagens/imgAws/{nome}': ({ partes }) => {
    // "prod-6-2.png" is drawn for product 6. The last number has no influence, so all pictures of
    // one product look alike.
    const produto = /^prod-(\d+)-\d+\.png$/.exec(partes.nome);
    if (!produto) throw new Recusa(404, 'Imagem não encontrada.');
    return new Arquivo('image/png', embalagem(Number(produto[1])));
  },
  'GET api/imagens/imgFixa': () => [IMAGEM_FIXA],
  [`GET api/imagens/imgFixa/${IMAGEM_FIXA}`]: () =>
    new Arquivo('image/png', readFileSync(new URL(`../dados/${IMAGEM_FIXA}`, import.meta.url))),
};

/** A carton with a coloured band, a round mark and lines in place of its text. Each product has its own colours. */
export function embalagem(produtoId: number): Buffer {
  // Product 6 takes colour 6 for the band and, as 19 % 7 is 5, colour 5 for the mark. Its carton
  // is 160 high and starts at y = 40.
  const cor = CORES[produtoId % CORES.length];
  const marca = CORES[(produtoId * 3 + 1) % CORES.length];
  const altura = 130 + (produtoId % 4) * 15;
  const topo = (LADO - altura) / 2;
  return png(LADO, LADO, (x, y) => {
    // The front reaches from x = 34 to 185, the side from there to 205, where it has risen by 11.4
    // pixels.
    const lateral = x >= 186 && x < 206;
    // The side of the carton runs back and up.
    const recuo = lateral ? (x - 186) * 0.6 : 0;
    // The background must be ruled out first, since the tests below no longer look at the outline.
    if (x < 34 || x >= 206 || y < topo - recuo || y >= topo + altura - recuo) return FUNDO;
    if (lateral) return escurece(cor);
    if (y > topo + altura * 0.72) return cor;
    if (Math.hypot(x - 66, y - topo - 36) < 18) return marca;
    const linha = Math.floor((y - topo - 26) / 14);
    // Lines are 5 pixels thick and start every 14. For product 6 they end before x = 170, 163, 156
    // and so on, shorter by 7 for each step of the remainder.
    const escrito = linha >= 0 && (y - topo - 26) % 14 < 5 && x > 96 && x < 170 - ((linha * produtoId) % 5) * 7;
    return escrito ? [150, 160, 175] : [240, 243, 248];
  });
}

function escurece([vermelho, verde, azul]: Cor): Cor {
  return [vermelho * 0.7, verde * 0.7, azul * 0.7];
}
