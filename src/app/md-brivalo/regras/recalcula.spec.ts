/*
 * Runs the whole calculation of an item, from typed entries to price, budget, commission, CMV,
 * profitability and refusal. ITEM holds the entries and CONTEXTO everything else that the result
 * depends on; a case spreads one of them and replaces a few fields, so neither is changed between
 * cases. The last case also passes an earlier result, from which a colour can be kept.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { CHECAGENS_DO_ITEM } from './checagens-do-item';
import type { Entradas } from './preco';
import { calculaDescontoEVerba } from './verba';
import { recalcula, type ContextoDoItem } from './recalcula';

const ITEM: Entradas = { quantidadeInserida: 10, digitados: [{ campo: 'descontoInserido', valor: 5 }] };
/**
 * The figures are chosen to be followed by hand: the item opens at 90, and the discount of 5 in
 * ITEM makes it 95.
 */
const CONTEXTO: ContextoDoItem = {
  integracao: integracaoDe('VORLAN', ''),
  flags: { ...FLAGS_PADRAO, usaRentabilidade: true, versaoCalculoRentabilidade: 6 },
  casasDecimais: 2,
  precoBase: 100,
  tetoDoDesconto: () => 10,
  descontoInicial: () => 10,
  faixasDePrecoFixo: [],
  faixasDeDesconto: [],
  ofereceDescontoVerba: true,
  statusPedido: 2,
  tabelaPrecoSelecionada: { precoProduto: 100, precoMinimo: 0, quantidade1: 0 },
  precoMinimoTabProduto: 0,
  temPromocaoCmv: false,
  usaPrecoPromocaoKit: false,
  quantidadeMinima: 0,
  quantidadeMaxima: 0,
  temKitPercentual: false,
  verbaDisponivel: 0,
  itemPedidoTemp: null,
  produtoExiste: true,
  produtoPermitido: true,
  estoqueDisponivel: undefined,
  quantidadeNasOutrasLinhas: 0,
  checagens: CHECAGENS_DO_ITEM,
  produtoId: 7,
  fatorDoVolume: 1,
  produtoParaBonificacao: false,
  nomeDoProduto: 'DIPIRONA',
  percentualDescontoFinanceiro: 2,
  percRessarcimento: 12,
  temVendaRessarcimento: false,
  impostos: () => ({ st: 0 }),
  verba: (venda) =>
    calculaDescontoEVerba(venda, { precoVendaParaVerba: 100, estoque: 4, casasDecimais: 2 }).verbaProduto,
  comissaoProduto: 3,
  comissaoDasOutrasLinhas: 1.5,
  precoCusto: 57,
  cmvMinimo: 0,
  cmvDoPedidoSemQuantidade: false,
  linhasDoPedido: [{ produtoId: 8, unidades: 1, valorLiquidoItem: 50, precoCusto: 30, cmv: null }],
  rentabilidade: {
    excluida: false,
    lote: undefined,
    fatorConversao: 1,
    faixasRentabilidade7: [],
    precoDasFaixas: 100,
    faixasDaEmpresa: [],
  },
};

it('works everything out from a typed discount', () => {
  // Ten units at 95 make 950, and 3 percent of that is 28.50; the 1.50 of the other lines brings
  // the order to 30. The cost of 57 is 60 percent of 95. With the other line the order has costs
  // of 600 on sales of 1000, again 60 percent.
  expect(recalcula(ITEM, CONTEXTO)).toMatchObject({
    precoVenda: 95,
    precoVendaComDescontoFinanceiro: 93.1,
    totalMaisSt: 950,
    verbaInserida: 20,
    comissaoItem: 28.5,
    comissaoPedido: 30,
    cmvItem: 60,
    cmvPedido: 60,
    valorRentabilidade: 40,
    recusa: undefined,
  });
});

// At 85 each of the ten units lies 5 below the 90 of the maximum discount, hence -50. The bonus
// item costs its full price plus ST: 95 and 11.40, ten times.
it.each([
  { caso: 'consumes budget below the maximum discount', preco: 85, contexto: {}, verbaInserida: -50 },
  {
    caso: 'pays a bonus item with its ST from the budget',
    preco: 95,
    contexto: { produtoParaBonificacao: true, impostos: () => ({ st: 11.4 }) },
    verbaInserida: -1064,
  },
])('$caso', ({ preco, contexto, verbaInserida }) => {
  const entradas: Entradas = { ...ITEM, digitados: [{ campo: 'precoVenda', valor: preco }] };
  expect(recalcula(entradas, { ...CONTEXTO, ...contexto }).verbaInserida).toBe(verbaInserida);
});

it('counts everything by the unit where twelve of them are sold at once', () => {
  // Three sold at twelve each are 36 units: 36 times 95 is 3420, and 3 percent of it 102.60.
  const contexto = { ...CONTEXTO, fatorDoVolume: 12, percRessarcimento: 2, temVendaRessarcimento: true };
  expect(recalcula({ ...ITEM, quantidadeInserida: 3 }, contexto)).toMatchObject({
    unidades: 36,
    totalMaisSt: 3420,
    verbaInserida: 180,
    comissaoItem: 102.6,
    // The line on screen weighs 36 units against the other one.
    cmvPedido: 60,
  });
});

it('keeps the figures of the order while there is no quantity, and says why it cannot be sold', () => {
  const item = { ...ITEM, quantidadeInserida: null };
  const calculado = recalcula(item, CONTEXTO);
  expect(calculado).toMatchObject({ quantidadeInserida: null, precoVenda: 95, comissaoItem: 0, cmvItem: 0 });
  // The key itself must be absent, not merely undefined, for toHaveProperty to fail on it.
  expect(calculado).not.toHaveProperty('comissaoPedido');
  expect(calculado.recusa?.checagem).toBe('quantidade');
  // With this flag the CMV of the item is worked out from cost and price even without a quantity.
  const doPedido = recalcula(item, { ...CONTEXTO, cmvDoPedidoSemQuantidade: true });
  expect(doPedido.cmvItem).toBe(60);
});

it('holds the quantity to the limits of a step', () => {
  // The step applies from 1 unit, so its maximum of 8 replaces the 0 of the context, and the 10
  // units of ITEM are refused.
  const passo = { quantidade: 1, desconto: 10, quantidadeMinima: 6, quantidadeMaxima: 8 };
  const contexto = { ...CONTEXTO, faixasDeDesconto: [passo] };
  const calculado = recalcula(ITEM, contexto);
  expect(calculado).toMatchObject({ quantidadeMaxima: 8, recusa: { checagem: 'limitesDaQuantidade' } });
});

it('colours the CMV only under a promotion with a minimum, and keeps the colour above every threshold', () => {
  const flags = { ...CONTEXTO.flags, faixasCalculoCMV: '0:2', coresCalculoCMV: '00FF00:FFFF00' };
  const anterior = { corCalculoCMV: '#FFFF00', mensagemCalculoCMV: 'antes' };
  // The CMV of the item is 60 in all three calls; only the minimum varies. With 0 there is no
  // colour, with 70 a new one is set, and with 30 the colour of the earlier result stays.
  const cor = (cmvMinimo: number) => recalcula(ITEM, { ...CONTEXTO, flags, cmvMinimo }, anterior).corCalculoCMV;
  expect([cor(0), cor(70), cor(30)]).toEqual(['', '#00FF00', '#FFFF00']);
});
