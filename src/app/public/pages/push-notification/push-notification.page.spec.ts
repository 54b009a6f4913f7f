import { TestBed } from '@angular/core/testing';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { Rede } from '../../aparelho/rede';
import { CargaInicialUtil, type DadosGerais } from '../../conta/carga-inicial.util';
import { PushNotificationPage } from './push-notification.page';

const ANA = { vendedorId: 57, vendedorNome: 'Ana', usuarioId: 157 };
const BETO = { vendedorId: 58, vendedorNome: 'Beto', usuarioId: 158 };

it('says that a message was sent only when it was, and sends the rest again', async () => {
  localStorage.clear();
  const respostas = [{}, 500, {}];
  const servidor = new ServidorFalso({
    'POST http://push.test/api/v1/notifications': () => respostas.shift(),
  });
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    identificadorConta: 'acme',
    loginId: 150,
    usuarioVendedores: [ANA, BETO],
  } as DadosGerais;
  vi.spyOn(TestBed.inject(Rede), 'confere').mockResolvedValue(true);
  const pagina = TestBed.createComponent(PushNotificationPage).componentInstance;
  pagina['escolhidos'].set([ANA, BETO]);
  pagina['titulo'].set('Reunião');
  pagina['mensagem'].set('Amanhã às 8');
  await pagina['touchEnviar']();
  expect([celular.avisos.length, pagina['escolhidos'](), pagina['mensagem']()]).toEqual([1, [BETO], 'Amanhã às 8']);
  expect(celular.avisos.join()).not.toContain('Mensagem enviada!');
  await pagina.podeSair();
  expect(celular.avisos.at(-1)).toContain('Sair sem enviar?');
  await pagina['touchEnviar']();
  await pagina.podeSair();
  expect(celular.avisos.at(-1)).toContain('Mensagem enviada!');
  expect(servidor.pedidos).toHaveLength(3);

  const { dadosGerais } = TestBed.inject(CargaInicialUtil);
  const veem = [dadosGerais, { ...dadosGerais, loginId: 151 }, { ...dadosGerais, identificadorConta: 'outra' }];
  const enviadas = veem.map(async (login) => {
    TestBed.inject(CargaInicialUtil).dadosGerais = login;
    const dele = TestBed.createComponent(PushNotificationPage).componentInstance;
    await dele.ionViewWillEnter();
    return dele['enviadas']().map(({ vendedorId }) => vendedorId);
  });
  expect(await Promise.all(enviadas)).toEqual([[58, 57], [], []]);
});
