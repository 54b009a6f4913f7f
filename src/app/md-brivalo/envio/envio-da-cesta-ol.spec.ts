/*
 * Tests the sending of OL baskets, the part of an order that goes to the server basket by basket
 * under a key of its own. The helper abre seeds one order with two baskets, and the tests then run
 * EnvioDaCestaOl several times over the same data while the fake server refuses a request or loses
 * an answer. What counts is that a basket keeps its identity across attempts, and that the order,
 * its visit and the list of unfinished orders follow the state of the baskets. In these rows
 * status 2 is a basket still to be sent and 1 is one that has gone.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorDePedidos } from '../../../testes/servidor-de-pedidos';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import { PedidoTempOlRepository } from '../repositories/pedido-temp-ol.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { EnvioDaCestaOl } from './envio-da-cesta-ol';
import { ExcluiPedido } from './exclui-pedido';
import { PedidosNoAparelho } from './pedidos-no-aparelho';

/**
 * Order 1 belongs to visit 7 and has baskets 10 and 11 for manufacturers 4 and 5, with one line in
 * each. The base rows `cesta` and `linha` are handed back so that tests can add variants of them.
 */
async function abre() {
  const servidor = new ServidorDePedidos();
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {} as DadosGerais;
  const agenda = await abreAgenda({ id: 7, emStatusAgendamento: 1 });
  await insere('pedido_temp', { id: 1, statusPedido: 2, agendaId: 7 });
  await insere('pedido_temp_multiempresa', { pedidoTempId: 1, pedidoZeltUUID: 'u' });
  // The term code 0 stands for none chosen yet; the first test adds a term for manufacturer 4 and
  // expects it to replace the 0.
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
  // Mishaps are keyed by the number of the request, counted from 0, so the second basket is
  // refused here.
  servidor.percalcos = { 1: { status: 422, mensagem: 'Fornecedor fechado.' } };
  // One refused basket makes the result false, though the other has gone.
  expect(await envio.enviarPedidoOlEmail(1)).toBe(false);
  expect(celular.avisos).toEqual([
    expect.stringMatching(/Erro ao enviar a cesta OL do pedido #1!.*Fornecedor fechado\./),
  ]);
  // The accepted basket is marked at once, so the next run skips it and takes up 11 again.
  expect(await status()).toEqual([
    { id: 10, statusPedido: 1 },
    { id: 11, statusPedido: 2 },
  ]);
  // The visit at which it was made has sold.
  expect(await visita()).toEqual([{ emStatusAgendamento: 2, pedidoTemp_id: null }]);

  // Manufacturer 4 once more, after its first basket has left: this has to become a basket of its
  // own.
  await insere('pedido_temp_ol', { ...cesta, id: 12 });
  await insere('item_pedido_temp_ol', { ...linha, pedidoTempOlId: 12, produtoId: 102 });
  expect(await envio.enviarPedidoOlEmail(1)).toBe(true);
  const enviadas = [...servidor.guardados.values()].map(({ corpo }) => corpo as unknown as Record<string, unknown>);
  // The total of basket 10 is 2 × (10 + 1) = 22, tax included. Its term comes from the row of
  // manufacturer 4, with the code turned into a number; basket 11 has no such row and keeps 0.
  expect(enviadas).toMatchObject([
    { id: 10, valorTotal: 22, codigoPrazo: 28, descricaoPrazo: '28 dias', itensPedidoTempOl: [{ produtoId: 101 }] },
    { id: 11, codigoPrazo: 0, itensPedidoTempOl: [{ produtoId: 101 }] },
    { id: 12, itensPedidoTempOl: [{ produtoId: 102 }] },
  ]);
  // A key is made of the UUID of the order and the manufacturer. The second basket for 4 gets the
  // suffix -2, since under the old key the server would take it for the first.
  expect([...servidor.guardados.keys()]).toEqual(['u-OL-4', 'u-OL-5', 'u-OL-4-2']);
});

