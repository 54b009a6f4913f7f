/*
 * Puts one item that passes all checks through `CHECAGENS_DO_ITEM`, with a few fields changed per
 * case, and expects the name of the first check that refuses it. Many cases come in pairs on both
 * sides of a limit, so a change from `<` to `<=` shows up here. The last test covers how a variant
 * may build its own set of checks.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { html } from '../../public/lib/zumel/html';
import { primeiraRecusa } from './checagens';
import { CHECAGENS_DO_ITEM, type ItemAInserir } from './checagens-do-item';

/**
 * Several values sit right on their limit: 10 units of a stock of 10, and a price of 90 where 10 %
 * off 100 ends. Changing one here can turn other cases into refusals.
 */
const ITEM: ItemAInserir = {
  statusPedido: 2,
  integracao: integracaoDe('VORLAN', ''),
  flags: FLAGS_PADRAO,
  tabelaPrecoSelecionada: { precoProduto: 100, precoMinimo: 80, quantidade1: 0 },
  precoBase: 100,
  precoVenda: 90,
  quantidadeInserida: 10,
  descontoMaximo: 10,
  precoMinimoTabProduto: 85,
  temPromocaoCmv: false,
  usaPrecoPromocaoKit: false,
  quantidadeMinima: 0,
  quantidadeMaxima: 0,
  temKitPercentual: false,
  produtoParaBonificacao: false,
  nomeDoProduto: 'DIPIRONA',
  verbaInserida: 0,
  verbaDisponivel: 0,
  itemPedidoTemp: null,
  produtoExiste: true,
  produtoPermitido: true,
  estoqueDisponivel: 10,
  quantidadeNasOutrasLinhas: 0,
  casasDecimais: 2,
};
/**
 * A negative `verbaInserida` takes from the budget, so this item asks for 50.
 */
const KALDOR = { integracao: integracaoDe('KALDOR_MULTI_EMPRESAS', ''), verbaInserida: -50 };
/**
 * Here the budget limits only bonus items: the same -90.01 passes once `produtoParaBonificacao` is
 * false.
 */
const PIRETH = { integracao: integracaoDe('PIRETH', ''), verbaDisponivel: 90, produtoParaBonificacao: true };
const flags = (ligadas: Partial<typeof FLAGS_PADRAO>) => ({ flags: { ...FLAGS_PADRAO, ...ligadas } });

