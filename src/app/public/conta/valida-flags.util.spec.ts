/*
 * Checks two rules of the account flags: a late answer from the cloud is stored without displacing
 * the flags of the account in use, and values of the wrong type give way to the defaults.
 */
import { TestBed } from '@angular/core/testing';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { espera } from '../../../testes/espera';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { ValidaFlagsUtil } from './valida-flags.util';

it('works with the flags of the account that was chosen last, though those of another one arrive after it', async () => {
  localStorage.clear();
  const servidor = new ServidorFalso({
    'GET http://nuvem.test/appConfig/uma.json': { idConta: 1, flags: { casasDecimais: 3 } },
  });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  const flags = TestBed.inject(ValidaFlagsUtil);
  await flags.guarda('uma', { casasDecimais: 2 });
  await flags.guarda('outra', { casasDecimais: 4 });
  // Returns without waiting for the cloud, because flags for this account are already stored.
  await flags.validaFlags('uma');
  await flags.validaFlags('outra');
  const guardadas = () => TestBed.inject(BaseStorageProvider).getItem(EmStorage.CONFIGURACAO_ZELT);
  await espera(async () => expect(await guardadas()).toMatchObject({ uma: { casasDecimais: 3 } }));
  // The 3 for "uma" has been stored by now, but "outra" is the current account, so its 4 must
  // still hold.
  expect(flags.casasDecimais).toBe(4);
});

it('takes a false or a null in the place of a value for a flag that is not set', () => {
  const flags = TestBed.inject(ValidaFlagsUtil);
  // The type of null is "object" and that of false is "boolean". Neither matches the default's
  // type here, so both are dropped.
  flags.define({ nomeTipoPedido: false, casasDecimais: null, usaOl: true, codTipoPedido: '7' } as never);
  expect(flags).toMatchObject({ nomeTipoPedido: '', casasDecimais: 2, usaOl: true, codTipoPedido: '7' });
});
