import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { MessageService } from '../lib/zumel/message.service';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { ValidaFlagsUtil } from './valida-flags.util';

it.each([
  { maximo: 0, abre: true },
  { maximo: 3, abre: true },
  { maximo: 2, abre: false },
])('with two unsent orders and a maximum of $maximo another one opens: $abre', async ({ maximo, abre }) => {
  let avisos = 0;
  TestBed.configureTestingModule({
    providers: [{ provide: MessageService, useValue: { alertaComOk: async () => avisos++ } }],
  });
  await abreBancoDeTeste();
  await insere('pedido_temp', { statusPedido: 0 }, { statusPedido: 1 }, { statusPedido: 2 });
  const flags = TestBed.inject(ValidaFlagsUtil);
  flags.qutMaximaPedidosNaoEnviados = maximo;
  expect(await flags.validaAberturaPedido()).toBe(abre);
  expect(avisos).toBe(abre ? 0 : 1);
});

it('works with the flags of the account that was chosen last, though those of another one arrive after it', async () => {
  localStorage.clear();
  const servidor = new ServidorFalso({
    'GET http://nuvem.test/appConfig/uma.json': { idConta: 1, flags: { casasDecimais: 3 } },
  });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  const flags = TestBed.inject(ValidaFlagsUtil);
  await flags.guarda('uma', { casasDecimais: 2 });
  await flags.guarda('outra', { casasDecimais: 4 });
  await flags.validaFlags('uma');
  await flags.validaFlags('outra');
  const guardadas = () => TestBed.inject(BaseStorageProvider).getItem(EmStorage.CONFIGURACAO_ZELT);
  await vi.waitFor(async () => expect(await guardadas()).toMatchObject({ uma: { casasDecimais: 3 } }));
  expect(flags.casasDecimais).toBe(4);
});
