/*
 * Checks the repositories of returned orders and of their lines against a test database that is
 * opened before each test. The outer setup stops the clock and stores four orders around the
 * borders of March 2026; the nested one adds three lines to two of them. The expected sums follow
 * from these few rows, so a changed date, value or seller there shifts the results of several
 * tests.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { Relogio } from '../../public/relogio';
import { ItemPedidoRepository } from './item-pedido.repository';
import { PedidoRepository } from './pedido.repository';

describe('Returned orders', () => {
  let pedidos: PedidoRepository;
  let itens: ItemPedidoRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    pedidos = TestBed.inject(PedidoRepository);
    itens = TestBed.inject(ItemPedidoRepository);
    // In the evening of a month's last day, when it is the next month in UTC.
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 31, 23, 30);
    await insere('VENDEDOR', { id: 57, nome: 'Ana' });
    const pedido = { clienteId: 5, vendedorId: 57, statusPedido: 1 };
    // Order 1 lies before the month, 2 on its first day, 3 on the current day with a time, and 4
    // ahead, by another seller. Dates come with and without a time because the queries must take
    // both.
    await insere(
      'pedido',
      { ...pedido, id: 1, dataPedido: '2026-02-28 00:00:00', valor: 10 },
      { ...pedido, id: 2, dataPedido: '2026-03-01', valor: 20, pedidoTempId: 71 },
      {
        ...pedido,
        id: 3,
        dataPedido: '2026-03-31 14:20:00',
        valor: 30,
        valor_comissao: 3,
        pedidoTempId: 72,
      },
      { ...pedido, id: 4, dataPedido: '2026-04-02 00:00:00', valor: 40, vendedorId: 58 },
    );
  });

  it('count for this month up to today, in the ticket also ahead', async () => {
    // Here -1 means all sellers: 20 + 30 = 50, without the order of April 2nd.
    expect(await pedidos.findValorTotalDeVendasNoMesAtual(-1)).toEqual([{ valorTotal: 50 }]);
    // The only order of seller 58 lies ahead, so SUM finds no row and gives null, not 0.
    expect(await pedidos.findValorTotalDeVendasNoMesAtual(58)).toEqual([{ valorTotal: null }]);
    // The ticket has no upper limit: 20 + 30 + 40 = 90, over three orders 30.
    expect(await pedidos.buscaValorDeTicketNoMesAtual(-1)).toEqual([{ valorTicketTotal: 90, valorTicketMedio: 30 }]);
    expect(await pedidos.buscaValorDeTicketNoMesAtual(57)).toEqual([{ valorTicketTotal: 50, valorTicketMedio: 25 }]);
  });

  it('add up by day, without what was given away', async () => {
    // The 5 of the evening joins the 20 of the same day, which makes 25. March 2nd, with nothing
    // but a value of 0, must not appear as a day at all.
    await insere('pedido', { dataPedido: '2026-03-01 18:00:00', valor: 5 }, { dataPedido: '2026-03-02', valor: 0 });
    expect(await pedidos.findVendasPorDiaNoMesAtual()).toEqual([
      { data: '2026-03-01', valor: 25 },
      { data: '2026-03-31', valor: 30 },
    ]);
  });

  it('of today are found under the number that they have on the device', async () => {
    // Order 3 is 72 on the device, and it is the only one dated today. The client's number may
    // come as text.
    expect(await pedidos.findAllPedidosEnviadosHojeTabelaPedido('5')).toMatchObject([{ id: 72, valorTotal: 30 }]);
    expect(await pedidos.findAllPedidosEnviadosHojeTabelaPedido('5', [3])).toEqual([]);
  });

  describe('lines', () => {
    beforeEach(async () => {
      const linha = { quantidade: 2, valor: 10, valorLiquidoItem: 8, tabelaPrecoId: 5, tabelaPrecoDescricao: 'OL1' };
      // Product 99 gets no row in PRODUTO, so that the tests also cover a line whose product is
      // unknown.
      await insere(
        'item_pedido',
        { ...linha, id: 1, pedidoId: 3, produtoId: 11, produtoNome: 'Xarope', percentualDescontoAplicado: 20 },
        { ...linha, id: 2, pedidoId: 3, produtoId: 99, produtoNome: 'Gel', percentualDescontoAplicado: 0 },
        { ...linha, id: 3, pedidoId: 1, produtoId: 11, valorLiquidoItem: 7, tabelaPrecoDescricao: 'Varejo' },
      );
      await insere('fabricante', { id: 1, nome: 'Alfa' });
      await insere('PRODUTO', { id: 11, codigoBarra: '789', fabricanteId: 1 });
    });

    it('come with the answer of the ERP, where there is one', async () => {
      await insere('retorno_status_item_pedido', { id: 8, pedidoId: 3, produtoId: 11, status: 'Faturado' });
      // The unknown product stays in the list with an empty bar code and a null status. The total
      // is net: 2 × 8 = 16.
      expect(await itens.findAllRetornoItemPedido(3)).toMatchObject([
        { id: 99, itemPedidoTempId: 2, nome: 'Gel', codigoBarra: '', status: null },
        { id: 11, itemPedidoTempId: 1, codigoBarra: '789', status: 'Faturado', precoTotal: 16 },
      ]);
    });

    it('tell what the client paid last', async () => {
      const precos = await itens.findOneUltimoPrecoDoCliente(11, 5);
      // The 8 is from the order of March 31st, the 7 from that of February 28th: newest first.
      expect(precos.map((p) => p.valorLiquidoItem)).toEqual([8, 7]);
    });

    it('count in the summary at list price, under the price table that they were sold by', async () => {
      // Two companies use the price table id 5. The description kept in the line, OL1, decides
      // between them, and the value is 2 × 10 = 20, not the net 16.
      await insere('TABELA_PRECO', { id: 5, empresaId: 1, descricao: 'A' }, { id: 5, empresaId: 2, descricao: 'OL1' });
      expect(await itens.findAllResumoItensPoliticasFornecedor('tabPreco.descricao', 3)).toEqual([
        { nomePolitica: 'OL1', nomeFabricante: 'Alfa', itens: 1, qutPedidos: 2, valorTotalItens: 20 },
      ]);
    });

    it('add up by the conditions of logistics operators', async () => {
      // The condition is listed twice and must not double the sum: both lines of order 3 bring 2 ×
      // 8, together 32. The line sold under Varejo stays out.
      await insere('cond_ol_rel', { cod_cond: 'OL1' }, { cod_cond: 'OL1' });
      const totais = async (vendedorId?: number) =>
        (await itens.findAllByRelatoriosOl('2026-02-01', '2026-03-31', vendedorId)).map((v) => Object.values(v));
      expect([await totais(), await totais(57), await totais(58)]).toEqual([[['OL1', 32]], [['OL1', 32]], []]);
    });

    it('give the averages of an order in the sales report, and what the ERP said of it last', async () => {
      // Here pedidoTempId holds the id of the returned order, 3, not its number on the device, 72.
      // Of the two answers the one inserted last counts.
      await insere(
        'retorno_status_pedido',
        { pedidoTempId: 3, descricaoStatus: 'SEPARADO', quantidadeCortada: 0 },
        { pedidoTempId: 3, descricaoStatus: 'FATURADO', quantidadeCortada: 9 },
      );
      // The lines come to 40 at list price and 32 net, a discount of 20%. The commission of 3 is
      // measured against those 32: 9.375%.
      expect(await itens.findAllByRelatorioVendaPedidoCliente('2026-03-31', '2026-03-31', 5)).toMatchObject([
        {
          ...{ id: 3, totalValor: 30, descontoMedioTotal: 20, comissaoMediaTotal: 9.375, nomeVendedor: 'Ana' },
          ...{ descricaoStatus: 'FATURADO', quantidadeCortada: 9 },
        },
      ]);
    });
  });
});
