import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../../testes/celular-de-teste';
import { EnviaPosicoes } from '../../../../public/aparelho/posicao/envia-posicoes';
import { PosicaoService } from '../../../../public/aparelho/posicao/posicao';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { RastreamentoPedidoTempUtil } from './rastreamento-pedido-temp.util';

const LIDA = { coords: { latitude: -23.5, longitude: -46.6, accuracy: 8 } };
const ACHADA = { latitude: -23.5, longitude: -46.6, precisao: 8, vendedorId: 57 };

it.each([
  { caso: 'found', leituras: [true], posicoes: [ACHADA], avisos: [], pedidos: 1, telas: [] },
  {
    caso: 'found at the second try',
    leituras: [false, true],
    posicoes: [ACHADA],
    avisos: ['Não conseguimos encontrar'],
    pedidos: 1,
    telas: [],
  },
  {
    caso: 'not found',
    leituras: [false, false],
    posicoes: [],
    avisos: ['Não conseguimos encontrar', 'acesso negado'],
    pedidos: 0,
    telas: ['/pedido'],
  },
])('notes where an order was begun: $caso', async ({ leituras, posicoes, avisos, pedidos, telas }) => {
  const celular = new CelularDeTeste();
  const abertas: string[] = [];
  const atual = async () => (leituras.shift() ? LIDA : Promise.reject(new Error('sem sinal')));
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: PosicaoService, useValue: { atual } },
      { provide: EnviaPosicoes, useValue: { envia: async () => undefined } },
      { provide: NavController, useValue: { navigateRoot: async (rota: string) => abertas.push(rota) } },
    ],
  });
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await insere('pedido_temp', { id: 3, statusPedido: 2 });
  await TestBed.inject(RastreamentoPedidoTempUtil).getPositionVendedor({ id: 3 });

  expect(await banco.findGeneric('SELECT * FROM rastreamento_pedido_temp WHERE pedidoTempId = 3')).toMatchObject(
    posicoes,
  );
  expect(celular.avisos).toEqual(avisos.map((texto) => expect.stringContaining(texto)));
  expect(await banco.findGeneric('SELECT id FROM pedido_temp')).toHaveLength(pedidos);
  expect(abertas).toEqual(telas);
});
