/*
 * Checks the rules of this integration in the negotiation window, and the budget formula also by
 * itself. Each window test sets up an order for a client of Paraná, with decoy tax rows beside the
 * right one, so that a wrong key gives a different ST. Rows and flags must be in place before the
 * window opens.
 */
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { calculaVerbaPcSistemas } from './regras-pc-sistemas';

/** Client of Paraná; each tax table has a rate of its own, and one for another company and state. */
async function abre({ clienteSt = 1, ...situacao }: Situacao & { clienteSt?: number } = {}) {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'PC_SISTEMAS', ...situacao });
  await insere('CLIENTE', { id: 6, clienteSt });
  await aberto.pedidoUtil.salvarPedidoTemp({ clienteId: 6 }, [{}]);
  await insere('cliente_endereco', { clienteId: 6, uf: 'PR' });
  const taxa = { aliquotaNormal: 18, aliquotaRetencao: 12 };
  // Only the last row fits product 1, company 1 and PR. A lookup that missed the company would use
  // an mva of 90, one that missed the state 80.
  await insere(
    'SBT_PC_SISTEMAS',
    { produtoId: 1, empresaId: 2, uf: 'PR', mva: 90, ...taxa },
    { produtoId: 1, empresaId: 1, uf: 'SC', mva: 80, ...taxa },
    { produtoId: 1, empresaId: 1, uf: 'PR', mva: 40, ...taxa },
  );
  // The product leads to codSt 4, and that to an mva of 50; the row of codSt 3 must stay unused.
  await insere('SBT_WINTHOR', { produtoId: 1, empresaId: 1, uf: 'PR', codSt: 4 });
  await insere('SBT_TRIB_WINTHOR', { codSt: 3, mva: 70, ...taxa }, { codSt: 4, mva: 50, ...taxa });
  return aberto;
}

/**
 * One flag with two effects tested below: no ST in the price list, and a start without discount.
 */
const ESPECIFICA = { usaRegraEspecificaDentroDaPcSistemas: true };

it.each([
  // 100 less 10 %: 90 × 1.4 × 18 % less 90 × 12 %.
  { caso: 'by the table of PcSistemas', situacao: {}, st: 11.88, naLista: 11.88 },
  // 90 × 1.5 × 18 % less 90 × 12 %.
  { caso: 'by that of Winthor', situacao: { flags: { usaCalculoSbtWinthor: true } }, st: 13.5, naLista: 13.5 },
  {
    caso: 'by that of Winthor, of an exempt client',
    situacao: { flags: { usaCalculoSbtWinthor: true }, clienteSt: 0 },
    st: 0,
    naLista: 0,
  },
  { caso: 'not at all', situacao: { flags: { naoUsaCalculoSt: true } }, st: 0, naLista: 0 },
  // At the full price, since these accounts begin without a discount.
  { caso: 'only of the item', situacao: { flags: ESPECIFICA }, st: 13.2, naLista: 0 },
])('taxes $caso', async ({ situacao, st, naLista }) => {
  const { janela } = await abre(situacao);
  const p = await janela();
  // The item and the list get their ST by different methods, impostos and stNaLista, so they are
  // checked apart.
  expect(p.negociacao()?.item.stUnitario).toBeCloseTo(st, 10);
  expect(p.dados()?.tabelasPreco[0].stUnitario).toBeCloseTo(naLista, 10);
});

// The price has a percentualgordura of 8 in all three cases, but only the last one begins with it.
it.each([
  { caso: 'the highest', flags: {}, desconto: 10 },
  { caso: 'none', flags: ESPECIFICA, desconto: 0 },
  { caso: 'that of the policy', flags: { ...ESPECIFICA, aplicaDescontoPoliticaNegociacao: true }, desconto: 8 },
])('begins with a discount: $caso', async ({ flags, desconto }) => {
  const { janela } = await abre({ flags, preco: { percentualgordura: 8 } });
  expect((await janela()).negociacao()?.item.descontoInserido).toBe(desconto);
});

it('earns budget on every unit, in stock or not, by prices to the cent', async () => {
  // Ten units are sold with two in stock. Each earns 9.99 - 9.66 = 0.33, so all ten earn 3.3.
  const { janela } = await abre({ estoque: 2, preco: { precoProduto: 9.99, percentualDesconto: 3.333 } });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  p.touchDigitar('precoVenda', 9.99);
  // 9.99 × 0.9667 is 9.66.
  expect(p.negociacao()?.item.verbaInserida).toBe(3.3);
});

it('puts the discount of a promotion in the place of a saved one', async () => {
  const { janela } = await abre();
  await insere('promocao', { id: 7, empresaId: 1, descricao: 'Verão' });
  await insere('promocao_produto', {
    ...{ id: 70, promocaoId: 7, produtoId: 1, empresaId: 1 },
    ...{ precoProduto: 90, percentualDesconto: 5 },
  });
  const nova = await janela();
  nova.touchDigitar('quantidadeInserida', 1);
  nova.touchDigitar('descontoInserido', 2);
  await nova.touchSalvarItemPedidoTemp();
  // Opening the window again brings back the saved 2 %, the value that the promotion must then
  // replace: 90 less 5 % is 85.5.
  const p = await janela();
  expect(p.negociacao()?.item.descontoInserido).toBe(2);
  p.touchPromocao('padrao', p.dados()!.promocoes[0]);
  expect(p.negociacao()?.item).toMatchObject({ descontoInserido: 5, precoVenda: 85.5 });
});

// The third case fixes the rounding of the factor: 33.33333 % off leaves 0.6667, so the lowest
// price is 666.70 and the budget 33.3, not 33.33. In the last, 9.595 becomes 9.60 before it is
// taken from 9.70.
it.each([
  { precoBase: 100, descontoMaximo: 10, precoVenda: 95, quantidade: 2, verba: 10 },
  { precoBase: 100, descontoMaximo: 10, precoVenda: 85, quantidade: 2, verba: -10 },
  { precoBase: 1000, descontoMaximo: 33.33333, precoVenda: 700, quantidade: 1, verba: 33.3 },
  { precoBase: 100, descontoMaximo: 0, precoVenda: 99, quantidade: 1, verba: -1 },
  { precoBase: 10, descontoMaximo: 5, precoVenda: 9.8, quantidade: 10, verba: 3 },
  { precoBase: 10, descontoMaximo: 5, precoVenda: 9.5, quantidade: 10, verba: 0 },
  { precoBase: 10.1, descontoMaximo: 5, precoVenda: 9.7, quantidade: 10, verba: 1 },
])(
  'a budget of $verba for $quantidade × $precoVenda of $precoBase less $descontoMaximo %',
  ({ quantidade, verba, ...venda }) => {
    expect(calculaVerbaPcSistemas({ ...venda, quantidadeInserida: quantidade }, 2)).toBe(verba);
  },
);
