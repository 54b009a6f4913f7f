/*
 * Checks what leaves the device with a saved login, and what is named as unsent beforehand. The
 * data belong to a seller within an account and not to a login, so the tests save one or two
 * logins, give their sellers data, and look at what ExcluiLogin counts as belonging to one login
 * alone.
 */
import { TestBed } from '@angular/core/testing';
import {
  ANA,
  BETO,
  NO_AR,
  aparelhoNovo,
  dadosGerais,
  entra,
  liga,
  recebeTitulo,
  salvos,
} from '../../../testes/login-de-teste';
import { DateUtil } from '../util/date.util';
import type { DadosGerais } from './carga-inicial.util';
import { ExcluiLogin } from './exclui-login';

beforeEach(aparelhoNovo);

it('forgets a saved login together with the date of its last sync', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  const dateUtil = TestBed.inject(DateUtil);
  dateUtil.salvaDataUltimaSyncBrivalo(57, '19/12/2026');
  await TestBed.inject(ExcluiLogin).exclui(salvos()[0]);
  expect(dateUtil.verificaDataUltimaSyncBrivalo()).toBeNull();
  await liga({});
  expect(salvos()).toEqual([]);
});

it('keeps the data of a seller as whom another login may work', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  TestBed.inject(DateUtil).salvaDataUltimaSyncBrivalo(57, '19/12/2026');
  await loginUtil.escolheVendedor(await loginUtil.entra('acme', 'rui', 'senha'), BETO);
  // Entry 1 is ana, as rui, saved later, stands before her. Rui works as Beto, 58, but his list of
  // sellers also holds 57, and that is enough to keep the data.
  await TestBed.inject(ExcluiLogin).exclui(salvos()[1]);
  expect(salvos()).toMatchObject([{ login: 'rui' }]);
  expect(localStorage.getItem('ulimaSyncVendedorBrivalo')).toContain('19/12/2026');
});

it('names what was not sent of each seller whose data would go with a login', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil, ANA);
  await recebeTitulo();
  await entra(loginUtil, BETO);
  await recebeTitulo();
  await recebeTitulo();
  const [ana] = salvos();
  expect(await TestBed.inject(ExcluiLogin).perdas(ana)).toEqual([
    'Vendedor 57: 1 recebimento',
    'Vendedor 58: 2 recebimentos',
  ]);
  // The server gives the second login one of them only.
  const rui = { ...ana, login: 'rui', dadosGerais: dadosGerais({ usuarioVendedores: [BETO] }) as DadosGerais };
  await loginUtil.escolheVendedor(rui, BETO);
  // Rui's list holds 58, so its two receipts would outlast the deletion of ana and no longer count
  // as a loss.
  expect(await TestBed.inject(ExcluiLogin).perdas(ana)).toEqual(['Vendedor 57: 1 recebimento']);
});
