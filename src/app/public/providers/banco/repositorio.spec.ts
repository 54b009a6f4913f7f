/*
 * Runs the operations of a repository against a test database that is opened anew and filled with
 * three rows before each test. Conditions go in as objects and are judged by the ids of the rows
 * found, so the statements themselves are not compared. The writing tests read the row back, which
 * also shows what was left alone.
 */
import { Service } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import { repositorioDe } from '../../../md-brivalo/repositories/generic.repository';
import { paramIn } from './condicao';

@Service()
class PortadorRepository extends repositorioDe('PORTADOR') {}

describe('Repositorio', () => {
  let portadores: PortadorRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    portadores = TestBed.inject(PortadorRepository);
    // The database gives the ids 1, 2 and 3 in this order, since `save` inserts where the id is
    // null. The expected ids below rest on that.
    for (const [portadorId, nome] of [
      [7, "Banco d'Água"],
      [8, 'Carteira'],
      [9, null],
    ] as const) {
      await portadores.save({ id: null, portadorId, nome: nome as string });
    }
  });

  it.each([
    { caso: 'equality', condicao: { portadorId: 8 }, ids: [2] },
    { caso: 'null', condicao: { nome: null }, ids: [3] },
    { caso: 'a field that nobody set, as null', condicao: { nome: undefined }, ids: [3] },
    { caso: 'both ends of a range', condicao: { portadorId: { operator: 'BETWEEN', values: [7, 8] } }, ids: [1, 2] },
    { caso: 'a list', condicao: { portadorId: paramIn([9, 7]) }, ids: [1, 3] },
    { caso: 'an empty list', condicao: { portadorId: paramIn([]) }, ids: [] },
    {
      caso: 'not in a list, which an empty column is not',
      condicao: { nome: { operator: 'IN', values: ['Carteira'], not: true } },
      ids: [1, 3],
    },
    {
      caso: 'unlike a pattern, which an empty column is too',
      condicao: { nome: { operator: 'LIKE', value: 'cart%', not: true } },
      ids: [1, 3],
    },
    { caso: 'not in an empty list', condicao: { nome: { operator: 'IN', values: [], not: true } }, ids: [1, 2, 3] },
    { caso: 'greater', condicao: { portadorId: { operator: 'GT', value: 8, equal: true } }, ids: [2, 3] },
  ] as const)('finds by $caso', async ({ condicao, ids }) => {
    // No order is asked for: `paramIn([9, 7])` expects 1, 3, the order of the rows and not of the
    // list.
    expect((await portadores.findAllBy(condicao)).map((l) => l.id)).toEqual(ids);
  });

  it('writes only the columns that the record names', async () => {
    expect(await portadores.update({ id: 1, nome: 'Novo' })).toEqual({ id: 1, portadorId: 7, nome: 'Novo' });
    // `undefined` is left out of the SET, so the name written one line above survives.
    expect(await portadores.save({ id: 1, portadorId: 70, nome: undefined })).toMatchObject({ nome: 'Novo' });
    expect(await portadores.findOne(2)).toMatchObject({ nome: 'Carteira' });
  });

  it('never deletes everything for want of a condition', async () => {
    // The empty condition leaves a bare `WHERE`, which the database refuses.
    await expect(portadores.deleteBy({})).rejects.toThrow();
    expect(await portadores.findAll()).toHaveLength(3);
  });

  it('joins tables, the named columns first', async () => {
    const linhas = await portadores.findAllJoiningBy(
      [{ table: 'EXPEDICAO', select: ['expedicaoId'], type: 'LEFT', on: { 'EXPEDICAO.id': 'PORTADOR.id' } }],
      { portadorId: 7 },
    );
    // No EXPEDICAO row matches id 1; the LEFT join keeps the row and fills in null.
    expect(linhas).toEqual([{ expedicaoId: null, id: 1, portadorId: 7, nome: "Banco d'Água" }]);
  });

  it('knows its table in any letter case, its columns only as written', async () => {
    expect(await portadores.existsOthersTables('portador')).toBe(true);
    expect(await portadores.columnExists('NOME')).toBe(false);
    expect(await portadores.GroupByColumnTable('p')).toBe('p.id,p.portadorId,p.nome');
  });
});
