/*
 * Checks figures of the negotiation window on a test database, through the same touches that a
 * seller makes. The first test sells from a second company and looks at ST, profitability and its
 * colour; the second types quantity and price and looks at the budget earned or spent. Rows must
 * be inserted before `janela()` opens the window on them.
 */
import { insere } from '../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../testes/abre-pedido-com-produto';

it.each([
  { caso: 'NEXILO by the bands of the order', emTipoIntegracao: 'NEXILO', cor: '#111111' },
  { caso: 'HADREL by those of the company that sells', emTipoIntegracao: 'HADREL_MULTI_EMPRESAS', cor: '#222222' },
])(
  'colours the profitability of $caso, and taxes by reimbursement in version 7 too',
  async ({ emTipoIntegracao, cor }) => {
    const flags = { usaRentabilidade: true, versaoCalculoRentabilidade: 7 };
    const { janela, pedidoUtil } = await abrePedidoComProduto({ emTipoIntegracao, flags });
    await insere('empresa', { id: 2, razaoSocial: 'Filial' });
    await insere('TABELA_PRECO', { id: 12, empresaId: 2, descricao: 'ATACADO', negociaDesconto: 1 });
    await insere('TABELA_PRECO_PRODUTO', {
      ...{ id: 3, produtoId: 1, empresaId: 2, tabelaPrecoId: 12 },
      ...{ precoProduto: 50, precoCusto: 36, percentualDesconto: 10 },
    });
    await insere('margem_faixas', { id: 1, produtoid: 1, f1: 20, f2: 10, f3: 5, f4: 2 });
    // Both companies get the same range, so the 20 % falls into either band and the colour alone
    // tells whose was used.
    const faixa = { descricao: 'BOA', valorInicial: 0, valorFinal: 100 };
    await insere(
      'RENTABILIDADE_FAIXAS',
      { id: 1, empresaId: 1, cor: '#111111', ...faixa },
      { id: 2, empresaId: 2, cor: '#222222', ...faixa },
    );
    // Registered for company 1 only, yet the ST is expected on the price of company 2.
    await insere('CLIENTE_VENDA_RESSARCIMENTO', { id: 1, clienteId: 5, empresaId: 1 });
    await pedidoUtil.salvarPedidoTemp({}, [{}, { empresaId: 2, tabelaPrecoId: 12 }]);

    const p = await janela();
    const daFilial = p.dados()!.tabelasPreco.find(({ empresaId }) => empresaId === 2)!;
    p.touchMundandoTabelaPreco();
    p.touchSelecionadaTabelaPreco(daFilial);
    // 45 after the discount, of which 12 % is ST; the cost of 36 leaves 20 %.
    expect(daFilial).toMatchObject({ precoLiquido: 45, stUnitario: 5.4 });
    expect(p.negociacao()?.item).toMatchObject({ stUnitario: 5.4, valorRentabilidade: 20, corRentabilidade: cor });
  },
);

// Twelve units are sold. With all batches summed 10 of them earn budget, otherwise the 4 of the
// company's first batch.
it.each([
  { emTipoIntegracao: 'DEMONSTRACAO', somaEstoqueLoteTotal: true, verba: 25 },
  { emTipoIntegracao: 'DEMONSTRACAO', somaEstoqueLoteTotal: false, verba: 10 },
  { emTipoIntegracao: 'SAP', somaEstoqueLoteTotal: true, verba: 25 },
  { emTipoIntegracao: 'PIRETH', somaEstoqueLoteTotal: true, verba: 25 },
  { emTipoIntegracao: 'PIRETH', somaEstoqueLoteTotal: false, verba: 10 },
])(
  '$emTipoIntegracao: a line earns R$ $verba on the stock of its own company (all batches: $somaEstoqueLoteTotal)',
  async ({ emTipoIntegracao, somaEstoqueLoteTotal, verba }) => {
    const flags = { somaEstoqueLoteTotal, validaEstoque: false };
    const { janela } = await abrePedidoComProduto({ emTipoIntegracao, flags, estoque: 4 });
    const lote = { produtoId: 1, lote: 'B1' };
    // The batch of company 2 has the lower id, so it would come first if the company were not
    // looked at.
    await insere(
      'estoque_lote',
      { id: 0, empresaId: 2, quantidade: 3, ...lote },
      { id: 2, empresaId: 1, quantidade: 6, ...lote },
    );
    const p = await janela();
    const { linha } = p.negociacao()!;
    // 4 + 6 of company 1; the 3 of company 2 are left out.
    expect(linha.estoque).toBe(10);
    expect(p.regras().estoqueLote(linha, p.dados()!)[0]).toMatchObject({ empresaId: 1, quantidade: 4 });
    p.touchDigitar('quantidadeInserida', 12);
    p.touchDigitar('precoVenda', 92.5);
    // 2.50 above a base of 90: 10 units earn 25, 4 units earn 10.
    expect(p.negociacao()?.item.verbaInserida).toBe(verba);
    p.touchDigitar('precoVenda', 89);
    // Below the base the stock sets no limit: all 12 units cost 1.00, in every case.
    expect(p.negociacao()?.item.verbaInserida).toBe(-12);
  },
);
