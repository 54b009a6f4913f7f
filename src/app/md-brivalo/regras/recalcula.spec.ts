import { integracaoDe } from '../integracoes/integracoes';
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { CHECAGENS_DO_ITEM } from './checagens-do-item';
import { calculaDescontoEVerba } from './verba';
import { recalcula, type ContextoDoItem } from './recalcula';

const ITEM = {
  quantidadeInserida: 10,
  descontoInserido: 5,
  descontoVerbaInserido: 0,
  precoVenda: null,
  descontoMaximo: 10,
};
const CONTEXTO: ContextoDoItem = {
  integracao: integracaoDe('VORLAN', ''),
  flags: { ...FLAGS_PADRAO, usaRentabilidade: true, versaoCalculoRentabilidade: 6 },
  casasDecimais: 2,
  precoBase: 100,
  descontoMaximoInicial: 10,
  descontoInicial: 10,
  descontoDaTabela: 10,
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
  linhasDoPedido: [{ produtoId: 8, quantidadeComprada: 1, valorLiquidoItem: 50, precoCusto: 30, cmv: null }],
  rentabilidade: {
    excluida: false,
    lote: undefined,
    fatorConversao: 1,
    faixasRentabilidade7: [],
    faixasDaEmpresa: [],
  },
};

it('works everything out from a typed discount', () => {
  expect(recalcula({ item: ITEM, contexto: CONTEXTO, origem: 'desconto' })).toMatchObject({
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

it.each([
  { caso: 'consumes budget below the maximum discount', item: { precoVenda: 85 }, contexto: {}, verbaInserida: -50 },
  {
    caso: 'pays a bonus item with its ST from the budget',
    item: { precoVenda: 95 },
    contexto: { produtoParaBonificacao: true, impostos: () => ({ st: 11.4 }) },
    verbaInserida: -1064,
  },
])('$caso', ({ item, contexto, verbaInserida }) => {
  const entrada = { item: { ...ITEM, ...item }, contexto: { ...CONTEXTO, ...contexto }, origem: 'preco' } as const;
  expect(recalcula(entrada).verbaInserida).toBe(verbaInserida);
});

it('keeps the figures of the order while there is no quantity, and says why it cannot be sold', () => {
  const item = { ...ITEM, quantidadeInserida: null };
  const calculado = recalcula({ item, contexto: CONTEXTO, origem: 'desconto' });
  expect(calculado).toMatchObject({ quantidadeInserida: null, precoVenda: 95, comissaoItem: 0, cmvItem: 0 });
  expect(calculado).not.toHaveProperty('comissaoPedido');
  expect(calculado.recusa?.checagem).toBe('quantidade');
  const doPedido = recalcula({ item, contexto: { ...CONTEXTO, cmvDoPedidoSemQuantidade: true }, origem: 'desconto' });
  expect(doPedido.cmvItem).toBe(60);
});

it('holds the quantity to the limits of a step', () => {
  const passo = { quantidade: 1, desconto: 10, quantidadeMinima: 6, quantidadeMaxima: 8, valor: 90 };
  const contexto = { ...CONTEXTO, faixasDeDesconto: [passo] };
  const calculado = recalcula({ item: ITEM, contexto, origem: 'desconto' });
  expect(calculado).toMatchObject({ quantidadeMaxima: 8, recusa: { checagem: 'limitesDaQuantidade' } });
});

it('colours the CMV only under a promotion with a minimum, and keeps the colour above every threshold', () => {
  const flags = { ...CONTEXTO.flags, faixasCalculoCMV: '0:2', coresCalculoCMV: '00FF00:FFFF00' };
  const anterior = { faixa: undefined, faixasDeDesconto: [], corCalculoCMV: '#FFFF00', mensagemCalculoCMV: 'antes' };
  const cor = (cmvMinimo: number) =>
    recalcula({ item: ITEM, contexto: { ...CONTEXTO, flags, cmvMinimo }, origem: 'desconto', anterior }).corCalculoCMV;
  expect([cor(0), cor(70), cor(30)]).toEqual(['', '#00FF00', '#FFFF00']);
});
