/*
 * Checks the order card from the database up: each case inserts one order with its parts and the
 * ERP's answers, reads it back through the repository, and compares state, colour and the lines of
 * facts. The cases differ in how an order can be split, refused or added to. Going through the
 * repository matters, since much of what the card shows is put together there from several tables.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { situacaoNoErp } from '../../repositories/retornos-dos-pedidos';
import { corDoPedido, fatosDoPedido, numeroNoErp, semItens } from './cartao-do-pedido';

const FATURADO = { status: 1, descricaoStatus: 'FATURADO', corStatus: '#2e9e4f' };
const CANCELADO = { status: 9, descricaoStatus: 'CANCELADO', corStatus: '#a33b4d' };
/**
 * What the band falls back to when the answers have different colours, or one that isn't written
 * in hexadecimal.
 */
const AZUL = '#00a5cd';
/**
 * A row of the ERP's answers. Several with the same first number are a history or a split order,
 * depending on whether their ERP numbers differ.
 */
const retorno = (pedidoTempId: number, pedidoIdRetorno: string, estado = FATURADO) => ({
  pedidoTempId,
  pedidoIdRetorno,
  ...estado,
});
/**
 * The table's name is the key, which tells the test where to insert the row.
 */
const local = (nomeLocal: string, retornoPedidoId: number) => ({
  pedido_n_empresa_temp: { pedidoTempId: 1, nomeLocal, retornoPedidoId },
});
const KIT = { ITEM_KIT_PEDIDO_TEMP: { pedidoTempId: 1, cod_cond: 'K' } };
/**
 * Comes to 3 × (10 + 1) = 33, tax included. With the quantity changed to 1 it comes to 11.
 */
const NA_CESTA = { pedidoTempId: 1, quantidadeComprada: 3, valorLiquidoItem: 10, valorSt: 1 };

