import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { MessageService } from '../lib/zumel/message.service';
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
