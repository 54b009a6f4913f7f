/*
 * Checks on a test database that the supplier's general row precedes the product's, and that other
 * suppliers and products stay out.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { ComissaoFabricanteRepository } from './comissao-fabricante.repository';

it("puts the product's own commission after the one of its supplier", async () => {
  await abreBancoDeTeste();
  // The product's row goes in first, so plain insertion order would give 4, 2.
  await insere(
    'COMISSAO_FABRICANTE',
    { produtoId: 8, fabricanteId: 1, percentualComissaoNormal: 4 },
    { produtoId: null, fabricanteId: 1, percentualComissaoNormal: 2 },
    { produtoId: null, fabricanteId: 2, percentualComissaoNormal: 9 },
    { produtoId: 7, fabricanteId: 1, percentualComissaoNormal: 9 },
  );
  const linhas = await TestBed.inject(ComissaoFabricanteRepository).findComissaoFabricanteproduto(8, 1);
  expect(linhas.map((l) => l.percentualComissaoNormal)).toEqual([2, 4]);
});
