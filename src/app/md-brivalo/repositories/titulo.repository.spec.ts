/*
 * Checks the queries on clients' bills with the day fixed at 10 March 2026. One set of six bills
 * serves all tests, so changing a balance or due date there shifts several expected results at
 * once.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { Relogio } from '../../public/relogio';
import { TituloRepository } from './titulo.repository';

describe('TituloRepository', () => {
  let titulos: TituloRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    titulos = TestBed.inject(TituloRepository);
    // The repository asks the clock at each query, so replacing the method after it was created
    // still works. Month 2 is March.
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 10, 23, 30);
    await insere(
      'CLIENTE',
      { id: 1, razaoSocial: 'Alfa', fantasia: 'Loja' },
      { id: 2, razaoSocial: 'Beta' },
      { id: 3 },
    );
    await insere('VENDEDOR', { id: 57, nome: 'Ana' });
    // On 10 March bill 1 is 1 day overdue, bill 2 exactly 30 and bill 4 not yet. Bill 1 has a
    // balance below its value, which shows which of the two is summed.
    await insere(
      'TITULO',
      { id: 1, clienteId: 1, vendedorId: 57, dataVencimento: '2026-03-09', saldo: 30, valorTitulo: 40 },
      { id: 2, clienteId: 1, vendedorId: 57, dataVencimento: '2026-02-08', saldo: 50, valorTitulo: 50 },
      { id: 3, clienteId: 2, vendedorId: 58, dataVencimento: '2025-12-01', saldo: 5, valorTitulo: 5 },
      { id: 4, clienteId: 2, vendedorId: 57, dataVencimento: '2026-03-31', saldo: 90, valorTitulo: 90 },
      // Without a day they are never overdue.
      { id: 5, clienteId: 3, vendedorId: 57, dataVencimento: '0000-00-00', saldo: 7, valorTitulo: 7 },
      { id: 6, clienteId: 3, vendedorId: 57, dataVencimento: '', saldo: 8, valorTitulo: 8 },
    );
  });

  // Bill 2 sits on the border: 29 days back is 9 February, 30 days back its own due date. The
  // order is by client name, then by due date, so 2 precedes 1.
  it.each([
    { caso: 'every overdue bill', filtro: {}, ids: [2, 1, 3] },
    { caso: 'the whole last day of a period', filtro: { inicio: '2026-01-01', fim: '2026-02-08' }, ids: [2] },
    { caso: 'one seller', filtro: { vendedorId: 58 }, ids: [3] },
    { caso: '1 to 29 days', filtro: { atraso: { inicio: 1, fim: 29 } }, ids: [1] },
    { caso: '30 days and more', filtro: { atraso: { inicio: 30, fim: 0 } }, ids: [2, 3] },
  ])('lists $caso', async ({ filtro, ids }) => {
    expect((await titulos.findAllKpisInadimplentes(filtro)).map((t) => t.id)).toEqual(ids);
  });

  it('sums up the overdue bills of each seller', async () => {
    // Seller 58 has no row in VENDEDOR and is kept with a null name. Ana's 80 is the balances 30 +
    // 50, both owed by one client.
    expect(await titulos.findAllKpisInadimplentesResumo()).toEqual([
      { vendedorId: 58, nomeVendedor: null, clientes: 1, titulos: 1, valorTitulo: 5 },
      { vendedorId: 57, nomeVendedor: 'Ana', clientes: 1, titulos: 2, valorTitulo: 80 },
    ]);
  });

  it('keeps nobody from an order for a bill without a day', async () => {
    // Both bills of client 3 have no day and count as still to fall due: 7 + 8 = 15.
    expect(await titulos.findSaldoDoCliente(3)).toEqual({ titulosVencidos: null, titulosAVencer: 15 });
    // Twenty days back is 18 February: bill 2 fell due before it, bill 1 after it.
    const vencidos = [1, 3].map((clienteId) => titulos.findOneVencidoHaMaisDe(20, clienteId));
    expect((await Promise.all(vencidos)).map((titulo) => titulo?.id)).toEqual([2, undefined]);
  });

  it('tells how much of the month is open and overdue', async () => {
    // Bills 1 and 4 are of March: 30 + 90 = 120, of which 30 is overdue, a quarter. Seller 58 has
    // none this month and still gets one row, of nulls.
    expect(await titulos.findValorTotalAbertoNoMesAtual()).toEqual([{ totalEmAberto: 120, percentualVencido: 25 }]);
    expect(await titulos.findValorTotalAbertoNoMesAtual(58)).toEqual([
      { totalEmAberto: null, percentualVencido: null },
    ]);
  });
});
