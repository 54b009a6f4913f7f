import { soma } from '../util/soma';
import {
  type Bloco,
  type Coluna,
  colunasDe,
  comValor,
  type Dado,
  type Documento,
  eNumerico,
  textoDaCelula,
  textoDe,
  type Total,
} from './documento';
import { type Celula, type Estilo, Folhas, type Peca, type Trecho } from './folhas';

/** More of them only fit across. */
const COLUNAS_EM_PE = 6;
/** Signs that fit into half a line. */
const MEIA_LINHA = 60;
/** Around the texts of a table. */
const VAO = 4;

const AZUL = '#0d2b52';
const TEXTO: Estilo = { corpo: 9, cor: '#1b2430', fonte: 'Helvetica' };
const ROTULO: Estilo = { ...TEXTO, cor: '#55606f' };
const FORTE: Estilo = { corpo: 9, cor: AZUL, fonte: 'Helvetica-Bold' };
const TITULO: Estilo = { ...FORTE, corpo: 17 };
const TOTAL: Estilo = { ...FORTE, corpo: 13 };
const CELULA: Estilo = { ...TEXTO, corpo: 7.5 };
const CABECALHO: Estilo = { ...FORTE, corpo: 7.5, cor: '#ffffff' };

const NA_TABELA = { antes: VAO, depois: VAO };
const FAIXA = { ...NA_TABELA, fundo: '#eef2f7' };

/** The document as a PDF. `avisa` hears how much of it is done, from 0 to 1. */
export function desenhaDocumento<L extends object>(
  documento: Documento<L>,
  avisa?: (feito: number) => void,
): Promise<Blob> {
  const { titulo, blocos, totais = [] } = documento;
  const colunas = colunasDe(documento);
  const folhas = new Folhas(documento.arquivo ?? titulo, colunas.length > COLUNAS_EM_PE);
  folhas.poe([folhas.peca([{ trechos: [{ texto: titulo, estilo: TITULO }] }], { depois: 8 })]);
  const dados = linhasDosDados(comValor(documento.dados), folhas.largura / 2);
  for (const linha of dados) folhas.poe([folhas.peca(linha, { antes: 2, depois: 2 })]);
  if (dados.length) folhas.pula(10);
  const lugares = lugaresDe(colunas, blocos, folhas.largura);
  for (const bloco of blocos) poeTabela(folhas, bloco, colunas, lugares);
  folhas.poe(
    totais.map((total) =>
      folhas.peca([{ trechos: trechosDoTotal(total, TEXTO, TOTAL), aDireita: true }], { antes: 8 }),
    ),
  );
  const nome = [titulo, documento.assunto].filter(Boolean).join(' - ');
  return folhas.imprime(nome, avisa);
}

/** What names the block and its columns stands on each of its pages, never without a row. */
function poeTabela<L extends object>(
  folhas: Folhas,
  { titulo = '', dados, linhas, totais = [] }: Bloco<L>,
  colunas: readonly Coluna<L>[],
  lugares: readonly Omit<Celula, 'trechos'>[],
): void {
  const linha = (textos: readonly string[], estilo: Estilo) =>
    lugares.map((lugar, i) => ({ ...lugar, trechos: [{ texto: textos[i], estilo }] }));
  const faixa = (trechos: readonly Trecho[], aDireita = false) =>
    folhas.peca([{ trechos, aDireita, x: VAO, largura: folhas.largura - 2 * VAO }], FAIXA);

  const nome = [
    { texto: titulo, estilo: FORTE },
    ...comValor(dados).flatMap((dado) => [{ texto: '     ', estilo: TEXTO }, ...trechosDoDado(dado)]),
  ];
  const titulos = linha(
    colunas.map((coluna) => coluna.titulo),
    CABECALHO,
  );
  const cabecas = [
    ...(titulo || nome.length > 1 ? [faixa(nome)] : []),
    folhas.peca(titulos, { ...NA_TABELA, fundo: AZUL }),
  ];
  const corpo = [
    ...linhas.map((valores) =>
      soAoDesenhar(() => {
        const textos = colunas.map((coluna) => textoDaCelula(valores, coluna));
        return folhas.peca(linha(textos, CELULA), { ...NA_TABELA, fio: '#dfe4ec' });
      }),
    ),
    ...totais.map((total) => faixa(trechosDoTotal(total, CELULA, FORTE), true)),
  ];
  folhas.poe([...cabecas, ...corpo.slice(0, 1)]);
  for (const peca of corpo.slice(1)) folhas.poe([peca], cabecas);
  folhas.pula(10);
}

/** Made twice: kept until then, the broken texts of a long list would take more memory than all the rest. */
function soAoDesenhar(faz: () => Peca): Peca {
  return { altura: faz().altura, desenha: (y) => faz().desenha(y) };
}

/** Of the columns, the same in all blocks, so that they stand under each other. Texts share what the figures leave. */
function lugaresDe<L>(
  colunas: readonly Coluna<L>[],
  blocos: readonly Bloco<L>[],
  pagina: number,
): Omit<Celula, 'trechos'>[] {
  const linhas = blocos.flatMap((bloco) => bloco.linhas);
  const quebra = colunas.map(({ formato = 'texto' }) => formato === 'texto');
  const letras = colunas.map((coluna, i) => {
    const todas = linhas.map((linha) => textoDaCelula(linha, coluna).length).filter(Boolean);
    // A figure needs a line of its own; one long name may take two.
    const cabem = quebra[i] ? soma(todas) / (todas.length || 1) : todas.reduce((a, b) => Math.max(a, b), 0);
    return Math.max(coluna.titulo.length, cabem);
  });
  const deFiguras = letras.map((quantas, i) => (quebra[i] ? 0 : quantas * CELULA.corpo * 0.58));
  const livre = pagina - colunas.length * 2 * VAO - soma(deFiguras);
  const deTextos = soma(letras.filter((_, i) => quebra[i]));
  let x = -VAO;
  return colunas.map(({ formato }, i) => {
    const largura = quebra[i] ? (livre * letras[i]) / deTextos : deFiguras[i];
    x += 2 * VAO;
    const lugar = { x, largura, aDireita: eNumerico(formato), inteira: !quebra[i] };
    x += largura;
    return lugar;
  });
}

/** Two entries a line, a long one alone. */
function linhasDosDados(dados: ReturnType<typeof comValor>, metade: number): Celula[][] {
  const largura = metade - VAO;
  const linhas: Celula[][] = [];
  for (const dado of dados) {
    const trechos = trechosDoDado(dado);
    const aoLado = linhas.at(-1);
    if (`${dado[0]}${dado[1]}`.length > MEIA_LINHA) linhas.push([{ trechos }]);
    else if (aoLado?.length === 1 && aoLado[0].largura) aoLado.push({ trechos, x: metade + VAO, largura });
    else linhas.push([{ trechos, x: 0, largura }]);
  }
  return linhas;
}

function trechosDoDado([rotulo, valor]: Dado): Trecho[] {
  return [
    { texto: `${rotulo}  `, estilo: ROTULO },
    { texto: String(valor), estilo: TEXTO },
  ];
}

function trechosDoTotal([rotulo, valor]: Total, doRotulo: Estilo, doValor: Estilo): Trecho[] {
  return [
    { texto: `${rotulo}  `, estilo: doRotulo },
    { texto: textoDe(valor, typeof valor === 'number' ? 'reais' : 'texto'), estilo: doValor },
  ];
}
