/*
 * Checks the tax per unit, the reimbursement and the Vorlan price against figures that can be
 * worked out by hand. The Vorlan ST cases share one product and one base rule, and each overrides
 * just the columns it tests, so a change to the shared numbers shifts all their results.
 */
import { calculaPrecoVorlan, calculaSt, calculaStVorlan, valorDoRessarcimento } from './impostos';

const TAXA = { mva: 40, aliquotaNormal: 18, aliquotaRetencao: 12 };

// 100 plus 40 % is 140; 18 % of that is 25.2, less 12 % of 100 leaves 13.2.
it.each([
  { caso: 'margin added', taxa: TAXA, st: 13.2 },
  { caso: 'stays negative', taxa: { mva: 0, aliquotaNormal: 7, aliquotaRetencao: 12 }, st: -5 },
  { caso: 'no rule', taxa: undefined, st: 0 },
])('ST: $caso', ({ taxa, st }) => {
  expect(calculaSt(100, taxa, 2)).toBe(st);
});

it('reimburses only the clients with an agreement', () => {
  expect(valorDoRessarcimento(50, 12, true)).toBe(6);
  expect(valorDoRessarcimento(50, 12, false)).toBe(0);
  expect(valorDoRessarcimento(null, 12, true)).toBe(0);
});

const REGRA = { aliquotaIcms: 12, aliquotaIcmsRet: 18, percFcpIcms: 0, percFcpIcmsRetido: 2, baseIcmsRet: 40 };

// The net price is 90. With its 40 % margin the retained base is 126, and 18 + 2 % of it is 25.2;
// less 12 % of 90, 10.8, that leaves 14.4.
it.each([
  { caso: 'margin on the net price', regra: {}, precos: {}, st: 14.4 },
  { caso: 'own ICMS not subtracted', regra: { naoSubtraiIcms: 1 }, precos: {}, st: 25.2 },
  { caso: 'declared base price', regra: {}, precos: { precoBaseIcmsRetido: 150 }, st: 19.2 },
  {
    caso: 'discount on the declared base price',
    regra: { aplicaDescontoPrecoBaseIcmsRetido: 1 },
    precos: { precoBaseIcmsRetido: 150 },
    st: 16.2,
  },
  { caso: 'IPI in the retained base', regra: { utilizaIpi: 1, utilizaIpiIcmsRetido: 1 }, precos: {}, st: 15.3 },
  { caso: 'IPI in the own base', regra: { utilizaIpi: 1, utilizaIpiIcms: 1 }, precos: {}, st: 13.86 },
  { caso: 'declared own base and poverty fund', regra: { percFcpIcms: 1 }, precos: { precoBaseIcms: 50 }, st: 18.7 },
])('Vorlan ST: $caso', ({ regra, precos, st }) => {
  const produto = { precoBase: 100, desconto: 10, ipi: 5 };
  expect(calculaStVorlan(produto, { regra: { ...REGRA, ...regra }, precosBase: precos }, 2)).toBe(st);
  expect(calculaStVorlan(produto, { regra: undefined, precosBase: undefined }, 2)).toBe(0);
});

// Rounding comes before the discount as well as after: 123.456 becomes 123.5, less 10 % is 111.15,
// then 111.2. Unrounded it would end at 111.1.
it.each([
  { preco: 1234.56, desconto: null, esperado: 1235 },
  { preco: 123.456, desconto: 10, esperado: 111.2 },
  { preco: 0.123456, desconto: null, esperado: 0.1235 },
  { preco: null, desconto: 10, esperado: 0 },
])('Vorlan price: $preco less $desconto % is $esperado', ({ preco, desconto, esperado }) => {
  expect(calculaPrecoVorlan(desconto, preco)).toBeCloseTo(esperado, 10);
});
