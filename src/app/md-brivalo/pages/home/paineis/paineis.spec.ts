/*
 * Checks when Paineis reads, what it keeps and how its component places the cards, against a test
 * database. Each test begins with seller 57, a clock late on the last day of March and a few rows,
 * then changes the seller, the data or the tables and calls carrega again. The expected
 * commissions come from LeitorDoMapa, so the projection is tested along the way.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { type SQLiteBrivaloProvider } from '../../../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../../../public/relogio';
import { Paineis } from './paineis';
import { PaineisComponent } from './paineis.component';

/**
 * A host with content of its own, needed to see where the panels put what is projected into them.
 */
@Component({ template: '<app-paineis><p class="noticia"></p></app-paineis>', imports: [PaineisComponent] })
class ComNoticiaComponent {}

/**
 * Only the fields that the tests need, hence the cast. Without isUsuarioSupervisor the figures
 * stay limited to the chosen seller.
 */
const dadosGerais = (vendedorId: number) =>
  ({
    contaId: 1,
    vendedorEscolhido: { vendedorId },
    diasTrabalho: [{ diasTrabalhados: 11, diasUteis: 22 }],
  }) as DadosGerais;

let banco: SQLiteBrivaloProvider;

beforeEach(async () => {
  banco = await abreBancoDeTeste();
  // In UTC it is April already.
  TestBed.inject(Relogio).agora = () => new Date(2026, 2, 31, 23, 30);
  // Set before any test calls carrega, which takes the seller and the working days from here.
  TestBed.inject(CargaInicialUtil).dadosGerais = dadosGerais(57);
  // Inserted with the higher id first, so that the expected order proves the sorting by id.
  await insere(
    'COCKPIT',
    { id: 2, status: 'META', descricao: '10' },
    { id: 1, status: 'VENDAS', descricao: '5 / 50%' },
  );
  // One row that counts and two decoys: another seller's, and April's, which would be picked if
  // the month were taken in UTC.
  await insere(
    'VENDEDOR_COMISSAO',
    { vendedorId: 57, mes_ano_int: 202603, valor_comissao: 1000 },
    { vendedorId: 58, mes_ano_int: 202603, valor_comissao: 3000 },
    { vendedorId: 57, mes_ano_int: 202604, valor_comissao: 1 },
  );
});

it('reads again when the data are others and for another seller, and not before', async () => {
  const paineis = TestBed.inject(Paineis);
  // Title and percentage suffice: "5 / 50%" gives 50, and "10", which has no percentage, gives 0.
  const vendas = () => paineis.figuras().cockpit?.map(({ titulo, perc }) => [titulo, perc]);
  await paineis.carrega();
  expect(vendas()).toEqual([
    ['VENDAS', 50],
    ['META', 0],
  ]);
  // From the 1000 of March with 11 of 22 days worked; the April row would give a far smaller
  // figure.
  expect(paineis.figuras().mapa?.totalComissao).toBe(2200);

  // Changes the data behind the service's back: the database is not opened anew, so the key stays
  // the same and the old 50 must remain.
  await banco.executaComoVieram(["UPDATE COCKPIT SET descricao = '9 / 90%' WHERE id = 1"]);
  await paineis.carrega();
  expect(vendas()?.[0]).toEqual(['VENDAS', 50]);
  // As after a download and after a copy was brought back.
  await banco.openDb();
  await paineis.carrega();
  expect(vendas()?.[0]).toEqual(['VENDAS', 90]);

  // The database stays as it is; the other seller alone has to cause the new reading.
  TestBed.inject(CargaInicialUtil).dadosGerais = dadosGerais(58);
  await paineis.carrega();
  expect(paineis.figuras().mapa?.totalComissao).toBe(6600);
});

it('keeps the place of what stands between its cards', async () => {
  const tela = TestBed.createComponent(ComNoticiaComponent);
  // Waits for rendering to settle, then gives the element names in document order.
  const cartoes = async () => {
    await tela.whenStable();
    return [...(tela.nativeElement as HTMLElement).querySelectorAll('app-cock-pit, p.noticia')].map((e) => e.localName);
  };
  // Before the first reading not even the projected notice is there.
  expect(await cartoes()).toEqual([]);
  await TestBed.inject(Paineis).carrega();
  expect(await cartoes()).toEqual(['app-cock-pit', 'p', 'app-cock-pit']);
});

it('shows no figure of the former seller that arrives late', async () => {
  const paineis = TestBed.inject(Paineis);
  // Deliberately not awaited: the seller must change while this reading is under way.
  const antes = paineis.carrega();
  TestBed.inject(CargaInicialUtil).dadosGerais = dadosGerais(58);
  // Whichever ends last, only the figure of seller 58 may remain: 3000 becomes 6600, where 57
  // would show 2200.
  await Promise.all([antes, paineis.carrega()]);
  expect(paineis.figuras().mapa?.totalComissao).toBe(6600);
});

it('works out the month where the table is missing, and leaves out cards without one', async () => {
  await banco.executaComoVieram(['DROP TABLE COCKPIT', 'DROP TABLE META_PRODUTO']);
  // Dated on the clock's own day, so that it falls within the month worked out from the orders.
  await insere('pedido', { id: 1, clienteId: 5, vendedorId: 57, dataPedido: '2026-03-31', valor: 100 });
  const paineis = TestBed.inject(Paineis);
  await paineis.carrega();
  // The first indicator now comes from the orders. The space in the amount is a non-breaking one,
  // as currency formatting writes it.
  expect(paineis.figuras().cockpit?.[0]).toMatchObject({ titulo: 'Vendas no mês', valor: 'R$\u00a0100,00' });
  // The two absences differ: a dropped table gives undefined, an existing one without rows gives
  // an empty list.
  expect(paineis.figuras()).toMatchObject({ metasProdutos: undefined, metaFornecedores: [] });
});
