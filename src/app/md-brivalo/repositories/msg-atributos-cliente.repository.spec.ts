/*
 * Checks that the lowest id stands for its type: Verão, inserted before Inverno, represents type
 * 1. Natal comes first in the answer because the rows are sorted by description, not by type.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { MsgAtributosClienteRepository } from './msg-atributos-cliente.repository';

it('offers one campaign attribute of each type', async () => {
  await abreBancoDeTeste();
  await insere(
    'msg_atributos_campanha',
    { cod_tipo_atributo: 1, descricao: 'Verão' },
    { cod_tipo_atributo: 1, descricao: 'Inverno' },
    { cod_tipo_atributo: 2, descricao: 'Natal' },
  );
  const atributos = await TestBed.inject(MsgAtributosClienteRepository).findAllAtributosCampanha();
  expect(atributos.map((a) => a.descricao)).toEqual(['Natal', 'Verão']);
});
