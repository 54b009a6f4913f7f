/*
 * Reads small orders as customers or files would write them and checks which product and quantity
 * come out of leLinhas. A catalogue of six products is built once and shared by the tests, so the
 * expected numbers are ids in it. The helper turns each item into a pair of product and quantity,
 * where a number is a settled quantity, a text is something to be shown as written, and undefined
 * means that none was read. First come single lines, then lists in which the lines explain each
 * other, then orders broken over several lines, and last what a customer adds or corrects.
 */
import { Catalogo } from './catalogo';
import { leLinhas } from './linha-escrita';

/**
 * The place in this list gives the id, so a new name belongs at the end. The pack sizes matter
 * too: "dipirona 500mg 10" is in doubt only because 10 is also in the name here.
 */
const nomes = [
  'SIMETICONA 125MG C/ 10 CAPS',
  'DOMPERIDONA 1MG/ML SUSP 60ML',
  'DIPIRONA 500MG C/ 10 COMP',
  'ESCOVA DENTAL MACIA C/ 2 UN',
  'VERTAFLEX 300MG C/ 36 COMP',
  'AMOXIDERM 875MG + 125MG C/ 14 COMP',
];
/**
 * The keys are places in the list above and not ids: 0 is product 1 and 5 is product 6. The other
 * products have an empty barcode and can be found by name only.
 */
const codigos: Readonly<Record<number, string>> = { 0: '7891000315507', 5: '7891800014297' };
const produtos = await Catalogo.de(
  nomes.map((nome, i) => ({
    id: i + 1,
    nome,
    codigoBarra: codigos[i] ?? '',
    principioAtivo: '',
    fabricante: 'SERENOVA',
  })),
);
/** By product, or by what the line says where none is found. */
const le = (texto: string) =>
  leLinhas(texto.split('\n'), produtos).map(({ codigo, nome, unidades, escrita }) => {
    // A barcode goes before the name, and the first product found counts. What was written goes
    // before the number of units, so an expected '10' in quotes is not the same as 10.
    return [produtos.procura(codigo || nome)[0] ?? nome, escrita ?? unidades];
  });

