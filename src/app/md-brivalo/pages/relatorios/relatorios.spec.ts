/*
 * Tests the report pages against a test database, with the clock held at the end of March 2026.
 * Rows are inserted first, then a page is created, and its report object is either called directly
 * or judged by what the screen shows. The helpers open a page, run a search and fetch totals in
 * the order the pages need. The amounts are mostly chosen so that a wrong sum betrays which row
 * slipped in or was left out.
 */
import { Component, type Type } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import type { Total } from '../../../public/arquivos/documento';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import type { Escolhas } from '../../../public/lista/secoes.component';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../../public/relogio';
import { RelatorioUtil } from '../../documentos/relatorio.util';
import type { FiltroDoRelatorio, Relatorio } from './base/relatorio';
import { RelatorioBaseComponent } from './base/relatorio-base.component';
import { ComissaoVendedorPage } from './comissao-vendedor/comissao-vendedor.page';
import { FaturasPage } from './faturas/faturas.page';
import { InadimplentesPage } from './inadimplentes/inadimplentes.page';
import { MetasPage } from './metas/metas.page';
import { PositivadosPage } from './positivados/positivados.page';
import { ProdutosPositivadosPage } from './produtos-positivados/produtos-positivados.page';
import { RecebimentosPage } from './recebimentos/recebimentos.page';
import { RelStatusPedidosPage } from './rel-status-pedidos/rel-status-pedidos.page';
import { DetalheVendasPage } from './vendas/detalhe-vendas/detalhe-vendas.page';
import { VendasPage } from './vendas/vendas.page';

/**
 * The seller who is logged in throughout; 58 is the other one, whose rows must stay out of her
 * figures.
 */
const MARINA = 57;

interface Linha {
  id: number;
}

@Component({
  template: `
    <app-relatorio [relatorio]="relatorio">
      @if (true) {
        <p>AVISO</p>
      }
    </app-relatorio>
  `,
  imports: [RelatorioBaseComponent],
})
class ComAvisoPage {
  protected readonly relatorio: Relatorio<Linha> = {
    titulo: 'Números',
    vazio: '',
    altura: 60,
    busca: async () => [{ id: 1 }],
    linha: ({ id }) => ({ titulo: `LINHA ${id}`, fatos: [] }),
  };
}

/**
 * Creates a page and returns it with the report object that it hands to the shared component.
 * Inputs are set before the first wait, because required ones have to be there when the template
 * first reads them.
 */
async function abre(pagina: Type<unknown>, entradas: Record<string, unknown> = {}) {
  const tela = TestBed.createComponent(pagina);
  for (const [nome, valor] of Object.entries(entradas)) tela.componentRef.setInput(nome, valor);
  await tela.whenStable();
  const base = tela.debugElement.query(By.directive(RelatorioBaseComponent));
  const { relatorio } = base.componentInstance as RelatorioBaseComponent<Linha>;
  return { tela, relatorio: relatorio() };
}

/**
 * Searches first and asks for the totals afterwards, since several pages keep a count or a period
 * from the search. The dates are those the report proposes, unless the filter brings its own; a
 * report whose periodo is no object gets blank ones.
 */
async function totais(relatorio: Relatorio<Linha>, filtro: Partial<FiltroDoRelatorio> = {}): Promise<readonly Total[]> {
  const { inicio = '', fim = '' } = typeof relatorio.periodo === 'object' ? relatorio.periodo : {};
  return relatorio.totais!(await busca(relatorio, { inicio, fim, ...filtro }));
}

function busca(relatorio: Relatorio<Linha>, filtro: Partial<FiltroDoRelatorio>): Promise<readonly Linha[]> {
  // Fills in what the test leaves out. The page has no offset, so it counts as the first one and
  // the product report takes its counts.
  return relatorio.busca({ inicio: '', fim: '', aba: '', ordernar: '', escolhas: {}, ...filtro }, { texto: '' });
}

/**
 * Runs of white space become one space, so that line breaks in a template do not matter to the
 * comparison.
 */
