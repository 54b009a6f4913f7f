/*
 * Pins down how `filterFromXls` reads the lists that customers send: which cells are products,
 * which column holds the ordered quantity, and which rows are not wanted. Most inputs are small
 * CSV texts that `le` turns into a file and sends through `lePlanilha`, so separators and encoding
 * are tested along with the reading. Pasted text comes in through `linhasColadas`, and a few cases
 * hand over cells directly. Many tables share the helper `pedido` and the expected `PEDIDO`, so
 * their cases differ only in layout.
 */
import { utils, write } from '@e965/xlsx';
import { lePlanilha } from '../../../public/arquivos/le-planilha';
import { filterFromXls, type ListaLida, linhasColadas } from './le-folha';

/**
 * Writes one byte per character, which holds only up to code 255. Texts with emoji would be
 * garbled and have to be passed as cells.
 */
const latin1 = (texto: string) => Uint8Array.from(texto, (letra) => letra.charCodeAt(0));
/**
 * Reads without a catalogue, so these cases rest on the cells alone. `coluna` is what the seller
 * would choose as the quantity column.
 */
const le = async (conteudo: string, coluna?: string) =>
  filterFromXls((await lePlanilha(new File([latin1(conteudo)], 'cotacao.csv'))).dadosPlanilha, undefined, { coluna });

// The first case has several rules in it: "12,00" is 12, "2,5" is no number of units and leaves
// `quantidade` at 1, and "SEM GTIN" is no barcode, so the row is searched by its name. Barcodes
// rounded to "7,89E+12" give way to names, and are searched as they stand only if there are no
// names. In the thousands case "1.200" becomes 1200 and "1.000,00" becomes 1000.
it.each([
  {
    caso: 'titles below a heading, a quantity that is none, and rows without a barcode',
    texto:
      'COTAÇÃO FARMÁCIA SÃO JOÃO;;;\r\nCód. Barras;Descrição;Qtde;Preço\r\n7891000315507;Solução 2,5 ml;12,00;10,00\r\n' +
      ';;;\r\n;Água oxigenada;3;7,00\r\nSEM GTIN;Gaze;4;2,00\r\n7891000100103;Dipirona 500mg;2,5;1,00',
    linhas: [
      { search: '7891000315507', quantidade: 12, nome: 'Solução 2,5 ml' },
      { search: 'Água oxigenada', quantidade: 3 },
      { search: 'Gaze', quantidade: 4 },
      { search: '7891000100103', quantidade: 1, nome: 'Dipirona 500mg' },
    ],
  },
  {
    caso: 'names where every barcode was rounded',
    texto: 'EAN;PRODUTO;QTD\n7,89E+12;Dipirona 500mg;4 un\n7,89E+12;Soro fisiológico;2',
    linhas: [
      { search: 'Dipirona 500mg', quantidade: 4 },
      { search: 'Soro fisiológico', quantidade: 2 },
    ],
  },
  {
    caso: 'no titles: an own code, barcode, name and quantity',
    texto: '12;7891000315507;BARRA DE CEREAL;6\n15;7891000100103;LEITE EM PÓ;8',
    linhas: [
      { search: '7891000315507', quantidade: 6, nome: 'BARRA DE CEREAL' },
      { search: '7891000100103', quantidade: 8, nome: 'LEITE EM PÓ' },
    ],
  },
  {
    caso: 'rounded barcodes alone still come as rows',
    texto: '7,89E+12;5\n7,90E+12;1',
    linhas: [
      { search: '7,89E+12', quantidade: 5, nome: '' },
      { search: '7,90E+12', quantidade: 1, nome: '' },
    ],
  },
  {
    caso: 'barcodes kept as texts, and thousands',
    texto: 'EAN;Qtde Compra\n="7891000315507";1.200\n\'7891000100103;1.000,00',
    linhas: [
      { search: '7891000315507', quantidade: 1200, nome: '' },
      { search: '7891000100103', quantidade: 1000, nome: '' },
    ],
  },
  {
    caso: 'barcodes and names in one column',
    texto: '7891000315507;5\n1967;1\nSoro fisiológico;2',
    linhas: [
      { search: '7891000315507', quantidade: 5 },
      { search: '1967', quantidade: 1 },
      { search: 'Soro fisiológico', quantidade: 2 },
    ],
  },
  {
    caso: 'no titles: a product that is not wanted, and one without a quantity',
    texto: 'Gaze;5\nLuva;0\nSoro;',
    naoPedidas: 1,
    linhas: [
      { search: 'Gaze', quantidade: 5 },
      { search: 'Soro', quantidade: 1 },
    ],
  },
  {
    caso: 'commas between the cells, and one in a dose',
    texto: 'EAN,PRODUTO,QTD\n7891000315507,Carvedilol 12,5mg,6',
    linhas: [{ search: '7891000315507', quantidade: 6, nome: 'Carvedilol 12.5mg' }],
  },
  {
    caso: 'doses in a column of their own',
    texto: 'PRODUTO;DOSE;QTD\nLosartana;50;12\nLosartana;100;6',
    linhas: [
      { search: 'Losartana 50', quantidade: 12 },
      { search: 'Losartana 100', quantidade: 6 },
    ],
  },
  {
    caso: 'codes, and no quantities',
    texto: 'CÓD;PRODUTO;PREÇO\n2233;Gaze;7,50\n1447;Soro;3,99',
    linhas: [
      { search: 'Gaze', quantidade: 1, semQuantidade: true },
      { search: 'Soro', quantidade: 1, semQuantidade: true },
    ],
  },
  { caso: 'neither barcodes nor names', texto: '10;12,50\n20;13,50', linhas: [] },
])('reads a list as customers send it: $caso', async ({ texto, linhas, naoPedidas = 0 }) => {
  // `toMatchObject` ignores further fields of a row but not further rows, so an extra product
  // fails the case. Without a number of its own a case expects that nothing was left out.
  expect(await le(texto)).toMatchObject({ linhas, naoPedidas });
});

