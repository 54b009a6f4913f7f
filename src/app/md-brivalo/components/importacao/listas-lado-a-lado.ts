import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import type { ConheceProdutos } from './catalogo';
import { analisaColunas } from './colunas-da-folha';
import { texto } from './quantidade-escrita';
import { leTitulo } from './titulos';
import { larguraDe, quantosTitulos, temTexto } from './titulos-da-folha';

/** Rows that are enough to know a product among them. */
const AMOSTRA = 30;

/** The lists that stand side by side on a sheet, from left to right; as a rule there is one. */
export function listasLadoALado(linhas: readonly CelulaLida[][], produtos: ConheceProdutos): CelulaLida[][][] {
  const porTitulos = comecosPorTitulos(linhas);
  const comecos = porTitulos.length > 1 ? porTitulos : comecosPorVazias(linhas, produtos);
  return comecos.map((comeco, i) => linhas.map((linha) => linha.slice(comeco, comecos[i + 1])));
}

/** All titles come again, in the same order. */
function comecosPorTitulos(linhas: readonly CelulaLida[][]): number[] {
  const largura = larguraDe(linhas);
  const quantos = linhas.map((linha) => quantosTitulos(linha, largura));
  const comTitulos = linhas[quantos.indexOf(Math.max(1, ...quantos))] ?? [];
  const titulos = comTitulos.flatMap((celula, i) => {
    const papel = leTitulo(texto(celula))?.papel;
    return papel ? [{ i, papel, nome: semCaixaNemAcento(texto(celula)) }] : [];
  });
  const nomes = titulos.map(({ nome }) => nome);
  const deUma = nomes.findIndex(
    (nome, n) =>
      n > 0 && nome === nomes[0] && nomes.length % n === 0 && nomes.every((outro, i) => outro === nomes[i % n]),
  );
  if (deUma < 0 || !titulos.slice(0, deUma).some(({ papel }) => papel === 'codigo' || papel === 'nome')) return [0];
  return titulos.filter((_, i) => i % deUma === 0).map(({ i }) => i - titulos[0].i);
}

/** Behind an empty column stands the same kind of list once more. */
function comecosPorVazias(linhas: readonly CelulaLida[][], produtos: ConheceProdutos): number[] {
  const largura = Math.max(0, ...linhas.map((linha) => linha.length));
  const cheias = Array.from({ length: largura }, (_, i) => linhas.some((linha) => (linha[i] ?? '') !== ''));
  const forma = (comeco: number) => {
    const vazia = cheias.indexOf(false, comeco);
    const lista = linhas.map((linha) => linha.slice(comeco, vazia < 0 ? largura : vazia)).filter(temTexto);
    const { codigo, nomes, quantidades, primeiraLinha } = analisaColunas(lista);
    // Beside products, names that are none are those of their makers.
    const temProduto =
      codigo >= 0 || lista.slice(0, AMOSTRA).some((linha) => nomes.some((i) => produtos.cabe(texto(linha[i]))));
    const completa = (codigo >= 0 || nomes.length > 0) && (quantidades.length > 0 || primeiraLinha === 0);
    return completa && [codigo >= 0, nomes.length > 0, quantidades.length > 0, primeiraLinha > 0, temProduto].join();
  };
  const [primeiro, ...outros] = cheias.flatMap((cheia, i) => (cheia && !cheias[i - 1] ? [i] : []));
  if (!outros.length) return [0];
  const primeira = forma(primeiro);
  return [0, ...outros.filter((comeco) => primeira && forma(comeco) === primeira)];
}
