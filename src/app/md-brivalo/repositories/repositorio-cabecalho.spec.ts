/*
 * Runs the queries on order headers against a test database and compares the ids, values and order
 * of the rows that come back. A fresh database, a fixed clock and the account's sellers are set up
 * before each test; the tests then insert rows, change flags where needed, and query through the
 * injected repositories. Many rows are decoys, there to show what a query must leave out, so their
 * ids, dates and order of insertion matter. Flags and server name are set between two calls of one
 * query to show that it reads them at each call.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import type { PedidoTempModel } from '../model/pedido.model';
import { PedidoSuperOfertaTempRepository } from './pedido-super-oferta-temp.repository';
import { PedidoTempRepository } from './pedido-temp.repository';
import type { FiltroPedidos } from './repositorio-cabecalho';
import { VerbaRetidaRepository } from './verba-retida.repository';

/**
 * By default an open order (state 2) of client 5 and seller 57, dated on the day the clock is set
 * to. Without an `id` the database numbers it.
 */
const pedido = (dados: Partial<PedidoTempModel> = {}): Partial<PedidoTempModel> => ({
  clienteId: 5,
  clienteIdStr: '5',
  vendedorId: 57,
  statusPedido: 2,
  dataPedido: '10/03/2026',
  ...dados,
});
const ids = (linhas: readonly { id: number }[]) => linhas.map((l) => l.id);

