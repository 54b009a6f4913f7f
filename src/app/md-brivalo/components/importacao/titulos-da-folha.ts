import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import type { Coluna } from './coluna';
import { texto } from './quantidade-escrita';
import { leTitulo, leTituloSolto, type Titulo } from './titulos';

const LINHAS_COM_TITULO = 40;
/** Rows that are enough to see what stands below. */
const AMOSTRA = 200;

export function temTexto(linha: readonly CelulaLida[]): boolean {
  return linha.some((celula) => texto(celula));
}

export function cheias(linha: readonly CelulaLida[]): string[] {
  return linha.map(texto).filter(Boolean);
}

function ehNumero(celula: string): boolean {
  return /^(R\$)?\s*-?[\d.,]+$/.test(celula);
}

/**
 * How many titles a row has. What stands alone above several columns is none, and numbers stand among titles only where
 * they name shops.
 */
export function quantosTitulos(linha: readonly CelulaLida[], largura: number): number {
  const celulas = cheias(linha);
  const numeros = celulas.filter(ehNumero);
  if (celulas.length < Math.min(2, largura) || numeros.some((numero) => numero.length > 2)) return 0;
  const titulos = celulas.flatMap((celula) => {
    const titulo = leTitulo(celula);
    return titulo ? [{ titulo, nome: semCaixaNemAcento(celula) }] : [];
  });
  const diz = titulos.some(({ titulo: { papel } }) => ['codigo', 'nome', 'quantidade', 'caixas'].includes(papel));
  const quantos = diz ? new Set(titulos.map(({ nome }) => nome)).size : 0;
  return numeros.length && quantos < 2 ? 0 : quantos;
}

export function larguraDe(linhas: readonly CelulaLida[][]): number {
  return Math.max(0, ...linhas.map((linha) => cheias(linha).length));
}

/** The row with the most titles, or that which stands above the first numbers. */
function linhaDosTitulos(linhas: readonly CelulaLida[][]): number {
  const largura = larguraDe(linhas);
  const titulos = linhas.slice(0, LINHAS_COM_TITULO).map((linha) => quantosTitulos(linha, largura));
  const mais = Math.max(0, ...titulos);
  if (mais) return titulos.indexOf(mais);
  const dados = linhas.findIndex((linha) => cheias(linha).length > 1 && cheias(linha).some(ehNumero));
  const acima = linhas[dados - 1] ?? [];
  const abaixo = linhas.slice(dados, dados + AMOSTRA);
  const numerica = (i: number) => abaixo.filter((linha) => ehNumero(texto(linha[i]))).length > abaixo.length * 0.7;
  const desconhecidos = cheias(acima).length > 1 && acima.some((celula, i) => texto(celula) && numerica(i));
  return desconhecidos && abaixo.length > 1 ? dados - 1 : -1;
}

interface Titulos {
  /** By column: what is written there, and above it for several columns. */
  nomes: readonly string[];
  grupos: readonly string[];
  primeiraLinha: number;
}

/** Titles may take two rows: "QUANTIDADE" above "LOJA 1", "LOJA 2" and "TOTAL". */
export function titulosDe(linhas: readonly CelulaLida[][]): Titulos {
  const em = linhaDosTitulos(linhas);
  if (em < 0) return { nomes: [], grupos: [], primeiraLinha: 0 };
  const nomes = linhas[em].map(texto);
  const doProduto = (i: number) => ['codigo', 'nome'].includes(leTitulo(nomes[i] ?? '')?.papel ?? '');
  const acrescenta = (linha: readonly CelulaLida[] | undefined, minimo: number): linha is CelulaLida[] =>
    linha !== undefined &&
    cheias(linha).length >= minimo &&
    !cheias(linha).some(ehNumero) &&
    linha.every((celula, i) => !texto(celula) || (i > 0 && !doProduto(i)));
  const abaixo = linhas[em + 1];
  if (acrescenta(abaixo, 2)) {
    return {
      nomes: Array.from(
        { length: Math.max(nomes.length, abaixo.length) },
        (_, i) => texto(abaixo[i]) || nomes[i] || '',
      ),
      grupos: paraOLado(nomes).map((grupo, i) => (texto(abaixo[i]) ? grupo : '')),
      primeiraLinha: em + 2,
    };
  }
  const acima = linhas[em - 1];
  return { nomes, grupos: acrescenta(acima, 1) ? paraOLado(acima.map(texto)) : [], primeiraLinha: em + 1 };
}

/** A merged cell has its text in the first column only. */
function paraOLado(celulas: readonly string[]): string[] {
  let ultima = '';
  return Array.from({ length: celulas.length + 20 }, (_, i) => (ultima = celulas[i] || ultima));
}

/** What a column holds, as its own title and the one above it say. */
function tituloDaColuna(nome: string, grupo: string): Titulo | undefined {
  const proprio = leTituloSolto(nome);
  const doGrupo = grupo ? leTituloSolto(grupo) : undefined;
  if (doGrupo?.papel === 'quantidade' && (!proprio || proprio.papel === 'loja')) return { papel: 'loja', peso: 0 };
  return proprio ?? doGrupo;
}

/** Printed reports have their numbers beside their titles. */
export function comTitulosNoLugar(colunas: readonly Coluna[], { nomes, grupos }: Titulos): Coluna[] {
  const lugar = new Map<number, number>();
  for (const [i, nome] of nomes.entries()) {
    if (!nome) continue;
    const livre = (j: number) => j in colunas && !nomes[j] && !colunas[j].vazia && !lugar.has(j);
    const perto = colunas.at(i)?.vazia ? [i + 1, i - 1, i + 2].find(livre) : undefined;
    lugar.set(perto ?? i, i);
  }
  const escritos = colunas.map(({ i }) => nomes[lugar.get(i) ?? -1] ?? '');
  return colunas.map((coluna) => {
    const { i } = coluna;
    const grupo = grupos[lugar.get(i) ?? i] ?? '';
    const nome = escritos[i];
    const iguais = escritos.filter((outro) => outro && outro === nome).length;
    const vez = escritos.slice(0, i).filter((outro) => outro === nome).length;
    // Two shops of the customer may each have a column of the same title.
    const distinto = grupo && iguais > 1 ? `${grupo} ${nome}` : vez && nome ? `${nome} (${vez + 1}ª)` : nome;
    return { ...coluna, nome: distinto, titulo: nome || grupo ? tituloDaColuna(nome, grupo) : undefined };
  });
}