it('sends a basket whose answer got lost as the same one, on another day and to another client', async () => {
  const { servidor, celular, status, envio } = await abre();
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // Empties the notices and returns the last one, the question about deleting. The order is still
  // there afterwards, so this can be asked repeatedly.
  const exclui = async () => {
    await TestBed.inject(ExcluiPedido).exclui(1);
    return celular.avisos.splice(0).at(-1);
  };
  const relogio = TestBed.inject(Relogio);
  relogio.agora = () => new Date(2026, 11, 24, 17);
  // The count runs on across the sends. Request 0 arrives but its answer is lost, which ends the
  // first run; the second run repeats basket 10 as request 1 and has basket 11 refused as request
  // 2.
  servidor.percalcos = { 0: 'perde', 2: { status: 422, mensagem: 'Fornecedor fechado.' } };
  expect(await envio.enviarPedidoOlEmail(1)).toBe(false);
  expect(await exclui()).toMatch(/Ele ainda não foi enviado[^]*<b>Lab<\/b> já saiu uma vez/);

  relogio.agora = () => new Date(2026, 11, 26, 8);
  // Changes the UUID and the client between the attempts. A key or a body built anew from these
  // rows would make a second basket of the one that has already arrived.
  await banco.executeBatch([
    "UPDATE pedido_temp_multiempresa SET pedidoZeltUUID = 'v'",
    'UPDATE pedido_temp_ol SET clienteId = 1012',
  ]);
  await envio.enviarPedidoOlEmail(1);
  expect(celular.avisos.splice(0)).toEqual([
    expect.stringContaining('já tinha chegado ao servidor'),
    expect.stringContaining('Fornecedor fechado.'),
  ]);
  // A refusal leaves nothing behind that could have arrived.
  expect(await exclui()).not.toContain('já saiu uma vez');
  expect(await envio.enviarPedidoOlEmail(1)).toBe(true);
  // Basket 10 keeps the key and the date of its first attempt. Basket 11 had not gone out before
  // the change, so it carries the new UUID and the later day.
  expect([...servidor.guardados].map(([chave, { corpo }]) => [chave, corpo.dataPedido])).toEqual([
    ['u-OL-4', '24/12/2026'],
    ['v-OL-5', '26/12/2026'],
  ]);

  // Nothing else was sold: the order has left with them.
  expect((await status()).map(({ statusPedido }) => statusPedido)).toEqual([1, 1]);
  // With both baskets gone and nothing else in it, the order no longer counts as unsent, although
  // it was never sent itself.
  expect(await TestBed.inject(PedidoTempRepository).findNaoEnviados()).toEqual([]);
  expect(await exclui()).toMatch(/só tem a cesta OL[^]*Ele somente deixará de aparecer no dispositivo!/);
  await banco.executeSql('UPDATE pedido_temp SET clienteId = 5');
  // A negotiation that is still to be sent makes the same order unsent again, and the question
  // changes back accordingly.
  await insere('pedido_negociacao_temp', { pedidoTempId: 1, clienteId: 5, quantidadeItens: 2, statusPedido: 2 });
  expect(await exclui()).toMatch(/Ele ainda não foi enviado/);
});

it('names an order that holds nothing but a basket until that is sent', async () => {
  const { envio } = await abre();
  // The seller has to be among those of the user and on the order as well, so both are set to 57.
  TestBed.inject(CargaInicialUtil).dadosGerais = { usuarioVendedores: [{ vendedorId: 57 }] } as DadosGerais;
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await banco.executeSql('UPDATE pedido_temp SET vendedorId = 57');
  await banco.guardaUltimaSync('24/12/2026');
  const noAparelho = TestBed.inject(PedidosNoAparelho);
  // Runs the recovery before each look, so that the list reflects what the test has just changed
  // in the tables.
  const porFinalizar = async () => {
    await noAparelho.recuperandoPedidosNaoEnviado();
    return noAparelho.pedidosPorFinalizar();
  };
  // Both baskets together: 2 × 2 × (10 + 1) = 44.
  expect(await porFinalizar()).toMatchObject([{ id: 1, valorNaCesta: 44 }]);
  // The order itself may be at the server by then.
  await banco.executeSql('UPDATE pedido_temp SET statusPedido = 1, valorTotal = 100');
  // The order now counts as sent with a total of 100, yet it stays listed for its baskets, and
  // their value is unaffected by that total.
  expect(await porFinalizar()).toMatchObject([{ id: 1, valorNaCesta: 44 }]);
  await envio.enviarPedidoOlEmail(1);
  expect(await porFinalizar()).toEqual([]);
});

it('forgets the baskets that the seller has emptied, but none that was sent', async () => {
  const { cesta, status } = await abre();
  const vazia = { ...cesta, id: 12 };
  // Three baskets without lines: 12 is unsent and goes, 13 has been sent and stays, and 14 belongs
  // to order 2, which the call doesn't concern. Baskets 10 and 11 stay because they have lines.
  await insere('pedido_temp_ol', vazia, { ...vazia, id: 13, statusPedido: 1 }, { ...vazia, id: 14, pedidoTempId: 2 });
  await TestBed.inject(PedidoTempOlRepository).excluiVazios(1);
  expect((await status()).map(({ id }) => id)).toEqual([10, 11, 13, 14]);
});