// An empty or zero cell means "not wanted" only if some other row has a quantity. In the first
// case two of six cells are filled, so four rows drop out; in the last none is, so all three
// products stay with 1 each.
it.each([
  { caso: 'what he left at 0 or empty', qtde: ['12', '0', '', '6', '0,00', ''], pedidas: [12, 6], naoPedidas: 4 },
  { caso: 'a 0 that Excel has written as a dash', qtde: ['12', ' -   ', '-'], pedidas: [12], naoPedidas: 2 },
  { caso: 'nothing while he has filled in none', qtde: ['0', '', '0'], pedidas: [1, 1, 1], naoPedidas: 0 },
])("leaves out of a customer's list $caso", async ({ qtde, pedidas, naoPedidas }) => {
  const linhas = qtde.map((celula, i) => `Gaze nº ${i};${celula};${i ? '7,50' : '8,00'}`);
  const lista = await le(['Produto;Qtde;Total do pedido', ...linhas].join('\n'));
  // Both results are compared at once, so that a row that vanishes without being counted is
  // noticed.
  expect([lista.linhas.map(({ quantidade }) => quantidade), lista.naoPedidas]).toEqual([pedidas, naoPedidas]);
});

// Each of these lists orders 12 Gaze and 6 Soro and takes Luva back. With a cancelled part the
// difference counts: 15 − 3 = 12, 3 − 3 = 0 and 6 − 0 = 6. An approved quantity is net already;
// taking the 3 off once more would leave 9. In the chat, a line between tildes is struck out.
it.each([
  { caso: 'a state', folha: 'Produto;Qtd;Status\nGaze;12;OK\nLuva;3;Cancelado pelo comprador\nSoro;6;' },
  { caso: 'yes or no', folha: 'Comprar?;Produto;Qtd\nS;Gaze;12\nN;Luva;3\nS;Soro;6' },
  { caso: 'only what is marked', folha: 'Pedir;Produto;Qtd\nx;Gaze;12\n;Luva;3\nx;Soro;6' },
  {
    caso: 'boxes to tick beside a suggestion',
    folha: 'Produto;Sugestão;Pedir\nGaze;12;TRUE\nLuva;3;FALSE\nSoro;6;TRUE',
  },
  { caso: 'a mark at what is taken back', folha: 'Produto;Qtd;Não pedir\nGaze;12;\nLuva;3;x\nSoro;6;' },
  {
    caso: 'a part of what he has ordered, or all of it',
    folha: 'Produto;Qtd pedida;Qtd cancelada\nGaze;15;3\nLuva;3;3\nSoro;6;0',
  },
  {
    caso: 'what the approved quantity leaves out already',
    folha: 'Produto;Qtd pedida;Qtd cancelada;Qtd aprovada\nGaze;15;3;12\nLuva;3;3;0\nSoro;6;;6',
  },
  { caso: 'no titles', folha: 'Gaze;12;sim\nLuva;3;não\nSoro;6;sim' },
  { caso: 'lines of a chat', folha: '12 Gaze\n~3 Luva~\n6 Soro' },
  { caso: 'what is not ticked off', folha: '[x] 12 Gaze\n[ ] 3 Luva\n[x] 6 Soro' },
])('leaves out what the customer has taken back: $caso', async ({ folha }) => {
  const lista = await le(folha);
  expect([pedido(lista), lista.naoPedidas]).toEqual([
    [
      ['Gaze', 12],
      ['Soro', 6],
    ],
    1,
  ]);
});

