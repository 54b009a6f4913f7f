/*
 * Checks the instalments of an order from the days that are typed to the rows that are stored and
 * read back. Typed days become dates in `adicionaData`, `calculaParcelas` shares the total among
 * them, and the plan is then held against a minimum amount and an average term. A later block
 * mixes dated rows, typed terms and day options in one list, since only the due date and the tick
 * tell them apart. Today is passed in as a fixed date, which keeps the results the same on any
 * day.
 */
import {
  adicionaData,
  calculaParcelas,
  contadasDe,
  marcaOpcoes,
  mediaDosTermos,
  opcoesDeDias,
  parcelasDosTermos,
  parcelasEmUso,
  parcelasQueFicam,
  recusaDoParcelamento,
  recusaDoPrazoMedio,
  separaParcelas,
  vencimentoPassado,
} from './parcelas';

/**
 * Late in the evening and close to the end of the year: only the calendar day may count, and 28 +
 * 5 = 33 December has to roll over to 2 January.
 */
const HOJE = new Date(2024, 11, 28, 23, 30);
/**
 * The made-up due date shows whether a function passes the text on or works it out anew.
 */
const datas = (...dias: number[]) => dias.map((data) => ({ data, dataPagamento: `dia ${data}` }));

it('dates an instalment so many days from today', () => {
  expect(adicionaData('5', [], HOJE, { deHoje: false, entreParcelas: false }).datas).toEqual([
    { data: 5, dataPagamento: '02/01/2025' },
  ]);
  // The old text "dia 5" is dropped and the 5 days are counted from the new day.
  expect(contadasDe(new Date(2025, 0, 28), datas(5))).toEqual([{ data: 5, dataPagamento: '02/02/2025' }]);
});

// `deHoje` switches the whole rule of seven days on, and `entreParcelas` extends it to the other
// dates: after 30, 35 is too close and 37 is just far enough. Text without a number passes that
// rule, as NaN is not below 7, and is then ignored without a refusal. So is a number of days that
// leads past the year 9999.
it.each([
  { digitado: '30', antes: [60], minimo: false, depois: [60, 30], limpa: true },
  { digitado: '30 dias', antes: [], minimo: false, depois: [30], limpa: true },
  { digitado: '30', antes: [30], minimo: false, depois: [30], limpa: true, recusa: 'já existe' },
  { digitado: '0', antes: [30], minimo: false, depois: [30], limpa: false },
  { digitado: '-5', antes: [], minimo: false, depois: [], limpa: false },
  { digitado: '99999999999', antes: [30], minimo: false, depois: [30], limpa: false },
  { digitado: 'abc', antes: [], minimo: true, depois: [], limpa: false },
  { digitado: '6', antes: [], minimo: true, depois: [], limpa: false, recusa: '7 dias' },
  { digitado: '0', antes: [], minimo: true, depois: [], limpa: false, recusa: '7 dias' },
  { digitado: '35', antes: [30], minimo: true, depois: [30, 35], limpa: true },
  { digitado: '35', antes: [30], minimo: true, entreParcelas: true, depois: [30], limpa: false, recusa: '7 dias' },
  { digitado: '37', antes: [30], minimo: true, entreParcelas: true, depois: [30, 37], limpa: true },
])(
  'typing $digitado after $antes leaves $depois',
  ({ digitado, antes, minimo, entreParcelas = false, depois, limpa, recusa }) => {
    const entrada = adicionaData(digitado, datas(...antes), HOJE, { deHoje: minimo, entreParcelas });
    expect(entrada.datas.map(({ data }) => data)).toEqual(depois);
    expect(entrada.limpaCampo).toBe(limpa);
    expect(String(entrada.recusa ?? '')).toContain(recusa ?? '');
    // The check above accepts any text when the case names no refusal; this one makes sure that
    // there is none.
    expect(entrada.recusa === undefined).toBe(recusa === undefined);
  },
);

it('keeps typed dates in the order of their days where the ERP wants it', () => {
  // Without the last argument the 30 would stay at the end, as typed.
  const { datas: emOrdem } = adicionaData('30', datas(28, 60), HOJE, { deHoje: false, entreParcelas: false }, true);
  expect(emOrdem.map(({ data }) => data)).toEqual([28, 30, 60]);
});

