/*
 * Seeds a test database before each test with two sellers, their customers, goals, orders and
 * bills, and checks the texts that `IndicadoresDoMes` makes of them. `valores` first sets the
 * clock, then calculates, and turns the list into an object from title to text. The last three
 * tests each change the data once more: one adds an order, one drops tables and one renames a
 * column.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import { IndicadoresDoMes } from './indicadores-do-mes';

beforeEach(async () => {
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { isUsuarioSupervisor: false } as DadosGerais;
  const seu = { clienteId: 5, vendedorId: 57 };
  await insere('CLIENTE', { id: 5 }, { id: 6 }, { id: 7 });
  // Seller 57 has customers 5 and 6, seller 58 has customer 7: hence "de 2" for the one and "de 3"
  // for all.
  await insere('CLIENTE_VENDEDOR', seu, { ...seu, clienteId: 6 }, { vendedorId: 58, clienteId: 7 });
  await insere('META_VENDEDOR', { vendedorId: 57, valorMeta: 400 }, { vendedorId: 58, valorMeta: 600 });
  // The 70 of February count in no total. On 2 March seller 57 has 100 + 200 = 300 of 400, which
  // is 75%; with the 600 of seller 58 it is 900 of 1000.
  await insere(
    'pedido',
    { ...seu, id: 1, dataPedido: '2026-02-28', valor: 70 },
    { ...seu, id: 2, dataPedido: '2026-03-01', valor: 100 },
    { ...seu, id: 3, dataPedido: '2026-03-02', valor: 200 },
    { vendedorId: 58, clienteId: 7, id: 4, dataPedido: '2026-03-02', valor: 600 },
  );
  // Both are open, 100 together. The 25 due on the 1st are overdue only from the 2nd on.
  await insere(
    'TITULO',
    { ...seu, id: 1, dataVencimento: '2026-03-01', saldo: 25 },
    { ...seu, id: 2, dataVencimento: '2026-03-20', saldo: 75 },
  );
});

async function valores(dia: Date, vendedorId?: number): Promise<Record<string, string>> {
  TestBed.inject(Relogio).agora = () => dia;
  const indicadores = await TestBed.inject(IndicadoresDoMes).calcula(vendedorId);
  // The currency format puts a no-break space after `R$`; the expected texts are written with a
  // plain one.
  return Object.fromEntries(indicadores.map(({ titulo, valor }) => [titulo, valor.replaceAll('\u00a0', ' ')]));
}

it.each([
  { caso: 'a seller', dia: 2, vendedorId: 57, vendas: 'R$ 300,00 / 75%', meta: 'R$ 400,00', clientes: '1 de 2 / 50%' },
  {
    caso: 'all',
    dia: 2,
    vendedorId: undefined,
    vendas: 'R$ 900,00 / 90%',
    meta: 'R$ 1.000,00',
    clientes: '2 de 3 / 66,7%',
  },
  {
    caso: 'the first day',
    dia: 1,
    vendedorId: 57,
    vendas: 'R$ 100,00 / 25%',
    meta: 'R$ 400,00',
    clientes: '1 de 2 / 50%',
  },
])('the month of $caso', async ({ dia, vendedorId, vendas, meta, clientes }) => {
  // Months count from 0 here, so that 2 is March.
  expect(await valores(new Date(2026, 2, dia, 9), vendedorId)).toMatchObject({
    'Vendas no mês': vendas,
    'Meta de vendas': meta,
    'Clientes positivados': clientes,
    'Títulos do mês em aberto': 'R$ 100,00',
    'Vencidos no mês': dia > 1 ? '25%' : '0%',
  });
});

it('announces no goal while something is missing', async () => {
  await insere('pedido', { clienteId: 5, vendedorId: 57, id: 9, dataPedido: '2026-03-02', valor: 99.99 });
  // 399.99 of 400 is 99.9975%, which one decimal place would round up to 100%.
  expect((await valores(new Date(2026, 2, 2), 57))['Vendas no mês']).toBe('R$ 399,99 / 99,9%');
});

it('says nothing of goals and bills where the account has none', async () => {
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await banco.executaComoVieram(['DROP TABLE TITULO', 'DROP TABLE META_VENDEDOR']);
  const doMes = await valores(new Date(2026, 2, 2), 57);
  expect(Object.keys(doMes)).toEqual(['Vendas no mês', 'Clientes positivados', 'Ticket total', 'Ticket médio']);
});

it('leaves out what can not be read', async () => {
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // The table is still there, so that its query fails instead of being passed over; the other
  // groups must survive that.
  await banco.executaComoVieram(['ALTER TABLE TITULO RENAME COLUMN saldo TO outro']);
  const doMes = await valores(new Date(2026, 2, 2), 57);
  expect(Object.keys(doMes)).toEqual([
    'Vendas no mês',
    'Meta de vendas',
    'Clientes positivados',
    'Ticket total',
    'Ticket médio',
  ]);
});