// The title decides what an "N" means, and not the letter. Under "Controlado" or "Situação" both
// rows stay, also where each of them has an "N".
it.each(['Controlado\nGaze;12;N\nSoro;6;S', 'Situação\nGaze;12;N\nSoro;6;N'])(
  'takes an "N" that says something else for no refusal: %j',
  async (folha) => expect((await le(`Produto;Qtd;${folha}`)).linhas).toHaveLength(2),
);

// "1.000" means 1000 or 1 depending on the rest of its column. Beside 50 or "1.200" the point
// marks thousands; where each number ends in ".000" it is a decimal point, so "12.000" is 12. The
// 0 of the last case drops out, hence two results for three cells.
it.each([
  { caso: 'thousands beside a 50', qtde: ['1.000', '2.500', '50'], pedidas: [1000, 2500, 50] },
  { caso: 'thousands beside other thousands', qtde: ['1.000', '1.200'], pedidas: [1000, 1200] },
  { caso: 'decimals, as some ERPs write them', qtde: ['1.000', '12.000', '0'], pedidas: [1, 12] },
])('a point separates $caso', async ({ qtde, pedidas }) => {
  const lista = await le(['Produto;Qtde', ...qtde.map((celula, i) => `Gaze nº ${i};${celula}`)].join('\n'));
  expect(lista.linhas.map(({ quantidade }) => quantidade)).toEqual(pedidas);
});

// "5 un" is a plain 5, while boxes, fractions and negative numbers keep the customer's wording for
// the seller to judge. The 0 is not wanted and leaves no row.
it.each([
  { caso: 'beside others', qtde: ['12 cx', '2,5', '-1', '5 un', '0'], pedidas: ['12 cx', '2,5', '-1', 5] },
  { caso: 'everywhere', qtde: ['12 cx', '3 caixas'], pedidas: ['12 cx', '3 caixas'] },
])('hands on what the customer wrote where it is no number of units: $caso', async ({ qtde, pedidas }) => {
  const lista = await le(['Produto;Qtde', ...qtde.map((celula, i) => `Gaze nº ${i};${celula}`)].join('\n'));
  expect(lista.linhas.map((linha) => linha.quantidadeEscrita ?? linha.quantidade)).toEqual(pedidas);
  // Words that are no number of units still count as a quantity, so these rows must not look as if
  // the customer had left it out.
  expect(lista.linhas.some(({ semQuantidade }) => semQuantidade)).toBe(false);
});

// An empty column or a repeated title starts a second list. Its rows may be fewer, as beside Luva,
// where the right half is empty.
it.each([
  { caso: 'under the same titles', texto: 'Nº;Produto;Qtd;Nº;Produto;Qtd\n1;Gaze;5;3;Soro;2\n2;Luva;7;;;' },
  { caso: 'under titles of their own', texto: 'Curativos;Qtd;;Soluções;Quant.\nGaze;5;;Soro;2\nLuva;7;;;' },
  { caso: 'without titles', texto: 'Gaze;5;;Soro;2\nLuva;7' },
  { caso: 'from the second column on', texto: ';Curativos;Qtd;;Soluções;Quant.\n;Gaze;5;;Soro;2\n;Luva;7;;;' },
])('reads lists that stand side by side: $caso', async ({ texto }) => {
  const { linhas } = await le(texto);
  // The left list is read to its end before the right one, so Soro comes last although it stands
  // in the first row.
  expect(linhas.map(({ search, quantidade }) => [search, quantidade])).toEqual([
    ['Gaze', 5],
    ['Luva', 7],
    ['Soro', 2],
  ]);
});

// Here the cells behind the empty column belong to the same product. In the first case that is
// where the quantity stands, and the stock of 90 must not be taken for it.
it.each([
  { caso: 'the barcode of the box', texto: 'EAN;Produto;Estoque;;EAN;Qtd\n7891000315507;Soro;90;;17891000315504;2' },
  { caso: 'the maker', texto: 'Produto;Qtd;;Laboratório\nSoro;2;;Solvéria' },
])('takes for no second list: $caso', async ({ texto }) => {
  // A single expected row also proves that no second product was made of the cells on the right.
  expect((await le(texto)).linhas).toMatchObject([{ quantidade: 2 }]);
});

