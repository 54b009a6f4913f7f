/*
 * Checks `lePlanilha` from the bytes of a file to the rows it gives back. The sheets are built in
 * memory with the same library that reads them, then wrapped in a `File` by `le`. Beside the
 * formats, the tests cover wrong or oversized ranges, hidden parts, merged cells, commas that
 * separate nothing, and a file cut short.
 */
import { utils, write } from '@e965/xlsx';
import { lePlanilha } from './le-planilha';

/**
 * All text: the leading zero of "0789" and the form of "1.200,50" must come through unchanged from
 * each format.
 */
const lista = [
  ['EAN', 'Descrição', 'Qtd'],
  ['0789', 'Solução 1,5 ml', '1.200,50'],
];
/**
 * The row of bare semicolons, the blank line and the spaces around the description must all be
 * gone from the result.
 */
const csv = 'EAN;Descrição;Qtd\r\n;;\r\n0789; Solução 1,5 ml ;1.200,50\r\n\r\n';

/**
 * One byte a letter, which holds up to U+00FF. The accented letters are then invalid UTF-8, so the
 * reader falls back to windows-1252.
 */
const latin1 = (texto: string) => Uint8Array.from(texto, (letra) => letra.charCodeAt(0));
const excel = (bookType: 'biff8' | 'xlsx') => {
  const livro = utils.book_new(utils.aoa_to_sheet([lista[0], [], lista[1]]));
  return new Uint8Array(write(livro, { type: 'array', bookType }) as ArrayBuffer);
};
/**
 * Named .xls by default whatever it holds, so that only the content can tell the format.
 */
const le = (conteudo: BlobPart, nome = 'pedido.xls') => lePlanilha(new File([conteudo], nome));

it.each([
  { caso: 'CSV of Excel, in the letters of Windows', conteudo: latin1(csv) },
  { caso: 'CSV in UTF-8 with its mark', conteudo: `\uFEFF${csv}` },
  {
    caso: 'text of Excel with tabs, in UTF-16',
    conteudo: Buffer.from(`\uFEFF${csv.replaceAll(';', '\t')}`, 'utf16le'),
  },
  { caso: 'web page named .xls', conteudo: latin1(utils.sheet_to_html(utils.aoa_to_sheet(lista))) },
  { caso: 'old Excel', conteudo: excel('biff8') },
  { caso: 'Excel', conteudo: excel('xlsx') },
])('reads a list whatever it is saved as: $caso', async ({ conteudo }) => {
  expect((await le(conteudo)).dadosPlanilha).toEqual([lista]);
});

it('reads all rows of a sheet that states its range wrongly', async () => {
  const linhas = Array.from({ length: 30 }, (_, i) => [`Produto ${i}`, i + 1]);
  const inteira = write(utils.book_new(utils.aoa_to_sheet(linhas)), { type: 'buffer' }) as Buffer;
  const certa = '<dimension ref="A1:B30"/>';
  // The new range is as long as the old one, so nothing in the zip moves; latin1 maps each byte to
  // one letter and back.
  const arquivo = Buffer.from(inteira.toString('latin1').replace(certa, '<dimension ref="A1:B08"/>'), 'latin1');
  // `replace` does nothing when it finds no match; without this check the test could pass on an
  // untouched file.
  expect(arquivo.equals(inteira)).toBe(false);
  expect((await le(arquivo, 'pedido.xlsx')).dadosPlanilha).toEqual([linhas]);
});

it('reads no columns in which only a format stands', async () => {
  const folha = utils.aoa_to_sheet(lista);
  // Column 16384 of the second row, a cell with a format and no value. If the range were not
  // narrowed to column C, each row would be filled up with thousands of empty cells.
  folha['XFD2'] = { t: 'z', z: '0.00' };
  folha['!ref'] = 'A1:XFD2';
  const livro = write(utils.book_new(folha), { type: 'array', sheetStubs: true }) as ArrayBuffer;
  expect((await le(livro, 'pedido.xlsx')).dadosPlanilha).toEqual([lista]);
});

