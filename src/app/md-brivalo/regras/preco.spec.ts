/*
 * Checks how a sale price, its discount and its maximum follow from the seller's entries, and how
 * a stored line is turned back into such entries. The first block replays entries through digita,
 * which collects them with acrescentaDigitado and calls recalculaPreco once at the end, so a case
 * sees only the final state. The second block sends saved figures through digitadosDaLinha and
 * recalculates from what it returns. Both start from BASE and override single fields, and
 * toMatchObject lets most cases name only the fields that they are about.
 */
import { descontoDaFaixa } from './faixas';
import type { Numero } from './numero';
import {
  acrescentaDigitado,
  comoAbriu,
  digitadosDaLinha,
  recalculaPreco,
  type BaseDoPreco,
  type Digitado,
} from './preco';

/**
 * Without typed entries this base opens at the maximum discount of 10, so at a price of 90. The
 * expected figures below start from there, unless a case overrides a field.
 */
const BASE: BaseDoPreco = {
  precoBase: 100,
  tetoDoDesconto: () => 10,
  descontoInicial: (maximo) => maximo,
  faixasDePrecoFixo: [],
  faixasDeDesconto: [],
  ofereceDescontoVerba: true,
  casasDecimais: 2,
};

const CAMPOS = { desconto: 'descontoInserido', verba: 'descontoVerbaInserido', preco: 'precoVenda' } as const;
/**
 * A quantity is not a Digitado: it has no place in the list of typed fields, so it gets a name of
 * its own here.
 */
type Entrada = ['quantidade' | keyof typeof CAMPOS, number | null];

/** What shows after these entries, one after the other. */
function digita(entradas: readonly Entrada[], base: Partial<BaseDoPreco> = {}, quantidade = 10) {
  let quantidadeInserida: number | null = quantidade;
  let digitados: readonly Digitado[] = [];
  // A later quantity simply replaces the earlier one, while typed fields go through
  // acrescentaDigitado, which may drop earlier ones. A discount after a budget discount of 3
  // leaves only the discount in the list.
  for (const [campo, valor] of entradas) {
    if (campo === 'quantidade') quantidadeInserida = valor;
    else digitados = acrescentaDigitado(digitados, { campo: CAMPOS[campo], valor });
  }
  // The maximum has to come from the same bands that the case passes, or the band in force and the
  // largest discount would disagree. Where no band applies it is 10, as in BASE.
  const daFaixa = (q: Numero) => descontoDaFaixa(base.faixasDeDesconto ?? [], q, 10);
  return recalculaPreco({ quantidadeInserida, digitados }, { ...BASE, tetoDoDesconto: daFaixa, ...base });
}