it('takes the makers behind an empty column for no second list', async () => {
  const folha = '15;Gaze estéril;;12;Solvéria\n3;Soro fisiológico;;6;Alvorix';
  // A catalogue that finds no product but accepts texts with "gaze" or "soro" as names. The makers
  // fail that check, which is what tells them from products here.
  const produtos = { procura: () => [], cabe: (texto: string) => /gaze|soro/i.test(texto) };
  const { linhas } = filterFromXls([await linhasColadas(folha)], produtos);
  expect(linhas).toMatchObject([{ search: 'Gaze estéril' }, { search: 'Soro fisiológico' }]);
  expect(linhas).toHaveLength(2);
});

// Neither title says that it holds quantities, so both number columns are offered, the price is
// not, and each row comes with 1 and the mark `semQuantidade`. Once "Semanal" is named, its 24 and
// 12 count and the mark is gone.
it('says that it has found no quantities, and takes those of the column that the seller names', async () => {
  const colunas = ['Produto;Zona;Preço;Semanal', 'Gaze estéril;2;7,50;24', 'Soro fisiológico;1;3,99;12'].join('\n');
  // A row with a quantity lacks the mark altogether; false makes both kinds comparable.
  const pedidas = ({ linhas }: ListaLida) => linhas.map((l) => [l.quantidade, l.semQuantidade ?? false]);
  const lida = await le(colunas);
  expect(lida.colunas).toEqual(['Zona', 'Semanal']);
  expect(pedidas(lida)).toEqual([
    [1, true],
    [1, true],
  ]);
  expect(pedidas(await le(colunas, 'Semanal'))).toEqual([
    [24, false],
    [12, false],
  ]);
});

// The first title is taken, but both are offered. Naming "Pedido" turns 100 into 2, which is the
// step that the import window also makes by itself when the quantities look like prices.
it('lets the seller choose among several columns of quantities', async () => {
  const colunas = 'Produto;Quantidade;Pedido\nGaze estéril;100;2';
  expect(await le(colunas)).toMatchObject({ colunas: ['Quantidade', 'Pedido'], coluna: 'Quantidade' });
  expect(await le(colunas, 'Pedido')).toMatchObject({ coluna: 'Pedido', linhas: [{ quantidade: 2 }] });
});

// Builds a real workbook in memory. Its first sheet starts with an empty row and holds the barcode
// as a number; the second has names only, with neither titles nor quantities.
it('takes numbers of Excel as barcodes, and all sheets of the file', async () => {
  const livro = utils.book_new(utils.aoa_to_sheet([[], ['Código EAN', 'Pedido'], [7891000315507, 12]]));
  utils.book_append_sheet(livro, utils.aoa_to_sheet([['Soro fisiológico 500ml'], ['Gaze estéril']]));
  const arquivo = new File([write(livro, { type: 'array' }) as ArrayBuffer], 'pedido.xlsx');
  // `toEqual` is stricter than elsewhere: the first row must not carry `semQuantidade`, and the
  // others must.
  expect(filterFromXls((await lePlanilha(arquivo)).dadosPlanilha).linhas).toEqual([
    { search: '7891000315507', quantidade: 12, nome: '' },
    { search: 'Soro fisiológico 500ml', quantidade: 1, semQuantidade: true },
    { search: 'Gaze estéril', quantidade: 1, semQuantidade: true },
  ]);
});

// Semicolons part products here and not cells, because each piece has its own number in front.
it('reads products that stand in one line, each with its number', async () => {
  expect(pedido(filterFromXls([await linhasColadas('12 Gaze estéril; 6 Soro fisiológico')]))).toEqual(PEDIDO);
});

// The words "Ref.", "Item" and "Quantidade" make cells of one line. Neither 4500 nor the leading 1
// may be taken for the quantity, which is the number put in for `#`.
it.each(['Ref.: 4500 $; Quantidade: # un', 'Item: 1 - $; quantidade # un'])(
  'takes what stands in a line for cells where a word names them: "%s"',
  async (linha) => {
    // For the first product this gives "Ref.: 4500 Gaze estéril; Quantidade: 12 un". A text
    // pattern replaces only its first match, which is enough, as each template has one `$` and one
    // `#`.
    const linhas = PEDIDO.map(([nome, quantas]) => linha.replace('$', `${nome}`).replace('#', `${quantas}`));
    expect(pedido(filterFromXls([await linhasColadas(linhas.join('\n'))]))).toEqual(PEDIDO);
  },
);