it('leaves out what the customer has hidden: rows, columns and sheets', async () => {
  const folha = utils.aoa_to_sheet([
    ['EAN', 'Custo', 'Qtd', 'Entrega'],
    ['0789', 7, 11, new Date(2026, 11, 24)],
    ['0790', 8, 12, ''],
  ]);
  folha['!rows'] = [{}, {}, { hidden: true }];
  folha['!cols'] = [{}, { hidden: true }];
  const livro = utils.book_new(folha, 'Dezembro');
  utils.book_append_sheet(livro, utils.aoa_to_sheet([['0791', 100]]), 'Novembro');
  // Matched to the sheets by position: the second entry hides "Novembro".
  livro.Workbook = { Sheets: [{}, { Hidden: 1 }] };
  const { nomeFolhas, dadosPlanilha } = await le(write(livro, { type: 'array' }) as ArrayBuffer);
  expect(nomeFolhas).toEqual(['Dezembro']);
  expect(dadosPlanilha).toEqual([
    [
      ['EAN', 'Qtd', 'Entrega'],
      ['0789', 11, '2026-12-24'],
    ],
  ]);
});

it('repeats a product that stands once for several rows, and no quantity', async () => {
  const folha = utils.aoa_to_sheet([
    ['EAN', 'Produto', 'Loja', 'Qtd', 'Preço'],
    [7891000315507, 'Soro', 'Matriz', 10, 3.99],
    ['', '', 'Filial', 5, 3.99],
    [7891000100103, 'Gaze', 'Matriz', 3, 7.5],
    ['', '', 'Filial', '', 7.5],
    ['', '', '', 18, ''],
  ]);
  // A merge of the cell at `r`, `c` with the one below it.
  const duas = (r: number, c: number) => ({ s: { r, c }, e: { r: r + 1, c } });
  folha['!merges'] = [duas(1, 0), duas(1, 1), duas(3, 0), duas(3, 1), duas(3, 3)];
  const { dadosPlanilha } = await le(write(utils.book_new(folha), { type: 'array' }) as ArrayBuffer);
  // Row 2 has the whole number 5, so it takes over the code and "Soro". Row 4 has only 7.5, which
  // is no whole number, so it gets neither "Gaze" nor its code. The merged 3 is no name and is not
  // repeated.
  expect(dadosPlanilha[0].slice(1)).toEqual([
    [7891000315507, 'Soro', 'Matriz', 10, 3.99],
    [7891000315507, 'Soro', 'Filial', 5, 3.99],
    [7891000100103, 'Gaze', 'Matriz', 3, 7.5],
    ['', '', 'Filial', '', 7.5],
    ['', '', '', 18, ''],
  ]);
});

it('leaves the commas in a plain list of names', async () => {
  const texto = 'Dipirona 500mg, 10 comprimidos\nSoro fisiológico\nÁgua oxigenada\n';
  // One line of three has a comma, which is not more than half, so the comma is not taken as the
  // separator.
  expect((await le(texto, 'lista.txt')).dadosPlanilha).toEqual([
    [['Dipirona 500mg, 10 comprimidos'], ['Soro fisiológico'], ['Água oxigenada']],
  ]);
});

it('leaves the commas in the prices of lines that came from a PDF', async () => {
  const linhas = ['7891000315507 Gaze 12 6,3400 5,00% 72,28', '7891000100103 Soro 6 3,99 23,94'];
  // Every line has commas, but all of them belong to decimals, which are taken out before the
  // lines are counted.
  expect((await le(linhas.join('\n'), 'pedido.txt')).dadosPlanilha).toEqual([linhas.map((linha) => [linha])]);
});

it('says that a damaged file cannot be read', async () => {
  // The first 900 bytes still hold zeros, so the file counts as a workbook and not as text, and
  // then fails in the library.
  await expect(le(excel('xlsx').slice(0, 900))).rejects.toMatchObject({ motivo: 'planilhaIlegivel' });
});