// In the history only the last row for M-1 counts, so its earlier cancellation must not show. In
// the split order M-1 and F-2 are two orders, and both states do. An order left empty beside its
// kit is passed over, though the ERP cancelled it. The super offer is paid on top of the order:
// 100 + 90 = 190. `partes` may be left out, and `quantidadeItens` is 2 unless a case says
// otherwise.
it.each([
  { caso: 'one answer', retornos: [retorno(900, 'M-1')], situacao: 'FATURADO', cor: '#2e9e4f', fatos: [] },
  {
    caso: 'a history, whose first row has no number yet',
    retornos: [retorno(900, '', CANCELADO), retorno(900, 'M-1', CANCELADO), retorno(900, 'M-1')],
    situacao: 'FATURADO',
    cor: '#2e9e4f',
    fatos: [],
  },
  {
    caso: 'an order that the ERP has split',
    retornos: [retorno(900, 'M-1'), retorno(900, 'F-2', CANCELADO)],
    situacao: 'FATURADO · CANCELADO',
    cor: AZUL,
    fatos: ['Pedido M-1: FATURADO · Pedido F-2: CANCELADO'],
  },
  {
    caso: 'two stock locations',
    partes: [local('CURITIBA', 900), local('LONDRINA', 901)],
    retornos: [retorno(900, 'M-1'), retorno(901, 'M-2', CANCELADO)],
    situacao: 'FATURADO · CANCELADO',
    cor: AZUL,
    fatos: ['CURITIBA: FATURADO · LONDRINA: CANCELADO'],
  },
  {
    caso: 'a stock location that the server has left out',
    partes: [local('CURITIBA', 900), local('LONDRINA', 0)],
    retornos: [retorno(900, 'M-1')],
    situacao: 'FATURADO',
    cor: '#2e9e4f',
    fatos: ['Não aceito: LONDRINA. Clone só esses itens.'],
  },
  {
    caso: 'a kit alone, whose order is empty',
    quantidadeItens: 0,
    partes: [{ KIT_PEDIDO_TEMP: { pedidoTempId: 1, cod_cond: 'K', retornoPedidoId: 901, valorTotalBruto: 80 } }, KIT],
    retornos: [retorno(900, 'M-1', CANCELADO), retorno(901, 'M-2')],
    situacao: 'FATURADO',
    cor: '#2e9e4f',
    fatos: ['*** Pedido com Kit *** R$\u00a080,00'],
  },
  {
    caso: 'what waits for a sale',
    quantidadeItens: 0,
    partes: [
      { ITEM_PEDIDO_BONIFICACAO_TEMP: { pedidoTempId: 1, retornoPedidoId: 901 } },
      { item_troca_pedido_temp: { pedidoTempId: 1, retornoPedidoId: 902 } },
    ],
    retornos: [retorno(901, 'M-1')],
    situacao: 'FATURADO',
    cor: '#2e9e4f',
    fatos: ['Bonificação ou troca: 2 itens'],
  },
  {
    caso: 'a kit that the server has refused',
    partes: [{ KIT_PEDIDO_TEMP: { pedidoTempId: 1, cod_cond: 'K', retornoPedidoId: null } }, KIT],
    retornos: [retorno(900, 'M-1')],
    situacao: 'FATURADO',
    cor: '#2e9e4f',
    fatos: ['Não enviado: Kit'],
  },
  {
    caso: 'a basket that has left, and one that has not',
    partes: [
      { pedido_temp_ol: { id: 7, pedidoTempId: 1, statusPedido: 1 } },
      { pedido_temp_ol: { id: 8, pedidoTempId: 1, statusPedido: 2 } },
      { item_pedido_temp_ol: { ...NA_CESTA, pedidoTempOlId: 7 } },
      { item_pedido_temp_ol: { ...NA_CESTA, pedidoTempOlId: 8, quantidadeComprada: 1 } },
    ],
    retornos: [retorno(900, 'M-1')],
    situacao: 'FATURADO',
    cor: '#2e9e4f',
    fatos: ['Cesta OL não enviada: R$\u00a011,00', 'Cesta OL enviada: R$\u00a033,00'],
  },
  {
    caso: 'what the client pays besides, and what bonuses cost the budget',
    partes: [
      { pedido_super_oferta_temp: { id: 7, pedidoTempId: 1, valorTotal: 90, retornoPedidoId: 902 } },
      { ITEM_PEDIDO_BONIFICACAO_TEMP: { pedidoTempId: 1, valorVerbaConsumido: -5, retornoPedidoId: 903 } },
    ],
    retornos: [retorno(900, 'M-1')],
    situacao: 'FATURADO',
    cor: '#2e9e4f',
    fatos: [
      'Verba Consumida: -R$\u00a05,00',
      '*** Super Oferta *** R$\u00a090,00',
      'Total com Super Oferta: R$\u00a0190,00',
    ],
  },
  {
    caso: 'a colour that only the ERP knows',
    retornos: [retorno(900, 'M-1', { ...FATURADO, corStatus: 'VERDE' })],
    situacao: 'FATURADO',
    cor: AZUL,
    fatos: [],
  },
])('the card shows $caso', async ({ partes = [], retornos, quantidadeItens = 2, situacao, cor, fatos }) => {
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {} as DadosGerais;
  // Status 1 has no fixed colour on the card; with one that has, the ERP's colours expected above
  // couldn't come through.
  const pedido = {
    id: 1,
    statusPedido: 1,
    retornoPedidoId: 900,
    clienteId: 5,
    clienteIdStr: '5',
    quantidadeItens,
    valorTotal: 100,
  };
  await insere('CLIENTE', { id: 5, razaoSocial: 'FARMÁCIA' });
  await insere('pedido_temp', pedido);
  for (const parte of partes) {
    // Each key of a part names its table. The cast to one table's name is only for the compiler;
    // the value is whichever table the case gives.
    for (const [tabela, linha] of Object.entries(parte)) await insere(tabela as 'KIT_PEDIDO_TEMP', linha);
  }
  // The answers go in in the order in which the case lists them, which the history depends on.
  await insere('retorno_status_pedido', ...retornos);
  const [cartao] = await TestBed.inject(PedidoTempRepository).findAllPedidosDoCartao();
  // State and colour are compared together, so that a failure shows both.
  expect([situacaoNoErp(cartao), corDoPedido(cartao)]).toEqual([situacao, cor]);
  // Holds even with `quantidadeItens` at 0: a kit, or items that wait for a sale, count as
  // contents too.
  expect(semItens(cartao)).toBe(false);
  const semNumero = fatosDoPedido(cartao).map(({ texto }) => texto);
  // Each case has an ERP number, so that line is taken out here and checked by itself below. The
  // other facts have to match exactly, order included.
  expect(semNumero.filter((texto) => !texto.startsWith('Nº ERP'))).toEqual(fatos);
  expect(semNumero).toContain(`Nº ERP: ${numeroNoErp(cartao)}`);
});