describe('Order headers', () => {
  let banco: SQLiteBrivaloProvider;
  let pedidos: PedidoTempRepository;

  // Months of `Date` count from 0, so the clock stands at 10/03/2026. The account has sellers 57
  // and 58; seller 59, used below, is a stranger to it.
  beforeEach(async () => {
    banco = await abreBancoDeTeste();
    pedidos = TestBed.inject(PedidoTempRepository);
    // In the evening, when it is tomorrow in UTC.
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 10, 23, 30);
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      identificadorConta: 'outra',
      usuarioVendedores: [{ vendedorId: 57 }, { vendedorId: 58 }],
    } as DadosGerais;
  });

  it('lists open orders, then finished and sent ones, each group from its newest day on', async () => {
    // The dates are chosen so that sorting them as text would fail: '10/11/2024' is above
    // '09/12/2024' as text, yet order 2 is the newer one. Orders 6 and 7 lack a state or a client
    // and must not be listed.
    await insere(
      'pedido_temp',
      pedido({ id: 1, statusPedido: 1, dataPedido: '10/11/2024' }),
      pedido({ id: 2, statusPedido: 1, dataPedido: '09/12/2024', vendedorId: 59 }),
      pedido({ id: 3, statusPedido: 0, vendedorId: 58 }),
      pedido({ id: 4, dataPedido: '31/12/2025' }),
      pedido({ id: 5, dataPedido: '01/01/2026' }),
      pedido({ id: 6, statusPedido: null }),
      pedido({ id: 7, clienteIdStr: null }),
    );
    // Two parts for one order: the list must still have order 4 once, with the `uuid` of the part
    // that has the lowest id.
    await insere(
      'pedido_temp_multiempresa',
      { pedidoTempId: 4, pedidoZeltUUID: 'parte 1' },
      { pedidoTempId: 4, pedidoZeltUUID: 'outra parte' },
    );
    const lista = await pedidos.findAllPedidos();
    expect(lista.map((p) => [p.id, p.ORDEM, p.uuid])).toEqual([
      [5, 1, null],
      [4, 1, 'parte 1'],
      [3, 2, null],
      [2, 3, null],
      [1, 3, null],
    ]);

    // With this server name the list is narrowed to the account's sellers, so order 2 of seller 59
    // drops out.
    TestBed.inject(ExternoUtil).instanceDbServerName = 'sqlServer';
    expect(ids(await pedidos.findAllPedidos())).toEqual([5, 4, 3, 1]);
  });

  it('counts orders of the sellers asked for, even without their client', async () => {
    await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia Sol' });
    await insere('pedido_temp', pedido(), pedido({ clienteId: 6, statusPedido: 1 }), pedido({ vendedorId: 58 }));
    // Client 6 has no row in CLIENTE and its order kept no name, so the name falls back to ''. An
    // inner join would lose that order.
    const lista = await pedidos.findAllPedidoTempParaEnvio([57]);
    expect(lista.map((p) => p.razaoSocial)).toEqual(['Farmácia Sol', '']);
    // Clearing the last synchronisation makes the same call return nothing, although the orders
    // are still stored.
    await banco.guardaUltimaSync(undefined);
    expect(await pedidos.findAllPedidoTempParaEnvio([57])).toEqual([]);
  });

  // An undefined `status` makes the default parameter apply, which is the sent state alone; a list
  // given replaces it.
  it.each([
    { caso: 'sent', status: undefined, lista: [1] },
    { caso: 'in the states of the account', status: [1, 3], lista: [1, 2] },
  ])('finds what a client was sent today: $caso', async ({ status, lista }) => {
    const hoje = { dataEnvioPedido: '10/03/2026 08:00:00' };
    // Order 3 was sent on the day that UTC would already call today, and client '55' merely begins
    // with '5': both must stay out.
    await insere(
      'pedido_temp',
      pedido({ id: 1, statusPedido: 1, ...hoje }),
      pedido({ id: 2, statusPedido: 3, ...hoje }),
      pedido({ id: 3, statusPedido: 1, dataEnvioPedido: '11/03/2026 08:00:00' }),
      pedido({ id: 4, statusPedido: 1, clienteIdStr: '55', ...hoje }),
    );
    expect(ids(await pedidos.findAllPedidosEnviadosHoje('5', status))).toEqual(lista);
  });

  // The lists are in order of day and then id, so 30/01 comes before 31/01 and 01/02. Code 3 finds
  // order 3 by its own id and order 1 by its `retornoPedidoId`.
  it.each<{ caso: string; filtro: FiltroPedidos; lista: number[] }>([
    { caso: 'nothing', filtro: {}, lista: [2, 1, 3] },
    { caso: 'days over the turn of a month', filtro: { inicio: '2026-01-31', fim: '2026-02-01' }, lista: [1, 3] },
    { caso: 'a first day alone', filtro: { inicio: '2026-01-31' }, lista: [1, 3] },
    { caso: 'the seller', filtro: { vendedorId: 58 }, lista: [3] },
    { caso: 'the code here or on the server', filtro: { codigoPedido: 3 }, lista: [1, 3] },
    { caso: 'the state in the ERP', filtro: { statusPedido: 16 }, lista: [1] },
  ])('narrows the orders by $caso', async ({ filtro, lista }) => {
    await insere(
      'pedido_temp',
      pedido({ id: 1, dataPedido: '31/01/2026', retornoPedidoId: 3 }),
      pedido({ id: 2, dataPedido: '30/01/2026' }),
      pedido({ id: 3, dataPedido: '01/02/2026', vendedorId: 58, retornoPedidoId: 9 }),
    );
    // Here `pedidoTempId` holds the server's id: state 16 stored for 3 belongs to order 1, whose
    // `retornoPedidoId` is 3, and not to the order with id 3.
    await insere('retorno_status_pedido', { pedidoTempId: 3, status: 16 }, { pedidoTempId: 9, status: 1 });
    expect(ids(await pedidos.findAllPedidosFiltro(filtro))).toEqual(lista);
  });

  describe('retained budget', () => {
    beforeEach(async () => {
      await insere('pedido_temp', pedido({ id: 1 }), pedido({ id: 2 }), pedido({ id: 3 }));
      // The ids are crossed, offer 1 belonging to order 2 and offer 2 to order 1, so that a mix-up
      // of an offer's id with its order's shows in the result.
      await insere('pedido_super_oferta_temp', { id: 1, pedidoTempId: 2 }, { id: 2, pedidoTempId: 1 });
      await insere(
        'pedido_temp_multiempresa',
        { id: 11, pedidoTempId: 1 },
        { id: 21, pedidoTempId: 2 },
        { id: 22, pedidoTempId: 2 },
        { id: 31, pedidoTempId: 3 },
      );
      await insere(
        'verba_retida',
        { id: 1, pedidoTempMultiempresaId: 11, statusPedido: 16, retornoPedidoId: 901 },
        { id: 2, pedidoTempMultiempresaId: 21, statusPedido: 30, retornoPedidoId: 902 },
        { id: 3, pedidoTempMultiempresaId: 22, statusPedido: 16, retornoPedidoId: 903 },
        { id: 4, pedidoTempMultiempresaId: 31 },
        // Their orders were deleted here: unsent, still held by the ERP, settled.
        { id: 5, pedidoTempMultiempresaId: 41 },
        { id: 6, pedidoTempMultiempresaId: 42, statusPedido: 1, retornoPedidoId: 904 },
        { id: 7, pedidoTempMultiempresaId: 43, statusPedido: 30, retornoPedidoId: 905 },
      );
      await insere('retorno_status_pedido', { pedidoTempId: 903, status: 1 }, { pedidoTempId: 901, status: 2 });
    });

    it('is released once the ERP has settled the order', async () => {
      // The list names the states that hold budget back. Part 21 has 30, outside the first list,
      // and is released; part 11 has 16 and stays. With [30] they swap. Part 22 also has 16, but
      // the answer for its order 903 is 1, which releases it under both lists; the answer 2 for
      // part 11 does not. Part 31 has no state yet and is in neither.
      expect(ids(await pedidos.findAllVerbaPedidosParaExclusao([0, 1, 2, 16]))).toEqual([21, 22]);
      expect(ids(await pedidos.findAllVerbaPedidosParaExclusao([30]))).toEqual([11, 22]);
      // Both parts of order 2 are released, but the order is selected with IN and so comes once.
      expect(ids(await pedidos.findAllVerbaPedidoParaExclusaoVorlan())).toEqual([2]);
      const ofertas = TestBed.inject(PedidoSuperOfertaTempRepository);
      expect(ids(await ofertas.findAllVerbaPedidoParaExclusaoVorlan())).toEqual([1]);
    });

    it('of deleted orders goes unless the ERP still holds it', async () => {
      // Entries 1 to 4 stay out because their parts still exist, even entry 2 with the settled
      // state 30. Of the rest, only entry 6, in state 1, is held.
      expect(ids(await TestBed.inject(VerbaRetidaRepository).findAllVerbaPedidoTempParaExclusao())).toEqual([5, 7]);
    });
  });

  describe('export', () => {
    beforeEach(async () => {
      await insere('fabricante', { id: 1, nome: 'Alfa' });
      await insere('PRODUTO', { id: 11, nome: 'Xarope', descricaoComercial: 'Alívio', fabricanteId: 1 });
      const linha = { pedidoTempId: 1, quantidadeComprada: 2 };
      // Product 99 has no row in PRODUTO, so all that is known of it is the name its line kept.
      await insere(
        'item_pedido_temp',
        { ...linha, produtoId: 11, despAcessoriasItem: 3 },
        { ...linha, produtoId: 99, produtoNomeStr: 'Gel' },
      );
    });

    it('keeps the lines whose product is gone', async () => {
      // Lines are sorted by the description shown: 'Gel' precedes 'Xarope', though it was inserted
      // later.
      expect(await pedidos.findItensPedidosPDF(1, integracaoDe('SAP', ''))).toMatchObject([
        { id: 99, descricao: 'Gel', nome: '', codigoBarra: '' },
        { id: 11, descricao: 'Xarope', nome: 'Alfa' },
      ]);
    });

    it('follows the account', async () => {
      TestBed.inject(ValidaFlagsUtil).define({ usaDescricaoComercialPdfPedido: true });
      const linhas = await pedidos.findItensPedidosPDF(1, integracaoDe('SAP', 'tarvix'));
      // The commercial description also becomes the sort key, so 'Alívio' now comes first. A line
      // without expenses gives 0 and not null.
      expect(linhas.map((l) => [l.descricao, l.despAcessoriasItem])).toEqual([
        ['Alívio', 3],
        ['Gel', 0],
      ]);
    });

    // Order 2 is used because order 1 already has the two lines of the setup.
    it('counts a line as the total of the order does', async () => {
      await insere('item_pedido_temp', {
        pedidoTempId: 2,
        quantidadeComprada: 3,
        valorLiquidoItem: 10,
        valorSt: 1,
        fatorConversao: 2,
        despAcessoriasItem: 5,
      });
      const total = async () => (await pedidos.findItensPedidosPDF(2, integracaoDe('SAP', '')))[0].total;
      // 3 × (10 + 1) = 33: quantity times net value with ST. The expenses of 5 are not counted
      // yet.
      expect(await total()).toBe(33);
      TestBed.inject(ValidaFlagsUtil).define({ usaRegraVolumeSankhya: true, utilizaRegraZonaFranca: true });
      // The conversion factor makes 3 × 2 = 6 units, so 6 × 11 = 66, and the expenses are added
      // once for the line, not per unit: 66 + 5 = 71.
      expect(await total()).toBe(71);
    });

    it('names client and seller, and the term of each company from where the account keeps it', async () => {
      // The other client, seller and term are inserted first, so a join that took just any row
      // would show the wrong names.
      await insere('CLIENTE', { id: 6, razaoSocial: 'Farmácia Sol' }, { id: 5, razaoSocial: 'Farmácia São João' });
      await insere('VENDEDOR', { id: 58, nome: 'Beto' }, { id: 57, nome: 'Ana' });
      await insere('pedido_temp', pedido({ id: 1, codigoPrazo: 7 }), pedido({ id: 2, clienteId: 6 }));
      await insere(
        'pedido_temp_multiempresa',
        { pedidoTempId: 2, prazoDescricaoStr: '7 dias' },
        { pedidoTempId: 1, prazoDescricaoStr: '30 dias' },
        { pedidoTempId: 1, prazoDescricaoStr: '60 dias' },
      );
      await insere('PRAZO_PAGAMENTO', { id: 6, descricao: '14' }, { id: 7, descricao: '28/56' });
      const dados = { id: 1, razaoSocial: 'Farmácia São João', nomeVendedor: 'Ana' };
      // A row for each company part, with the term that the part itself kept.
      expect(await pedidos.findDadosPedidosPlanilha(1)).toMatchObject([
        { ...dados, prazoDescricao: '30 dias' },
        { ...dados, prazoDescricao: '60 dias' },
      ]);
      // Still a row for each part, but the term comes from PRAZO_PAGAMENTO by the order's
      // `codigoPrazo` 7, so both rows have the same one.
      expect(await pedidos.findDadosPedidosPlanilhaWENDRO(1)).toMatchObject([
        { ...dados, prazoDescricao: '28/56' },
        { ...dados, prazoDescricao: '28/56' },
      ]);
    });
  });

  it('gives a super offer with its state and the first e-mail of the client', async () => {
    await insere('pedido_super_oferta_temp', { id: 9, pedidoTempId: 1, clienteId: 5, statusPedido: 0 });
    await insere('pedido_super_oferta_temp', { id: 8, pedidoTempId: 2, clienteId: 6, statusPedido: 2 });
    await insere(
      'cliente_contato',
      { clienteId: 5, descricaoTipoContato: 'Fax', contato: '1' },
      { clienteId: 5, descricaoTipoContato: 'E-mail', contato: '' },
    );
    const ofertas = TestBed.inject(PedidoSuperOfertaTempRepository);
    const dados = [await ofertas.findDadosPedidosPDFSAP(9), await ofertas.findDadosPedidosPDFSAP(8)];
    // `pedidoId` is the id of the offer, not of its order. An e-mail contact left blank gives the
    // placeholder text, while client 6, with no contact at all, gives null; the fax number is not
    // taken for an e-mail.
    expect(dados.flat().map((d) => [d.pedidoId, d.statusPedido, d.emailCliente])).toEqual([
      [9, 'NÃO ENVIADO', 'CLIENTE SEM E-MAIL'],
      [8, 'EM ABERTO', null],
    ]);
  });
});
