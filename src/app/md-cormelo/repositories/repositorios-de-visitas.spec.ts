/*
 * Runs the repositories against a database that is opened anew for each test, to check which ids
 * are stored, that a failed batch leaves nothing behind, and how bytes are kept.
 */
import { TestBed } from '@angular/core/testing';
import { SQLiteCormeloProvider } from '../../public/providers/sqlite-cormelo.provider';
import { ArquivosVisitasRepository, FichaTecnicaRepository } from './repositorios-de-visitas';

describe('Visits database', () => {
  let fichas: FichaTecnicaRepository;

  beforeEach(async () => {
    const banco = TestBed.inject(SQLiteCormeloProvider);
    // The name has to be set before initDatabase opens the database.
    banco.nomeDataBase = 'visitas.db';
    await banco.initDatabase();
    fichas = TestBed.inject(FichaTecnicaRepository);
  });

  it('keeps the ids of the server and stores all rows or none', async () => {
    await fichas.insertBatch([{ id: 30, nome: 'Creme' }, { nome: 'Gel' }]);
    expect(await fichas.insert({ id: 12, nome: 'Xarope' })).toMatchObject({ id: 12, nome: 'Xarope' });
    // Id 30 is taken, so the whole batch fails and 40 must not remain. The 31 below is the id that
    // the database gave to Gel, the next after 30.
    await expect(fichas.insertBatch([{ id: 40 }, { id: 30 }])).rejects.toThrow();
    expect((await fichas.findAll()).map((f) => f.id)).toEqual([12, 30, 31]);
  });

  it('keeps files as lists of bytes', async () => {
    const arquivos = TestBed.inject(ArquivosVisitasRepository);
    await arquivos.insertBlobArquivosVisitas(5, 'foto', 'image/png', new Uint8Array([0, 255]).buffer);
    expect(await arquivos.findAll()).toMatchObject([{ codigo: 5, arquivo: '[0,255]' }]);
  });
});
