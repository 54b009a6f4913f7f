/*
 * Runs the boleto lookup as real SQL against a test database, which must be open before rows go
 * in.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { BoletoTituloRepository } from './boleto-titulo.repository';
import { TituloRepository } from './titulo.repository';

it('finds the boleto of a bill only while no other bill has the same instalment', async () => {
  await abreBancoDeTeste();
  // Bills 2 and 3 share B/1, so boleto 72 could belong to either and neither gets it; A/1 is
  // unique and yields 71.
  await insere('TITULO', { id: 1, parcela: 'A/1' }, { id: 2, parcela: 'B/1' }, { id: 3, parcela: 'B/1' });
  await insere('BOLETO_TITULO', { id: 71, numeroDocumento: 'A/1' }, { id: 72, numeroDocumento: 'B/1' });
  const titulos = await TestBed.inject(TituloRepository).findAllOrderingBy(['id']);
  const boletos = TestBed.inject(BoletoTituloRepository);
  const achados = await Promise.all(titulos.map((titulo) => boletos.findOneDoTitulo(titulo)));
  expect(achados.map((boleto) => boleto?.id)).toEqual([71, undefined, undefined]);
});
