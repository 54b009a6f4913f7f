import type { Content, CustomTableLayout, TDocumentDefinitions } from 'pdfmake/interfaces';
import { type Coluna, type Documento, eNumerico, textoDe } from './documento';
import { nomeDeArquivo } from './nome-de-arquivo';

const AZUL = '#0d2b52';
export const CINZA = '#55606f';
/** A PDF measures in points. */
export const PONTOS_POR_MM = 72 / 25.4;
const LINHA = '#dfe4ec';

/** More of them only fit across. */
const COLUNAS_EM_PE = 6;

const TABELA: CustomTableLayout = {
  hLineWidth: (linha, { table }) => (linha === 0 || linha === table.body.length ? 0 : 0.5),
  vLineWidth: () => 0,
  hLineColor: () => LINHA,
  fillColor: (linha) => (linha === 0 ? AZUL : null),
  paddingTop: () => 4,
  paddingBottom: () => 4,
};

/** The document as a PDF. A long list takes seconds, so it is made in a thread of its own. */
export function geraPdf<L extends object>(documento: Documento<L>): Promise<File> {
  if (typeof Worker === 'undefined') return pdfDoDocumento(documento);
  const { colunas, linhas } = documento;
  const soAsColunas = (linha: L) => Object.fromEntries(colunas.map(({ campo }) => [campo, linha[campo]]));
  const linhaDeTrabalho = new Worker(new URL('./gera-pdf.worker', import.meta.url), { type: 'module' });
  return new Promise<File>((pronto, falhou) => {
    linhaDeTrabalho.onmessage = ({ data }: MessageEvent<File>) => pronto(data);
    linhaDeTrabalho.onerror = ({ message }) => falhou(new Error(message));
    linhaDeTrabalho.postMessage({ ...documento, linhas: linhas.map(soAsColunas) });
  }).finally(() => linhaDeTrabalho.terminate());
}

/** The head of the table stands on every page. */
export function pdfDoDocumento<L extends object>(documento: Documento<L>): Promise<File> {
  const { titulo, dados = [], colunas, linhas, totais = [] } = documento;
  return montaPdf(documento.arquivo ?? titulo, {
    pageOrientation: colunas.length > COLUNAS_EM_PE ? 'landscape' : 'portrait',
    content: [
      tituloDoPdf(titulo),
      dadosDoPdf(dados),
      {
        layout: TABELA,
        fontSize: 8,
        table: {
          headerRows: 1,
          dontBreakRows: true,
          widths: colunas.map(({ formato = 'texto' }) => (formato === 'texto' ? '*' : 'auto')),
          body: [colunas.map(cabecalho), ...linhas.map((linha) => colunas.map((coluna) => celula(linha, coluna)))],
        },
      },
      ...totais.map(([rotulo, valor]) => ({
        text: [
          `${rotulo}  `,
          {
            text: textoDe(valor, typeof valor === 'number' ? 'reais' : 'texto'),
            fontSize: 13,
            bold: true,
            color: AZUL,
          },
        ],
        alignment: 'right' as const,
        marginTop: 8,
      })),
    ],
  });
}

export function tituloDoPdf(titulo: string): Content {
  return { text: titulo, fontSize: 17, bold: true, color: AZUL, marginBottom: 8 };
}

/** Two entries a line. */
export function dadosDoPdf(dados: NonNullable<Documento<object>['dados']>): Content {
  const entradas = dados
    .filter(([, valor]) => valor !== null && valor !== undefined && valor !== '')
    .map(([rotulo, valor]) => ({ text: [{ text: `${rotulo}  `, color: CINZA }, String(valor)] }));
  const pares = entradas.flatMap((entrada, i) => (i % 2 ? [] : [[entrada, entradas[i + 1] ?? '']]));
  if (!pares.length) return '';
  return { layout: 'noBorders', marginBottom: 10, table: { widths: ['*', '*'], body: pares } };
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
    pageMargins: [32, 32, 32, 40],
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
  return { text: titulo, bold: true, color: '#ffffff', alignment: lado(formato) };
}

function celula<L>(linha: L, { campo, formato }: Coluna<L>) {
  return { text: textoDe(linha[campo], formato), alignment: lado(formato), noWrap: formato && formato !== 'texto' };
}

function lado(formato: Coluna<unknown>['formato']) {
  return eNumerico(formato) ? ('right' as const) : ('left' as const);
}
