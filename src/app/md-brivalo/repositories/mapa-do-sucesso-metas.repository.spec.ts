/*
 * Checks that the window sum in findAllVendasPromotor repeats one grand total on both rows, 100 +
 * 250 = 350, while each promoter keeps his own value and no row is merged away.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { MapaDoSucessoMetasRepository } from './mapa-do-sucesso-metas.repository';

it('gives every promoter the total of all', async () => {
  await abreBancoDeTeste();
  await insere(
    'mapa_sucesso_promovend_2023',
    { nome_promo: 'Ana', valor_mercadoria: 100 },
    { nome_promo: 'Rui', valor_mercadoria: 250 },
  );
  expect(await TestBed.inject(MapaDoSucessoMetasRepository).findAllVendasPromotor()).toEqual([
    { nome_promo: 'Ana', valor_mercadoria: 100, valor_total_mercadoria: 350 },
    { nome_promo: 'Rui', valor_mercadoria: 250, valor_total_mercadoria: 350 },
  ]);
});
