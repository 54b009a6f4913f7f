import type { Content, CustomTableLayout, TableCell, TDocumentDefinitions } from 'pdfmake/interfaces';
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
import { nomeDeArquivo } from './nome-de-arquivo';

const AZUL = '#0d2b52';
export const CINZA = '#55606f';
/** A PDF measures in points. */
export const PONTOS_POR_MM = 72 / 25.4;
const LINHA = '#dfe4ec';
const FUNDO = '#eef2f7';

/** More of them only fit across. */
const COLUNAS_EM_PE = 6;
/** Signs that fit into half a line. */
const MEIA_LINHA = 60;
const MARGEM = 32;
const LETRA_DA_TABELA = 8;
/** Between the lines of two columns. */
const VAO = 8;

const TABELA: CustomTableLayout = {
  hLineWidth: (linha, { table }) => (linha === 0 || linha === table.body.length ? 0 : 0.5),
  vLineWidth: () => 0,
  hLineColor: () => LINHA,
  paddingTop: () => 4,
  paddingBottom: () => 4,
};

/** The document as a PDF. A long list takes seconds, so it is made in a thread of its own. */
export function geraPdf<L extends object>(documento: Documento<L>): Promise<File> {
  if (typeof Worker === 'undefined') return pdfDoDocumento(documento);
  const { colunas, blocos } = documento;
  const soAsColunas = (linha: L) => Object.fromEntries(colunas.map(({ campo }) => [campo, linha[campo]]));
  const enxutos = blocos.map((bloco) => ({ ...bloco, linhas: bloco.linhas.map(soAsColunas) }));
  const linhaDeTrabalho = new Worker(new URL('./gera-pdf.worker', import.meta.url), { type: 'module' });
  return new Promise<File>((pronto, falhou) => {
    linhaDeTrabalho.onmessage = ({ data }: MessageEvent<File>) => pronto(data);
    linhaDeTrabalho.onerror = ({ message }) => falhou(new Error(message));
    linhaDeTrabalho.postMessage({ ...documento, blocos: enxutos });
  }).finally(() => linhaDeTrabalho.terminate());
}

export function pdfDoDocumento<L extends object>(documento: Documento<L>): Promise<File> {
  const { titulo, dados, blocos, totais = [] } = documento;
  const colunas = colunasDe(documento);
  const deitada = colunas.length > COLUNAS_EM_PE;
  const larguras = largurasDe(colunas, blocos, (deitada ? 297 : 210) * PONTOS_POR_MM - 2 * MARGEM);
  return montaPdf(documento.arquivo ?? titulo, {
    pageOrientation: deitada ? 'landscape' : 'portrait',
    content: [
      tituloDoPdf(titulo),
      dadosDoPdf(dados),
      ...blocos.map((bloco) => tabela(colunas, larguras, bloco)),
      ...totais.map((linha) => ({ text: textoDoTotal(linha, 13), alignment: 'right' as const, marginTop: 8 })),
    ],
  });
}

/** What names the block and its columns stands on each of its pages, never without a row. */
function tabela<L extends object>(
  colunas: readonly Coluna<L>[],
  widths: number[],
  { titulo = '', dados, linhas, totais = [] }: Bloco<L>,
) {
  const nome = [
    { text: titulo, bold: true, color: AZUL },
    ...comValor(dados).flatMap((dado) => ['     ', ...entrada(dado)]),
  ];
  const inteira = (celula: TableCell): TableCell[] => [
    { ...(celula as object), colSpan: colunas.length, fillColor: FUNDO } as TableCell,
    ...colunas.slice(1).map(() => ''),
  ];
  const cabeca = [...(titulo || nome.length > 1 ? [inteira({ text: nome, fontSize: 9 })] : []), colunas.map(cabecalho)];
  return {
    layout: TABELA,
    fontSize: LETRA_DA_TABELA,
    marginBottom: 10,
    table: {
      headerRows: cabeca.length,
      keepWithHeaderRows: 1,
      dontBreakRows: true,
      widths,
      body: [
        ...cabeca,
        ...linhas.map((linha) => colunas.map((coluna) => celula(linha, coluna))),
        ...totais.map((linha) => inteira({ text: textoDoTotal(linha, 9), alignment: 'right' })),
      ],
    },
  };
}