// 1000 / 3 is stored as 333.33, so the rows add up to 999.99. For 30, 60 and 50 days the average
// is 140 / 3 = 46.67, rounded to 47. An order without value has an average of 0, whatever its
// days.
it.each([
  { totalLiquido: 1000, dias: [30, 60, 90], valor: 333.33, media: 60 },
  { totalLiquido: 900, dias: [30, 60, 50], valor: 300, media: 47 },
  { totalLiquido: 100, dias: [60, 30], valor: 50, media: 45 },
  { totalLiquido: 0, dias: [30], valor: 0, media: 0 },
])('$totalLiquido over $dias days: $valor each', ({ totalLiquido, dias, valor, media }) => {
  const plano = calculaParcelas(datas(...dias), { pedidoTempId: 8, totalLiquido });
  expect(plano.prazoMedioCalculado).toBe(media);
  // Instalments are numbered by their place in the list, even when a later one falls due earlier.
  expect(plano.parcelas.map((p) => [p.parcela, p.dias, p.valorParcela])).toEqual(
    dias.map((dia, i) => [String(i + 1), dia, valor]),
  );
});

// By default 100 is split into two of 50 at 30 and 60 days, 45 on average. Both limits may be met
// exactly: a minimum of 50 and a term of 45 pass, 50.01 and 44 do not. A plan without instalments
// is refused before either is looked at.
it.each([
  { caso: 'fits', minimo: null, prazo: 45, recusa: undefined },
  { caso: 'no instalment yet', dias: [], minimo: 50, prazo: 45, recusa: 'Defina as parcelas' },
  { caso: 'no ceiling', minimo: 50, prazo: undefined, recusa: undefined },
  { caso: 'instalment too small', minimo: 50.01, prazo: 45, recusa: 'temos parcelas de <text>R$\u00a050,00' },
  { caso: 'average too long', minimo: 50, prazo: 44, recusa: 'O prazo médio permitido é <text>44' },
])('keeps a plan: $caso', ({ dias = [30, 60], minimo, prazo, recusa }) => {
  const plano = calculaParcelas(datas(...dias), { pedidoTempId: 8, totalLiquido: 100 });
  const texto = recusaDoParcelamento(plano, { valorMinimoParcela: minimo, prazoPedido: prazo });
  expect(texto === undefined).toBe(recusa === undefined);
  expect(String(texto)).toContain(recusa ?? '');
});

it('names both averages when a term is taken back', () => {
  const plano = calculaParcelas(datas(90), { pedidoTempId: 8, totalLiquido: 900 });
  expect(String(recusaDoPrazoMedio(plano, 45))).toBe(
    '<b> Prazo médio <text> 90 </text> maior que o permitido <text>45</text>!</b>',
  );
  // Without dates the average is 0, which fits even a term of 0 days.
  expect(recusaDoPrazoMedio(calculaParcelas([], { pedidoTempId: 8, totalLiquido: 900 }), 0)).toBeUndefined();
});

// 90 / 12 gives seven multiples, 12 to 84, and 84 drops out because the client pays at 60 on
// average. The option of one day needs an average above 0, and an interval of 0 yields no
// multiples. A term of 0 days is a real ceiling that leaves only cash, unlike an absent one.
it.each([
  { prazoMaximo: 90, intervaloParcelas: 12, media: 60, dias: [0, 1, 12, 24, 36, 48, 60, 72] },
  { prazoMaximo: 84, intervaloParcelas: 28, media: 84, dias: [0, 1, 28, 56, 84] },
  { prazoMaximo: 84, intervaloParcelas: 28, media: null, dias: [0, 28, 56] },
  { prazoMaximo: 0, intervaloParcelas: 12, media: 0, dias: [0] },
  { prazoMaximo: 90, intervaloParcelas: 0, media: 30, dias: [0, 1] },
  { prazoMaximo: 84, intervaloParcelas: 14, media: 0, prazo: 28, dias: [0, 14, 28] },
  { prazoMaximo: 84, intervaloParcelas: 14, media: 30, prazo: 0, dias: [0] },
])('offers $dias days', ({ media, prazo, dias, ...flags }) => {
  expect(opcoesDeDias(flags, media, prazo).map((opcao) => opcao.dias)).toEqual(dias);
});

// Empty fields do not count in the divisor: (30 + 61) / 2 = 45.5, cut to 45.
it.each([
  { digitados: ['30', '', '61', null], media: 45 },
  { digitados: ['0', '-10'], media: 0 },
  { digitados: [], media: 0 },
])('averages $digitados to $media whole days', ({ digitados, media }) => {
  expect(mediaDosTermos(digitados.map((parcela) => ({ parcela })))).toBe(media);
});

