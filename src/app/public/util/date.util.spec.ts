/*
 * Checks the day stamps, the comparisons built on them and the record of last synchronisations,
 * against a clock that stands still. Before each test the storage is emptied, the clock fixed and
 * seller 57 chosen.
 */
import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../conta/carga-inicial.util';
import { Relogio } from '../relogio';
import { DateUtil } from './date.util';

let dateUtil: DateUtil;

beforeEach(() => {
  localStorage.clear();
  // Month 11 is December. So late in the evening, a day taken in UTC would already be the 20th
  // west of Greenwich.
  TestBed.inject(Relogio).agora = () => new Date(2026, 11, 19, 23, 30, 5);
  escolhe(57);
  dateUtil = TestBed.inject(DateUtil);
});

function escolhe(vendedorId: number): void {
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId } } as DadosGerais;
}

it.each([
  ['19/12/2026', 20261219],
  ['2026-12-19 08:30:00', 20261219],
  ['2026/12/19', 20261219],
  ['19.12.2026', 0],
  ['', 0],
  [null, 0],
])('day stamp of %s', (texto, esperado) => expect(dateUtil.convertDateToInt(texto)).toBe(esperado));

// Both ends count: the stamp 20261219 less 10000 is 20251219, so the 19th is still inside and the
// 18th is not.
it.each([
  ['2025-12-19', true],
  ['2025-12-18', false],
  ['19/12/2026', true],
  ['2026-12-20', false],
  ['', false],
])('%s within the last twelve months: %s', (data, dentro) =>
  expect(dateUtil.isDataPeriodoDozeMeses(data)).toBe(dentro),
);

it.each([
  { data: '2026-12-18 23:59:59', antes: true, hoje: false },
  { data: '2026-12-19 00:00:01', antes: false, hoje: true },
  { data: '20/12/2026', antes: false, hoje: false },
  // A price table without an end has not run out.
  { data: null, antes: false, hoje: false },
])('$data before today: $antes, today: $hoje', ({ data, antes, hoje }) => {
  expect([dateUtil.comparacaoDataAnterior(data), dateUtil.comparacaoDataAtual(data)]).toEqual([antes, hoje]);
});

it('writes the local day and time, year first', () => {
  expect(dateUtil.getDataHoraFormatadaUSA()).toBe('2026-12-19 23:30:05');
  expect(dateUtil.padronizeDate('2026-12-19 08:30:00')).toBe('19/12/2026');
});

it('keeps one record of the last sync for each seller', () => {
  dateUtil.salvaDataUltimaSyncBrivalo(57, '18/12/2026');
  dateUtil.salvaDataUltimaSyncBrivalo(58, '18/12/2026');
  // The second save for 57 overwrites its entry in the shared list and leaves that of 58 alone.
  dateUtil.salvaDataUltimaSyncBrivalo(57, '19/12/2026');
  expect(dateUtil.verificaDataUltimaSyncBrivalo()).toEqual({ vendedorId: 57, dataUltimaSync: '19/12/2026' });
  dateUtil.deletaInformacaoLocalStorage({ vendedorEscolhido: { vendedorId: 57 } });
  expect(dateUtil.verificaDataUltimaSyncBrivalo()).toBeNull();
  // The seller is read at each look-up, so the same instance now finds 58.
  escolhe(58);
  expect(dateUtil.verificaDataUltimaSyncBrivalo()?.dataUltimaSync).toBe('18/12/2026');
});
