/*
 * Checks the KPI page against a test database: first with rows for all sellers and for one, then
 * with its three tables dropped. Each test prepares the data before it calls ionViewWillEnter,
 * which starts the loading, and then waits with espera for the page to show the result.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { VendedoresComponent } from '../../../md-brivalo/components/vendedores/vendedores.component';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { DateUtil } from '../../../public/util/date.util';
import { KpiPage } from './kpi.page';
import { By } from '@angular/platform-browser';

describe('KpiPage', () => {
  beforeEach(async () => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
    await abreBancoDeTeste();
    // The sync date in the first test is saved for this same seller, 9.
    const vendedorEscolhido = { vendedorId: 9 };
    TestBed.inject(CargaInicialUtil).dadosGerais = { isUsuarioSupervisor: true, vendedorEscolhido } as DadosGerais;
  });

  it('shows the lines of all sellers, then those of the one chosen, and says when they are of another month', async () => {
    TestBed.inject(DateUtil).salvaDataUltimaSyncBrivalo(9, '31/12/2025');
    await insere(
      'KPI_ANALITICO_VENDA',
      { vendedorId: -1, titulo: 'GERAL', valor: '150', perc: 150 },
      { vendedorId: 57, titulo: 'DELA', valor: '50', perc: 50 },
    );
    // Overdue amounts exist only for all sellers together, so this part has to vanish once seller
    // 57 is chosen.
    await insere('KPI_ANALITICO_INAD', { vendedorId: -1, descritivo: 'ATÉ 30 DIAS', perInad: 2.5, inad: 1234.5 });
    const tela = TestBed.createComponent(KpiPage);
    const pagina = tela.nativeElement as HTMLElement;
    // Queries the page on each call, as the bars are replaced when the seller changes.
    const barras = () => [...pagina.querySelectorAll('app-barra')].map((barra) => barra.textContent.trim());
    tela.componentInstance.ionViewWillEnter();
    await espera(() => expect(barras()).toEqual(['GERAL150']));
    // Runs of white space become one plain space. This covers non-breaking spaces too, such as the
    // one currency formatting may put after R$.
    expect(pagina.querySelector('tbody')!.textContent.replace(/\s+/g, ' ')).toContain('ATÉ 30 DIAS2,5%R$ 1.234,50');
    expect(pagina.textContent).toContain('Indicadores com os dados de 31/12/2025.');

    const vendedores = tela.debugElement.query(By.directive(VendedoresComponent));
    // Changes the model of the child component, which must reach the page and make it load again.
    (vendedores.componentInstance as VendedoresComponent).vendedor.set({ id: 57 } as VendedorModel);
    await espera(() => expect(barras()).toEqual(['DELA50']));
    // The whole table is gone, not just its rows, because the page drops parts without data.
    expect(pagina.querySelector('tbody')).toBeNull();
  });

  it('is empty in an account without these tables', async () => {
    // All three have to go: a single remaining table, even an empty one, would keep the message
    // from appearing.
    await TestBed.inject(SQLiteBrivaloProvider).executaComoVieram(
      ['VENDA', 'POSITIVACAO', 'INAD'].map((tabela) => `DROP TABLE KPI_ANALITICO_${tabela}`),
    );
    const tela = TestBed.createComponent(KpiPage);
    tela.componentInstance.ionViewWillEnter();
    await espera(() =>
      expect((tela.nativeElement as HTMLElement).textContent).toContain('não informa estes indicadores'),
    );
  });
});