// What the stored line took is available to it again, and what it generated is not: with 73 in the
// budget and 23 of them from this line, 50 are left and the item passes; with 72 it is refused.
// NaN is not `<= 0`, so it gets past the first price test and is refused for its format. The
// default item passes at 89.99, below its largest discount, because an account with a budget
// balance skips that check.
it.each<[Partial<ItemAInserir>, string | undefined, string?]>([
  [{}, undefined],
  [{ statusPedido: 1, quantidadeInserida: 0 }, 'pedidoEnviado', 'pedido já enviado!'],
  [{ tabelaPrecoSelecionada: undefined }, 'semPreco'],
  [{ tabelaPrecoSelecionada: { precoProduto: 0, precoMinimo: 0, quantidade1: 0 } }, 'semPreco'],
  [{ quantidadeInserida: null }, 'quantidade'],
  [{ quantidadeInserida: 1 }, undefined],
  [{ precoVenda: 0 }, 'preco', 'precisa ser maior que 0'],
  [{ precoVenda: null }, 'preco', 'precisa ser maior que 0'],
  [{ precoVenda: NaN }, 'preco', 'formato inválido'],
  [flags({ precoMinimoMercadoria: 90.01 }), 'precoMinimoMercadoria', '<b>R$\u00a090,01</b>!'],
  [flags({ precoMinimoMercadoria: 90 }), undefined],
  [
    { ...flags({ usaFaixa: true }), tabelaPrecoSelecionada: { precoProduto: 9, precoMinimo: 0, quantidade1: 11 } },
    'faixaMinima',
  ],
  [
    {
      ...{ ...flags({ usaFaixa: true }), usaPrecoPromocaoKit: true },
      tabelaPrecoSelecionada: { precoProduto: 9, precoMinimo: 0, quantidade1: 11 },
    },
    undefined,
  ],
  [{ quantidadeMinima: 11 }, 'limitesDaQuantidade', '<b>11</b>'],
  [{ quantidadeMinima: 10, quantidadeMaxima: 10 }, undefined],
  [{ quantidadeMinima: 2, quantidadeMaxima: 9 }, 'limitesDaQuantidade', 'entre <b>2</b> e <b>9</b>'],
  [{ quantidadeMaxima: 9, temKitPercentual: true }, undefined],
  [{ ...flags({ utilizaPrecoMinimoKaldor: true }), precoMinimoTabProduto: 95 }, 'precoMinimo'],
  [{ ...flags({}), precoMinimoTabProduto: 95 }, undefined],
  [{ precoVenda: 89.99 }, undefined],
  [{ precoVenda: 89.5, integracao: integracaoDe('NEXILO', ''), descontoMaximo: 10.5 }, undefined],
  [{ precoVenda: 89.49, integracao: integracaoDe('NEXILO', ''), descontoMaximo: 10.5 }, 'descontoMaximo', '10,5 %'],
  [{ ...KALDOR, verbaDisponivel: 49.99 }, 'verba', 'R$\u00a050,00</text> de verba!'],
  [{ ...KALDOR, verbaDisponivel: 50 }, undefined],
  [{ ...KALDOR, verbaInserida: -0.5 }, 'verba'],
  [{ ...KALDOR, verbaDisponivel: -1, verbaInserida: 5 }, undefined],
  [{ ...KALDOR, itemPedidoTemp: { valorVerbaGerado: 0, valorVerbaConsumido: -49 } }, 'verba'],
  [{ ...KALDOR, itemPedidoTemp: { valorVerbaGerado: 0, valorVerbaConsumido: -50 } }, undefined],
  [{ ...KALDOR, verbaDisponivel: -9, itemPedidoTemp: { valorVerbaGerado: 0, valorVerbaConsumido: -50 } }, undefined],
  [{ ...KALDOR, verbaDisponivel: 73, itemPedidoTemp: { valorVerbaGerado: 23, valorVerbaConsumido: 0 } }, undefined],
  [{ ...KALDOR, verbaDisponivel: 72, itemPedidoTemp: { valorVerbaGerado: 23, valorVerbaConsumido: 0 } }, 'verba'],
  [{ ...PIRETH, verbaInserida: -90 }, undefined],
  [{ ...PIRETH, verbaInserida: -90.01 }, 'verba', '<b>DIPIRONA</b>'],
  [{ ...PIRETH, verbaInserida: -90.01, produtoParaBonificacao: false }, undefined],
  // 0.7 + 0.1 comes out below 0.8.
  [
    {
      ...{ ...KALDOR, verbaInserida: -0.8, verbaDisponivel: 0.7 },
      itemPedidoTemp: { valorVerbaGerado: 0, valorVerbaConsumido: -0.1 },
    },
    undefined,
  ],
  [{ ...KALDOR, integracao: integracaoDe('KALDOR', '') }, undefined],
  [{ ...KALDOR, integracao: integracaoDe('KALDOR', ''), ...flags({ usaBonificacao: true }) }, 'verba'],
  [{ produtoExiste: false }, 'produto'],
  [{ produtoPermitido: false }, 'permissao'],
  [{ quantidadeNasOutrasLinhas: 1 }, 'estoque', '>9 un/cx<'],
  [{ quantidadeNasOutrasLinhas: 1, estoqueDisponivel: undefined }, undefined],
  [{ estoqueDisponivel: -3 }, 'estoque', '>0 un/cx<'],
])('%j is refused by %s', (mudancas, checagem, texto = '') => {
  const recusa = primeiraRecusa(CHECAGENS_DO_ITEM, { ...ITEM, ...mudancas });
  // An undefined name expects that no check refuses the item.
  expect(recusa?.checagem).toBe(checagem);
  // `String` is needed because a passing item has no text, and `toContain` does not take
  // undefined.
  expect(String(recusa?.texto)).toContain(texto);
});

// A replaced key keeps its place in a spread object and a new key goes to the end, so the order of
// the checks survives.
it('lets a variant replace one check in its place and add others at the end', () => {
  const daVariante = { ...CHECAGENS_DO_ITEM, quantidade: () => undefined, propria: () => html`Não hoje` };
  // The replaced check lets a quantity of 0 through, so the item gets as far as the added one.
  expect(primeiraRecusa(daVariante, { ...ITEM, quantidadeInserida: 0 })?.checagem).toBe('propria');
  expect(primeiraRecusa(daVariante, { ...ITEM, precoVenda: 0 })?.checagem).toBe('preco');
});
