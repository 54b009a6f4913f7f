import type { Content, TDocumentDefinitions } from 'pdfmake/interfaces';
import { comValor, type Dado, numeroDaPagina } from './documento';
import { nomeDeArquivo } from './nome-de-arquivo';

/* Documents of a form of their own: bills, visits, reports to support. */

const AZUL = '#0d2b52';
export const CINZA = '#55606f';
/** A PDF measures in points. */
export const PONTOS_POR_MM = 72 / 25.4;

/** Signs that fit into half a line. */
const MEIA_LINHA = 60;
const MARGEM = 32;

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
  return { text: numeroDaPagina(pagina, paginas), alignment: 'center' as const, fontSize: 8, marginTop: 12 };
}
