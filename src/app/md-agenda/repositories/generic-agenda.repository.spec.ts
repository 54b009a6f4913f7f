/*
 * Checks how insert and updateInsertObject of the shared agenda repository treat the id of a row,
 * on the table MARCACAO_AVULSA.
 */
import { TestBed } from '@angular/core/testing';
import { SQLiteAgendaProvider } from '../../public/providers/sqlite-agenda.provider';
import { MarcacaoAvulsaRepository } from './repositorios-da-agenda';

it('stores a row of the agenda under the id of the server, new or known', async () => {
  const banco = TestBed.inject(SQLiteAgendaProvider);
  banco.nomeDataBase = 'agenda.db';
  await banco.initDatabase();
  const marcacoes = TestBed.inject(MarcacaoAvulsaRepository);
  const marcacao = await marcacoes.insert({ id: 50, observacao: 'Feira' });
  // insert lets the table number the row: the 50 is passed over.
  expect(marcacao.id).toBe(1);
  await marcacoes.updateInsertObject({ ...marcacao, observacao: 'Loja' });
  // No row 900 exists, so this one is inserted under that id. It says 'Feira' because 'Loja' went
  // into a copy.
  await marcacoes.updateInsertObject({ ...marcacao, id: 900 });
  expect((await marcacoes.findAll()).map((m) => [m.id, m.observacao])).toEqual([
    [1, 'Loja'],
    [900, 'Feira'],
  ]);
});
