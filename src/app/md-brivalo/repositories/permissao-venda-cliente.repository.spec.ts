import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { PermissaoVendaClienteRepository } from './permissao-venda-cliente.repository';

it('lets a seller sell what a permission names him, the client or nobody for', async () => {
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await insere('PERMISSAO_VENDA_CLIENTE', { produtoId: 1 }, { produtoId: 2, vendedorId: 57, uf: 'SP' });
  await insere('PERMISSAO_VENDA_CLIENTE', { produtoId: 3, vendedorId: 58 }, { produtoId: 4, clienteId: 5, uf: 'PR' });
  const permissoes = TestBed.inject(PermissaoVendaClienteRepository);
  const produtos = await permissoes.findAllPermissaoVendaProdutoVendedorCliente(5, 'SP', 1, 1);
  expect(produtos.map((p) => p.produtoId)).toEqual([1, 2]);
});
