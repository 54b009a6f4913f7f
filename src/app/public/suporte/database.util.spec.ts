/*
 * Checks how the day of the last synchronisation is settled between the open database and the book
 * that goes by seller alone. The first test varies what each of the two holds before they are
 * reconciled. The second keeps the day and changes the sellers of the login, which decides whether
 * that day still counts.
 */
import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { BancosDoVendedor } from '../providers/bancos-do-vendedor';
import { DateUtil } from '../util/date.util';
import { DatabaseUtil } from './database.util';

it.each([
  { caso: 'filled by an earlier version', noBanco: '', noLivro: '19/12/2026', data: '19/12/2026' },
  { caso: 'half filled by an earlier version', noBanco: '', noLivro: undefined, data: undefined },
  { caso: 'an older copy', noBanco: '01/12/2026', noLivro: '19/12/2026', data: '01/12/2026' },
  { caso: 'synchronised in another account only', noBanco: undefined, noLivro: '19/12/2026', data: undefined },
])('the day of the data is that of the open database: $caso', async ({ noBanco, noLivro, data }) => {
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    vendedorEscolhido: { vendedorId: 57 },
    usuarioVendedores: [],
  } as unknown as DadosGerais;
  const [bancos, dateUtil] = [TestBed.inject(BancosDoVendedor), TestBed.inject(DateUtil)];
  await bancos.abre(57, 1);
  // The book is filled first and the database inside the loop, so that both disagree when
  // acertaUltimaSync compares them. Only an empty string in the database lets the book's day in;
  // 01/12/2026 there beats 19/12/2026 in the book, and undefined clears the book.
  dateUtil.salvaDataUltimaSyncBrivalo(57, noLivro);
  dateUtil.salvaDataUltimaSyncAgenda(57, noLivro);
  for (const tipo of ['brivalo', 'agenda'] as const) {
    await bancos[tipo].guardaUltimaSync(noBanco);
    await TestBed.inject(DatabaseUtil).acertaUltimaSync(tipo);
    // The database is read again because a day taken over from the book must be stored there too.
    expect(await bancos[tipo].ultimaSync()).toBe(data);
  }
  expect(dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync).toBe(data);
  expect(dateUtil.verificaDataUltimaSyncAgenda()?.dataUltimaSync).toBe(data);
  expect(await bancos.brivalo.jaSincronizado()).toBe(data !== undefined);
});

it('data that came for other sellers besides are nobody’s data of today', async () => {
  const [bancos, databaseUtil] = [TestBed.inject(BancosDoVendedor), TestBed.inject(DatabaseUtil)];
  const entra = (...vendedores: number[]) => {
    const usuarioVendedores = vendedores.map((vendedorId) => ({ vendedorId }));
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      usuarioVendedores,
      vendedorEscolhido: { vendedorId: 58 },
    } as DadosGerais;
  };
  const doDia = async () => {
    await databaseUtil.acertaUltimaSync('brivalo');
    return [TestBed.inject(DateUtil).verificaDataUltimaSyncBrivalo()?.dataUltimaSync, databaseUtil.dadosDeOutroLogin()];
  };
  await bancos.abre(58, 1);
  entra(50, 58);
  await databaseUtil.registraUltimaSync('brivalo', '24/12/2026');
  // The same sellers in another order are the same login: the ids are sorted before they are
  // joined, so both orders give "50,58".
  entra(58, 50);
  expect(await doDia()).toEqual(['24/12/2026', false]);
  entra(58);
  // With seller 58 alone, "58" no longer equals the stored "50,58", so the book loses its day and
  // the flag goes up. The database keeps its own day and still counts as synchronised.
  expect([await doDia(), await bancos.brivalo.jaSincronizado()]).toEqual([[undefined, true], true]);
});
