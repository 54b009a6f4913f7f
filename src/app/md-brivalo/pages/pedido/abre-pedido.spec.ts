import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { AbrePedido } from './abre-pedido';

it.each([
  { maximo: 0, abre: true },
  { maximo: 3, abre: true },
  { maximo: 2, abre: false },
])('with two unsent orders and a maximum of $maximo another one opens: $abre', async ({ maximo, abre }) => {
  let avisos = 0;
  TestBed.configureTestingModule({
    providers: [
      { provide: MessageService, useValue: { alertaComOk: async () => avisos++ } },
      { provide: NavController, useValue: {} },
    ],
  });
  await abreBancoDeTeste();
  await insere('pedido_temp', { statusPedido: 0 }, { statusPedido: 1 }, { statusPedido: 2 });
  TestBed.inject(ValidaFlagsUtil).define({ qutMaximaPedidosNaoEnviados: maximo });
  expect(await TestBed.inject(AbrePedido).validaAberturaPedido()).toBe(abre);
  expect(avisos).toBe(abre ? 0 : 1);
});