describe('what an order keeps of its instalments', () => {
  // The options are 0, 12 and 24 days; an average of 0 leaves out the single day.
  const opcoes = opcoesDeDias({ prazoMaximo: 24, intervaloParcelas: 12 }, 0);
  const marcadas = marcaOpcoes(opcoes, [{ dias: 12, isChecked: 1 }]);
  // The 3 is the count of calculations, which these rows keep in `dias`. Each 3 in the lists
  // expected below is thus a typed term, whose own days are in `parcela`; the field left empty
  // gives a row too.
  const digitadas = parcelasDosTermos([{ parcela: '30' }, { parcela: null }], 8, 3);
  const comDatas = calculaParcelas(datas(30), { pedidoTempId: 8, totalLiquido: 10 }).parcelas;

  // The first kind that has something wins. Options are stored whole, with 0 and 24 unticked
  // beside the ticked 12, but not at all when none is ticked.
  it.each([
    { caso: 'typed dates first', uso: parcelasEmUso(comDatas, digitadas, marcadas, 8), dias: [30] },
    { caso: 'then the typed terms that are filled', uso: parcelasEmUso([], digitadas, marcadas, 8), dias: [3] },
    { caso: 'then every day option', uso: parcelasEmUso([], [], marcadas, 8), dias: [0, 12, 24], marcados: [12] },
    { caso: 'nothing without a tick', uso: parcelasEmUso([], [], opcoes, 8), dias: [] },
  ])('$caso', ({ uso, dias, marcados = [] }) => {
    expect(uso.map((parcela) => parcela.dias)).toEqual(dias);
    expect(uso.flatMap((parcela) => (parcela.isChecked ? parcela.dias : []))).toEqual(marcados);
  });

  it('tells the kinds apart when they come back from the table', () => {
    // Stored rows have an id, which new ones lack.
    const linhas = [...comDatas, ...digitadas].map((parcela, id) => ({ ...parcela, id }));
    expect(separaParcelas(linhas)).toMatchObject({
      datasDefinidas: [{ data: 30 }],
      semData: [{ parcela: '30' }, { parcela: '' }],
    });
  });

  // The list holds 30 with a date, 3 and 3 typed, and 0, 12 and 24 on offer, of which 12 is
  // ticked. 'plano' drops just the ticked row, 'termos' the dated one as well. For 'dias' the
  // ticked row stays if it fits the term: 12 fits 12 but not 11, and without a term nothing limits
  // it.
  it.each([
    { forma: 'datas', dias: [30] },
    { forma: 'plano', dias: [30, 3, 3, 0, 24] },
    { forma: 'termos', dias: [3, 3, 0, 24] },
    { forma: 'dias', prazo: 12, dias: [12] },
    { forma: 'dias', prazo: 11, dias: [] },
    { forma: 'dias', dias: [12] },
  ] as const)('at a term of $prazo days settled by $forma $dias remain', ({ forma, dias, ...prazo }) => {
    const linhas = [...comDatas, ...digitadas, ...parcelasEmUso([], [], marcadas, 8)];
    const ficam = parcelasQueFicam(linhas, forma, 'prazo' in prazo ? prazo.prazo : null);
    expect(ficam.map((parcela) => parcela.dias)).toEqual(dias);
  });
});

// A date that is today has not passed. 01/01/2025 would come before 28/12/2024 if compared as
// text, so the case shows that days are compared. A paid amount of 0 still counts as paid, and an
// order with a sending date is not checked again.
it.each([
  { vencimentos: ['28/12/2024', '01/01/2025'], passado: undefined },
  { vencimentos: ['02/01/2025', '27/12/2024'], passado: '27/12/2024' },
  { vencimentos: [null, ''], passado: undefined },
  { vencimentos: ['27/12/2024'], pedido: { valorPago: 0 }, passado: undefined },
  { vencimentos: ['27/12/2024'], pedido: { dataEnvioPedido: '27/12/2024 10:00:00' }, passado: undefined },
])('of $vencimentos $passado has passed', ({ vencimentos, pedido, passado }) => {
  const parcelas = vencimentos.map((vencimentoParcela) => ({ vencimentoParcela }));
  expect(vencimentoPassado({ dataEnvioPedido: '', valorPago: null, ...pedido }, parcelas, HOJE)).toBe(passado);
});
