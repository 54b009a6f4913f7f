import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';

/** A product at 100 less 10 %, taxed for the client's group, and 8.50 of margin. */
async function abre() {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'VORLAN' });
  await insere('cliente_classificacao_fiscal', { clienteId: 5, empresaId: 1, idNfCliente: 1 });
  await insere('PRODUTO_CLASSIFICACAO_FISCAL', { produtoId: 1, idNfProduto: 2 });
  const taxas = { baseIcmsRet: 40, aliquotaIcmsRet: 18, aliquotaIcms: 12 };
  await insere('SBT_VORLAN_TRIBUTACAO', { codFilial: 1, empresaId: 1, idNfCliente: 1, idNfProduto: 2, ...taxas });
  await insere('margem_venda', { id: 1, produtoId: 1, mpm: 8.5 });
  return aberto;
}

it('a discount that the budget pays lowers the ST too, in the list and in the order', async () => {
  const { janela, itens } = await abre();
  await insere('TABELA_PRECO_VERBA', { id: 1, tabelaPrecoId: 10, verbaId: 1 });
  const p = await janela();
  // (90 × 1.4 × 18 %) − (90 × 12 %)
  expect(p.negociacao()).toMatchObject({ linha: { stUnitario: 11.88, mpm: 8.5 }, item: { stUnitario: 11.88 } });
  p.touchDigitar('quantidadeInserida', 2);
  p.touchDigitar('precoVenda', 80);
  expect(p.negociacao()?.item).toMatchObject({ descontoInserido: 10, descontoVerbaInserido: 10, totalMaisSt: 181.12 });
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 80, valorSt: 10.56 }]);
});

it.each([
  { grupoClienteId: 2, podeNegociar: true },
  { grupoClienteId: 12, podeNegociar: false },
])('the setting 12:40 locks group $grupoClienteId: $podeNegociar', async ({ grupoClienteId, podeNegociar }) => {
  const { janela } = await abre();
  await insere('CLIENTE_GRUPO_CLIENTE', { id: 1, clienteId: 5, grupoClienteId });
  await insere('parametros', { id: 1, chave: 'GRUPOS_SEM_RENTABI', valor: '12:40' });
  expect((await janela()).podeNegociar()).toBe(podeNegociar);
});
