/*
 * Checks the sales reports against a small set of orders whose shares can be worked out by hand.
 * The setup writes orders at the edges of the period, one without lines, one given away and one
 * with a free line. The tests then group them in every way, narrow them by filters and compare the
 * sums with `total`, which reads the orders without their lines. Because value is shared among
 * lines, a wrong join or share shows up as a sum that no longer matches.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { type FiltroDeVendas, type GrupoDeVendas, VendasRepository } from './vendas.repository';

const MARCO = { inicio: '2026-03-01', fim: '2026-03-31' };
/**
 * A new grouping has to be added here by hand to be covered by the test of equal totals.
 */
const GRUPOS: readonly GrupoDeVendas[] = [
  ...(['cliente', 'cidade', 'pedido', 'vendedor', 'produto', 'fornecedor'] as const),
  ...(['marca', 'grupo', 'politica', 'politicaFornecedor'] as const),
];

const vendas = (filtro: Partial<FiltroDeVendas>) =>
  TestBed.inject(VendasRepository).vendas({ agrupa: 'cliente', periodo: MARCO, ...filtro });

describe('VendasRepository', () => {
  beforeEach(async () => {
    await abreBancoDeTeste();
    // The flag for the average commission is left out on purpose: the last test expects null for
    // it.
    TestBed.inject(ValidaFlagsUtil).define({
      exibeTotalComissaoRelatorio: true,
      sinalizaPesoPedidoRelatorio: true,
      exibePrazoMedioRelatoriosDeVendas: true,
      exibeDescontoMedioRelatoriosDeVendas: true,
    });
    await insere('CLIENTE', { id: 5, razaoSocial: 'Drogaria Sul', fantasia: 'Sul' }, { id: 6, razaoSocial: 'Farma' });
    // Two addresses for one client: only the one with the lowest id may be joined, or the client's
    // sales would count twice. Client 6 has none and falls under the undeclared city.
    await insere(
      'cliente_endereco',
      { id: 1, clienteId: 5, cidade: 'Lages', uf: 'SC' },
      { id: 2, clienteId: 5, cidade: 'Outra', uf: 'SC' },
    );
    await insere('PRODUTO', { id: 1, descricaoMarca: 'Azul' }, { id: 2, descricaoMarca: '' });
    const pedido = { clienteId: 5, vendedorId: 57, prazoMedio: 30 };
    // Orders 1 and 2 lie on the first and last day of the period, the latter at 23:59, and must
    // count; order 4, at midnight of the next day, must not.
    await insere(
      'pedido',
      // With ST its value is more than that of its lines.
      { ...pedido, id: 1, dataPedido: '2026-03-01 08:00:00', valor: 110, valor_comissao: 10, pesoBruto: 3 },
      {
        ...pedido,
        id: 2,
        dataPedido: '2026-03-31 23:59:00',
        valor: 60,
        valor_comissao: 6,
        pesoBruto: 1,
        prazoMedio: 60,
      },
      { ...pedido, id: 3, clienteId: 6, vendedorId: 58, dataPedido: '2026-03-10', valor: 40, valor_comissao: 0 },
      // Goods that were given away.
      { ...pedido, id: 5, dataPedido: '2026-03-10', valor: 0, valor_comissao: 0 },
      { ...pedido, id: 4, dataPedido: '2026-04-01 00:00:00', valor: 1000, valor_comissao: 99 },
    );
    const linha = { quantidade: 2, valor: 50, percentualDescontoAplicado: 50, fabricanteNome: 'Alfa', grupoNome: 'G' };
    // The lines of order 1 are each 2 × 25 = 50 net of 100, so each takes half of its 110, which
    // is 55. In order 2 Gel takes all 60. Order 3 has no line and keeps its 40 whole, under
    // undeclared names and product 0.
    await insere(
      'item_pedido',
      { ...linha, pedidoId: 1, produtoId: 1, produtoNome: 'Gel', valorLiquidoItem: 25, tabelaPrecoDescricao: 'GERAL' },
      { ...linha, pedidoId: 1, produtoId: 2, produtoNome: 'Sal', valorLiquidoItem: 25, fabricanteNome: 'Beta' },
      { ...linha, pedidoId: 2, produtoId: 1, produtoNome: 'Gel', valorLiquidoItem: 50, percentualDescontoAplicado: 0 },
      // A free unit takes no share.
      { ...linha, pedidoId: 2, produtoId: 2, produtoNome: 'Sal', valorLiquidoItem: 0 },
      { ...linha, pedidoId: 5, produtoId: 1, produtoNome: 'Gel', valorLiquidoItem: 50 },
      { ...linha, pedidoId: 4, produtoId: 1, produtoNome: 'Gel', valorLiquidoItem: 500 },
    );
  });

  it.each(GRUPOS)('adds up to the same total by %s', async (agrupa) => {
    const linhas = await vendas({ agrupa });
    // Order 3 has no weight, so a row with nothing else sums to null and is taken as 0.
    const soma = (coluna: 'valor' | 'comissao' | 'pesoBruto') =>
      linhas.reduce((s, linha) => s + (linha[coluna] ?? 0), 0);
    const total = await TestBed.inject(VendasRepository).total(MARCO);
    // Orders 1, 2 and 3: 110 + 60 + 40 = 210. The given-away order 5 is not counted.
    expect(total).toEqual({ valor: 210, pedidos: 3, comissao: 16, pesoBruto: 4 });
    for (const coluna of ['valor', 'comissao', 'pesoBruto'] as const) expect(soma(coluna)).toBeCloseTo(total[coluna]!);
  });

  it("tells a supplier's part from the order that it belongs to", async () => {
    // The grouping reads whole orders, but the supplier filter works on lines, so the order has to
    // be split for the value to be 55.
    const pedidos = await vendas({ agrupa: 'pedido', filtros: { fornecedor: 'Beta' } });
    expect(pedidos).toMatchObject([{ chave: 1, valor: 55, valorDoPedido: 110 }]);
  });

  it.each([
    { agrupa: 'cliente', chaves: { 5: 170, 6: 40 } },
    { agrupa: 'cidade', chaves: { 'Lages - SC': 170, 'NÃO DECLARADA': 40 } },
    { agrupa: 'fornecedor', chaves: { Alfa: 115, Beta: 55, 'NÃO DECLARADO': 40 } },
    { agrupa: 'marca', chaves: { Azul: 115, 'NÃO DECLARADO': 95 } },
    { agrupa: 'produto', chaves: { 0: 40, 1: 115, 2: 55 } },
    { agrupa: 'produto', filtros: { fornecedor: 'Alfa', cliente: 5 }, chaves: { 1: 115 } },
    { agrupa: 'cliente', filtros: { marca: 'NÃO DECLARADO' }, chaves: { 5: 55, 6: 40 } },
    { agrupa: 'pedido', filtros: { vendedor: 57, fornecedor: undefined }, chaves: { 1: 110, 2: 60 } },
  ] as const)('shares the orders by $agrupa $filtros', async ({ chaves, ...filtro }) => {
    // Comparing as an object leaves the order of the rows unchecked.
    const linhas = await vendas(filtro);
    expect(Object.fromEntries(linhas.map(({ chave, valor }) => [chave, valor]))).toEqual(chaves);
  });

  it('weighs the averages by value, and hides what the account does not show', async () => {
    // Client 5 comes first because rows are sorted by value, 170 before 40.
    const [sul] = await vendas({});
    expect(sul).toMatchObject({ rotulo: 'Drogaria Sul', detalhe: 'Sul', pedidos: 2, comissaoMediaTotal: null });
    expect(sul.prazoMedidoTotal).toBeCloseTo((110 * 30 + 60 * 60) / 170);
    // Gross value is 200 at 50% and 100 at 0%, about 33.3%; the free line stays out of the 300.
    expect(sul.descontoMedioTotal).toBeCloseTo((200 * 50) / 300);
  });
});