it('reads pasted lines as they stand, and pasted cells as columns', async () => {
  // In pasted lines a comma does not split: "Dipirona 500mg, 10 comprimidos" stays one product.
  // Outer spaces and blank lines go.
  const lista = '\n  Dipirona 500mg, 10 comprimidos \n\nSoro fisiológico';
  expect(filterFromXls([await linhasColadas(lista)]).linhas.map(({ search }) => search)).toEqual([
    'Dipirona 500mg, 10 comprimidos',
    'Soro fisiológico',
  ]);
  // A tab does split. "12 unidades" is then the quantity, while the "10 un" behind the name stays
  // part of the product.
  expect(filterFromXls([await linhasColadas('12 unidades\tGaze 10 un\n3 unidades\tSoro 5 un')]).linhas).toMatchObject([
    { search: 'Gaze 10 un', quantidade: 12 },
    { search: 'Soro 5 un', quantidade: 3 },
  ]);
  // A barcode with a number behind it needs no tab; a space, an "x" or a dash parts them as well.
  for (const separador of ['\t', ' ', ' x ', ' - ']) {
    const colado = `7891000315507${separador}12 un\n7891000100103${separador}3`;
    expect(filterFromXls([await linhasColadas(colado)]).linhas).toMatchObject([{ quantidade: 12 }, { quantidade: 3 }]);
  }
});

/** Names and quantities, or the customer's words where they are no number of units. */
const pedido = ({ linhas }: ListaLida) =>
  linhas.map(({ search, quantidade, quantidadeEscrita }) => [search, quantidadeEscrita ?? quantidade]);
/**
 * Declared below tests that already use it, which works because their callbacks run only after the
 * whole module has been evaluated.
 */
const PEDIDO = [
  ['Gaze estéril', 12],
  ['Soro fisiológico', 6],
];

// Each sheet orders 12 and 6, among other numbers that could pass for the quantity. Some cases are
// settled by arithmetic: 12 × 7,50 = 90,00 shows that 12 was paid for and not the 20 of the box,
// and 2 boxes of 6 make the 12 under "Total". Others are settled by titles, such as stock, free
// units, a suggestion or what a box holds. In the form to fill in, the empty row, the 0 and the
// total of 18 must not become products.
it.each([
  { caso: 'a heading that could be a title', folha: 'PEDIDO;;\nPRODUTO;QTD;PREÇO\n$;12;7,50\n$;6;3,99' },
  { caso: 'the number of the order', folha: 'PEDIDO;PRODUTO;QTDE\n4512;$;12\n4512;$;6' },
  { caso: 'stock under the same title', folha: ';QUANTIDADE;\nPRODUTO;ESTOQUE;PEDIDO\n$;3;12\n$;4;6' },
  { caso: 'shortened titles', folha: 'DESCR.;VL. UN.;QT. PED.\n$;7;12\n$;4;6' },
  { caso: 'titles of a database', folha: 'DS_PRODUTO;QTDEST;VLRUNIT;QTDPED\n$;3;7,50;12\n$;4;3,99;6' },
  {
    caso: 'what a bill and the order say',
    folha: 'PRODUTO;QTD NF;VALOR;TOTAL;REPOR QTD\n$;2;7,50;15,00;12\n$;2;3,99;7,98;6',
  },
  {
    caso: 'our own price list, with numbers written beside it',
    folha: 'CÓD;PRODUTO;PREÇO;ESTOQUE;\n2233;$;7,50;30;12\n1447;$;3,99;40;6',
  },
  { caso: 'a code in front of the name', folha: 'Cód: 4500 - $;Qtd: 12;Valor: 7,50\nCód: 4501 - $;Qtd: 6;Valor: 3,99' },
  { caso: 'no titles, prices and totals', folha: '12;$;7,50;90,00\n6;$;3,99;23,94' },
  { caso: 'numbers beside their title', folha: 'Produto;Qtde;;Custo\n$;;12;7,50\n$;;6;3,99' },
  { caso: 'earlier orders in front of it', folha: 'Produto;Ped. 16/12;Ped. 23/12\n$;3;12\n$;4;6' },
  { caso: 'what a box holds', folha: 'Qtd;Produto;Cx c/\n12;$;20\n6;$;24' },
  { caso: 'what a box holds, whose title could mean boxes', folha: 'Produto;Qtd emb;Qtd ped\n$;24;12\n$;12;6' },
  {
    caso: 'what a box holds, of a form in which the customer fills in what he wants',
    folha: 'PRODUTO;QTD EMB;PREÇO;QTD PED\n$;24;7,50;12\nLuva;1;3,00;\nTouca;10;2,50;0\n$;36;3,99;6\nTotal;;;18',
  },
  { caso: 'full boxes beside all units', folha: 'Produto;Qtd cx;Qtd total un\n$;5;12\n$;4;6' },
  { caso: 'what comes free', folha: 'Produto;Qtd;Qtd bonif.\n$;12;2\n$;6;1' },
  {
    caso: 'boxes beside units that were paid',
    folha: 'Produto;Cx;Qtd;Preço;Total\n$;20;12;7,50;90,00\n$;24;6;3,99;23,94',
  },
  { caso: 'the units that its boxes make', folha: 'Produto;Qtd;Un/cx;Total\n$;2;6;12\n$;1;6;6' },
  { caso: 'the unit behind it, and no titles', folha: '$;12 unidades\n$;6 unidades' },
  { caso: 'a word in front of each value', folha: '$;estoque 3;pedir 12\n$;estoque 4;pedir 6' },
  { caso: 'a title in front of each value', folha: 'Produto: $;Qtd: 12\nProduto: $;Qtd: 6' },
  { caso: 'a total below', folha: 'Produto;Qtde\n$;12\n$;6\nTotal geral;18' },
  {
    caso: 'what the shop has, and when it orders again',
    folha: 'Produto;Qtd atual;Ponto de pedido;Necess.\n$;3;5;12\n$;4;2;6',
  },
  { caso: 'what its system suggests', folha: 'Produto;Pedido;Sug. compra\n$;12;14\n$;6;9' },
  { caso: 'the usual box', folha: 'Produto;Cx padrão;Pedido\n$;24;12 un\n$;24;6 un' },
  { caso: 'no titles, and a number that has no unit', folha: '$;12 un;29\n$;6 un;7' },
  { caso: 'no titles, and prices in front, of which one is whole', folha: '$;15;12\n$;22,50;6' },
  { caso: 'no titles, and the month in which it expires', folha: '$;10/2027;12\n$;11/2027;6' },
])('finds the quantity that is ordered: $caso', async ({ folha }) => {
  const nomes = PEDIDO.map(([nome]) => nome);
  // The function runs once for each `$`, so the first gets Gaze and the second Soro. `shift`
  // empties the array, which is why each test makes its own.
  expect(pedido(await le(folha.replace(/\$/g, () => nomes.shift() as string)))).toEqual(PEDIDO);
});

