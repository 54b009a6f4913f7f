/*
 * Checks what happens to a new order depending on whether the seller's position can be read. A
 * fake PosicaoService succeeds or fails for each kind of reading, and the test starts the
 * measuring, asks for the position and then compares the stored row, the notices, the order, the
 * readings and the navigation.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../../testes/celular-de-teste';
import { FalhaAparelho } from '../../../../public/aparelho/falha-aparelho';
import { EnviaPosicoes } from '../../../../public/aparelho/posicao/envia-posicoes';
import { PosicaoService } from '../../../../public/aparelho/posicao/posicao';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { RastreamentoPedidoTempUtil } from './rastreamento-pedido-temp.util';

const LIDA = { coords: { latitude: -23.5, longitude: -46.6, accuracy: 8 } };
const ACHADA = { latitude: -23.5, longitude: -46.6, precisao: 8, vendedorId: 57 };

/**
 * These texts become parts of regular expressions: the question after the precise reading fails,
 * and the last notice when the approximate one fails too.
 */
const PRIMEIRO = 'Ainda não sabemos onde você está';
const ULTIMO = 'O pedido não foi aberto';

it.each<{ caso: string; acha: ('exata' | 'aproximada')[]; motivo: FalhaAparelho['motivo']; avisos: string[] }>([
  { caso: 'found', acha: ['exata', 'aproximada'], motivo: 'gpsSemSinal', avisos: [] },
  {
    caso: 'found by the network alone',
    acha: ['aproximada'],
    motivo: 'gpsSemSinal',
    avisos: [`${PRIMEIRO}.*Buscar GPS.*tenta de novo`],
  },
  {
    caso: 'not found',
    acha: [],
    motivo: 'gpsDesligado',
    avisos: [`${PRIMEIRO}.*GPS está desligado`, `${ULTIMO}.*GPS está desligado`],
  },
])('notes where an order was begun: $caso', async ({ acha, motivo, avisos }) => {
  const celular = new CelularDeTeste();
  const abertas: string[] = [];
  const leituras: boolean[] = [];
  const atual: PosicaoService['atual'] = async ({ exata = true } = {}) => {
    // Noted before the possible failure, so attempts that fail are counted as well. A call without
    // options counts as precise.
    leituras.push(exata);
    if (!acha.includes(exata ? 'exata' : 'aproximada')) throw new FalhaAparelho(motivo);
    return LIDA;
  };
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: PosicaoService, useValue: { atual } },
      { provide: EnviaPosicoes, useValue: { envia: async () => undefined } },
      { provide: NavController, useValue: { navigateBack: async (rota: string) => abertas.push(rota) } },
    ],
  });
  const banco = await abreBancoDeTeste();
  // The stored position takes its vendedorId, 57, from here.
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await insere('pedido_temp', { id: 3, statusPedido: 2 });
  const rastreamento = TestBed.inject(RastreamentoPedidoTempUtil);
  rastreamento.comecaAMedir();
  await rastreamento.getPositionVendedor({ id: 3 }, '/cliente');

  const achada = acha.length > 0;
  // The arrays must be equally long, so the empty one demands that no position was stored.
  expect(await banco.findGeneric('SELECT * FROM rastreamento_pedido_temp WHERE pedidoTempId = 3')).toMatchObject(
    achada ? [ACHADA] : [],
  );
  // The s flag lets the dots run across line breaks in a notice.
  expect(celular.avisos).toEqual(avisos.map((texto) => expect.stringMatching(new RegExp(texto, 's'))));
  // Without any position the order that was just begun is deleted again, and the seller is sent
  // back to the route passed in.
  expect(await banco.findGeneric('SELECT id FROM pedido_temp')).toHaveLength(achada ? 1 : 0);
  // One precise reading serves both calls above. The approximate one follows only after it has
  // failed.
  expect(leituras).toEqual(avisos.length ? [true, false] : [true]);
  expect(abertas).toEqual(achada ? [] : ['/cliente']);
});
