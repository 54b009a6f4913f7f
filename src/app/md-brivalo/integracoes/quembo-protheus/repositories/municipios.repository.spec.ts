/*
 * Checks the search for a city against a real test database, with names that differ in accents,
 * case and blanks.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { MunicipiosRepository } from './municipios.repository';

it('finds the code of a city as the seller types it', async () => {
  await abreBancoDeTeste();
  // Once trimmed, both names are equal, so only the state tells the rows apart.
  await insere(
    'MUNICIPIOS',
    { uf: 'PR', nomeMun: 'SAO PAULO', codMun: '1' },
    { uf: 'SP', nomeMun: ' SAO PAULO ', codMun: '3550308' },
  );
  const municipios = TestBed.inject(MunicipiosRepository);
  expect(await municipios.findOneByCidade('SP', 'São Paulo')).toMatchObject({ codMun: '3550308' });
  // Part of a name finds nothing.
  expect(await municipios.findOneByCidade('SP', 'São')).toBeUndefined();
});