// Boxes keep the customer's wording, because how many units they hold is not settled here. The
// title or a heading can supply the unit: 6 under "Qtd cx" becomes "6 cx". A pack of one is a
// unit, so "CX/1", "UN/1" and "UN 1X1" leave a plain number. Under "Qtd un" the 24 are units
// already, whatever the pack column says. Boxes and units side by side are joined, as in "1 cx + 2
// un.", and an empty box cell leaves only the units.
it.each([
  { caso: 'a column with the unit', folha: 'Produto;Qtd;Emb.\nGaze;6;CX\nSoro;2;UN', escritas: ['6 CX', 2] },
  { caso: 'boxes in the title', folha: 'Produto;Qtd cx\nGaze;6\nSoro;2', escritas: ['6 cx', '2 cx'] },
  {
    caso: 'a heading above a chat',
    folha: 'Pedido em caixas fechadas:\nGaze 6\nSoro 2',
    escritas: ['6 cx', '2 cx'],
  },
  { caso: 'boxes and units', folha: 'Produto;CX;UN\nGaze;1;2\nSoro;3;4', escritas: ['1 cx + 2 un.', '3 cx + 4 un.'] },
  { caso: 'boxes or units', folha: 'Produto;CX;UN\nGaze;6;\nSoro;;2\nLuva;1;3', escritas: ['6 cx', 2, '1 cx + 3 un.'] },
  {
    caso: 'packs that say what they hold',
    folha: 'Produto;Qtd;Emb.\nGaze;2;CX C/12\nSoro;2;UN\nLuva;3;CX/24\nTouca;5;UN/1\nMel;4;FD-6\nSal;7;CX/1',
    escritas: ['2 CX C/12', 2, '3 CX/24', 5, '4 FD-6', 7],
  },
  {
    caso: "packs with names of a shop's own",
    folha: 'Produto;Qtd;Emb.\nGaze;2;DP/24\nSoro;3;CX 1X12\nLuva;4;12X1\nTouca;5;BDJ/6\nMel;6;UN 1X1',
    escritas: ['2 DP/24', '3 CX 1X12', '4 12X1', '5 BDJ/6', 6],
  },
  { caso: 'but no units', folha: 'Produto;Qtd un;Emb.\nGaze;24;CX/12\nSoro;6;CX', escritas: [24, 6] },
  { caso: 'a mark at what is wanted', folha: 'Produto;Pedir\nGaze;x\nLuva;\nSoro;x', escritas: ['x', 'x'] },
  { caso: 'free ones', folha: 'Produto;Qtd\nGaze;10+2\nSoro;2', escritas: ['10+2', 2] },
])('hands on boxes as the customer wrote them: $caso', async ({ folha, escritas }) => {
  expect(pedido(await le(folha)).map(([, quantidade]) => quantidade)).toEqual(escritas);
});