describe('recalculaPreco', () => {
  // Entries are replayed in order at a quantity of 10. For a price of 85 the total is 15 percent:
  // 10 fill the maximum and the other 5 go to the budget. With a base of 37.45, a discount of 12
  // takes off 4.494, and 32.956 is rounded to 32.96; a typed 34 is 3.45 below, which gives 9.2123
  // percent.
  it.each<{ caso: string; digitados: Entrada[]; base?: Partial<BaseDoPreco>; fica: object }>([
    { caso: 'a discount sets the price', digitados: [['desconto', 5]], fica: { precoVenda: 95 } },
    {
      caso: 'the budget pays what a price takes beyond the maximum',
      digitados: [['preco', 85]],
      fica: { precoVenda: 85, descontoInserido: 10, descontoVerbaInserido: 5 },
    },
    {
      caso: 'without the budget input all of it is discount',
      digitados: [
        ['verba', 3],
        ['preco', 85],
      ],
      base: { ofereceDescontoVerba: false },
      fica: { precoVenda: 85, descontoInserido: 15, descontoVerbaInserido: 0 },
    },
    {
      caso: 'a price above the base stays',
      digitados: [['preco', 110]],
      fica: { precoVenda: 110, descontoInserido: 0, descontoVerbaInserido: null },
    },
    {
      caso: 'discounts that already give the price stay as typed',
      digitados: [
        ['desconto', 3],
        ['verba', 4],
        ['preco', 93],
      ],
      fica: { precoVenda: 93, descontoInserido: 3, descontoVerbaInserido: 4 },
    },
    {
      caso: 'an emptied price starts nothing',
      digitados: [['preco', null]],
      fica: { precoVenda: null, descontoInserido: 10 },
    },
    {
      caso: 'an emptied discount counts as 0 and stays empty',
      digitados: [['desconto', null]],
      fica: { precoVenda: 100, descontoInserido: null, descontoVerbaInserido: null },
    },
    {
      caso: 'a new discount takes the place of the one from the budget',
      digitados: [
        ['verba', 3],
        ['desconto', 5],
      ],
      fica: { precoVenda: 95, descontoVerbaInserido: null },
    },
    {
      caso: 'the price of a promotion takes the place of the base',
      digitados: [],
      base: { precoPromocao: 50 },
      fica: { precoBase: 50, precoVenda: 45 },
    },
    {
      caso: 'a base price of 0 gives no discount',
      digitados: [['preco', 5]],
      base: { precoBase: 0 },
      fica: { precoVenda: 5, descontoInserido: 0 },
    },
    {
      caso: 'each discount is rounded to 4 places, the price once',
      digitados: [['desconto', 12]],
      base: { precoBase: 37.45 },
      fica: { precoVenda: 32.96 },
    },
    {
      caso: 'a typed price gives a discount of 4 places',
      digitados: [['preco', 34]],
      base: { precoBase: 37.45 },
      fica: { precoVenda: 34, descontoInserido: 9.2123 },
    },
  ])('$caso', ({ digitados, base, fica }) => {
    expect(digita(digitados, base)).toMatchObject(fica);
  });

  it('follows the discount bands until the seller types a discount', () => {
    const faixasDeDesconto = [
      { quantidade: 10, desconto: 5 },
      { quantidade: 20, desconto: 8 },
    ];
    // Gives the pair of maximum discount and price, so that one comparison shows both what the
    // band allows and what is charged.
    const em = (quantidade: number, ...digitados: Entrada[]) => {
      const { descontoMaximo, precoVenda } = digita(digitados, { faixasDeDesconto }, quantidade);
      return [descontoMaximo, precoVenda];
    };
    // Nine units are below the first band and keep the general maximum of 10. Nothing is typed, so
    // the opening discount equals the maximum and the price moves with it.
    expect([em(9), em(12), em(25)]).toEqual([
      [10, 90],
      [5, 95],
      [8, 92],
    ]);
    // A typed 2 replaces the opening discount, so the price stays at 98 while the maximum still
    // changes with the quantity.
    expect([em(9, ['desconto', 2]), em(25, ['desconto', 2])]).toEqual([
      [10, 98],
      [8, 98],
    ]);
  });

  // The quantities tried below cross the limit at 24 in both directions, so the maximum switches
  // between 10 and 12 on the way.
  const FAIXAS: Partial<BaseDoPreco> = {
    faixasDeDesconto: [
      { quantidade: 1, desconto: 10 },
      { quantidade: 24, desconto: 12 },
    ],
  };
  // Each result is the one for 36 units, the last quantity typed. A price of 85 splits into 12 and
  // 3 there, though under the first band it would be 10 and 5. With a fixed price of 80 the
  // maximum is 0, so the 4 that 76 lies below it, 5 percent, come wholly from the budget.
  it.each<{ caso: string; entradas: Entrada[]; base: Partial<BaseDoPreco>; fica: object }>([
    {
      caso: 'a discount',
      entradas: [['desconto', 15]],
      base: FAIXAS,
      fica: { precoVenda: 85, descontoInserido: 15, descontoMaximo: 12 },
    },
    {
      caso: 'a price, split again under the band',
      entradas: [['preco', 85]],
      base: FAIXAS,
      fica: { precoVenda: 85, descontoInserido: 12, descontoVerbaInserido: 3 },
    },
    {
      caso: 'a price with a discount from the budget after it',
      entradas: [
        ['preco', 85],
        ['verba', 1],
      ],
      base: FAIXAS,
      fica: { precoVenda: 87, descontoInserido: 12, descontoVerbaInserido: 1 },
    },
    {
      caso: 'a price where a quantity has a fixed one',
      entradas: [['preco', 76]],
      base: { ...FAIXAS, faixasDePrecoFixo: [{ quantidade: 30, precoFixo: 80 }] },
      fica: { precoVenda: 76, precoBase: 80, descontoMaximo: 0, descontoVerbaInserido: 5 },
    },
    {
      caso: 'nothing, where a discount is given by the seller alone',
      entradas: [],
      base: { ...FAIXAS, descontoInicial: () => 0 },
      fica: { precoVenda: 100, descontoInserido: 0, descontoMaximo: 12 },
    },
  ])('gives one price, whenever the quantity is typed: $caso', ({ entradas, base, fica }) => {
    // The quantities are put before, between and after the entries. The bound includes the length,
    // so that they also come last, and so that a case without entries still runs once.
    for (let i = 0; i <= entradas.length; i++) {
      // On the way the quantity passes other bands.
      const quantidades: Entrada[] = [5, 24, 3, 36].map((q) => ['quantidade', q]);
      expect(digita([...entradas.slice(0, i), ...quantidades, ...entradas.slice(i)], base)).toMatchObject(fica);
    }
  });

  it('sells at the fixed price of a band, also under a promotion, and goes back when it ends', () => {
    // The band starts at exactly the default quantity of digita, so 10 is inside it and 9 is the
    // first quantity outside.
    const faixasDePrecoFixo = [{ quantidade: 10, precoFixo: 80 }];
    const fixo = { precoBase: 80, precoVenda: 80, descontoMaximo: 0, descontoInserido: 0 };
    expect(digita([], { faixasDePrecoFixo })).toMatchObject(fixo);
    // A fixed price wins over the promotion's 90 and skips descontoInicial. If the 7 were used,
    // the price would be 74.40 instead of 80.
    expect(digita([], { faixasDePrecoFixo, precoPromocao: 90, descontoInicial: () => 7 })).toMatchObject(fixo);
    const semFaixa = { precoBase: 100, precoVenda: 90, descontoMaximo: 10, descontoInserido: 10 };
    expect(digita([], { faixasDePrecoFixo }, 9)).toMatchObject(semFaixa);
  });
});

