/*
 * Checks how texts typed by customers are matched to products. One small catalogue, built once,
 * serves the tests of exact lookup, of spelling correction and of similar offers; the last tests
 * call the two search helpers directly. The tests only look things up, so their order does not
 * matter. Many expected results are empty on purpose: a wrong product is worse here than none.
 */
import { Catalogo } from './catalogo';
import { getQueryOnlyInteger, normalizeSearch } from './normalize-search';

/**
 * The products come in near twins, so that a loose match shows up as a wrong id: 1 and 5 share a
 * barcode, 6 and 7 differ by one word, 8 and 9 by size, 12 and 13 by maker, and 16 is the
 * beginning of 17. Building is asynchronous because the catalogue pauses between slices of work.
 */
const catalogo = await Catalogo.de(
  [
    { id: 1, codigoBarra: '7891000315507', nome: 'DIPIRONA SODICA 500MG C/10 COMP' },
    { id: 2, codigoBarra: '07896004700', nome: 'DIPIRONA SÓDICA 50MG/ML GOTAS 10ML' },
    { id: 3, codigoBarra: '', nome: 'CREME DENTAL TOTAL 12 90G' },
    { id: 4, codigoBarra: '', nome: 'CLONAZEPAM 2,5MG/ML GOTAS' },
    { id: 5, codigoBarra: '7891000315507', nome: 'DIPIRONA SODICA 500MG 10 CP (NOVA)' },
    { id: 6, codigoBarra: '', nome: 'SORO FISIOLOGICO 500ML', fabricante: 'SOLVÉRIA INDÚSTRIA' },
    { id: 7, codigoBarra: '', nome: 'SORO FISIOLOGICO 500ML NASAL' },
    { id: 8, codigoBarra: '', nome: 'FRALDA ORVANTE TAM XG C/ 48 UN' },
    { id: 9, codigoBarra: '', nome: 'FRALDA ORVANTE TAM P C/ 48 UN' },
    { id: 10, codigoBarra: '', nome: 'ESOMEPRAZOL 20MG C/ 28 COMP' },
    { id: 11, codigoBarra: '', nome: 'LOSARTANA + HIDROCLOROTIAZIDA 50MG + 12,5MG C/ 30 COMP' },
    { id: 12, codigoBarra: '', nome: 'COLECALCIFEROL 1.000UI GENERICO ALVORIX', fabricante: 'ALVORIX FARMA' },
    { id: 13, codigoBarra: '', nome: 'COLECALCIFEROL 1.000UI GENERICO YBERON' },
    { id: 14, codigoBarra: '', nome: 'PREDNISONA 5MG C/ 20 COMP' },
    { id: 16, codigoBarra: '', nome: 'ATORVAVENT 20MG C/ 30 COMP' },
    { id: 17, codigoBarra: '', nome: 'ATORVAVENTIA 10MG C/ 30 COMP' },
    { id: 15, codigoBarra: '', nome: 'OMEPRAZOL 40MG C/ 28 CAPS' },
  ].map((produto) => ({ principioAtivo: '', ...produto })),
);