// Each layout asks for 5 Gaze in one shop, and for 7 Gaze and 4 Soro in the other. The "Total"
// column, where 5 + 7 = 12, is not offered as a shop.
it.each([
  {
    caso: 'shops below a common title',
    folha: 'Produto;Quantidade;;\n;Loja 1;Loja 2;Total\nGaze;5;7;12\nSoro;;4;4',
    partes: ['Loja 1', 'Loja 2'],
  },
  {
    caso: 'a quantity for each of them',
    folha: 'Produto;Qtd matriz;Qtd filial\nGaze;5;7\nSoro;;4',
    partes: ['Qtd matriz', 'Qtd filial'],
  },
  {
    caso: 'a quantity for each distributor',
    folha: 'Produto;Qtd distrib. A;Qtd distrib. B\nGaze;5;7\nSoro;;4',
    partes: ['Qtd distrib. A', 'Qtd distrib. B'],
  },
  {
    caso: 'a row for each shop',
    folha: 'Loja;Produto;Qtd\nSul;Gaze;5\nNorte;Gaze;7\nNorte;Soro;4',
    partes: ['Sul', 'Norte'],
  },
  {
    caso: 'a heading for each shop',
    folha: 'Produto;Qtd\nLoja Sul;\nGaze;5\nLoja Norte;\nGaze;7\nSoro;4',
    partes: ['Loja Sul', 'Loja Norte'],
  },
])('lets the seller choose among the shops of a customer: $caso', async ({ folha, partes }) => {
  // The file is parsed once and read twice, as in the import window when the seller picks a part.
  const { dadosPlanilha } = await lePlanilha(new File([latin1(folha)], 'lojas.csv'));
  const todas = filterFromXls(dadosPlanilha);
  // Nothing is chosen on the seller's behalf; `partes` without `escolhidas` is what makes the
  // window ask.
  expect(todas).toMatchObject({ partes, escolhidas: [] });
  expect(pedido(filterFromXls(dadosPlanilha, undefined, { partes: [partes[1]] }))).toEqual([
    ['Gaze', 7],
    ['Soro', 4],
  ]);
});

// Shops, numbered orders and exchanges are kept apart, even a lone "Troca:", as it is no ordinary
// order. The name of a pharmacy above a single "Pedido:" separates nothing, so there the list of
// parts is empty.
it.each([
  { lista: 'Loja Sul\n12 Gaze\nLoja Norte\n6 Soro', partes: ['Loja Sul', 'Loja Norte'] },
  { lista: 'Loja 1:\n12 Gaze\nLoja 2:\n6 Soro', partes: ['Loja 1', 'Loja 2'] },
  { lista: 'Pedido 1:\n12 Gaze\nPedido 2:\n6 Gaze', partes: ['Pedido 1', 'Pedido 2'] },
  { lista: 'Pedido:\n12 Gaze\nTroca:\n6 Soro', partes: ['Pedido', 'Troca'] },
  { lista: 'Troca:\n12 Gaze\n6 Soro', partes: ['Troca'] },
  { lista: 'Farmácia Sul\nPedido:\n12 Gaze\n6 Soro', partes: [] },
])('asks what a heading keeps apart, also where no product comes twice: $partes', async ({ lista, partes }) => {
  expect(filterFromXls([await linhasColadas(lista)]).partes).toEqual(partes);
});

// The earlier message asks for 99 and the answer for 12, so the quantity tells which of the two
// was read.
it.each([
  { caso: 'under its sender', citada: 'Em 2 de nov. de 2026, Marina <m@solveria.com.br> escreveu:\n$' },
  { caso: 'with a sign in each line', citada: 'Marina:\n> $' },
  { caso: 'under its address', citada: 'De: Marina\nEnviado em: 2 de novembro\n$' },
])('leaves out the message that was answered, unless the answer orders nothing: $caso', async ({ citada }) => {
  const anterior = citada.replace('$', () => '7891000100103 99');
  const ler = async (texto: string) => filterFromXls([await linhasColadas(texto)]);
  const resposta = await ler(`Segue o pedido:\n7891000315507 12\nAna\n${anterior}`);
  // Greeting and signature may come out as rows too; only those with a digit in the search text
  // are products here.
  expect(resposta.linhas.filter(({ search }) => /\d/.test(search))).toMatchObject([{ quantidade: 12 }]);
  expect(resposta.naoPedidas).toBe(1);
  // Without a product in the answer, the quoted one counts again. It is looked for at the end,
  // behind whatever the sentence above it has yielded.
  expect((await ler(`Segue abaixo.\n${anterior}`)).linhas.at(-1)).toMatchObject({ quantidade: 99 });
});

