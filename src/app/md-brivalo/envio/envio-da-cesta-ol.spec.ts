import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorDePedidos } from '../../../testes/servidor-de-pedidos';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { PedidoTempOlRepository } from '../repositories/pedido-temp-ol.repository';
import { EnvioDaCestaOl } from './envio-da-cesta-ol';

async function abre() {
  const servidor = new ServidorDePedidos();
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {} as DadosGerais;
  const agenda = await abreAgenda({ id: 7, emStatusAgendamento: 1 });
  await insere('pedido_temp', { id: 1, statusPedido: 2, agendaId: 7 });
  await insere('pedido_temp_multiempresa', { pedidoTempId: 1, pedidoZeltUUID: 'u' });
  const cesta = { pedidoTempId: 1, fabricanteId: 4, fabricanteNome: 'Lab', statusPedido: 2, codigoPrazo: 0 };
  await insere('pedido_temp_ol', { ...cesta, id: 10 }, { ...cesta, id: 11, fabricanteId: 5 });
  const linha = { pedidoTempId: 1, produtoId: 101, quantidadeComprada: 2, valorLiquidoItem: 10, valorSt: 1 };
  await insere('item_pedido_temp_ol', { ...linha, pedidoTempOlId: 10 }, { ...linha, pedidoTempOlId: 11 });
  const status = () => banco.findGeneric('SELECT id, statusPedido FROM pedido_temp_ol ORDER BY id');
  const visita = () => agenda.findGeneric('SELECT emStatusAgendamento, pedidoTemp_id FROM AGENDA');
  return { servidor, celular, cesta, linha, status, visita, envio: TestBed.inject(EnvioDaCestaOl) };
}

it('sends each basket once with its own lines, and what is added later in a new one', async () => {
  const { servidor, celular, cesta, linha, status, visita, envio } = await abre();
  await insere('PRAZOS_OL_TEMP', { pedidoTempId: 1, fabricanteId: 4, codigoPrazo: '28', descricaoPrazo: '28 dias' });
  servidor.percalcos = { 1: { status: 422, mensagem: 'Fornecedor fechado.' } };
  expect(await envio.enviarPedidoOlEmail(1)).toBe(false);
  expect(celular.avisos).toEqual([expect.stringMatching(/Erro ao enviar o pedido #11!.*Fornecedor fechado\./)]);
  expect(await status()).toEqual([
    { id: 10, statusPedido: 1 },
    { id: 11, statusPedido: 2 },
  ]);
  // The visit at which it was made has sold.
  expect(await visita()).toEqual([{ emStatusAgendamento: 2, pedidoTemp_id: null }]);

  await insere('pedido_temp_ol', { ...cesta, id: 12 });
  await insere('item_pedido_temp_ol', { ...linha, pedidoTempOlId: 12, produtoId: 102 });
  expect(await envio.enviarPedidoOlEmail(1)).toBe(true);
  const enviadas = [...servidor.guardados.values()].map(({ corpo }) => corpo as unknown as Record<string, unknown>);
  expect(enviadas).toMatchObject([
    { id: 10, valorTotal: 22, codigoPrazo: 28, descricaoPrazo: '28 dias', itensPedidoTempOl: [{ produtoId: 101 }] },
    { id: 11, codigoPrazo: 0, itensPedidoTempOl: [{ produtoId: 101 }] },
    { id: 12, itensPedidoTempOl: [{ produtoId: 102 }] },
  ]);
  expect([...servidor.guardados.keys()]).toEqual(['u-OL-4', 'u-OL-5', 'u-OL-4-2']);
});

it('forgets the baskets that the seller has emptied, but none that was sent', async () => {
  const { cesta, status } = await abre();
  const vazia = { ...cesta, id: 12 };
  await insere('pedido_temp_ol', vazia, { ...vazia, id: 13, statusPedido: 1 }, { ...vazia, id: 14, pedidoTempId: 2 });
  await TestBed.inject(PedidoTempOlRepository).excluiVazios(1);
  expect((await status()).map(({ id }) => id)).toEqual([10, 11, 13, 14]);
});