const texto = (pagina: HTMLElement, seletor: string) =>
  [...pagina.querySelectorAll(seletor)].map((e) => e.textContent.replace(/\s+/g, ' ').trim());

/**
 * A selector that finds nothing is passed over in silence, so a missing button shows only in the
 * expectations that follow.
 */
async function toca(tela: ComponentFixture<unknown>, seletor: string): Promise<void> {
  (tela.nativeElement as HTMLElement).querySelector<HTMLElement>(seletor)?.click();
  await tela.whenStable();
}

/**
 * Both kinds of user have the same two sellers and the same chosen one; only the supervisor flag
 * differs. The cast lets the test give just these fields.
 */
function entraComo(isUsuarioSupervisor: boolean): void {
  const usuarioVendedores = [{ vendedorId: MARINA }, { vendedorId: 58 }];
  const dados = { isUsuarioSupervisor, vendedorEscolhido: usuarioVendedores[0], usuarioVendedores };
  TestBed.inject(CargaInicialUtil).dadosGerais = dados as DadosGerais;
}

/** Nothing is laid out in a test. */
Element.prototype.scrollTo = () => undefined;

describe('Relatórios', () => {
  beforeEach(async () => {
    // The pages remember their filters here, so without this one test would set the choices of the
    // next.
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
    // The 31st is the awkward day for going back a month, as February has no such day. At 22 hours
    // a date taken in UTC would already be 1 April in a zone three hours behind. The clock is set
    // before a page is created, because pages read it while they are built.
    vi.spyOn(TestBed.inject(Relogio), 'agora').mockReturnValue(new Date(2026, 2, 31, 22));
    await abreBancoDeTeste();
    entraComo(false);
    // The first two clients share the payer P and the third has none. The accent, the punctuated
    // number and the trade names serve the search tests.
    await insere(
      'CLIENTE',
      { id: 1, razaoSocial: 'Ágata', fantasia: '', cpfCnpj: '11.222.333/0001-44', codigoPagador: 'P' },
      { id: 2, razaoSocial: 'Bento', fantasia: 'Sol', cpfCnpj: '', codigoPagador: 'P' },
      { id: 3, razaoSocial: 'Cacau', fantasia: 'Lua', cpfCnpj: '', codigoPagador: '' },
    );
  });

  describe('with bills', () => {
    // The balances are powers of ten, so a sum tells which bills are in it. Seen from 31 March the
    // bills are 0, 1, 30, 60 and 61 days past their date, which puts them on the edges of the
    // bands.
    beforeEach(() =>
      insere(
        'TITULO',
        { clienteId: 1, vendedorId: MARINA, saldo: 1, dataVencimento: '2026-03-31' },
        { clienteId: 1, vendedorId: MARINA, saldo: 10, dataVencimento: '2026-03-30' },
        { clienteId: 2, vendedorId: 58, saldo: 100, dataVencimento: '2026-03-01' },
        { clienteId: 2, vendedorId: 58, saldo: 1000, dataVencimento: '2026-01-30' },
        { clienteId: 3, vendedorId: 58, saldo: 10_000, dataVencimento: '2026-01-29' },
      ),
    );

    // A bill due today is not overdue yet. The one of 30 days belongs to both bands 1 and 2: 10 +
    // 100 gives 110, and 100 + 1000 gives 1100. Only the one of 61 days is in band 3.
    it.each([
      { faixa: undefined, somam: { Vencido: 11_110, 'A vencer': 1 } },
      { faixa: '0', somam: { 'A vencer': 1 } },
      { faixa: '1', somam: { Vencido: 110 } },
      { faixa: '2', somam: { Vencido: 1100 } },
      { faixa: '3', somam: { Vencido: 10_000 } },
    ])('adds up the bills of the band $faixa, and says nothing of others', async ({ faixa, somam }) => {
      const { relatorio } = await abre(FaturasPage);
      const escolhas: Escolhas = faixa ? { filtroFinanceiroSelecionado: [faixa] } : {};
      expect(Object.fromEntries(await totais(relatorio, { escolhas }))).toEqual(somam);
      const { fatos } = relatorio.linha!((await busca(relatorio, { escolhas }))[0]);
      // After the first fact the row must name as many sums as the totals do: two without a band,
      // and one within a band.
      expect(fatos.slice(1).filter(Boolean)).toHaveLength(Object.keys(somam).length);
    });

    it.each<{ caso: string; escolhas: Escolhas; ordernar?: string; ids: number[] }>([
      { caso: 'the bills to fall due', escolhas: {}, ids: [3, 2, 1] },
      { caso: 'the overdue ones of the band', escolhas: { filtroFinanceiroSelecionado: ['1'] }, ids: [1, 2] },
      { caso: 'the overdue ones when asked', ordernar: 'vencidos', escolhas: {}, ids: [1, 2, 3] },
    ])('sorts by the balance of $caso, the smallest first', async ({ ids, escolhas, ordernar }) => {
      // With this bill the amounts still to fall due are 0 for client 3, 0.5 for client 2 and 1
      // for client 1, hence the order 3, 2, 1. The overdue amounts run the other way: 10, 1100 and
      // 10000.
      await insere('TITULO', { clienteId: 2, saldo: 0.5, dataVencimento: '2026-04-30' });
      const { relatorio } = await abre(FaturasPage);
      const crescente = { tipoOrdenacaoDataSelecionada: ['Crescente'], ...escolhas };
      const faturas = await busca(relatorio, { ordernar, escolhas: crescente });
      expect(faturas.map(({ id }) => id)).toEqual(ids);
    });

    it('keeps to those who share a payer', async () => {
      const { relatorio } = await abre(FaturasPage, {
        coligadosDe: { id: 1, razaoSocial: 'Ágata', codigoPagador: 'P' },
      });
      // Clients 1 and 2 have the payer P, so 10 + 100 + 1000 are added; the 10000 of client 3 stay
      // out.
      expect(await totais(relatorio)).toContainEqual(['Vencido', 1110]);
    });

    // With the flag set, only Marina's two clients and her own bills count. Client 3 is hers, but
    // his overdue bill belongs to seller 58, so one of two is overdue, with 10.
    it.each([
      { exibeTitulosSomenteDoVendedor: false, clientes: '3 de 3', parte: '100%', total: 11_110 },
      { exibeTitulosSomenteDoVendedor: true, clientes: '1 de 2', parte: '50%', total: 10 },
    ])('counts who is overdue: $clientes', async ({ exibeTitulosSomenteDoVendedor, clientes, parte, total }) => {
      TestBed.inject(ValidaFlagsUtil).define({ exibeTitulosSomenteDoVendedor });
      await insere('CLIENTE_VENDEDOR', { clienteId: 1, vendedorId: MARINA }, { clienteId: 3, vendedorId: MARINA });
      const { tela, relatorio } = await abre(InadimplentesPage);
      expect(await totais(relatorio)).toEqual([
        ['Clientes', clientes],
        ['Parte', parte],
        ['Total', total],
      ]);
      // The entry for the sellers is expected only where the bills of all of them are shown.
      const deTodos = exibeTitulosSomenteDoVendedor ? [] : ['Vendedores'];
      const nomes = () => texto(tela.nativeElement as HTMLElement, 'dt');
      await espera(() => expect(nomes()).toEqual(['Clientes', 'Parte', 'Total', ...deTodos]));
    });

    // The searches hit, in turn, a name without its accent, a number without its punctuation, a
    // trade name and the city of an address. Client 1 has 10 overdue and client 2 has 100 + 1000.
    it.each([
      { texto: 'agata', vencido: 'R$ 10,00' },
      { texto: '11222333', vencido: 'R$ 10,00' },
      { texto: 'sol', vencido: 'R$ 1.100,00' },
      { texto: 'sao jose', vencido: 'R$ 1.100,00' },
      { texto: 'xyz', vencido: 'R$ 0,00' },
    ])('finds "$texto", and the totals follow', async ({ texto, vencido }) => {
      await insere('cliente_endereco', { clienteId: 2, cidade: 'SÃO JOSÉ' });
      const { tela } = await abre(FaturasPage);
      const pagina = tela.nativeElement as HTMLElement;
      // Waits for the sum of the whole list first; otherwise the search could be typed before
      // there is anything to narrow.
      await espera(() => expect(pagina.querySelector('dd')?.textContent).toMatch(/11\.110,00/));
      const busca = pagina.querySelector('ion-searchbar');
      busca?.dispatchEvent(new CustomEvent('ionInput', { detail: { value: texto } }));
      await tela.whenStable();
      // The pattern also matches a no-break space, which currency formatting can put after the
      // sign.
      expect(pagina.querySelector('dd')?.textContent.replace(/\s/g, ' ')).toBe(vencido);
    });
  });

  it('counts a value that is no number as 0, and offers the states that there are', async () => {
    const pedido = { cod_vendedor: MARINA, data_digitacao: '2026-03-31', situacao: 'FATURADO' };
    // Order D is dated one day after the period and must stay out. The text in place of a value
    // gets past the column's type only by the cast.
    await insere(
      'pedidos_status',
      { ...pedido, cod_pedido: 'A', valor_total: 10.004 },
      { ...pedido, cod_pedido: 'B', valor_total: 'n/d' as unknown as number },
      { ...pedido, cod_pedido: 'C', valor_total: 5, situacao: 'CANCELADO' },
      { ...pedido, cod_pedido: 'D', valor_total: 99, data_digitacao: '2026-04-01' },
    );
    const { relatorio } = await abre(RelStatusPedidosPage);
    // 10.004 is rounded to 10, 'n/d' counts as 0, and the cancelled 5 is added: 15. With FATURADO
    // chosen, A and B remain, so there are 2 orders and a total of 10.
    expect(await totais(relatorio)).toContainEqual(['Total', 15]);
    expect(await totais(relatorio, { escolhas: { situacao: ['FATURADO'] } })).toEqual([
      ['Pedidos', '2'],
      ['Total', 10],
    ]);
  });

  it('names the client of an order whose return is known', async () => {
    const pedido = { cod_vendedor: MARINA, data_digitacao: '2026-03-31', situacao: 'FATURADO', valor_total: 5 };
    await insere('pedidos_status', { ...pedido, cod_pedido: 'ERP-7' }, { ...pedido, cod_pedido: 'ERP-8' });
    const retorno = { pedidoTempId: 7, pedidoIdRetorno: 'ERP-7' };
    // Two returns for the same order, yet the list below must hold it only once. The way to the
    // client leads from the return to order 7, and from there to client 5.
    await insere('retorno_status_pedido', { ...retorno, status: 17 }, { ...retorno, status: 1 });
    await insere('pedido', { id: 7, clienteId: 5 });
    await insere('CLIENTE', { id: 5, razaoSocial: 'Ágata' });
    const { relatorio } = await abre(RelStatusPedidosPage);
    const linhas = async () => (await busca(relatorio, {})).map((pedido) => relatorio.linha!(pedido).titulo);
    expect(await linhas()).toEqual(['ERP-8', '5 - Ágata']);
    // Without the table the search must still answer; the order then merely loses its client and
    // shows its code as title.
    await TestBed.inject(SQLiteBrivaloProvider).executeSql('DROP TABLE retorno_status_pedido');
    expect(await linhas()).toEqual(['ERP-8', 'ERP-7']);
  });

  it('tells sold products from the others, and remembers which were asked for', async () => {
    await insere('PRODUTO', { id: 1, nome: 'Gel' }, { id: 2, nome: 'Sal' }, { id: 3, nome: 'Chá' });
    await insere(
      'pedido',
      { id: 1, vendedorId: MARINA, dataPedido: '2026-03-01 00:00:00' },
      { id: 2, vendedorId: MARINA, dataPedido: '2026-02-28 00:00:00' },
    );
    // In March only product 1 was sold; in February products 1 and 2 were. The two orders lie on
    // either side of the turn of the month, so a period that is one day off changes the counts.
    await insere(
      'item_pedido',
      { pedidoId: 1, produtoId: 1 },
      { pedidoId: 2, produtoId: 1 },
      { pedidoId: 2, produtoId: 2 },
    );
    const { relatorio } = await abre(ProdutosPositivadosPage);
    expect(await totais(relatorio)).toContainEqual(['Positivados', '1']);
    const escolhas = { mes: ['mesAnterior'], produtos: ['naoPositivado'] };
    // The counts do not depend on which list is asked for: 2 of the 3 products were sold in
    // February, 66,7%, although the list itself holds the unsold one.
    expect(await totais(relatorio, { escolhas })).toEqual([
      ['Positivados', '2'],
      ['Não positivados', '1'],
      ['Parte', '66,7%'],
    ]);
    // Whoever comes back sees that this is no list of what was sold this month.
    const { tela } = await abre(ProdutosPositivadosPage);
    // This second page gets its choices from localStorage, where the search before it left them.
    const pagina = tela.nativeElement as HTMLElement;
    await espera(() => expect(texto(pagina, 'app-ficha')).toEqual(['Mês anterior, Não positivados']));
    expect(texto(pagina, 'dd')).toEqual(['2', '1', '66,7%']);
    // Taking the choices back returns to this month and the sold products, so 1 of 3 counts, and
    // the chip has no text left.
    await toca(tela, 'app-ficha button');
    await espera(() => expect(texto(pagina, 'dd')).toEqual(['1', '2', '33,3%']));
    expect(texto(pagina, 'app-ficha')).toEqual(['']);
  });

  it('opens the filter with what is in force, and with nothing once that is taken back', async () => {
    const filtro = { ordernar: 'maior', filtros: ['BENTO'], escolhas: {}, descricao: 'BENTO, por Maior Valor' };
    // Stands in for the filter window: it stores the filter as well as returning it, as the page
    // is expected to find it in both places.
    const aplica = async () => {
      localStorage.setItem('filtroRelatorioClienteInadimplente', JSON.stringify(filtro));
      return filtro;
    };
    const abreJanela = vi.spyOn(TestBed.inject(JanelaService), 'abreJanela').mockImplementation(aplica as never);
    const { tela } = await abre(InadimplentesPage);
    // A function, because the last call is another one after each tap; the second argument holds
    // the inputs of the window.
    const janela = () => abreJanela.mock.lastCall?.[1] as { atual?: object };
    // The first tap finds no filter in force and the second finds the one applied by the first, so
    // the order of the two passes matters.
    for (const atual of [undefined, filtro]) {
      await toca(tela, '[name=filter-outline]');
      await espera(() => expect(texto(tela.nativeElement as HTMLElement, 'app-ficha')).toContain(filtro.descricao));
      expect(janela().atual).toEqual(atual);
    }
    await toca(tela, '[aria-label^="Limpar BENTO"]');
    expect(localStorage.getItem('filtroRelatorioClienteInadimplente')).toBeNull();
  });

  it('tells on paper what narrows the list', async () => {
    await insere('TITULO', { clienteId: 2, saldo: 100, dataVencimento: '2026-03-01' });
    // The document itself is not made; only the last argument, which carries the heading, is
    // looked at.
    const monta = vi.spyOn(TestBed.inject(RelatorioUtil), 'montarRelatorioPdf').mockResolvedValue(undefined);
    const { tela } = await abre(InadimplentesPage);
    const pagina = tela.nativeElement as HTMLElement;
    // The list must be there before the search text is typed and the document asked for.
    await espera(() => expect(texto(pagina, 'dd')).toContain('R$ 100,00'));
    pagina.querySelector('ion-searchbar')?.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'bento' } }));
    await toca(tela, '[name=document-text-outline]');
    expect(monta.mock.lastCall?.at(-1)).toMatchObject({ filtros: 'todos os vendedores, bento' });
  });

  it('adds up the receipts of the month but the refused ones, shows what waits, and names the bill as everywhere', async () => {
    // The payment holds the bill number as a number, while the bill has it as text with leading
    // zeros. All four payments are for this bill, so any row will do for the check of the title at
    // the end.
    const recebimento = { clienteId: 1, numeroTitulo: 404208, dataRecebimento: '2026-03-31' };
    const anterior = { ...recebimento, dataRecebimento: '2026-02-28' };
    await insere('TITULO', { clienteId: 1, numeroTitulo: '000404208' });
    await insere(
      'recebimento_titulos_cliente',
      { ...recebimento, valorPago: 100.5, enviado: 1 },
      { ...recebimento, valorPago: 900, enviado: 2 },
      { ...anterior, valorPago: 7000, enviado: 1 },
      { ...anterior, valorPago: 30, enviado: 0 },
    );
    const { relatorio } = await abre(RecebimentosPage);
    // Of March only 100.5 counts, as the 900 were refused. Of February the 7000 already sent are
    // gone and the 30 still waiting are shown apart.
    expect(await totais(relatorio)).toEqual([
      ['Total', 100.5],
      ['A enviar de outros dias', 30],
    ]);
    const [linha] = await busca(relatorio, {});
    expect(relatorio.linha?.(linha).fatos[1]).toContain('Título 000404208');
  });

  it('shows a refused receipt of another month until its bill has a new one or is paid', async () => {
    const recusado = { clienteId: 1, saldo: 100, dataRecebimento: '2026-02-28', valorPago: 100, enviado: 2 };
    await insere(
      'TITULO',
      { id: 1, clienteId: 1, numeroTitulo: '0007', saldo: 100 },
      { id: 2, clienteId: 1, numeroTitulo: '0008', saldo: 100 },
      { id: 3, clienteId: 1, numeroTitulo: '0009', saldo: 40 },
    );
    // Bill 7 was refused twice, and only the later receipt stays. Bill 8 has a newer receipt that
    // was not refused, the balance of bill 9 has dropped from 100 to 40, and bill 10 does not
    // exist, so their refused receipts disappear. That leaves id 2.
    await insere(
      'recebimento_titulos_cliente',
      { ...recusado, id: 1, numeroTitulo: 7 },
      { ...recusado, id: 2, numeroTitulo: 7 },
      { ...recusado, id: 3, numeroTitulo: 8 },
      { ...recusado, id: 4, numeroTitulo: 8, enviado: 1 },
      { ...recusado, id: 5, numeroTitulo: 9 },
      { ...recusado, id: 6, numeroTitulo: 10 },
    );
    const { relatorio } = await abre(RecebimentosPage);
    const { inicio, fim } = relatorio.periodo as { inicio: string; fim: string };
    expect(await busca(relatorio, { inicio, fim })).toMatchObject([{ id: 2 }]);
  });

  // The patterns accept any character as currency space and decimal mark. Sales are 100 alone and
  // 100 + 200 for all; commission is 5 alone and 5 + 7 for all.
  it.each([
    { quem: 'a seller his own sales', supervisor: false, vendas: /\D100\D00/, comissao: /\D5\D00/, clientes: /1 de 2/ },
    {
      quem: 'a supervisor those of all',
      supervisor: true,
      vendas: /\D300\D00/,
      comissao: /\D12\D00/,
      clientes: /2 de 3/,
    },
  ])('shows $quem', async ({ supervisor, vendas, comissao, clientes }) => {
    entraComo(supervisor);
    TestBed.inject(ValidaFlagsUtil).define({ usaModuloSupervisor: true });
    const pedido = { dataPedido: '2026-03-01 00:00:00' };
    await insere(
      'pedido',
      { ...pedido, id: 1, clienteId: 1, vendedorId: MARINA, valor: 100 },
      { ...pedido, id: 2, clienteId: 2, vendedorId: 58, valor: 200 },
    );
    // Marina has clients 1 and 3, of whom only client 1 bought: 1 of 2. For the supervisor all
    // three clients count, and two of them bought.
    await insere('CLIENTE_VENDEDOR', { clienteId: 1, vendedorId: MARINA }, { clienteId: 3, vendedorId: MARINA });
    const mes = { mes_ano_int: 202603 };
    await insere(
      'VENDEDOR_COMISSAO',
      { ...mes, vendedorId: MARINA, valor_comissao: 5 },
      { ...mes, vendedorId: 58, valor_comissao: 7 },
    );
    const grupo = { startDate: '2026-03-01', endDate: '2026-03-31', nomeRelatorio: 'cidades' };
    for (const { pagina, entradas = {}, mostra } of [
      { pagina: VendasPage, mostra: vendas },
      { pagina: DetalheVendasPage, entradas: grupo, mostra: vendas },
      { pagina: ComissaoVendedorPage, mostra: comissao },
      { pagina: PositivadosPage, mostra: clientes },
    ]) {
      // Only the text on the screen is checked here, so the report object is not fetched; the wait
      // goes on until the figure appears.
      const tela = TestBed.createComponent<unknown>(pagina);
      for (const [nome, valor] of Object.entries(entradas)) tela.componentRef.setInput(nome, valor);
      await espera(() => expect((tela.nativeElement as HTMLElement).textContent).toMatch(mostra));
    }
  });

  it.each([
    { quem: 'a seller his own goals', supervisor: false, objetivo: 10 },
    { quem: 'a supervisor those of all', supervisor: true, objetivo: 30 },
  ])('shows $quem, against the sales of the month', async ({ supervisor, objetivo }) => {
    entraComo(supervisor);
    TestBed.inject(ValidaFlagsUtil).define({ usaModuloSupervisor: true, exibeRelatoriosMetas: false });
    // The goal is in pieces, so the 4 pieces of an item count towards it and not its value of 100.
    const meta = { produto: 'Gel', emQuantidade: 1 };
    await insere(
      'META_PRODUTO',
      { ...meta, vendedorId: MARINA, objetivo: 10 },
      { ...meta, vendedorId: 58, objetivo: 20 },
    );
    // The order of seller 58 lies in February. So the supervisor also sees a sale of 4, against 10
    // + 20 = 30, with 26 missing; the seller has 10 - 4 = 6 missing.
    await insere(
      'pedido',
      { id: 1, vendedorId: MARINA, dataPedido: '2026-03-01', valor: 400 },
      { id: 2, vendedorId: 58, dataPedido: '2026-02-01', valor: 400 },
    );
    const item = { produtoNome: 'Gel', quantidade: 4, valorLiquidoItem: 100 };
    await insere('item_pedido', { ...item, pedidoId: 1 }, { ...item, pedidoId: 2 });
    const { tela } = await abre(MetasPage);
    // The rows are read from the list inside the component, where the goal, the sale and the rest
    // are still numbers.
    const { lista } = tela.debugElement.query(By.directive(RelatorioBaseComponent)).componentInstance as {
      lista: { linhas: () => unknown };
    };
    await espera(() =>
      expect(lista.linhas()).toMatchObject([{ produto: 'Gel', dados: [{ objetivo, venda: 4, falta: objetivo - 4 }] }]),
    );
  });

  it('takes no condition in the page for the form of its rows', async () => {
    const { tela } = await abre(ComAvisoPage);
    const pagina = tela.nativeElement as HTMLElement;
    // The row keeps its ordinary form, built by linha, and the notice appears once beside it
    // rather than in its place.
    await espera(() => expect(texto(pagina, '.registro strong')).toEqual(['LINHA 1']));
    expect(texto(pagina, 'p')).toEqual(['AVISO']);
  });
});
