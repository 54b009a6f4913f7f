/*
 * Tests prices and negotiation through the real window, opened on a draft order with one product.
 * The helper adds progressive discounts to that order, after which each test changes flags,
 * destination or tables and reads the negotiation that results. Rows have to be inserted before
 * the window opens, because it reads them then.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { NegociacaoQuemboProtheusComponent } from './negociacao-quembo-protheus';

/** A product at 100 less 10 %, from ten units on less 12 %, from fifty on less 15 %. */
async function abre({ flags, ...situacao }: Situacao = {}) {
  const aberto = await abrePedidoComProduto({
    emTipoIntegracao: 'QUEMBO_PROTHEUS',
    flags: { usaRotinaPedidosClienteEntrega: true, ...flags },
    ...situacao,
  });
  // The 90 % belongs to another product and would show at once if steps were not kept apart by
  // product. The steps of product 1 are inserted with 50 before 10, so the result can't rely on
  // the order of the rows.
  await insere('UN_DESCONTO', { id: 4, produtoId: 2 }, { id: 7, produtoId: 1 });
  await insere(
    'DESCONTO_PROGRESSIVO',
    { unDescontoId: 4, quantidade: 1, percentualDesconto: 90 },
    { unDescontoId: 7, quantidade: 50, percentualDesconto: 15 },
    { unDescontoId: 7, quantidade: 10, percentualDesconto: 12 },
  );
  return aberto;
}

it('a larger quantity gives the progressive discount, and a smaller one takes it back', async () => {
  const { janela } = await abre();
  const p = await janela();
  // Nine lies just below the first step and ten exactly on it, which shows that a step counts from
  // its own quantity on. The last value, 5, comes after 50 and has to bring the price back from 85
  // to 90.
  const precos = [9, 10, 50, 5].map((quantidade) => {
    p.touchDigitar('quantidadeInserida', quantidade);
    const { precoVenda, descontoMaximo } = p.negociacao()!.item;
    return [precoVenda, descontoMaximo];
  });
  expect(precos).toEqual([
    [90, 10],
    [88, 12],
    [85, 15],
    [90, 10],
  ]);
});

it.each<{ caso: string; situacao?: Situacao; destino?: string }>([
  { caso: 'an exchange', destino: 'troca' },
  { caso: 'an account without the delivery routine', situacao: { flags: { usaRotinaPedidosClienteEntrega: false } } },
])('there is no progressive discount for $caso', async ({ situacao, destino = 'venda' }) => {
  const { janela } = await abre(situacao);
  const p = await janela({ destino });
  // Fifty units would give 85 with the progressive discount; 90 means that only the 10 % of the
  // price table was taken.
  p.touchDigitar('quantidadeInserida', 50);
  expect(p.negociacao()?.item.precoVenda).toBe(90);
});

it('taxes nothing, also a client with a reimbursement sale', async () => {
  const { janela } = await abre();
  await insere('CLIENTE_VENDA_RESSARCIMENTO', { id: 1, clienteId: 5, empresaId: 1 });
  const { item, linha } = (await janela()).negociacao()!;
  // The tax is checked both in the negotiated item and in the line of the product, as each carries
  // its own value.
  expect([item.stUnitario, linha.stUnitario]).toEqual([0, 0]);
});

it.each([
  { usaRotinaPedidosClienteEntrega: true, livre: true },
  { usaRotinaPedidosClienteEntrega: false, livre: false },
])('a table that locks discount and price is free in the delivery routine: $livre', async ({ livre, ...flags }) => {
  // Destructuring takes livre out, so that only the flag itself is left to configure the account.
  const { janela, pedidoUtil } = await abre({ flags });
  await insere('TABELA_PRECO', {
    id: 12,
    empresaId: 1,
    descricao: 'FIXA',
    dataHoraFim: '2999-12-31',
    negociaDesconto: 0,
  });
  await insere('TABELA_PRECO_PRODUTO', { id: 3, tabelaPrecoId: 12, produtoId: 1, empresaId: 1, precoProduto: 50 });
  // The part of the order moves to the locked table before the window opens, so the negotiation
  // starts from that table.
  await pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId: 12 }]);
  expect((await janela()).podeNegociar()).toBe(livre);
});

it('keeps the number that the line has in the order of the client', async () => {
  const { itens } = await abre();
  // Each call creates a new component, so nothing of the first window can live on in the second.
  // The inputs have to be set before waiting, since the loading depends on them.
  const abreJanela = async () => {
    const tela = TestBed.createComponent(NegociacaoQuemboProtheusComponent);
    tela.componentRef.setInput('insercao', await TestBed.inject(InsercaoDaConta).insercao());
    tela.componentRef.setInput('produtoListagem', DIPIRONA);
    await tela.whenStable();
    return tela.componentInstance;
  };
  const nova = await abreJanela();
  nova.touchDigitar('quantidadeInserida', 2);
  nova.nItem.set(30);
  await nova.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ nItem: 30 }]);
  // The number can only come from the saved line here, as the signal of the first window belongs
  // to another instance.
  expect((await abreJanela()).nItem()).toBe(30);
});
