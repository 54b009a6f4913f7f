/*
 * Runs the client queries against a test database and checks which rows come back, in what order
 * and with what sums. Before each test the outer setup opens the database, injects the repository
 * and fixes the clock at 10 March 2026, on which overdue bills and the current month depend. The
 * nested groups then insert their own clients, links, orders or bills, and the expected ids and
 * totals follow from those rows. Id lists check choice and order; partial rows check values.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import type { ClienteModel } from '../model/cliente.model';
import { ClienteRepository } from './cliente.repository';
import type { FiltroClientes } from './filtro-clientes';

/**
 * The given fields are spread last, so they win over the defaults made from the id. Names such as
 * `Cliente 2` and `Cliente 3` keep the order by name equal to the order by id until a test sets
 * another name.
 */
const cliente = (dados: Partial<ClienteModel>): Partial<ClienteModel> => ({
  razaoSocial: `Cliente ${dados.id}`,
  fantasia: `Loja ${dados.id}`,
  cpfCnpj: `${dados.id}`,
  codigoPagador: '',
  quantidadeDiasSemComprar: 0,
  ...dados,
});
const ids = (linhas: readonly { id: number }[]) => linhas.map((l) => l.id);

describe('ClienteRepository', () => {
  let banco: SQLiteBrivaloProvider;
  let clientes: ClienteRepository;

  beforeEach(async () => {
    banco = await abreBancoDeTeste();
    // The repository asks the clock anew at each query, so replacing `agora` after the injection
    // still takes effect.
    clientes = TestBed.inject(ClienteRepository);
    // In the evening, when it is tomorrow in UTC.
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 10, 23, 30);
    TestBed.inject(CargaInicialUtil).dadosGerais = { identificadorConta: 'outra' } as DadosGerais;
  });

  describe('list', () => {
    const SELECIONADA = { vendedorId: 57 };

    beforeEach(async () => {
      await insere('CLIENTE', cliente({ id: 1, razaoSocial: 'ÁGUA DOCE LTDA', fantasia: '', codigoBandeira: 'B1' }));
      // Clients 2 and 3 share a CNPJ and a head office, but only 2 has the payer. That tells the
      // filters by payer, by head office and by document apart.
      await insere('CLIENTE', cliente({ id: 2, cpfCnpj: '12.345.678/0001-90', codigoPagador: 'P', idMatriz: 4 }));
      await insere(
        'CLIENTE',
        cliente({ id: 3, cpfCnpj: '12.345.678/0001-90', idMatriz: 4, quantidadeDiasSemComprar: 30 }),
      );
      // With 31 days this client lies just past the bound of 30, on which client 3 sits.
      await insere('CLIENTE', cliente({ id: 4, codigoPagador: 'P', quantidadeDiasSemComprar: 31 }));
      await insere(
        'CLIENTE',
        cliente({ id: 5, codigoPagador: 'P', razaoSocial: 'BÚZIOS' }),
        cliente({ id: 6, fantasia: '100% Saúde' }),
      );
      // Client 5 is linked to the seller twice and must still be listed and counted once: the
      // query tests the link with IN, where a join would double the row. Client 6 belongs to
      // another seller.
      await insere(
        'CLIENTE_VENDEDOR',
        ...[1, 2, 3, 4, 5].map((clienteId) => ({ clienteId, ...SELECIONADA })),
        { clienteId: 5, ...SELECIONADA },
        { clienteId: 6, vendedorId: 58 },
      );
      // Client 2 has two addresses, and only the one with the lowest id may show. Clients 1, 4 and
      // 5 have none.
      await insere(
        'cliente_endereco',
        { clienteId: 2, cidade: 'Santos', uf: 'SP', bairro: 'Gonzaga' },
        { clienteId: 2, cidade: 'Zelândia', uf: 'PR', bairro: 'Centro' },
        { clienteId: 3, cidade: 'Bauru', uf: 'SP', bairro: 'Centro' },
      );
    });

    it('shows each client of the seller once, with his first address and his overdue bills', async () => {
      // Of the two bills of client 2 only that of 9 March is overdue, since the other falls due
      // today. With the UTC date, already 11 March west of Greenwich, both would count.
      await insere(
        'TITULO',
        { clienteId: 2, dataVencimento: '2026-03-09' },
        { clienteId: 2, dataVencimento: '2026-03-10' },
        { clienteId: 3, dataVencimento: '2026-04-01' },
      );
      const lista = await clientes.findAllWithEnderecoTitulo(57);
      // Order by `razaoSocial`, with accents ignored: ÁGUA, BÚZIOS, then Cliente 2, 3 and 4.
      expect(ids(lista)).toEqual([1, 5, 2, 3, 4]);
      expect(lista[2]).toMatchObject({ cidade: 'Santos', quantidade: 1 });
      expect(lista[3]).toMatchObject({ cidade: 'Bauru', quantidade: 0 });
      // The left join keeps a client without an address, with nulls in its columns.
      expect(lista[4]).toMatchObject({ cidade: null, quantidade: 0 });
    });

    // `ate` includes its bound and `acimaDe` leaves it out, so 30 days fall in the first range
    // only. Payer and head office widen each other: client 3 comes in by `idMatriz` alone. An
    // empty payer code matches nobody, not the clients whose code is empty. Of one CNPJ the first
    // in the list's order stays, here 2 before 3.
    it.each<{ caso: string; filtro: FiltroClientes; lista: number[] }>([
      { caso: 'city and district', filtro: { cidade: 'Bauru', bairros: ['Centro', 'Gonzaga'] }, lista: [3] },
      { caso: 'a banner', filtro: { codigoBandeira: 'B1' }, lista: [1] },
      { caso: 'up to 30 days without buying', filtro: { diasSemComprar: { ate: 30 } }, lista: [1, 5, 2, 3] },
      { caso: 'more than 30 days', filtro: { diasSemComprar: { acimaDe: 30, ate: 60 } }, lista: [4] },
      { caso: 'a payer', filtro: { codigoPagador: 'P' }, lista: [5, 2, 4] },
      { caso: 'a payer or a head office', filtro: { codigoPagador: 'P', idMatriz: 4 }, lista: [5, 2, 3, 4] },
      { caso: 'no payer', filtro: { codigoPagador: '' }, lista: [] },
      { caso: 'one of each CNPJ', filtro: { umPorDocumento: true }, lista: [1, 5, 2, 4] },
    ])('narrows by $caso', async ({ filtro, lista }) => {
      expect(ids(await clientes.findAllWithEnderecoTitulo(57, filtro))).toEqual(lista);
    });

    it('narrows by price table and attributes', async () => {
      const tabelaPreco = { tabelaPrecoId: 9, empresaId: 1 };
      // The repeated link of client 3 must not repeat him, and the link of client 4 is for another
      // company, so it does not count.
      await insere(
        'CLIENTE_TABELA_PRECO',
        { clienteId: 3, ...tabelaPreco },
        { clienteId: 3, ...tabelaPreco },
        { clienteId: 4, ...tabelaPreco, empresaId: 2 },
      );
      await insere(
        'MSG_ATRIBUTOS_CLIENTE',
        { clienteId: 2, cod_tipo_atributo: 1, descricao: 'Ouro' },
        { clienteId: 3, cod_tipo_atributo: 1, descricao: 'Prata' },
        { clienteId: 3, cod_tipo_atributo: 2, descricao: 'Ouro' },
      );
      const lista = async (filtro: FiltroClientes) => ids(await clientes.findAllWithEnderecoTitulo(57, filtro));
      expect(await lista({ tabelaPreco })).toEqual([3]);
      // The client of an order comes first, whatever he has lost since.
      expect(await lista({ tabelaPreco, primeiro: 4 })).toEqual([4, 3]);
      // Until now the table had no row of its own and its links restricted the list. With
      // `restringeCliente` 0 the links no longer matter and all clients of the seller return.
      await insere('TABELA_PRECO', { id: 9, empresaId: 1, restringeCliente: 0 });
      expect(await lista({ tabelaPreco, primeiro: 4 })).toEqual([4, 1, 5, 2, 3]);
      // Type and description have to match in the same row: client 3 has type 1 and also an
      // `Ouro`, but under type 2.
      expect(await lista({ atributos: [{ cod_tipo_atributo: 1, descricao: 'Ouro' }] })).toEqual([2]);
      expect(await lista({ atributos: [{ cod_tipo_atributo: 1 }] })).toEqual([2, 3]);
      // Several attributes must all be present, which drops client 2.
      expect(await lista({ atributos: [{ cod_tipo_atributo: 1 }, { cod_tipo_atributo: 2 }] })).toEqual([3]);
    });

    it('orders by the stored choice, and by name when it is unknown', async () => {
      await insere('cliente_foco', { clienteId: 4, nomeTipoParceiro: 'Genéricos' });
      const ordem = async (chave: string) => ids(await clientes.findAllWithEnderecoTitulo(57, {}, chave));
      expect(await ordem('cli.id')).toEqual([1, 2, 3, 4, 5]);
      // SQLite sorts nulls first, so 1, 5 and 4 lead, by name among themselves, before Bauru and
      // Santos.
      expect(await ordem('endereco.cidade')).toEqual([1, 5, 4, 3, 2]);
      expect(await ordem('clienteFoco')).toEqual([4, 1, 5, 2, 3]);
      // An unknown key is never put into the SQL; the order falls back to the name.
      expect(await ordem('cli.id; DROP TABLE CLIENTE')).toEqual([1, 5, 2, 3, 4]);
    });

    it('counts the clients of one seller or of all', async () => {
      expect(await clientes.buscaTotalDeClientes(57)).toEqual([{ total: 5 }]);
      // A seller of -1 stands for all of them, so client 6 is counted too.
      expect(await clientes.buscaTotalDeClientes(-1)).toEqual([{ total: 6 }]);
    });
  });

  it('finds the registration of a number, with whatever is known', async () => {
    await insere('CLIENTE', cliente({ id: 1, cpfCnpj: '1-2', descricaoBandeira: 'Rede' }), cliente({ id: 2 }));
    // The telephone is the contact of type 2 marked as principal, so `1111` is passed over; the
    // e-mail is type 6 and needs no mark.
    await insere(
      'cliente_contato',
      { clienteId: 1, tipoContato: 2, principal: 0, contato: '1111' },
      { clienteId: 1, tipoContato: 2, principal: 1, contato: '2222' },
      { clienteId: 1, tipoContato: 6, principal: 0, contato: 'a@b.c' },
    );
    expect(await clientes.findCadastro('1-2', integracaoDe('SAP', ''))).toMatchObject({
      clienteId: 1,
      telefone: '2222',
      email: 'a@b.c',
      cep: null,
    });
    expect(await clientes.findCadastro('12', integracaoDe('SAP', ''))).toBeUndefined();

    expect(await clientes.findCadastro('1-2', integracaoDe('SAP', ''))).not.toHaveProperty('descricaoBandeira');
    TestBed.inject(ValidaFlagsUtil).define({ usaCardContatosCadastroCliente: true });
    expect(await clientes.findCadastro('1-2', integracaoDe('SAP', ''))).toMatchObject({ descricaoBandeira: 'Rede' });
    // The flag is still on here; the columns also need `consultaRamoDoCliente` from the
    // integration.
    expect(await clientes.findCadastro('1-2', integracaoDe('SAP', 'rosquen'))).not.toHaveProperty('descricaoBandeira');
  });

  describe('orders', () => {
    beforeEach(async () => {
      // By the name that stands first in a row.
      await insere('CLIENTE', ...[1, 2, 3].map((id) => cliente({ id })), cliente({ id: 4, fantasia: 'A LOJA' }));
      await insere('CLIENTE_VENDEDOR', ...[1, 2, 3].map((clienteId) => ({ clienteId, vendedorId: 57 })), {
        clienteId: 4,
        vendedorId: 58,
      });
      // Each order tests one edge: 2 has a time on the last day of the period, 3 comes from a
      // seller who does not serve the client, 5 names a client that does not exist, 6 has no
      // client and 7 is dated tomorrow.
      await insere(
        'pedido',
        { id: 1, clienteId: 1, vendedorId: 57, dataPedido: '2026-03-01 00:00:00', valor: 10 },
        { id: 2, clienteId: 1, vendedorId: 57, dataPedido: '2026-03-10 18:00:00', valor: 5 },
        { id: 3, clienteId: 2, vendedorId: 58, dataPedido: '2026-03-10', valor: 7 },
        { id: 4, clienteId: 3, vendedorId: 57, dataPedido: '2026-02-28', valor: 9 },
        { id: 5, clienteId: 99, vendedorId: 57, dataPedido: '2026-03-10', valor: 9 },
        { id: 6, vendedorId: 57, dataPedido: '2026-03-10', valor: 9 },
        { id: 7, clienteId: 4, vendedorId: 57, dataPedido: '2026-03-11', valor: 9 },
      );
    });

    const marco = { inicio: '2026-03-01', fim: '2026-03-10' };

    it('count each client with one this month', async () => {
      // Clients 1, 2 and 4 count. The month has only a lower bound, so the order of 11 March is
      // in, while the join drops orders 5 and 6.
      expect(await clientes.findAllByPositivadosNoMes()).toEqual([{ positivado: 3 }]);
      // For a seller both the order and the client must be his: client 2 bought from 58 and client
      // 4 is served by 58.
      expect(await clientes.findAllByPositivadosNoMes(57)).toEqual([{ positivado: 1 }]);
      await banco.dropTable('CLIENTE');
      expect(await clientes.findAllByPositivadosNoMes()).toBeUndefined();
    });

    it('part the clients of a period, and of a seller, in two', async () => {
      expect(await clientes.findAllByPositivados(marco)).toMatchObject([
        { id: 1, valorCliente: 15, dataUltimaFatura: '2026-03-10 18:00:00' },
        { id: 2, valorCliente: 7 },
      ]);
      // Order 6 would empty this list if its null `clienteId` reached the NOT IN, hence the
      // condition that keeps nulls out. Client 4 comes last despite the fantasia `A LOJA`, as
      // `razaoSocial` decides.
      expect(ids(await clientes.findAllByNaoPositivados(marco))).toEqual([3, 4]);

      const doVendedor = { ...marco, vendedorId: 57 };
      expect(ids(await clientes.findAllByPositivados(doVendedor))).toEqual([1]);
      expect(ids(await clientes.findAllByNaoPositivados(doVendedor))).toEqual([2, 3]);
      // The last order is the last one with him.
      expect((await clientes.findAllByNaoPositivados(doVendedor))[0].dataUltimaFatura).toBeNull();
      expect(ids(await clientes.findAllByNaoPositivados({ ...doVendedor, texto: 'loja 3' }))).toEqual([3]);
    });

    it('count for a supplier by what they hold of him', async () => {
      const item = { pedidoId: 2, fabricanteNome: 'Alfa', quantidade: 1, valorLiquidoItem: 0.5 };
      const deOutro = { ...item, fabricanteNome: 'Beta', quantidade: 2, valorLiquidoItem: 2 };
      await insere('item_pedido', item, item, deOutro, { ...deOutro, pedidoId: 3 });
      const doFornecedor = await clientes.findAllByPositivados({ ...marco, fornecedores: ['Alfa'] });
      expect(doFornecedor).toMatchObject([{ id: 1, valorCliente: 1 }]);
    });
  });

  describe('bills', () => {
    beforeEach(async () => {
      await insere('CLIENTE', cliente({ id: 1, codigoPagador: 'P' }), cliente({ id: 2, codigoPagador: 'P' }));
      await insere('CLIENTE', cliente({ id: 3 }), cliente({ id: 4 }));
      await insere(
        'TITULO',
        { clienteId: 1, vendedorId: 57, dataVencimento: '2026-02-01', saldo: 100, valorTitulo: 100, valorMulta: 2 },
        // Paid in part.
        { clienteId: 1, vendedorId: 58, dataVencimento: '2026-03-09', saldo: 300, valorTitulo: 700, valorMulta: 14 },
        { clienteId: 1, vendedorId: 57, dataVencimento: '2026-03-10', saldo: 50, valorMulta: 0 },
        { clienteId: 2, vendedorId: 57, dataVencimento: '2026-05-01', saldo: 70, valorMulta: 0 },
        { clienteId: 3, vendedorId: 57, dataVencimento: '2026-03-01', saldo: 0, valorMulta: 0 },
      );
    });

    it('are summed for each client, apart from the day after the due date', async () => {
      const doUm = { id: 1, quantidade1: 2, saldo1: 400, quantidade: 1, saldo: 50 };
      const doDois = { id: 2, quantidade1: 0, saldo1: 0, quantidade: 1, saldo: 70 };
      // Client 3 is listed although his balance is 0, because bills are not filtered by balance;
      // client 4 has no bill and no row.
      expect(await clientes.findAllFaturas()).toMatchObject([doUm, doDois, { id: 3 }]);
      expect(await clientes.findAllFaturas({ codigoPagador: 'P' })).toMatchObject([doUm, doDois]);
      expect(await clientes.findAllFaturas({ texto: 'LOJA 2' })).toMatchObject([doDois]);
      expect(await clientes.findAllFaturas({ inicio: '2026-03-10' })).toMatchObject([
        { id: 1, quantidade1: 0 },
        doDois,
      ]);
      // The last day is included, and the missing first day leaves the period open at the start.
      expect(await clientes.findAllFaturas({ fim: '2026-02-01' })).toMatchObject([{ id: 1, saldo1: 100, saldo: 0 }]);
    });

    it('make a debtor once overdue', async () => {
      // The fine is weighed by the full value of the bills, not by what is left to pay: (2 + 14) *
      // 100 / (100 + 700) = 2. For client 3 there is no value to divide by, and the result becomes
      // 0.
      expect(await clientes.findAllInadimplentes()).toMatchObject([
        { id: 1, saldoDevedorTotal: 400, valorMulta: 2 },
        { id: 3, saldoDevedorTotal: 0, valorMulta: 0 },
      ]);
      const doVendedor = await clientes.findAllInadimplentes({ vendedorId: 58, inicio: '', fim: '' });
      expect(doVendedor).toMatchObject([{ id: 1, saldoDevedorTotal: 300 }]);
    });
  });
});
