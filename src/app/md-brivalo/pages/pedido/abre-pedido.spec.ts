import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorDePedidos } from '../../../../testes/servidor-de-pedidos';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { ASSISTENTES } from '../../integracoes/integracoes';
import type { ClienteModel } from '../../model/cliente.model';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { AbrePedido } from './abre-pedido';

// A maximum of 0 means no limit, as `validaAberturaPedido` returns early. Otherwise the new order
// counts too: 2 + 1 fits into 3 but not into 2.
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
  // Three rows, of which status 1 is the one already sent, so two count as unsent.
  await insere('pedido_temp', { statusPedido: 0 }, { statusPedido: 1 }, { statusPedido: 2 });
  TestBed.inject(ValidaFlagsUtil).define({ qutMaximaPedidosNaoEnviados: maximo });
  expect(await TestBed.inject(AbrePedido).validaAberturaPedido()).toBe(abre);
  // A refusal has to tell the seller exactly once; an order that may open gives no message.
  expect(avisos).toBe(abre ? 0 : 1);
});

it('opens an order whose answer got lost once it is known whether it arrived; until then it is there to be read', async () => {
  const aberto: string[] = [];
  const servidor = new ServidorDePedidos();
  servidor.percalcos = { 0: 'cai' };
  TestBed.configureTestingModule({
    providers: [
      servidor.provedores,
      new CelularDeTeste().provedores,
      { provide: JanelaService, useValue: { mostraJanela: async () => aberto.push('leitura') } },
      { provide: NavController, useValue: { navigateForward: async (rota: string) => aberto.push(rota) } },
    ],
  });
  await abreBancoDeTeste();
  // Without this row `temCliente` would ask for another client, and the second call would not go
  // straight to the wizard.
  await insere('CLIENTE', { id: 5 });
  await insere('pedido_temp', { id: 1, statusPedido: 0, clienteId: 5, dataEnvioPedido: '24/12/2026 18:00:00' });
  await insere('pedido_temp_multiempresa', { pedidoTempId: 1, pedidoZeltUUID: 'u' });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao: 'SAP',
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  const abre = TestBed.inject(AbrePedido);
  // The same call twice: the first one meets `EnvioIncerto`, so `podeMudar` shows the order for
  // reading; the second one learns the outcome and goes on to the wizard.
  await abre.abrirPedido(1);
  await abre.abrirPedido(1);
  expect(aberto).toEqual(['leitura', expect.stringContaining('/1/dados')]);
});

// `toques` are the answers to the question in `temCliente`. An order with status 1 is locked, so
// no question comes and the list is empty.
it.each([
  { caso: 'to be read', pedido: { statusPedido: 2 }, toques: ['Ver os itens'], abre: 'leitura' },
  { caso: 'to get another one', pedido: { statusPedido: 2 }, toques: ['Escolher'], abre: '/pedido-sap/1/dados' },
  { caso: 'to be read once it was sent', pedido: { statusPedido: 1 }, toques: [], abre: 'leitura' },
])('opens an order whose client has left the download $caso', async ({ pedido, toques, abre }) => {
  const aberto: string[] = [];
  const celular = new CelularDeTeste();
  celular.toques = toques;
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: JanelaService, useValue: { mostraJanela: async () => aberto.push('leitura') } },
      { provide: NavController, useValue: { navigateForward: async (rota: string) => aberto.push(rota) } },
    ],
  });
  await abreBancoDeTeste();
  // The integration decides the middle part of the address: SAP leads to the "/pedido-sap/1/dados"
  // expected above.
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao: 'SAP',
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  // Client 5 gets into the order but is not inserted into CLIENTE, which is how a client missing
  // from the download looks to `temCliente`.
  await pedidoUtil.selecionandoNovoCliente({ id: 5, razaoSocial: 'Farmácia São João' } as ClienteModel, pedido, [
    { empresaId: 1 },
  ]);
  await TestBed.inject(AbrePedido).abrirPedido(1);
  expect(aberto).toEqual([abre]);
  // One question for each answer given, and it names the client from the copy kept in the order,
  // as there is no client row to read.
  expect(celular.avisos).toEqual(toques.map(() => expect.stringContaining('Farmácia São João') as string));
  // The list of orders must still contain the order, marked as being without a client, instead of
  // dropping it for the missing row.
  expect(await TestBed.inject(PedidoTempRepository).findAllPedidosDoCartao()).toMatchObject([
    { semCliente: 1, clienteRazaoSocial: 'Farmácia São João' },
  ]);
});

it('begins no order for a client who is blocked', async () => {
  const aberto: string[] = [];
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: NavController, useValue: { navigateForward: async (rota: string) => aberto.push(rota) } },
    ],
  });
  await abreBancoDeTeste();
  // Apart from their ids, the two clients differ just in `statusAtivo`, which counts here because
  // `valStatusCliente` is switched on.
  await insere('CLIENTE', { id: 5, statusAtivo: 1 }, { id: 6, statusAtivo: 0 });
  TestBed.inject(ValidaFlagsUtil).define({ valStatusCliente: true });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao: 'SAP',
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  const abre = TestBed.inject(AbrePedido);
  // One after the other, as each call has to finish before the next. One client is refused with a
  // message; the other reaches the wizard under id 0, the address of an order not yet saved.
  for (const id of [5, 6]) await abre.novoPedido({ id, razaoSocial: '' });
  expect(celular.avisos).toEqual([expect.stringContaining('Cliente está bloqueado para fazer pedido!')]);
  expect(aberto).toEqual([expect.stringContaining('/0/dados')]);
});

it('no wizard takes the address of another one', () => {
  // The `sigla` is part of the address, so two equal ones would lead to the same wizard. The Set
  // drops repeats: a, b, a becomes a, b, and the comparison fails.
  const siglas = [...ASSISTENTES].map(({ sigla }) => sigla);
  expect(siglas).toEqual([...new Set(siglas)]);
});