// Each text is read as a list of one line, so no other line can settle a doubt, and exactly one
// item has to come out. "SIMETICONA 125MG C/ 10 CAPS 10" gives the number 10, since the name
// before it has its own 10 already. "4512 simeticona 125mg" gives a text, as four digits in front
// without a unit may be a code, while the point in "1.200" keeps it from that rule.
it.each([
  { texto: '12 simeticona 125mg c/ 10 caps', pedido: [1, 12] },
  { texto: '12x Simeticona 125mg', pedido: [1, 12] },
  { texto: 'Domperidona 1mg/ml susp - 6', pedido: [2, 6] },
  { texto: 'domperidona 1mg/ml (6 un)', pedido: [2, 6] },
  { texto: 'SIMETICONA 125MG C/ 10 CAPS 10', pedido: [1, 10] },
  { texto: 'SIMETICONA 125MG C/ 10', pedido: [1, undefined] },
  { texto: '7891000315507 SIMETICONA 18 6,34 114,12', pedido: [1, 18] },
  { texto: '12x7891000315507', pedido: [1, 12] },
  { texto: '7891000315507,12', pedido: [1, 12] },
  { texto: '7891000315507 x12', pedido: [1, 12] },
  { texto: '7891000315507 (x12)', pedido: [1, 12] },
  { texto: '07891000315507000012', pedido: [1, 12] },
  { texto: '7891000315507 12?', pedido: [1, '12 ?'] },
  { texto: '003 7891000315507 SIMETICONA UN 18,00 6,34 114,12', pedido: [1, 18] },
  { texto: '004510 SIMETICONA 125MG C/ 10 CAPS 12 UN 6,34 76,08', pedido: [1, 12] },
  { texto: '1 4510 SIMETICONA 125MG C/ 10 CAPS 12 UN 6,34 76,08', pedido: [1, 12] },
  { texto: '004510 SIMETICONA 125MG C/ 10 CAPS - 12', pedido: [1, 12] },
  { texto: 'Bom dia, 12 simeticona 125mg', pedido: [1, 12] },
  { texto: 'Oi Ana, tudo bem? Segue o pedido: simeticona 125mg 12', pedido: [1, 12] },
  { texto: 'me manda simeticona 125mg - 12', pedido: [1, 12] },
  { texto: '1) 12 un simeticona 125mg', pedido: [1, 12] },
  { texto: 'dipirona 500mg R$ 6,34 - 12', pedido: [3, 12] },
  { texto: '12 simeticona 125mg a 6,00', pedido: [1, 12] },
  { texto: '12 simeticona 125mg por 6,34', pedido: [1, 12] },
  { texto: '12 simeticona 125mg (R$ 6,34)', pedido: [1, 12] },
  { texto: '12 simeticona 125mg no valor de 35 reais cada', pedido: [1, 12] },
  { texto: 'simeticona 125mg 12x35,00', pedido: [1, 12] },
  { texto: 'simeticona 125mg qtd 12 R$ 6,34', pedido: [1, 12] },
  { texto: '12 simeticona 125mg desconto 10%', pedido: [1, 12] },
  { texto: 'simeticona 125mg 12 6,34/un', pedido: [1, 12] },
  { texto: '14 UN SIMETICONA 125MG C/ 10 CAPS 35,00 490,00', pedido: [1, 14] },
  { texto: 'SIMETICONA 125MG C/ 10 CAPS 12,00 6,34', pedido: [1, 12] },
  { texto: '12 UN 004510 SIMETICONA 125MG C/ 10 CAPS 6,34 76,08', pedido: [1, 12] },
  { texto: '004510 UN 12 SIMETICONA 125MG C/ 10 CAPS 6,34 76,08', pedido: [1, 12] },
  { texto: '1.200 simeticona 125mg', pedido: [1, 1200] },
  // So many, or the shop's own code.
  { texto: '4512 simeticona 125mg', pedido: [1, '4512'] },
  { texto: '4512 dipirona 500mg 10', pedido: [3, '4512'] },
  { texto: '899 dipirona 500mg 6,34 12', pedido: [3, '899 ou 12'] },
  { texto: '899 dipirona 500mg R$ 6,34 12', pedido: [3, 12] },
  { texto: '12 simeticona 125mg 52.00', pedido: [1, 12] },
  { texto: '36 agulha 13x0,45 100', pedido: ['agulha 13x0,45 100', 36] },
  { texto: 'vertaflex 10 60 - 6', pedido: ['vertaflex 10 60', 6] },
  { texto: '10 vertaflex 0,5 36', pedido: [5, '10 ou 36'] },
  { texto: '45 7891000315507 SIMET GEN 12', pedido: [1, '45 ou 12'] },
  { texto: 'vinte e quatro simeticona 125mg', pedido: [1, 24] },
  { texto: '[10:15, 23/12/2026] Ana: ✅ 12 simeticona 125mg', pedido: [1, 12] },
  { texto: '[x] 12 simeticona 125mg com 15% de desconto', pedido: [1, 12] },
  { texto: '23/12/2026 10:15 - Ana: quero 12 simeticona 125mg por favor', pedido: [1, 12] },
  { texto: '3 cx simeticona 125mg', pedido: [1, '3 cx'] },
  { texto: '10 l-carnitina 500mg', pedido: ['l-carnitina 500mg', 10] },
  { texto: 'Simeticona 125mg 10+2', pedido: [1, '10+2'] },
  { texto: 'Simeticona 125mg R$ 12,00', pedido: [1, undefined] },
  { texto: 'Simeticona 125mg 10 + 1 grátis', pedido: [1, '10+1'] },
  { texto: 'Simeticona 125mg de 10 a 12', pedido: [1, '10/12'] },
  { texto: 'Simeticona 125mg 2 caixas com 10', pedido: [1, '2 caixas com 10'] },
  { texto: 'ESCOVA DENTAL MACIA C/ 2 UN CX 20', pedido: [4, '20 CX'] },
  { texto: '2 dp/24 simeticona 125mg', pedido: [1, '2 dp/24'] },
  { texto: 'Simeticona 125mg 2 cx 1x12', pedido: [1, '2 cx 1x12'] },
  { texto: 'Domperidona 1mg/ml 6 un 5%', pedido: [2, 6] },
  { texto: 'SIMETICONA 125MG C/ 10 CAPS 52,00 4 208,00', pedido: [1, 4] },
  { texto: 'simeticona 125mg - 12 un - R$ 6,34 - total R$ 76,08', pedido: [1, 12] },
  { texto: 'simeticona 125mg (12un) (6,34)', pedido: [1, 12] },
  { texto: 'Item 3: simeticona 125mg cód. 4510 - 12 (urgente)', pedido: [1, 12] },
  { texto: 'simeticona 125mg 12 (só com desconto)', pedido: [1, '12 só com desconto'] },
  { texto: 'l2 simeticona 125mg', pedido: [1, 12] },
  { texto: 'simeticona 125mg tenho 2, quero 12', pedido: [1, 12] },
  { texto: 'escova dental quero 3', pedido: [4, 3] },
  { texto: 'vertaflex 5', pedido: [5, 5] },
  { texto: 'vertafelx 300, 5 unidades', pedido: ['vertafelx 300', 5] },
  { texto: 'vela de aniversário - 5', pedido: ['vela de aniversário', 5] },
  // So many, or the price.
  { texto: 'simeticona 125mg 52,00', pedido: [1, '52,00'] },
  // The first line of a list, or one pack of 10.
  { texto: '1 - simeticona 125mg 10', pedido: [1, '1 ou 10'] },
  // A pack of 10, or 10 packs.
  { texto: 'dipirona 500mg 10', pedido: [3, '10'] },
])('reads how many a line asks for: $texto', ({ texto, pedido }) => expect(le(texto)).toEqual([pedido]));

