/*
 * Draws boletos as a PDF, a page for each, with the payer's receipt above a cutting line and the
 * bank's slip with the bars below it. `confereBoleto` goes over the numbers first and returns the
 * bare digits, from which the bars are drawn. Both halves come from `via`, so they can differ only
 * in their title.
 */
import type { Content, TableCell } from 'pdfmake/interfaces';
import { textoDe } from '../../public/arquivos/documento';
import { CINZA, montaPdf, PONTOS_POR_MM } from '../../public/arquivos/monta-pdf';
import { confereBoleto } from './numeros-do-boleto';

/** A bank payment form as the server describes it. */
export interface Boleto {
  numeroTitulo: string;
  parcela: string;
  beneficiario: string;
  pagador: string;
  cpfCnpj: string;
  valorTitulo: number;
  dataVencimento: string;
  codigoBanco: string;
  nossoNumero: string;
  /**
   * Printed as it came, with its dots and spaces. The check looks at the digits alone.
   */
  linhaDigitavel: string;
  /**
   * Must hold 44 digits once everything else is stripped.
   */
  codigoBarra: string;
}

/** One page for each. Fails with `FalhaArquivo` when the numbers of one do not agree. */
export async function pdfDosBoletos(boletos: readonly Boleto[]): Promise<File> {
  // Checks all of them before drawing, so one bad boleto stops the whole file. The codes keep the
  // order of the boletos, and the index `i` below relies on that.
  const codigos = boletos.map(confereBoleto);
  // Loaded on demand, and only once the numbers have passed.
  const { barrasDoBoleto } = await import('./codigo-de-barras');
  // Each file keeps a name of its own: a later one would take the place of one that is still to be sent.
  const parcelas = boletos.map(({ parcela }) => parcela).join(' ');
  // Needs at least one boleto, as the first gives the title number for the name; the instalments
  // of all follow it. The page break is set from the second one on: for index 0 the spread adds
  // nothing, so the file does not open with an empty page.
  return montaPdf(`Boleto ${boletos[0].numeroTitulo} parcela ${parcelas}`, {
    content: boletos.flatMap((boleto, i): Content[] => [
      { ...via(boleto, 'Recibo do pagador'), ...(i && { pageBreak: 'before' }) },
      { text: 'Corte aqui', fontSize: 7, color: CINZA, alignment: 'right', marginTop: 24 },
      {
        canvas: [{ type: 'line', x1: 0, y1: 0, x2: 531, y2: 0, lineWidth: 0.5, dash: { length: 3 } }],
        marginBottom: 24,
      },
      via(boleto, 'Ficha de compensação'),
      { svg: barrasDoBoleto(codigos[i]), width: 103 * PONTOS_POR_MM, marginTop: 12 },
    ]),
  });
}

/**
 * In the table of this half, a cell that spans two columns is followed by an empty one. pdfmake
 * expects that filler, and without it the cells after it would move out of their columns.
 */
function via(boleto: Boleto, titulo: string) {
  const { codigoBanco, linhaDigitavel, beneficiario, pagador, cpfCnpj, numeroTitulo, parcela, nossoNumero } = boleto;
  const grande = { fontSize: 12, bold: true, marginTop: 4 };
  return {
    stack: [
      { text: titulo, fontSize: 8, color: CINZA, alignment: 'right' as const },
      {
        columns: [
          { text: `Banco ${codigoBanco}`, width: 'auto', ...grande },
          { text: linhaDigitavel, alignment: 'right' as const, ...grande },
        ],
        marginBottom: 6,
      },
      {
        layout: { hLineWidth: () => 0.5, vLineWidth: () => 0.5, hLineColor: CINZA, vLineColor: CINZA },
        table: {
          widths: ['*', 90, 120],
          body: [
            [campo('Beneficiário', beneficiario, 2), '', campo('Vencimento', textoDe(boleto.dataVencimento, 'data'))],
            [campo('Número do documento', numeroTitulo), campo('Parcela', parcela), campo('Nosso número', nossoNumero)],
            [
              campo('Pagador', `${pagador}\nCPF/CNPJ ${cpfCnpj}`, 2),
              '',
              campo('Valor do documento', textoDe(boleto.valorTitulo, 'reais')),
            ],
          ],
        },
      },
    ],
  };
}

/**
 * A small grey label above its value, in one cell.
 */
function campo(rotulo: string, valor: string, colSpan = 1): TableCell {
  return {
    stack: [
      { text: rotulo, fontSize: 7, color: CINZA },
      { text: valor, fontSize: 10 },
    ],
    colSpan,
  };
}
