/*
 * Checks on a test database both company lists, by client and by seller.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { EmpresaRepository } from './empresa.repository';

it('lists the companies of a client and those with a seller, each once', async () => {
  await abreBancoDeTeste();
  await insere('empresa', { id: 1 }, { id: 2 }, { id: 3 });
  await insere('cliente_empresa', { clienteId: 5, empresaId: 2 }, { clienteId: 6, empresaId: 3 });
  // Two sellers of one company: a plain join would list company 1 twice, while the IN subquery
  // keeps it single.
  await insere('VENDEDOR', { id: 57, empresaId: 1 }, { id: 58, empresaId: 1 });
  const empresas = TestBed.inject(EmpresaRepository);
  expect(await empresas.findAllWithWhereClienteEmpresa(5)).toMatchObject([{ id: 2 }]);
  expect(await empresas.findAllComVendedor()).toMatchObject([{ id: 1 }]);
});
