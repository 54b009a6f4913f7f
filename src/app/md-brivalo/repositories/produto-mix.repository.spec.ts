/*
 * Checks what an order still lacks to earn a promotion, against a test database filled anew before
 * each test. The seed has three products of two suppliers, and promotion 10 stands in two
 * companies under different names, so a join that forgets the company brings up wrong names or
 * counts. Each test adds its own order lines and reads the result back through the repository.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ProdutoMixRepository } from './produto-mix.repository';

const pedido = { pedidoTempId: 1, empresaId: 1 };

describe('ProdutoMixRepository', () => {
  let mix: ProdutoMixRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    mix = TestBed.inject(ProdutoMixRepository);
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'SAP' } as DadosGerais;
    await insere('fabricante', { id: 1, nome: 'Alfa' }, { id: 2, nome: 'Beta' });
    await insere(
      'PRODUTO',
      { id: 1, nome: 'Água', fabricanteId: 1 },
      { id: 2, nome: 'Balas', fabricanteId: 1 },
      { id: 3, nome: 'Creme', fabricanteId: 2 },
    );
    await insere(
      'promocao',
      { id: 10, empresaId: 1, descricao: 'Verão' },
      { id: 10, empresaId: 2, descricao: 'Inverno' },
      { id: 20, empresaId: 1, descricao: 'Lote' },
    );
    const verao = { promocaoId: 10, empresaId: 1 };
    // Product 1 has two rows in promotion 10 of company 1, so a plain join yields it twice; the
    // results must still count and name it once.
    await insere(
      'promocao_produto',
      { ...verao, id: 1, produtoId: 1, mixObrigatorioFab: 3, itemObrigatorio: 1, percentualDesconto: 1 },
      { ...verao, id: 2, produtoId: 1, mixObrigatorioFab: 3, itemObrigatorio: 1, percentualDesconto: 2 },
      { ...verao, id: 3, produtoId: 2, mixObrigatorioFab: 0, itemObrigatorio: 0 },
      { ...verao, id: 4, produtoId: 3, mixObrigatorioFab: 1, itemObrigatorio: 1 },
      { promocaoId: 10, empresaId: 2, produtoId: 1, mixObrigatorioFab: 2 },
      { promocaoId: 10, empresaId: 2, produtoId: 2, mixObrigatorioFab: 0, itemObrigatorio: 1 },
      { promocaoId: 20, empresaId: 1, produtoId: 1, mixObrigatorioFab: 9 },
      { promocaoId: 20, empresaId: 1, produtoId: 2, mixObrigatorioFab: 0, itemObrigatorio: 1 },
    );
  });

  it('counts what an order lacks, for each promotion and supplier of its lines', async () => {
    // In company 1 the order has products 1 and 2 of Alfa, so 2 of the 3 required and 1 lacking:
    // the repeated line adds nothing, while the line without promotion does count. Company 2 has 1
    // of 2. Promotion 20 belongs to order 2 and must stay out.
    await insere(
      'item_pedido_temp',
      { ...pedido, produtoId: 1, promocaoId: 10 },
      // One more line of the same product, and a product bought without promotion.
      { ...pedido, produtoId: 1, promocaoId: null },
      { ...pedido, produtoId: 2, promocaoId: null },
      { ...pedido, produtoId: 3, promocaoCmvId: 10 },
      { ...pedido, pedidoTempId: 2, produtoId: 1, promocaoId: 20 },
      { ...pedido, empresaId: 2, produtoId: 1, promocaoId: 10 },
    );
    const linha = (nomePromocao: string, produtoFabricanteNomeStr: string, falta: number) => ({
      nomePromocao,
      produtoFabricanteNomeStr,
      faltaMixFabricantePromocao: falta,
      statusFabricantePromocaoMix: falta > 0,
    });
    expect(await mix.findAllStausPedidoComProdutoMix(1, integracaoDe('SAP', ''))).toEqual([
      linha('Inverno', 'Alfa', 1),
      linha('Verão', 'Alfa', 1),
      linha('Verão', 'Beta', 0),
    ]);
  });

  it.each([
    { emTipoIntegracao: 'SAP', promocoes: ['Lote', 'Verão'] },
    { emTipoIntegracao: 'PIRETH', promocoes: ['Verão'] },
  ])('knows which columns name a promotion in $emTipoIntegracao', async ({ emTipoIntegracao, promocoes }) => {
    // One line names promotion 10 in one column and 20 in the other. SAP reads both columns,
    // PIRETH only `promocaoId`.
    await insere('item_pedido_temp', { ...pedido, produtoId: 1, promocaoId: 10, promocaoCmvId: 20 });
    const linhas = await mix.findAllStausPedidoComProdutoMix(1, integracaoDe(emTipoIntegracao, ''));
    expect(linhas.map((linha) => linha.nomePromocao)).toEqual(promocoes);
  });

  it('names each mandatory product that the order lacks once', async () => {
    await insere(
      'item_pedido_temp',
      { ...pedido, produtoId: 3 },
      { ...pedido, empresaId: 2, produtoId: 1 },
      { ...pedido, pedidoTempId: 2, produtoId: 1 },
    );
    // Products 1 and 3 are mandatory in company 1. Product 3 is in the order, but product 1 is
    // there only for company 2 or in order 2, and neither makes up for it.
    expect(await mix.findAllProdutoObrigatorioNaPromocao(10, 1, 1)).toEqual([{ id: 1, nome: 'Água' }]);
  });
});
