/*
 * Checks that replacing the whole visit table, by either way of download, keeps rows listed in
 * `AGENDA_ENVIO` and takes the rest from the server.
 */
import { abreAgenda } from '../../../testes/abre-agenda';

const NOVA = '(id INTEGER PRIMARY KEY, cliente_id INTEGER, emStatusAgendamento INTEGER)';
const LINHAS = 'VALUES (1, 5, 0), (2, 6, 0)';

it.each([
  {
    como: 'at once',
    antes: [],
    troca: [`CREATE TABLE AGENDA ${NOVA}`, `INSERT INTO AGENDA ${LINHAS}`],
  },
  {
    como: 'page by page',
    antes: [`CREATE TABLE baixando_1 ${NOVA}`, `INSERT INTO baixando_1 ${LINHAS}`],
    troca: ['ALTER TABLE baixando_1 RENAME TO AGENDA'],
  },
])('a changed visit outlives a download, $como, from a server that knows fewer columns', async ({ antes, troca }) => {
  const banco = await abreAgenda({ id: 1, cliente_id: 5, obsAntecipacao: 'antes' }, { id: 2, cliente_id: 6 });
  await banco.executeBatch([
    'UPDATE AGENDA SET emStatusAgendamento = 4 WHERE id = 1',
    'INSERT INTO AGENDA_ENVIO (agendaId) VALUES (1)',
    ...antes,
  ]);
  // The DROP must have exactly this text, because the provider compares it to recognise a
  // replacement.
  await banco.executaComoVieram(['DROP TABLE IF EXISTS AGENDA', ...troca]);
  // Visit 1 came with status 0 but gets its 4 back; visit 2 keeps the server's 0.
  expect(await banco.findGeneric('SELECT id, emStatusAgendamento FROM AGENDA ORDER BY id')).toEqual([
    { id: 1, emStatusAgendamento: 4 },
    { id: 2, emStatusAgendamento: 0 },
  ]);
  // Only shared columns were copied back, so `obsAntecipacao` is missing until this call.
  await banco.completaTabelas();
  expect(await banco.colunasDe('AGENDA')).toContain('obsAntecipacao');
});