// A text of digits alone is looked up as a barcode, so "500" finds nothing although names contain
// it. Zeros in front are dropped on both sides: "0007896004700" and "07896004700" both become
// 7896004700. "Soro fisiológico 500 ml" fits 6 and 7, but equals the whole name of 6 and so means
// that one. Cases without `fabricante` use the default, an empty maker.
it.each([
  { texto: '7891000315507', ids: [1, 5] },
  { texto: '7.891.000.315.507 ', ids: [1, 5] },
  { texto: '0007896004700', ids: [2] },
  { texto: '7890000000000', ids: [] },
  { texto: '', ids: [] },
  { texto: '500', ids: [] },
  { texto: 'dipirona sod 50mg gts', ids: [2] },
  { texto: 'Dipirona sod. 50mg gotas', ids: [2] },
  { texto: 'dipirona sódica 500mg', ids: [] },
  { texto: 'clonazepam 2mg', ids: [] },
  { texto: 'clonazepam 2,5 mg', ids: [4] },
  { texto: 'Soro fisiológico 500 ml', ids: [6] },
  { texto: 'soro fisiologico 500ml solvéria', ids: [6] },
  { texto: 'SOLVÉRIA INDÚSTRIA', ids: [] },
  { texto: 'TOTAL', ids: [] },
  { texto: 'esomeprazol', ids: [10] },
  { texto: 'genérico alvorix', ids: [] },
  { texto: 'Fralda Orvante tamanho XG', ids: [8] },
  { texto: 'fraldas orvante p', ids: [9] },
  { texto: 'FRALDA ORVANTE TAM RN C/ 48 UN', ids: [] },
  { texto: 'FRALDA ORVANTE C/ 48 UN', ids: [] },
  { texto: 'FRALDA P/ BEBE ORVANTE', ids: [] },
  { texto: 'omeprazol 20mg 28 comprimidos', ids: [] },
  { texto: 'losartana 50mg', ids: [] },
  { texto: 'losartana hidroclorotiazida 50mg', ids: [11] },
  { texto: 'losartana 12,5mg', ids: [] },
  { texto: 'hidroclorotiazida 12,5mg c/30', ids: [] },
  { texto: 'losartana 50/12,5 c/30', ids: [11] },
  { texto: 'atorvavent c/30', ids: [16] },
  { texto: 'atorvavent 10mg', ids: [] },
  { texto: 'prednisona 20mg', ids: [] },
  { texto: 'prednisona 20mg c/20', ids: [] },
  { texto: 'prednisona 5mg 5 comp', ids: [] },
  { texto: 'prednisona 5mg 5', ids: [] },
  { texto: 'prednisona 5mg/ml', ids: [] },
  { texto: 'prednisona 5mg 20cps', ids: [14] },
  { texto: 'omeprazol 40mg 28 cps', ids: [15] },
  { texto: 'omeprazol40mg28cp', ids: [15] },
  { texto: 'omeprazol 40mg c28', ids: [15] },
  { texto: 'omeprazol 40mg c14', ids: [] },
  { texto: 'omeprazol 40mgc/28', ids: [15] },
  { texto: 'omeprazol 40mg caixa com 28', ids: [15] },
  { texto: 'dipirona 50 mg por ml', ids: [2] },
  { texto: 'colecalciferol 1000 ui', fabricante: '', ids: [] },
  { texto: 'colecalciferol 1000 ui', fabricante: 'Yberon Indústria', ids: [13] },
])('finds only the product that "$texto" names', ({ texto, fabricante, ids }) => {
  // Compares the order of the ids too, not just which ones are found.
  expect(catalogo.procura(texto, fabricante)).toEqual(ids);
});

// Only words of six letters or more are corrected. Once one is, the whole text comes back in lower
// case and without accents, as with "Fralda Orvnate XG". A word cut short, like "clonazep", is
// left alone, and a text with nothing to correct gives undefined rather than itself.
it.each([
  { texto: 'clonasepam 2,5mg', certo: 'clonazepam 2,5mg' },
  { texto: 'Fralda Orvnate XG', certo: 'fralda orvante xg' },
  { texto: 'clonidina', certo: undefined },
  { texto: 'clonazep 2,5mg', certo: undefined },
])('puts a mistyped word right where it can mean but one: $texto', ({ texto, certo }) => {
  expect(catalogo.semErros(texto)).toBe(certo);
});

it('offers the most similar products for a row that names none', () => {
  // Product 2 is a dipirona too, so the name alone does not decide. Each measure in common weighs
  // as much as four letters, which favours 1 and 5.
  expect(catalogo.parecidos('dipirona 500mg 10cp medley', 2)).toEqual([1, 5]);
  // Product 10 has both the 20mg and the 28, but a word must match from its beginning, and
  // "omeprazol" stands in the middle of "esomeprazol". So 15 is offered in spite of its 40mg.
  expect(catalogo.parecidos('omeprazol 20mg c/28', 1)).toEqual([15]);
});

// Units go and their numbers stay, while signs such as "+" and "/" part the words.
it.each([
  ['Dipirona 500mg', 'dipirona 500'],
  ['Ação 10 ml', 'acao 10'],
  ['AMOXICILINA+CLAV. 875/125MG', 'amoxicilina clav 875 125'],
  ['', ''],
])('searches "%s" by "%s"', (texto, busca) => expect(normalizeSearch(texto)).toBe(busca));

it('looks for a number in the name and in the active ingredient', () => {
  const temNumero = getQueryOnlyInteger('dipirona 500');
  expect(temNumero?.({ nome: 'NOVALGINA', principioAtivo: 'DIPIRONA 500MG' })).toBe(true);
  // The line above has already shown that there is a function to call, so a falsy result here is
  // its answer and not a missing function.
  expect(temNumero?.({ nome: 'NOVALGINA 1G', principioAtivo: '' })).toBeFalsy();
  // Without a number there is no function at all, which is why callers use `?.`.
  expect(getQueryOnlyInteger('dipirona')).toBeUndefined();
});
