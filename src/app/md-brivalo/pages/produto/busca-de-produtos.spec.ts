import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { type AlcanceDaBusca, BuscaDeProdutos } from './busca-de-produtos';

async function naPromocao(pedidoTemp: AlcanceDaBusca['pedidoTemp']) {
  const alcance = signal<AlcanceDaBusca>({
    pedidoTemp,
    destino: 'venda',
    exibePrecoListaProduto: false,
    listaIdsEmpresas: '1',
    promocoesIds: [501],
  });
  const busca = TestBed.runInInjectionContext(() => new BuscaDeProdutos(alcance, () => undefined));
  return (await busca.todos(10))!;
}

it.each([
  // 15.95 less 10 % ends in half a cent.
  { emTipoIntegracao: 'DEMONSTRACAO', caso: 'to the cent', preco: 14.36 },
  { emTipoIntegracao: 'SAP', caso: 'with its discount in cents', preco: 14.35 },
  { emTipoIntegracao: 'WENDRO', caso: 'at the payment condition', preco: 13.92 },
  { emTipoIntegracao: 'PIRETH', caso: 'at that of the type of client', preco: 11.4 },
])('lists a promotion at the price that its window asks for, $caso', async ({ emTipoIntegracao, preco }) => {
  const { janela, pedidoUtil } = await abrePedidoComProduto({
    emTipoIntegracao,
    pedido: { codigoPrazo: 101 },
    cliente: { tipoPreco: 2 },
  });
  await insere('PRAZO_PAGAMENTO', { id: 101, codigoPrazo: 1, coeficiente: 0.97 });
  const promocao = { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' };
  await insere('promocao', { ...promocao, desconto_comercial: 5, preco_venda2: 12, dataHoraFim: '2999-12-31' });
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  await insere('promocao_cliente', { id: 1, clienteId: 5, promocaoId: 501 });
  const oferta = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 15.95, percentualDesconto: 10 };
  await insere('promocao_produto', { id: 1, brinde: 'N', ...oferta });
  const [listado] = await naPromocao(pedidoUtil.pedidoTemp());
  expect(listado.fimDaPromocao).toBe('2999-12-31');
  const p = await janela();
  const [daJanela] = p.dados()!.promocoes;
  p.touchPromocao(daJanela.tipo, daJanela);
  expect([listado.precoPromocao, daJanela.precoVenda, p.negociacao()?.item.precoVenda]).toEqual([preco, preco, preco]);
});

it.each([
  { emTipoIntegracao: 'DEMONSTRACAO', caso: 'its last step', quantidade: 60 },
  { emTipoIntegracao: 'PIRETH', caso: 'one unit, where promotions have no steps', quantidade: undefined },
])('says that the cheapest price of a promotion holds from $caso', async ({ emTipoIntegracao, quantidade }) => {
  const { pedidoUtil } = await abrePedidoComProduto({ emTipoIntegracao });
  await insere('promocao', {
    id: 501,
    empresaId: 1,
    descricao: 'LEVE MAIS',
    tipoPromocao: 'A',
    dataHoraFim: '2999-12-31',
  });
  const passo = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 100, brinde: 'N' };
  await insere(
    'promocao_produto',
    { ...passo, id: 1, quantidadeCombo: 5, percentualDesconto: 12 },
    { ...passo, id: 2, quantidadeCombo: 60, percentualDesconto: 18 },
  );
  const [listado] = await naPromocao(pedidoUtil.pedidoTemp());
  expect([listado.descontoOfertado, listado.quantidadeOfertada]).toEqual([18, quantidade]);
});
