/*
 * Checks the rules for payment terms with small literal rows: which form of instalments a term
 * leads to, how many days an order may average, which terms its value reaches, and what a company
 * part stores of its term. The form depends on the ERP, the account's flags, the term and the
 * companies that sell, so its cases mostly change one of these at a time.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { colunasDoPrazo, formaDasParcelas, menorPedidoComPrazo, prazoPermitido, prazosPelosMinimos } from './prazos';

const PC = { usaRegraEspecificaDentroDaPcSistemas: true, usaParcelamentoPedidoIntuitivo: false };
const SEM_PC = { ...PC, usaRegraEspecificaDentroDaPcSistemas: false };
const INTUITIVO = { ...PC, usaParcelamentoPedidoIntuitivo: true };
/**
 * Reaches none of the special branches by itself: its code is not 2, its type is not 7, its
 * description is not FLEXIVEL and its days are not 0. Each case overrides what it needs.
 */
const TRINTA_DIAS = { codigoPrazo: 3, idTipoPrazo: 1, descricao: '30 DIAS', quantidadeDias: 30, quantidadeParcela: 1 };

// Order of the checks: with the intuitive flag on, due dates are never considered, so FLEXIVEL
// falls through to 'dias'. A second company counts as selling when it has items, hence [1, 0]
// still asks for dates while [1, 1] does so just with `comDatas`. The description is compared with
// its case.
it.each([
  { integracao: 'SAP', flags: SEM_PC, prazo: { idTipoPrazo: 7 }, forma: 'dias' },
  { integracao: 'SAP', flags: PC, prazo: { idTipoPrazo: 7 }, forma: 'datas' },
  { integracao: 'SAP', flags: PC, prazo: { descricao: 'FLEXIVEL' }, forma: 'datas' },
  { integracao: 'SAP', flags: PC, prazo: { descricao: 'Flexivel' }, forma: 'dias' },
  { integracao: 'PC_SISTEMAS', flags: INTUITIVO, prazo: { descricao: 'FLEXIVEL' }, forma: 'dias' },
  { integracao: 'PC_SISTEMAS', flags: INTUITIVO, prazo: { codigoPrazo: 2 }, forma: 'plano' },
  { integracao: 'PC_SISTEMAS', flags: PC, prazo: { codigoPrazo: 2 }, forma: 'dias' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: { descricao: 'FLEXIVEL' }, forma: 'dias' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: { idTipoPrazo: 7 }, forma: 'datas' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: { idTipoPrazo: 7 }, itens: [1, 1], forma: 'dias' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: { idTipoPrazo: 7 }, itens: [1, 0], forma: 'datas' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: { idTipoPrazo: 7 }, itens: [1, 1], comDatas: true, forma: 'datas' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: { idTipoPrazo: 1 }, itens: [1, 1], comDatas: true, forma: 'dias' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: { idTipoPrazo: 7 }, outros: null, forma: 'dias' },
  { integracao: 'VORLAN', flags: SEM_PC, prazo: undefined, forma: 'dias' },
  { integracao: 'PIRETH', flags: PC, prazo: { descricao: 'FLEXIVEL' }, forma: 'datas' },
  { integracao: 'PIRETH', flags: PC, prazo: {}, forma: 'termos' },
  { integracao: 'PIRETH', flags: PC, prazo: undefined, forma: 'termos' },
  { integracao: 'PIRETH', flags: PC, prazo: { quantidadeDias: 0 }, forma: 'dias' },
])(
  '$integracao, $flags, $prazo, items of the companies: $itens: instalments by $forma',
  ({ integracao, flags, prazo, itens = [1], comDatas = false, outros = '7', forma }) => {
    // An undefined term has to stay undefined; spreading it over the defaults would turn it into a
    // 30-day term.
    const escolhido = prazo && { ...TRINTA_DIAS, ...prazo };
    // A null `outros` passes the default '7' by and parses to NaN, which equals no type.
    const conta = { integracao: integracaoDe(integracao, ''), flags, idTipoPrazoOutros: outros };
    const partes = itens.map((quantidadeItens) => ({ quantidadeItens }));
    expect(formaDasParcelas(escolhido, conta, { partes, comDatas })).toBe(forma);
  },
);

// 30 × 600 + 60 × 400 = 42000, over 1000 gives 42 days. An order worth 0 has no ceiling, whereas a
// null sum allows 0 days.
it.each([
  { media: 30 * 600 + 60 * 400, total: 1000, dias: 42 },
  { media: 30 * 600 + 45 * 300, total: 900, dias: 35 },
  { media: null, total: 1000, dias: 0 },
  { media: 0, total: 0, dias: undefined },
])('allows $dias days on average', ({ media, total, dias }) => {
  expect(prazoPermitido(media, total)).toBe(dias);
});

// A sum of 0 still sets a ceiling of 0 days: the option lifts it for null alone.
it('has no ceiling where no line has days for the term, if the ERP wants it so', () => {
  expect([null, 0].map((media) => prazoPermitido(media, 1000, true))).toEqual([undefined, 0]);
});

// Three instalments need 3 × 50 = 150; 0 or 1 instalment needs the minimum order of 100.
it.each([
  { valor: 0, ficam: [0, 1, 3] },
  { valor: 99.99, ficam: [] },
  { valor: 100, ficam: [0, 1] },
  { valor: 150, ficam: [0, 1, 3] },
])('an order of $valor reaches the terms of $ficam instalments', ({ valor, ficam }) => {
  const prazos = [0, 1, 3].map((quantidadeParcela) => ({ quantidadeParcela }));
  const minimos = { valorMinimoPedido: 100, valorMinimoParcela: 50 };
  expect(prazosPelosMinimos(prazos, minimos, valor).map((prazo) => prazo.quantidadeParcela)).toEqual(ficam);
});

// In the second case the terms ask for 500, 2 × 33.35 = 66.70 and 3 × 33.35 = 100.05, and the
// smallest wins.
it.each([
  { parcelas: [1, 3], minimos: { valorMinimoPedido: 100, valorMinimoParcela: 50 }, minimo: 100 },
  { parcelas: [1, 2, 3], minimos: { valorMinimoPedido: 500, valorMinimoParcela: 33.35 }, minimo: 66.7 },
  { parcelas: [1, 3], minimos: { valorMinimoPedido: 500, valorMinimoParcela: null }, minimo: 0 },
  { parcelas: [], minimos: { valorMinimoPedido: 500, valorMinimoParcela: null }, minimo: 0 },
])('terms of $parcelas instalments and $minimos take orders from $minimo on', ({ parcelas, minimos, minimo }) => {
  const prazos = parcelas.map((quantidadeParcela) => ({ quantidadeParcela }));
  expect(menorPedidoComPrazo(prazos, minimos)).toBe(minimo);
});

// `prazoDaParte` looks a part's term up by this id, so a code stored here could find another term
// or none.
it('keeps the id of the term, not its code', () => {
  expect(colunasDoPrazo({ id: 31, descricao: '30 DIAS', quantidadeDias: 30 })).toEqual({
    codigoPrazo: 31,
    codigoPrazoStr: '31',
    prazoDescricaoStr: '30 DIAS',
    prazoQuantidadeDiasStr: '30',
  });
});
