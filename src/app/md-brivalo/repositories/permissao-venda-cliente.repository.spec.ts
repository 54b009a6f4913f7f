/*
 * Follows one set of permissions through the repository that reads them and the product queries
 * that apply them, first with an empty table, then with four rows that differ in whom they name.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import type { PedidoTempModel } from '../model/pedido.model';
import { PermissaoVendaClienteRepository } from './permissao-venda-cliente.repository';
import { ProdutoRepository } from './produto.repository';

it('lets a seller sell what a permission names him, the client or nobody for; without any, everything', async () => {
  await abreBancoDeTeste();
  await insere('CLIENTE', { id: 5, uf: 'SP', segmentoId: 1, cidadeId: 1 });
  await insere('PRODUTO', ...[1, 2, 3, 4].map((id) => ({ id, nome: `${id}` })));
  // Every product gets stock, so that only the permissions can tell them apart.
  await insere('estoque_lote', ...[1, 2, 3, 4].map((produtoId) => ({ produtoId, empresaId: 1, quantidade: 9 })));
  const permissoes = TestBed.inject(PermissaoVendaClienteRepository);
  const produtos = TestBed.inject(ProdutoRepository);
  const pedido = { id: 1, clienteId: 5, vendedorId: 57, empresaId: 1 } as PedidoTempModel;
  // Undefined means no restriction, unlike an empty list, which allows nothing.
  expect(await permissoes.findAllPermissaoVendaProdutoVendedorCliente(5, 57)).toBeUndefined();

  await insere('PERMISSAO_VENDA_CLIENTE', { produtoId: 1 }, { produtoId: 2, vendedorId: 57, uf: 'SP' });
  // Product 4 names the right client but the state PR, while he is in SP. All fields named must
  // match, so nobody gets it.
  await insere('PERMISSAO_VENDA_CLIENTE', { produtoId: 3, vendedorId: 58 }, { produtoId: 4, clienteId: 5, uf: 'PR' });
  expect(await permissoes.findAllPermissaoVendaProdutoVendedorCliente(5, 57)).toEqual([1, 2]);
  // Client 6 has no row in CLIENTE, so not even the open product 1 is found.
  expect(await permissoes.findAllPermissaoVendaProdutoVendedorCliente(6, 57)).toEqual([]);
  expect((await produtos.findAllMultiEmpresaComFiltro({}, '1', pedido)).map(({ id }) => id)).toEqual([1, 2]);
  const deOutro = { ...pedido, vendedorId: 58 };
  expect((await produtos.findAllMultiEmpresaComFiltro({}, '1', deOutro)).map(({ id }) => id)).toEqual([1, 3]);
  expect(await produtos.countAllProdutos(pedido)).toEqual([{ qutProdutos: 2 }]);
  // Without an order there is no seller or client to check, and all four come back.
  expect(await produtos.findAllMultiEmpresaComFiltro({}, '1')).toHaveLength(4);
});
