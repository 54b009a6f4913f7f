/*
 * Checks the PDF of a boleto: what it prints, how its file is named and which numbers it refuses.
 * Each case starts from one valid boleto and changes a single thing.
 */
import { textoDoPdf } from '../../../testes/texto-do-pdf';
import { type Boleto, pdfDosBoletos } from './pdf-do-boleto';

/** The example that banks print in their manuals. */
const boleto: Boleto = {
  numeroTitulo: '000123',
  parcela: '1',
  beneficiario: 'Distribuidora São José',
  pagador: 'Drogaria Conceição',
  cpfCnpj: '12.345.678/0001-90',
  valorTitulo: 1,
  dataVencimento: '2007-12-31',
  codigoBanco: '001',
  nossoNumero: '22832585',
  linhaDigitavel: '00190.50095 40144.816069 06809.350314 3 37370000000100',
  codigoBarra: '00193373700000001000500940144816060680935031',
};

it('prints the boleto with its line and value', async () => {
  const [pagina] = await textoDoPdf(await pdfDosBoletos([boleto]));
  expect(pagina).toContain(boleto.linhaDigitavel);
  expect(pagina).toContain('R$ 1,00');
});

// The same bill gives a different name for each instalment and for the two together, so no file
// replaces another.
it.each([
  { parcelas: ['1'], nome: 'Boleto 000123 parcela 1.pdf' },
  { parcelas: ['2'], nome: 'Boleto 000123 parcela 2.pdf' },
  { parcelas: ['1', '2'], nome: 'Boleto 000123 parcela 1 2.pdf' },
])('keeps the files of a bill apart: $nome', async ({ parcelas, nome }) => {
  // The instalment is not among the digits that are checked, so changing it leaves the boleto
  // valid.
  const { name } = await pdfDosBoletos(parcelas.map((parcela) => ({ ...boleto, parcela })));
  expect(name).toBe(nome);
});

// In the second case the bar code itself is still right, and only the comparison with the typed
// line can catch the change. The third leaves 43 digits.
it.each([
  { caso: 'a wrong digit under the bars', mudanca: { codigoBarra: boleto.codigoBarra.replace('3737', '3738') } },
  { caso: 'a wrong digit in the line', mudanca: { linhaDigitavel: boleto.linhaDigitavel.replace('816069', '816068') } },
  { caso: 'a code cut short', mudanca: { codigoBarra: boleto.codigoBarra.slice(1) } },
])('refuses $caso', async ({ mudanca }) => {
  // The check throws inside an async function, so the failure arrives as a rejected promise.
  await expect(pdfDosBoletos([{ ...boleto, ...mudanca }])).rejects.toMatchObject({
    motivo: 'boletoInvalido',
  });
});
