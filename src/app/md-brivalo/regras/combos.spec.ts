/*
 * Checks the combo rules from the sale to the reminder: which combos an order earns, why a chosen
 * bonus is refused, and how the units still to choose are worded. The cases of the first table
 * share the combos and the sold products declared below, and name only what differs from these.
 * The other two tables build their own input from a few numbers.
 */
import { combosGanhos, gratisPorEscolher, recusaDoCombo } from './combos';

/**
 * Each combo gives 2 units for every 10 sold. Type `A` is the exclusive one, so two combos shut
 * each other out unless a case passes another type.
 */
const combo = (codCombo: string, tipoCombo = 'A') => {
  return { id: 0, codCombo, tipoCombo, descricao: codCombo, quantidadeVenda: 10, quantidadeBonus: 2 };
};
/** C1 counts the products 1 and 2, C2 the product 3; both give more. */
const COMBOS = [combo('C1'), combo('C2')];
const VENDIDOS = [
  { codCombo: 'C1', produtoId: 1 },
  { codCombo: 'C1', produtoId: 2 },
  { codCombo: 'C2', produtoId: 3 },
];
const linha = (produtoId: number, unidades: number) => ({ produtoId, unidades });

// Units of all products of a combo are added before the division: 19 + 5 = 24 makes 2 full sales,
// hence 4 units. Product 3 taken under C1 removes C2, because its sale counts for C2. That needs
// both to be exclusive and C1 to be earned: with 9 units C1 is lost, and its choice no longer
// excludes anything.
it.each([
  { caso: 'one unit short of the sale', linhas: [linha(1, 9)], ganhos: [] },
  { caso: 'the bonus once for each full sale', linhas: [linha(1, 19), linha(2, 5)], ganhos: [['C1', 4]] },
  { caso: 'nothing for other products', linhas: [linha(9, 50)], ganhos: [] },
  {
    caso: 'nothing that a product given under another exclusive combo would sell',
    linhas: [linha(1, 10), linha(3, 10)],
    escolhidos: [{ codigoCombo: 'C1', produtoId: 3 }],
    ganhos: [['C1', 2]],
  },
  {
    caso: 'both when the one that excludes is not exclusive itself',
    linhas: [linha(1, 10), linha(3, 10)],
    combos: [combo('C1', 'B'), combo('C2')],
    escolhidos: [{ codigoCombo: 'C1', produtoId: 3 }],
    ganhos: [
      ['C1', 2],
      ['C2', 2],
    ],
  },
  {
    caso: 'what a combo that is lost has excluded',
    linhas: [linha(1, 9), linha(3, 10)],
    escolhidos: [{ codigoCombo: 'C1', produtoId: 3 }],
    ganhos: [['C2', 2]],
  },
  {
    caso: 'nothing for a sale without a quantity',
    linhas: [linha(1, 10)],
    combos: [{ ...combo('C1'), quantidadeVenda: 0 }],
    ganhos: [],
  },
])('earns $caso', ({ linhas, combos = COMBOS, escolhidos = [], ganhos }) => {
  const lidos = combosGanhos({ combos, vendidos: VENDIDOS, linhas, escolhidos });
  expect(lidos.map(({ codCombo, quantidadeDisponivel }) => [codCombo, quantidadeDisponivel])).toEqual(ganhos);
});

// The combo grants 4 units. 3 + 2 = 5 is refused by the total, while 3 against a stock of 2 is
// refused by the product, which is looked at first. The null of an unticked product counts as 0.
it.each([
  { caso: 'more than the combo grants', quantidades: [3, 2], estoque: 9, recusa: '4 un/cx' },
  { caso: 'more than there is', quantidades: [3, 1], estoque: 2, recusa: '>2 un/cx<' },
  { caso: 'nothing within both', quantidades: [3, 1], estoque: 3 },
  { caso: 'no stock that is not checked', quantidades: [4, null], estoque: undefined },
])('refuses $caso', ({ quantidades, estoque, recusa }) => {
  // Both products get the same stock, but each is compared with it alone: 3 and 1 pass with a
  // stock of 3, though they add up to 4.
  const produtos = quantidades.map((quantidadeComprada) => ({ nome: 'GEL', quantidadeComprada, estoque }));
  const texto = recusaDoCombo(produtos, 4)?.texto;
  if (recusa) expect(texto).toContain(recusa);
  else expect(texto).toBeUndefined();
});

it.each([
  { caso: 'nothing once all is chosen', usados: [4, 2], texto: '' },
  {
    caso: 'what one combo still gives',
    usados: [1, 2],
    texto: 'Falta escolher em Bonificações: 3 un/cx grátis de C1.',
  },
  { caso: 'two that can both be had', usados: [4, 1, 0], texto: /: 1 un\/cx grátis de C2 e 5 un\/cx grátis de C3\.$/ },
  { caso: 'two that exclude each other', usados: [0, 0], texto: /: 4 un\/cx grátis de C1 ou 2 un\/cx grátis de C2\.$/ },
  { caso: 'more than two by their number', usados: [0, 0, 0], texto: /^3 combos/ },
])('names $caso', ({ usados, texto }) => {
  // The position decides the combo: C1 grants 4 units, C2 2 and C3 5. So 4, 1, 0 leaves C1
  // complete, 1 unit of C2 and 5 of C3.
  const combos = usados.map((quantidadeUtilizada, i) => {
    const descricao = `C${i + 1}`;
    return { codigoCombo: descricao, descricao, quantidadeDisponivel: [4, 2, 5][i], quantidadeUtilizada };
  });
  // The pair is given in reverse to show that its order does not matter. It turns "e" into "ou"
  // only while both its combos are incomplete.
  const dito = gratisPorEscolher(combos, [{ um: 'C2', outro: 'C1' }]);
  if (typeof texto === 'string') expect(dito).toBe(texto);
  else expect(dito).toMatch(texto);
});
