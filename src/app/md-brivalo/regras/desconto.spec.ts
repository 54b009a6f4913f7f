/*
 * Checks the discount rules of a negotiation: the largest discount, the one it starts with,
 * whether discount and price may be typed, and whether the client's group is barred. Account
 * settings come in as plain flags, so each table can set them freely.
 */
import { descontoInicial, descontoMaximoDaLinha, grupoBarrado, usaDescontoNegociado } from './desconto';

// `comGordura` is the result under the PcSistemas rule, with `percentualgordura` at 3. It is 3
// only when a discount is declared and the band is null or 0. With nothing declared it is 0, and a
// band of -1 leaves the rule aside and is then raised to 0.
it.each([
  { pd: null, pd1: null, maximo: 0, comGordura: 0 },
  { pd: 10, pd1: null, maximo: 10, comGordura: 3 },
  { pd: 10, pd1: 0, maximo: 10, comGordura: 3 },
  { pd: null, pd1: 5, maximo: 5, comGordura: 5 },
  { pd: 0, pd1: 5, maximo: 5, comGordura: 5 },
  { pd: 10, pd1: 5, maximo: 10, comGordura: 10 },
  { pd: null, pd1: -1, maximo: 0, comGordura: 0 },
])('the maximum of $pd % and a band of $pd1 % is $maximo %', ({ pd, pd1, maximo, comGordura }) => {
  const linha = { percentualDesconto: pd, percentualDesconto1: pd1, percentualgordura: 3 };
  expect(descontoMaximoDaLinha(linha, false)).toBe(maximo);
  expect(descontoMaximoDaLinha(linha, true)).toBe(comGordura);
});

const INICIO = {
  descontoMaximo: 12,
  descontoInserido: null,
  abreComDescontoZero: false,
  produtoComDescontoVBD: false,
  descontoProdDisplay: 0,
};

// The cases follow the precedence. A window that opens without its own discount keeps the 3
// already inserted, despite the maximum of 12. A display discount of 4 wins over the PcSistemas
// rule, which would start at 0.
it.each([
  { caso: 'at the maximum', inicio: {}, comeca: 12 },
  { caso: 'without a maximum', inicio: { descontoMaximo: null }, comeca: 0 },
  { caso: 'under the PcSistemas rule', inicio: {}, daPcSistemas: true, comeca: 0 },
  {
    caso: 'with a display discount',
    inicio: { produtoComDescontoVBD: true, descontoProdDisplay: 4 },
    daPcSistemas: true,
    comeca: 4,
  },
  { caso: 'of a saved line', inicio: { abreComDescontoZero: true, descontoInserido: 3 }, comeca: 3 },
])('starting discount $caso', ({ inicio, daPcSistemas = false, comeca }) => {
  expect(descontoInicial({ ...INICIO, ...inicio }, daPcSistemas)).toBe(comeca);
});

// Either condition is enough to open the fields; a null in the table counts as not negotiable.
it.each([
  { negociaDesconto: 1, enviaPrecoLiquidoNoPedido: false, aberto: true },
  { negociaDesconto: 0, enviaPrecoLiquidoNoPedido: true, aberto: true },
  { negociaDesconto: 0, enviaPrecoLiquidoNoPedido: false, aberto: false },
  { negociaDesconto: null, enviaPrecoLiquidoNoPedido: false, aberto: false },
])('a table with $negociaDesconto: open $aberto', ({ negociaDesconto, aberto, ...flags }) => {
  expect(usaDescontoNegociado({ negociaDesconto }, flags)).toBe(aberto);
});

// As a text, "12:30" bars group 3, because "30" contains that digit. As ids it is split into 12
// and 30, so 3 is free and 30 stays barred. With `nenhum` even a group that is listed may
// negotiate.
it.each([
  { grupos: '12:30', grupo: 3, barrado: true },
  { grupos: '12:30', grupo: 30, barrado: true },
  { grupos: '12:30', grupo: 4, barrado: false },
  { grupos: '', grupo: 3, barrado: false },
  { grupos: '12', grupo: null, barrado: false },
  { grupos: '12:30', grupo: 3, barrado: false, gruposSemNegociacao: 'ids' as const },
  { grupos: '12:30', grupo: 30, barrado: true, gruposSemNegociacao: 'ids' as const },
  { grupos: '12:30', grupo: 30, barrado: false, gruposSemNegociacao: 'nenhum' as const },
])('group $grupo within "$grupos": $barrado', ({ grupos, grupo, barrado, gruposSemNegociacao = 'texto' as const }) => {
  expect(grupoBarrado(grupos, grupo, { gruposSemNegociacao })).toBe(barrado);
});
