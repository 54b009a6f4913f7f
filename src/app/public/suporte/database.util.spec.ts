import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { SQLiteAgendaProvider } from '../providers/sqlite-agenda.provider';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import { DateUtil } from '../util/date.util';
import { DatabaseUtil } from './database.util';

it.each([
  { caso: 'filled by an earlier version', banco: '', livro: '19/12/2026', data: '19/12/2026' },
  { caso: 'half filled by an earlier version', banco: '', livro: undefined, data: undefined },
  { caso: 'an older copy', banco: '01/12/2026', livro: '19/12/2026', data: '01/12/2026' },
  { caso: 'synchronised in another account only', banco: undefined, livro: '19/12/2026', data: undefined },
])('the day of the data is that of the open database: $caso', async ({ banco, livro, data }) => {
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  const vendas = TestBed.inject(SQLiteBrivaloProvider);
  await Promise.all([vendas, TestBed.inject(SQLiteAgendaProvider)].map((banco) => banco.initDatabase()));
  await vendas.guardaUltimaSync(banco);
  const dateUtil = TestBed.inject(DateUtil);
  dateUtil.salvaDataUltimaSyncBrivalo(57, livro);
  dateUtil.salvaDataUltimaSyncAgenda(57, '19/12/2026');
  await TestBed.inject(DatabaseUtil).acertaUltimaSync();
  expect([await vendas.ultimaSync(), dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync]).toEqual([data, data]);
  expect(await vendas.jaSincronizado()).toBe(data !== undefined);
  expect(dateUtil.verificaDataUltimaSyncAgenda()).toBeNull();
});