/** The same in all blocks, so that their columns stand under each other. Texts share what the figures leave. */
function largurasDe<L>(colunas: readonly Coluna<L>[], blocos: readonly Bloco<L>[], pagina: number): number[] {
  const linhas = blocos.flatMap((bloco) => bloco.linhas);
  const quebra = colunas.map(({ formato = 'texto' }) => formato === 'texto');
  const letras = colunas.map((coluna, i) => {
    const todas = linhas.map((linha) => textoDaCelula(linha, coluna).length);
    // A figure needs a line of its own; one long name may take two.
    const cabem = quebra[i] ? total(todas) / (todas.length || 1) : todas.reduce((a, b) => Math.max(a, b), 0);
    return Math.max(coluna.titulo.length, cabem);
  });
  const deFiguras = letras.map((quantas, i) => (quebra[i] ? 0 : quantas * LETRA_DA_TABELA * 0.58));
  const livre = pagina - colunas.length * VAO - total(deFiguras);
  const deTextos = total(letras.filter((_, i) => quebra[i]));
  return letras.map((quantas, i) => (quebra[i] ? (livre * quantas) / deTextos : deFiguras[i]));
}

function total(valores: readonly number[]): number {
  return valores.reduce((parcial, valor) => parcial + valor, 0);
}

function textoDoTotal([rotulo, valor]: Total, fontSize: number) {
  const texto = textoDe(valor, typeof valor === 'number' ? 'reais' : 'texto');
  return [`${rotulo}  `, { text: texto, fontSize, bold: true, color: AZUL }];
}

export function tituloDoPdf(titulo: string): Content {
  return { text: titulo, fontSize: 17, bold: true, color: AZUL, marginBottom: 8 };
}

/** Two entries a line, then the long ones. */
export function dadosDoPdf(dados?: readonly Dado[]): Content {
  const entradas = comValor(dados);
  const longa = ([rotulo, valor]: Dado) => `${rotulo}${valor}`.length > MEIA_LINHA;
  const curtas = entradas.filter((dado) => !longa(dado)).map((dado) => ({ text: entrada(dado) }));
  const body = [
    ...curtas.flatMap((celula, i) => (i % 2 ? [] : [[celula, curtas[i + 1] ?? '']])),
    ...entradas.filter(longa).map((dado) => [{ text: entrada(dado), colSpan: 2 }, '']),
  ];
  return body.length ? { layout: 'noBorders', marginBottom: 10, table: { widths: ['*', '*'], body } } : '';
}

function entrada([rotulo, valor]: Dado) {
  return [{ text: `${rotulo}  `, color: CINZA }, String(valor)];
}

/** Any document, with numbered pages. The library and its fonts load with the first one. */
export async function montaPdf(nome: string, definicao: TDocumentDefinitions): Promise<File> {
  const [{ default: pdfMake }, { default: fontes }] = await Promise.all([
    import('pdfmake/build/pdfmake'),
    import('pdfmake/build/vfs_fonts'),
  ]);
  pdfMake.addVirtualFileSystem(fontes);
  const pdf = pdfMake.createPdf({
    pageSize: 'A4',
    pageMargins: [MARGEM, MARGEM, MARGEM, 40],
    defaultStyle: { fontSize: 9, color: '#1b2430' },
    info: { title: nome },
    footer: rodape,
    ...definicao,
  });
  return new File([await pdf.getBlob()], nomeDeArquivo(nome, 'pdf'), { type: 'application/pdf' });
}

export function rodape(pagina: number, paginas: number) {
  return { text: `Pagina ${pagina} de ${paginas}`, alignment: 'center' as const, fontSize: 8, marginTop: 12 };
}

function cabecalho<L>({ titulo, formato }: Coluna<L>) {
  return { text: titulo, bold: true, color: '#ffffff', fillColor: AZUL, alignment: lado(formato) };
}

function celula<L>(linha: L, coluna: Coluna<L>) {
  const { formato = 'texto' } = coluna;
  return { text: textoDaCelula(linha, coluna), alignment: lado(formato), noWrap: formato !== 'texto' };
}

function lado(formato: Coluna<unknown>['formato']) {
  return eNumerico(formato) ? ('right' as const) : ('left' as const);
}
