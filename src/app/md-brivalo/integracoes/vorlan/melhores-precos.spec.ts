/*
 * Runs MelhoresPrecos.porEmpresa against a test database with two companies, three products and
 * five price tables. Each row beyond the two expected ones is there to be left out for a reason of
 * its own: no stock, no price, a restricted table, an expired one or a worse price. The order has
 * to be saved with its two parts before the list is asked for, since the companies come from those
 * parts.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { PedidoUtil } from '../../util/pedido.util';
import { MelhoresPrecos } from './melhores-precos';

it('offers what each company has in stock at the best price that the client can get', async () => {
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
  await insere('PRODUTO', { id: 8, nome: 'GAZE' }, { id: 9, nome: 'SORO' }, { id: 10, nome: 'TALCO' });
  // Product 8 is in stock in both companies. Product 9 has a price but a stock of 0, and product
  // 10 has stock but no price, so neither may appear.
  await insere(
    'estoque_lote',
    { produtoId: 8, empresaId: 1, quantidade: 4 },
    { produtoId: 8, empresaId: 2, quantidade: 6 },
    { produtoId: 9, empresaId: 1, quantidade: 0 },
    { produtoId: 10, empresaId: 1, quantidade: 3 },
  );
  const aberta = { empresaId: 1, dataHoraFim: '2999-12-31', restringeCliente: 0 };
  // The id 1 occurs in both companies, so a table is told apart by its id together with empresaId.
  await insere(
    'TABELA_PRECO',
    { ...aberta, id: 1, descricao: 'VAREJO' },
    { ...aberta, id: 2, descricao: 'ATACADO' },
    { ...aberta, id: 3, descricao: 'REDE', restringeCliente: 1 },
    { ...aberta, id: 4, descricao: 'VENCIDA', dataHoraFim: '2020-01-01' },
    { ...aberta, id: 1, descricao: 'DA FILIAL', empresaId: 2 },
  );
  const preco = { produtoId: 8, empresaId: 1, percentualDesconto: 0 };
  // In company 1, ATACADO wins with 20 less 10 % = 18 against 19 in VAREJO. REDE at 12 is
  // restricted and this client is not linked to it, and VENCIDA at 11 has ended.
  await insere(
    'TABELA_PRECO_PRODUTO',
    { ...preco, tabelaPrecoId: 1, precoProduto: 19 },
    { ...preco, tabelaPrecoId: 2, precoProduto: 20, percentualDesconto: 10 },
    { ...preco, tabelaPrecoId: 3, precoProduto: 12 },
    { ...preco, tabelaPrecoId: 4, precoProduto: 11 },
    { ...preco, tabelaPrecoId: 1, precoProduto: 15, empresaId: 2, percentualDesconto1: 2 },
    { ...preco, tabelaPrecoId: 1, precoProduto: 5, produtoId: 9 },
  );
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, tabelaPrecoId: 1 }, [
    { empresaId: 1, tabelaPrecoId: 1, empresaDescricaoStr: 'MATRIZ' },
    { empresaId: 2, tabelaPrecoId: 1, empresaDescricaoStr: 'FILIAL' },
  ]);
  // The order itself uses table 1, yet MATRIZ answers with ATACADO: the chosen table does not
  // limit the search. FILIAL gives 15 less 2 % = 14.7.
  expect(await TestBed.inject(MelhoresPrecos).porEmpresa()).toMatchObject([
    { titulo: 'MATRIZ', linhas: [{ id: 8, estoque: 4, preco: 18, tabelaPrecoNome: 'ATACADO' }] },
    { titulo: 'FILIAL', linhas: [{ id: 8, estoque: 6, preco: 14.7, tabelaPrecoNome: 'DA FILIAL' }] },
  ]);
});