// Equal quantities could be mistaken for a constant that says nothing. The numbers in front are a
// running count or codes, one of them repeated, and must not win.
it.each(['1;Gaze;12\n2;Luva;12', '350;Gaze;12\n482;Luva;12\n482;Soro;12'])(
  'takes the quantity behind the products also where all have the same: "%s"',
  async (folha) => {
    const { linhas } = await le(folha);
    expect(linhas.map(({ quantidade }) => quantidade)).toEqual(folha.split('\n').map(() => 12));
  },
);

// Without titles both 30, 50, 7 and 4, 8, 48 could be quantities, so both columns have to be
// offered.
it('says that the quantities may stand in front of the products', async () => {
  const { colunas } = await le('30;Gaze;4\n50;Luva;8\n7;Soro;48');
  expect(colunas).toHaveLength(2);
});

it('leaves out what a chat has crossed out', () => {
  // Passed as cells, since `latin1` cannot write these signs. The crossed line is left out but
  // still counted.
  const { linhas, naoPedidas } = filterFromXls([[['✅ 12 Gaze'], ['❌ 3 Luva']]]);
  expect([linhas, naoPedidas]).toMatchObject([[{ search: 'Gaze', quantidade: 12 }], 1]);
});

// The remark names Gaze, so it takes the place of the 12 in what `pedido` shows, and the seller
// gets to read it. Soro keeps its number, and the remark makes no row of its own.
it('shows a remark below a table at the product that it speaks of', () => {
  const recado = 'Obs: não mandar a gaze';
  const folha = [['Produto', 'Qtd'], ['Gaze estéril', 12], ['Soro', 6], [recado]];
  expect(pedido(filterFromXls([folha]))).toEqual([
    ['Gaze estéril', recado],
    ['Soro', 6],
  ]);
});

it('leaves out a sheet that says how to fill in the other', () => {
  // Hides the helper `pedido` inside this test.
  const pedido = [
    ['Produto', 'Qtd'],
    ['Gaze', 12],
  ];
  const ajuda = [['Instruções'], ['Preencha a coluna Qtd com a quantidade desejada.']];
  // Both rows of the instructions count as not wanted; they do not vanish silently.
  expect(filterFromXls([pedido, ajuda])).toMatchObject({ linhas: [{ search: 'Gaze' }], naoPedidas: 2 });
});

// Gaze is in both weeks, so adding them up could be wrong and the seller is asked; choosing
// "Semana 1" leaves its 5. Sheets without a common product are read together, unless their names
// are those of shops. A price table beside the order needs no question, although Gaze is in both:
// the sheet with quantities is chosen already.
it('asks which sheets are meant only where they name the same products, or shops', () => {
  const folha = (...linhas: [string, number][]) => [['Produto', 'Qtd'], ...linhas];
  const semanas = [folha(['Gaze', 5]), folha(['Gaze', 7], ['Soro', 4])];
  const nomes = ['Semana 1', 'Semana 2'];
  expect(filterFromXls(semanas, undefined, {}, nomes)).toMatchObject({ partes: nomes, escolhidas: [] });
  expect(pedido(filterFromXls(semanas, undefined, { partes: ['Semana 1'] }, nomes))).toEqual([['Gaze', 5]]);
  const fabricantes = [folha(['Gaze', 5]), folha(['Soro', 4])];
  expect(filterFromXls(fabricantes, undefined, {}, nomes)).toMatchObject({ partes: [], linhas: [{}, {}] });
  const lojas = ['Loja Sul', 'Loja Norte'];
  expect(filterFromXls(fabricantes, undefined, {}, lojas)).toMatchObject({ partes: lojas, escolhidas: [] });
  const precos = [
    ['Produto', 'Preço'],
    ['Gaze', 7.5],
    ['Luva', 9.9],
  ];
  expect(filterFromXls([fabricantes[0], precos], undefined, {}, ['Pedido', 'Tabela'])).toMatchObject({
    escolhidas: ['Pedido'],
    linhas: [{ search: 'Gaze' }],
  });
});
