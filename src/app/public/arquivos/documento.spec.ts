/*
 * Checks what one small document becomes as a PDF, a CSV and an Excel sheet. `documento` wraps the
 * given blocks in fixed columns, entries and a total, so each test varies only its rows. PDFs are
 * turned back into one text per page, in which neighbouring cells stand without a space between
 * them; the Excel sheet is read back through `lePlanilha`, and the CSV is compared line by line.
 */
import { textoDoPdf } from '../../../testes/texto-do-pdf';
import type { Bloco, Documento } from './documento';
import { geraPdf } from './gera-pdf';
import { geraPlanilha } from './gera-planilha';
import { lePlanilha } from './le-planilha';

const linha = { id: 7, nome: 'Drogaria São João', vencimento: '2026-01-05', saldo: -12345.67 };

const documento = (...blocos: Bloco<typeof linha>[]): Documento<typeof linha> => ({
  titulo: 'Títulos: 12/2026',
  dados: [
    ['Vendedor', 'José'],
    ['Cidade', null],
  ],
  colunas: [
    { titulo: 'Cód.', campo: 'id', formato: 'numero' },
    { titulo: 'Cliente', campo: 'nome' },
    { titulo: 'Vencimento', campo: 'vencimento', formato: 'data' },
    { titulo: 'Saldo', campo: 'saldo', formato: 'reais' },
  ],
  blocos,
  totais: [['Total', 1234.5]],
});

afterEach(() => vi.unstubAllGlobals());

it('writes a PDF whose pages all carry the column titles and their number', async () => {
  const linhas = Array.from({ length: 60 }, (_, i) => ({ ...linha, id: i + 1 }));
  // Too long for the foot or head of a page: the pattern below expects it cut with an ellipsis,
  // and on the second page only.
  const assunto = Array.from({ length: 20 }, () => 'Drogaria Sol').join(', ');
  const pdf = await geraPdf({ ...documento({ linhas }), assunto });
  const paginas = await textoDoPdf(pdf);

  expect(pdf.name).toBe('Títulos- 12-2026.pdf');
  expect(paginas[0]).toContain('Vendedor  José');
  expect(paginas[0]).toContain('1Drogaria São João05/01/2026-R$ 12.345,67');
  expect(paginas[0]).not.toContain('Cidade');
  expect(paginas[1]).toContain('60Drogaria São João');
  expect(paginas[1]).toContain('Total  R$ 1.234,50');
  expect(paginas.map((texto) => /Títulos: 12\/2026 - Drogaria Sol.*…     Página/.test(texto))).toEqual([false, true]);
  expect(paginas.map((texto) => /ClienteVencimentoSaldo/.test(texto) && /Página \d de \d/.exec(texto)?.[0])).toEqual([
    'Página 1 de 2',
    'Página 2 de 2',
  ]);
});

it('names a block on each of its pages, and sums it up there', async () => {
  const bloco = (titulo: string, quantas: number, soma: number) => ({
    titulo,
    dados: [['Prazo', '28 dias'] as const],
    linhas: Array.from({ length: quantas }, () => linha),
    totais: [['Subtotal', soma] as const],
  });
  const paginas = await textoDoPdf(await geraPdf(documento(bloco('MATRIZ', 60, 10), bloco('FILIAL', 1, 7))));
  // The 60 rows of MATRIZ run onto the second page, where its heading comes again. `\d+` stops at
  // the comma, so R$ 10,00 is matched as R$ 10.
  expect(paginas.map((texto) => texto.match(/MATRIZ {5}Prazo {2}28 dias|FILIAL|Subtotal {2}R\$ \d+/g))).toEqual([
    ['MATRIZ     Prazo  28 dias'],
    ['MATRIZ     Prazo  28 dias', 'Subtotal  R$ 10', 'FILIAL', 'Subtotal  R$ 7'],
  ]);
});

it('reaches the thread that draws it with every row in its place', async () => {
  // The ids tell block and row apart: the third block starts at 20000, and the empty one before it
  // must not shift its rows.
  const blocos = [4100, 0, 50].map((quantas, n) => ({
    titulo: `BLOCO ${n}`,
    linhas: Array.from({ length: quantas }, (_, i) => ({ ...linha, id: n * 10_000 + i })),
  }));
  // Drawn before `Worker` is stubbed, as the text to compare with.
  const semThread = await textoDoPdf(await geraPdf(documento(...blocos)));

  let recebe: (mensagem: { data: unknown }) => void;
  // Must stand before the import: the listener registered while the worker loads is what gives
  // `recebe` its value.
  vi.stubGlobal('addEventListener', (_: string, ouvinte: typeof recebe) => (recebe = ouvinte));
  await import('./gera-pdf.worker');
  class Thread {
    onmessage = (_mensagem: { data: unknown }): void => undefined;
    terminate = () => undefined;
    /**
     * Clones as a real thread would, so a function left in the message would throw here.
     */
    postMessage = (data: unknown) => recebe({ data: structuredClone(data) });
    constructor() {
      vi.stubGlobal('postMessage', (data: unknown) => this.onmessage({ data }));
    }
  }
  vi.stubGlobal('Worker', Thread);
  expect(await textoDoPdf(await geraPdf(documento(...blocos)))).toEqual(semThread);
});

it('breaks what is longer than its column, and writes plainly what its letters lack', async () => {
  // The W's offer no space to break at, yet all 120 must come out in a row, directly before the
  // date of the next column.
  const nome = `Nota:\nveja ①,\t“½ caixa”👍🏽❤️✓ ≥ ${'W'.repeat(120)}`;
  const [pagina] = await textoDoPdf(await geraPdf(documento({ linhas: [{ ...linha, nome }] })));
  expect(pagina).toContain('7Nota:veja 1, “½ caixa” ? WWW');
  expect(pagina).toContain(`${'W'.repeat(120)}05/01/2026`);
});

it('writes a CSV that Excel opens in Brazil, without running a formula that stands in a name', async () => {
  const csv = await geraPlanilha(
    documento(
      { titulo: 'MATRIZ', linhas: [linha], totais: [['Subtotal', 0.5]] },
      { titulo: 'FILIAL', linhas: [{ ...linha, nome: '=HYPERLINK("http://x";"y")', saldo: 3.5298000000000003 }] },
    ),
    'csv',
  );
  // `ignoreBOM` keeps the mark in the decoded text, so that the first line can prove it is there.
  const linhas = new TextDecoder('utf-8', { ignoreBOM: true }).decode(await csv.arrayBuffer()).split('\r\n');

  // 3.5298000000000003 comes out as 3,53. The name that begins with = gets an apostrophe, and its
  // semicolon and quotes put it in quotes, with those inside doubled.
  expect(linhas).toEqual([
    '\uFEFFTítulos: 12/2026',
    'Vendedor;José',
    '',
    'MATRIZ',
    'Cód.;Cliente;Vencimento;Saldo',
    '7;Drogaria São João;05/01/2026;-12345,67',
    'Subtotal;0,5',
    '',
    'FILIAL',
    'Cód.;Cliente;Vencimento;Saldo',
    `7;"'=HYPERLINK(""http://x"";""y"")";05/01/2026;3,53`,
    '',
    'Total;1234,5',
  ]);
});

it('writes numbers and days into an Excel sheet, not their texts', async () => {
  const { dadosPlanilha } = await lePlanilha(await geraPlanilha(documento({ linhas: [linha] }), 'xlsx'));

  expect(dadosPlanilha[0].slice(3)).toEqual([
    [7, 'Drogaria São João', '2026-01-05', -12345.67],
    ['Total', 1234.5, '', ''],
  ]);
});
