/*
 * Runs the indicator page against a test database and covers its three sources: the plain table,
 * the table by month, and figures worked out from orders when a needed table is gone. The setup
 * before each test inserts the rows and fixes the clock; a test then sets flags or drops tables
 * before abre() opens the page, since opening starts the search. The page loads asynchronously, so
 * expectations on loaded values are wrapped in espera.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { VendedoresComponent } from '../../../md-brivalo/components/vendedores/vendedores.component';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../../public/relogio';
import { IndicadoresPage } from './indicadores.page';

const MARINA = { id: 57, nome: 'Marina' };

/**
 * Calls ionViewWillEnter by hand, because creating the component outside Ionic's navigation
 * doesn't trigger it. The returned functions query the page anew on each call, so they can be
 * polled.
 */
function abre() {
  const tela = TestBed.createComponent(IndicadoresPage);
  const elemento = tela.nativeElement as HTMLElement;
  tela.componentInstance.ionViewWillEnter();
  // Undefined as long as no choice labelled Meses is on the page, which the first test uses to
  // show that months are not offered.
  const meses = () =>
    tela.debugElement
      .queryAll(By.directive(EscolhaComponent))
      .map(({ componentInstance }) => componentInstance as EscolhaComponent<number>)
      .find((escolha) => escolha.rotulo() === 'Meses');
  return {
    valores: () => [...elemento.querySelectorAll('app-barra span')].map((valor) => valor.textContent),
    meses,
    // Sets the model of the child component directly, standing in for a pick in its list.
    mudaVendedor: () => {
      const { componentInstance } = tela.debugElement.query(By.directive(VendedoresComponent));
      (componentInstance as VendedoresComponent).vendedor.set(MARINA as VendedorModel);
    },
  };
}

describe('IndicadoresPage', () => {
  beforeEach(async () => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
    await abreBancoDeTeste();
    // Months count from zero, so this is 31 March 2026 at 22:00, the day of the order inserted in
    // the last test.
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 31, 22);
    const vendedorEscolhido = { vendedorId: 9 };
    TestBed.inject(CargaInicialUtil).dadosGerais = { isUsuarioSupervisor: true, vendedorEscolhido } as DadosGerais;
    // The seller -1 holds the figures for all sellers together.
    await insere(
      'KPI_INDICADORES',
      { vendedorId: -1, status: 'VENDAS', descricao: 'todos' },
      { vendedorId: 57, status: 'VENDAS', descricao: 'dela' },
    );
    const linha = { status: 'VENDAS', vendedorId: -1 };
    // Two rows share 12/2025 but differ in seller, so the month list must merge them into one
    // option.
    await insere(
      'kpi_indicadores_periodo',
      { ...linha, ano_mes: 202512, ano_mes_string: '12/2025', descricao: 'dezembro' },
      { ...linha, ano_mes: 202602, ano_mes_string: '02/2026', descricao: 'fevereiro' },
      { ...linha, ano_mes: 202512, ano_mes_string: '12/2025', descricao: 'dezembro dela', vendedorId: 57 },
    );
  });

  it('shows what the ERP sends for all sellers or for one', async () => {
    const { valores, meses, mudaVendedor } = abre();
    await espera(() => expect(valores()).toEqual(['todos']));
    expect(meses()).toBeUndefined();
    mudaVendedor();
    await espera(() => expect(valores()).toEqual(['dela']));
  });

  it('begins with the newest of the months that there are, and keeps to the one chosen', async () => {
    TestBed.inject(ValidaFlagsUtil).define({ usaKpiIndicadoresPeriodo: true });
    const { valores, meses, mudaVendedor } = abre();
    await espera(() =>
      expect(
        meses()
          ?.opcoes()
          .map(({ texto }) => texto),
      ).toEqual(['02/2026', '12/2025']),
    );
    await espera(() => expect(valores()).toEqual(['fevereiro']));
    meses()!.escolhe.emit(202512);
    await espera(() => expect(valores()).toEqual(['dezembro']));
    // Seller 57 has a row for December but none for February, so this value appears only if the
    // month chosen stays in force.
    mudaVendedor();
    await espera(() => expect(valores()).toEqual(['dezembro dela']));
  });

  // The plain table is needed with the flag on or off, the one by month only with the flag on;
  // that is why its absence is tried just once.
  it.each([
    { tabela: 'KPI_INDICADORES', usaKpiIndicadoresPeriodo: false },
    { tabela: 'KPI_INDICADORES', usaKpiIndicadoresPeriodo: true },
    { tabela: 'kpi_indicadores_periodo', usaKpiIndicadoresPeriodo: true },
  ])('works the figures out without $tabela, by month: $usaKpiIndicadoresPeriodo', async ({ tabela, ...flags }) => {
    TestBed.inject(ValidaFlagsUtil).define(flags);
    await insere('pedido', { vendedorId: 57, valor: 150, dataPedido: '2026-03-31' });
    await TestBed.inject(SQLiteBrivaloProvider).executaComoVieram([`DROP TABLE ${tabela}`]);
    const { valores } = abre();
    // Matches the amount alone and leaves open what is written around it.
    await espera(() => expect(valores()[0]).toMatch(/150,00/));
  });
});