it('reads each line as the others of the list are written', () => {
  // Alone, the second line gives the text '10'. Here the 6 above it can only be a quantity, so
  // ladoDaLista votes for the end of the line and decide takes 10 as a number.
  expect(le('domperidona 1mg/ml 6\ndipirona 500mg 10')).toEqual([
    [2, 6],
    [3, 10],
  ]);
  // The list has three lines because saoContadas accepts no shorter run of numbers as a count of
  // lines.
  expect(le('1. simeticona 125mg - 6\n2. domperidona 1mg/ml - 4\n3. escova dental macia - 5')).toEqual([
    [1, 6],
    [2, 4],
    [4, 5],
  ]);
  // With three numbered lines comCentavos is no longer applied, so 12,00 becomes the number 12 and
  // not the text that a single line would give.
  expect(le('simeticona 125mg 12,00\ndomperidona 1mg/ml 6,00\nescova dental 3,00')).toEqual([
    [1, 12],
    [2, 6],
    [4, 3],
  ]);
  // The 9,90 can be no quantity, and it makes a price of the 12,00 above it as well.
  expect(le('simeticona 125mg 12,00\ndomperidona 1mg/ml 9,90')).toEqual([
    [1, undefined],
    [2, undefined],
  ]);
});

it.each([
  { caso: 'rows and quantities', lista: '1 12 UN # 6,34 76,08\n2 6 UN # 35,00 210,00' },
  { caso: 'steps of ten', lista: '10 12 UN # 6,34 76,08\n20 6 UN # 35,00 210,00' },
  { caso: 'rows without a unit', lista: '1 12 # 35,00 420,00\n2 6 # 4,00 24,00' },
  { caso: 'rows and codes', lista: '1 4510 12 UN # 6,34 76,08\n2 4511 6 UN # 35,00 210,00' },
  { caso: 'signs of a list', lista: '1) #: 12 un\n2) # (6x) = R$ 35,00' },
  { caso: 'whole prices, and a word of thanks', lista: '12 # 42,00\n6 # 11,00\nObrigada' },
  { caso: 'the quantity behind the price', lista: '1 # R$ 6,34 - 12 un\n2 # R$ 35,00 - 6 un' },
])('tells the numbers of a file apart: $caso', ({ lista }) => {
  // Each case gets a fresh list, because shift empties it: the first # becomes product 1 and the
  // second product 2. A third # would put the word "undefined" into the text.
  const nomes = ['SIMETICONA 125MG C/ 10 CAPS', 'DOMPERIDONA 1MG/ML SUSP 60ML'];
  expect(le(lista.replace(/#/g, () => nomes.shift()!))).toEqual([
    [1, 12],
    [2, 6],
  ]);
});

it('takes the numbers of the rows for none of their quantities, whatever the names are', () => {
  expect(le('1 12 compressa\n2 6 capa\n3 4 comadre')).toEqual([
    ['compressa', 12],
    ['capa', 6],
    ['comadre', 4],
  ]);
  // These barcodes end in 0 to 4 and are not in the catalogue, so the names cannot help. In the
  // second row neither the row number 2 nor the size 2 may come out as a quantity.
  const linhas = ['SIMET 12', 'MEIA TAM 2', 'DIPIR 6', 'ESCOVA 3', 'VERTA 4'];
  const lista = linhas.map((linha, i) => `${i + 1} 789100031550${i} ${linha}`).join('\n');
  expect(le(lista).map(([, quantas]) => quantas)).toEqual([12, undefined, 6, 3, 4]);
});

it('doubts a number at a name, below which stands another', () => {
  // The 36 is also the pack size of product 5, so the whole line still fits its name. A quantity
  // below it then leaves both numbers standing, as "36 ou 5".
  expect(le('domperidona 1mg/ml 6\nvertaflex 300mg 36\nQtd: 5')).toEqual([
    [2, 6],
    [5, '36 ou 5'],
  ]);
});

it('joins what stands in several lines, and parts what stands in one', () => {
  // The barcode and the name become one item because the search for the name finds the product of
  // the barcode too. The 12 has no name and goes to the item before it.
  expect(le('7891000315507\nSIMETICONA 125MG\n12 unidades\n\nEscova dental\nQtd: 3')).toEqual([
    [1, 12],
    [4, 3],
  ]);
  expect(le('Bom dia, manda 2 simeticona 125mg, 3 domperidona 1mg/ml e 1 escova dental\nObrigada!')).toEqual([
    [1, 2],
    [2, 3],
    [4, 1],
  ]);
  // The words become digits before the line is parted, since the separators look for digits:
  // "querer dez", ", duas" and "mais uma" turn into 10, 2 and 1.
  expect(le('oi ana vou querer dez simeticona 125mg, duas domperidona 1mg/ml e mais uma escova dental')).toEqual([
    [1, 10],
    [2, 2],
    [4, 1],
  ]);
  // Here the numbers stand behind the names. A slash parts products only with space on both sides,
  // so "1mg/ml" stays whole.
  expect(le('simeticona 125mg 2, domperidona 1mg/ml 3 / escova dental 1')).toEqual([
    [1, 2],
    [2, 3],
    [4, 1],
  ]);
});

it.each([
  { caso: 'above', lista: 'Ana Lima\n12 un\nsimeticona 125mg\n6\ndomperidona 1mg/ml' },
  { caso: 'below', lista: 'simeticona 125mg\n12 un\ndomperidona 1mg/ml\n6\nAna Lima' },
])('takes a quantity that stands $caso its product', ({ lista }) => {
  // The sender's name may remain as an item without a quantity; what matters is that it does not
  // shift the pairs.
  expect(le(lista).filter(([produto]) => produto !== 'Ana Lima')).toEqual([
    [1, 12],
    [2, 6],
  ]);
});

it.each([
  { caso: 'all products, then all numbers', lista: 'simeticona 125mg\nescova dental\n12\n6' },
  { caso: 'a cell in each line', lista: 'simeticona 125mg\nUN\n12\n6,34\nescova dental\nUN\n6\n3,99' },
  { caso: 'the orders of a web shop', lista: 'simeticona 125mg\nQtd: 12 | R$ 6,34\nescova dental\nQtd: 6 | R$ 3,99' },
  { caso: 'the same sender everywhere', lista: 'Ana Lima: 12 simeticona 125mg\nAna Lima: 6 escova dental' },
])('reads what was copied from a photo, a file or a chat: $caso', ({ lista }) => {
  expect(le(lista)).toEqual([
    [1, 12],
    [4, 6],
  ]);
});

it('joins a name that goes on in the next line, and no heading', () => {
  const lista = '10 SIMETICONA\n125MG C/ 10 CAPS\nVERTAFLEX 300MG\nC/ 36 COMP 12 6,34 76,08\nSERENOVA\n3 ESCOVA DENTAL';
  // The items are compared directly, as the helper would show ids in place of the joined names.
  // SERENOVA has neither a digit nor a word of a pack, so continua does not add it to the name
  // above. Fields left out here, such as its quantity, are not checked.
  expect(leLinhas(lista.split('\n'), produtos)).toMatchObject([
    { nome: 'SIMETICONA 125MG C/ 10 CAPS', unidades: 10 },
    { nome: 'VERTAFLEX 300MG C/ 36 COMP', unidades: 12 },
    { nome: 'SERENOVA' },
    { nome: 'ESCOVA DENTAL', unidades: 3 },
  ]);
  expect(le('7891000315507 SIMETICONA\n125MG C/ 10 CAPS 12 6,34\nEscova dental\nx3')).toEqual([
    [1, 12],
    [4, 3],
  ]);
});

it('reads the name below a barcode in as many lines as it has', () => {
  const umas = '7891000315507 12\nSIMETICONA 125MG\nC/ 10 CAPS SERENOVA';
  // A number alone in a line normally ends the name, but this 14 follows "C/" and is read as the
  // pack. Only the 48 behind the completed name is the quantity.
  const outras = '7891800014297\nAMOXIDERM 875MG\n+ 125MG C/\n14\nCOMP - 48';
  expect(le(`${umas}\n${outras}\nESCOVA DENTAL\n3`)).toEqual([
    [1, 12],
    [6, 48],
    [4, 3],
  ]);
});

it('takes no code of the shop for a quantity', () => {
  // Two lines are too few for temCodigos to judge by the values alone, which takes more than two.
  // It can still tell codes by the names, which fit only when the numbers on both sides are gone.
  expect(le('4512 simeticona 125mg 6\n88 domperidona 1mg/ml 4')).toEqual([
    [1, 6],
    [2, 4],
  ]);
});

it('shows at a product what the customer wrote about it later', () => {
  const lista = '12 simeticona 125mg\n6 domperidona 1mg/ml\n3 escova dental\n';
  const [um, outro, sobra] = ['Opa, troca o de 12 por 10', 'tira a domperidona', 'não precisa do algodão'];
  // The customer's sentence is shown in place of the number, and no new quantity is worked out
  // from it. A sentence that fits no item of the list is kept as an item of its own at the end, so
  // that nothing written is lost.
  expect(le([lista, um, outro, sobra, 'tira reagente 5'].join('\n'))).toEqual([
    [1, um],
    [2, outro],
    [4, 3],
    [sobra, undefined],
    ['tira reagente', 5],
  ]);
});

// The last sentence names no product and means the item at the end, so the escova has to stay last
// in this list.
it.each(['tira 2 da escova', 'deixa só 2 da escova', 'a escova passa pra 2', 'esse último não precisa'])(
  'shows "%s" at the product that it changes',
  (recado) =>
    expect(le(`12 simeticona 125mg\n6 escova dental\n${recado}`)).toEqual([
      [1, 12],
      [4, recado],
    ]),
);

it('gives "6 de cada" to the products that have no number', () => {
  // The first line is read as an item called "cada" with 6 units. It is taken out again, and its 6
  // goes only to items without a quantity, so the 2 stays.
  expect(le('Quero 6 de cada:\nsimeticona 125mg\ndomperidona 1mg/ml - 2')).toEqual([
    [1, 6],
    [2, 2],
  ]);
});
