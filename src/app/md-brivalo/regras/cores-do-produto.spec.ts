/*
 * Checks the expiry colour of a product and of a batch, and the single class that marks a
 * product's row. The row cases set two marks at once where the order of precedence is at stake.
 */
import { classeDivProduto, corStatusVencimento, getCorVencimentoLote } from './cores-do-produto';

const flags = (exibeCorVencimentoEstoque: boolean, sinalizaVencimentoMenorUmAno: boolean) => ({
  exibeCorVencimentoEstoque,
  sinalizaVencimentoMenorUmAno,
});
/**
 * A product without any mark: status 1 colours no row, so a case names only the marks that it is
 * about.
 */
const produto = (dados: Partial<Parameters<typeof classeDivProduto>[0]>) => ({
  ...{ statusVencimento: 1, promocional: 0, positivado: 0, sugestao: 0, temMetaAssociada: 0, promocaoDeLote: 0 },
  ...dados,
});

// Status 3 depends on the one-year flag for a product, while a batch ignores the flags and is
// always `danger`. An unknown status such as 9 falls back to `success` for a product but to `dark`
// for a batch, and so does null, which the batch reads as 0.
it.each([
  { status: 0, cor: 'dark', doLote: 'dark' },
  { status: 1, cor: 'success', doLote: 'success' },
  { status: 2, cor: 'warning', doLote: 'warning' },
  { status: 3, cor: 'success', doLote: 'danger' },
  { status: 3, umAno: true, cor: 'expiring', doLote: 'danger' },
  { status: 9, cor: 'success', doLote: 'dark' },
  { status: null, cor: 'success', doLote: 'dark' },
])('expiry $status is $cor, of a batch $doLote', ({ status, umAno = false, cor, doLote }) => {
  expect(corStatusVencimento(status, flags(true, umAno))).toBe(cor);
  expect(getCorVencimentoLote(status)).toBe(doLote);
});

// Both flags are on unless a case brings its own. With the expiry hidden, status 2 gives way to
// the promotion that it would otherwise hide.
it.each([
  { caso: 'expires soon', dados: { statusVencimento: 2, promocional: 1 }, classe: 'corValidadeLote' },
  { caso: 'expires within a year', dados: { statusVencimento: 3, promocional: 1 }, classe: 'corValidadeLote2' },
  { caso: 'within a year, not signalled', f: flags(true, false), dados: { statusVencimento: 3 }, classe: '' },
  {
    caso: 'expiry not shown',
    f: flags(false, true),
    dados: { statusVencimento: 2, promocional: 1 },
    classe: 'corPromocional',
  },
  { caso: 'sold before suggested', dados: { positivado: 1, sugestao: 1 }, classe: 'corPositivado' },
  { caso: 'goal before batch', dados: { temMetaAssociada: 1, promocaoDeLote: 1 }, classe: 'corTemMetaAssociada' },
  { caso: 'batch promotion', dados: { promocaoDeLote: 1 }, classe: 'corTemPromocaoPorLote' },
])('row: $caso', ({ dados, f = flags(true, true), classe }) => {
  expect(classeDivProduto(produto(dados), f)).toBe(classe);
});
