/*
 * Checks on a real test database which sellers `findAllComIndicadores` returns and in what order.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { VendedorRepository } from './vendedor.repository';

it('lists the sellers that have indicators by month, by name', async () => {
  await abreBancoDeTeste();
  await insere(
    'VENDEDOR',
    { id: 1, nome: 'Rui' },
    { id: 2, nome: 'Ana' },
    { id: 3, nome: 'Eva' },
    { id: 4, nome: 'Ítalo' },
  );
  // Seller 1 comes twice and must be listed once, -1 belongs to no seller, and Eva (3) has no row.
  await insere('kpi_indicadores_periodo', ...[-1, 1, 1, 2, 4].map((vendedorId) => ({ vendedorId })));
  const vendedores = await TestBed.inject(VendedorRepository).findAllComIndicadores();
  // Í must sort as I: by its character code Ítalo would come after Rui.
  expect(vendedores.map((v) => v.nome)).toEqual(['Ana', 'Ítalo', 'Rui']);
});
