/*
 * Runs the promotion product queries against a test database that is opened and filled before each
 * test. Rows of two companies, repeated steps and several promotion types lie side by side, so a
 * query that loses one of its conditions returns a wrong row. The gift test adds its own product,
 * gifts and order lines on top.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { PromocaoProdutoRepository } from './promocao-produto.repository';

describe('PromocaoProdutoRepository', () => {
  let produtos: PromocaoProdutoRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    produtos = TestBed.inject(PromocaoProdutoRepository);
    await insere('PRODUTO', { id: 1 });
    // Ids repeat across companies: 20 is a batch promotion ('L') in company 1 but has type 'A' in
    // company 2, so a join on the id alone would mix them up.
    await insere(
      'promocao',
      { id: 10, empresaId: 1, tipoPromocao: 'F' },
      { id: 20, empresaId: 1, tipoPromocao: 'L' },
      { id: 20, empresaId: 2, tipoPromocao: 'A' },
    );
    await insere(
      'promocao_produto',
      { promocaoId: 10, empresaId: 1, produtoId: 1, percentualDesconto: 1 },
      { promocaoId: 10, empresaId: 1, produtoId: 1, percentualDesconto: 2 },
      { promocaoId: 10, empresaId: 1, produtoId: 2 },
      { promocaoId: 10, empresaId: 2, produtoId: 3 },
      { promocaoId: 20, empresaId: 1, produtoId: 1, numeroLote: 'L-7' },
      { promocaoId: 20, empresaId: 2, produtoId: 1, numeroLote: 'L-8' },
    );
  });

  it('lists the products of a promotion in a company, each once', async () => {
    // Product 1 has two steps and must come once; product 3 belongs to company 2.
    expect((await produtos.findAllByPromocao(10, 1)).map((p) => p.produtoId)).toEqual([1, 2]);
  });

  it('tells which of them the seller cannot sell', async () => {
    // PRODUTO holds product 1 here but not product 2.
    expect(await produtos.findAllProdutosDaPromocao(10, 1)).toEqual([{ produtoId: 2 }]);
  });

  it('finds the batch promotion of the company', async () => {
    expect(await produtos.findOneByPromocaoProdutoPorLote(1, 1)).toMatchObject({
      numeroLote: 'L-7',
      tipoPromocao: 'L',
    });
    // Company 2 has a row with batch L-8, but its promotion 20 is not of type 'L'.
    expect(await produtos.findOneByPromocaoProdutoPorLote(1, 2)).toBeUndefined();
  });

  it('lists the gifts of the promotions that the order uses', async () => {
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'PIRETH' } as DadosGerais;
    await insere('PRODUTO', { id: 7, nome: 'SABONETE' });
    const brinde = { produtoId: 7, brinde: 'S', quantidadeBrinde: 2 };
    await insere(
      'promocao_produto',
      { ...brinde, promocaoId: 10, empresaId: 1 },
      { ...brinde, promocaoId: 10, empresaId: 2, quantidadeBrinde: 5 },
      { ...brinde, promocaoId: 20, empresaId: 1 },
    );
    // Order 1 names promotion 20 just in `promocaoCmvId`, which does not count for PIRETH, and
    // order 2 is not the one asked for, so the gift of 20 stays out.
    await insere(
      'item_pedido_temp',
      { pedidoTempId: 1, empresaId: 1, promocaoId: 10, promocaoCmvId: 20 },
      { pedidoTempId: 2, empresaId: 1, promocaoId: 20 },
    );
    expect(await produtos.findAllBrindes(1, integracaoDe('PIRETH', ''))).toMatchObject([
      { promocaoId: 10, nome: 'SABONETE', quantidadeBrinde: 2 },
    ]);
  });
});