describe('digitadosDaLinha', () => {
  // Reads a saved line and recalculates it with the same base and quantity. With comoAbriu null, a
  // line equal to the opening counts as untouched; otherwise its price is added as the last entry
  // and so holds.
  const abre = (valorLiquidoItem: number, percDescontoAplicado: number, base: Partial<BaseDoPreco> = {}) => {
    const linha = { quantidadeComprada: 10, valorLiquidoItem, percDescontoAplicado, comoAbriu: null };
    const digitados = digitadosDaLinha(linha, { ...BASE, ...base });
    return recalculaPreco({ quantidadeInserida: 10, digitados }, { ...BASE, ...base });
  };

  it('takes a line at the price that it opens with for one that nothing was typed for', () => {
    // At 10 units the item opens at 90 with a discount of 10, so these figures need no entries. A
    // line at 95 with 5 differs and must carry its own.
    expect(abre(90, 10).digitados).toEqual([]);
    expect(abre(95, 5).digitados).not.toEqual([]);
  });

  // The stored line has no budget share, so it is sought as the shortest percentage that gives the
  // price. From 61.04, a discount of 10 and a share of 3 leave 53.1048, rounded to 53.10, so 3 is
  // found without decimals. At 109 the remainder is negative and is dropped. A discount of 15
  // already explains 85, so nothing is moved to the budget.
  it.each([
    { caso: 'as it was typed', preco: 53.1, desconto: 10, base: { precoBase: 61.04 }, verba: 3 },
    { caso: 'not above the price', preco: 109, desconto: 0, base: {}, verba: null },
    {
      caso: 'not where the account has none',
      preco: 85,
      desconto: 15,
      base: { ofereceDescontoVerba: false },
      verba: null,
    },
    { caso: 'not for a discount beyond the maximum', preco: 85, desconto: 15, base: {}, verba: null },
  ])('finds the discount from the budget again, $caso', ({ preco, desconto, base, verba }) => {
    const aberta = { precoVenda: preco, descontoInserido: desconto, descontoVerbaInserido: verba };
    expect(abre(preco, desconto, base)).toMatchObject(aberta);
  });

  // The line is sold at 10 units and then raised to 30, where the base becomes 80. Discounts are
  // applied anew: 5 and 2 percent take off 4 and 1.60, leaving 74.40. A budget discount alone sits
  // on the opening discount, which is 0 under a fixed price, hence 78.40. A typed price ignores
  // the new base.
  it.each<{ caso: string; entradas: Entrada[]; reais: number }>([
    { caso: 'typed discounts', entradas: [['desconto', 5]], reais: 76 },
    {
      caso: 'one from the budget too',
      entradas: [
        ['desconto', 5],
        ['verba', 2],
      ],
      reais: 74.4,
    },
    { caso: 'one from the budget alone', entradas: [['verba', 2]], reais: 78.4 },
    { caso: 'a typed price', entradas: [['preco', 95]], reais: 95 },
  ])('gives the same under another quantity, whether or not the line was saved between: $caso', (caso) => {
    const base = { faixasDePrecoFixo: [{ quantidade: 30, precoFixo: 80 }] };
    const { precoVenda, descontoInserido, digitados } = digita(caso.entradas, base);
    const linha = { quantidadeComprada: 10, valorLiquidoItem: precoVenda!, percDescontoAplicado: descontoInserido! };
    // Here comoAbriu is stored with the line. It tells whether the discounts or the price were
    // typed, which the figures alone cannot show.
    const lidos = digitadosDaLinha({ ...linha, comoAbriu: comoAbriu(digitados) }, { ...BASE, ...base });
    const reaberta = recalculaPreco({ quantidadeInserida: 30, digitados: lidos }, { ...BASE, ...base });
    // The first value went through saving and reading, the second never left the list of entries.
    expect([reaberta.precoVenda, digita(caso.entradas, base, 30).precoVenda]).toEqual([caso.reais, caso.reais]);
  });

  it.each([true, false])(
    'keeps a saved price when the table has another one since, budget: %s',
    (ofereceDescontoVerba) => {
      // A comoAbriu of 2 says that discounts were typed, but 5 percent of today's 110 no longer
      // leaves 95. With the budget, a share of 8.64 closes the gap and the discount stays 5.
      // Without it the price itself becomes an entry, and the whole 13.6364 percent is discount.
      const linha = { quantidadeComprada: 10, valorLiquidoItem: 95, percDescontoAplicado: 5, comoAbriu: 2 };
      const base = { ...BASE, precoBase: 110, ofereceDescontoVerba };
      const aberta = recalculaPreco({ quantidadeInserida: 10, digitados: digitadosDaLinha(linha, base) }, base);
      expect(aberta).toMatchObject({ precoVenda: 95, descontoInserido: ofereceDescontoVerba ? 5 : 13.6364 });
    },
  );

  it('keeps a saved price under a fixed one', () => {
    const faixasDePrecoFixo = [{ quantidade: 10, precoFixo: 80 }];
    // Three percent of 80 already gives 77.60, so the saved discount stays where it is although
    // the maximum is 0.
    const salvo = { precoVenda: 77.6, descontoInserido: 3, precoBase: 80, descontoMaximo: 0 };
    expect(abre(77.6, 3, { faixasDePrecoFixo })).toMatchObject(salvo);
  });
});
