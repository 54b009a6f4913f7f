/*
 * Checks how the places where the product search looks are ticked, stored for each integration and
 * restored. `entraEm` stands for opening the app with an account: it sets the integration, then
 * has the options worked out again from storage or from the defaults.
 */
import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { ProdutoUtil } from './produto.util';

const marcadas = () =>
  TestBed.inject(ProdutoUtil)
    .opcoesDeFiltro()
    .flatMap(({ val, isChecked }) => (isChecked ? [val] : []));

describe('ProdutoUtil', () => {
  let produtoUtil: ProdutoUtil;
  const entraEm = (emTipoIntegracao: string) => {
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao } as DadosGerais;
    produtoUtil.filtrosDisponiveis();
  };

  beforeEach(() => {
    // The stored choices outlive TestBed's injector, so one test's taps would otherwise reach the
    // next.
    localStorage.clear();
    produtoUtil = TestBed.inject(ProdutoUtil);
    entraEm('SAP');
  });

  it('looks in one place at a time, and always in one', () => {
    produtoUtil.checkIfFiltroSelecionado('Barra');
    expect(marcadas()).toEqual(['Barra']);
    expect(produtoUtil.checkIsMarkNumber()).toBe(true);
    produtoUtil.checkIfFiltroSelecionado('Orig');
    // `Desc` is what the defaults tick, and the util returns to them when a tap leaves nothing
    // ticked.
    expect(marcadas()).toEqual(['Desc']);
  });

  it('looks in several places where the account wants it', () => {
    TestBed.inject(ValidaFlagsUtil).define({ usaFiltroProdutosDinamico: true });
    produtoUtil.checkIfFiltroSelecionado('Barra');
    expect(marcadas()).toEqual(['Barra', 'Desc']);
    produtoUtil.checkIfFiltroSelecionado('Barra');
    // Unticks the last place left, which brings the defaults back rather than an empty choice.
    produtoUtil.checkIfFiltroSelecionado('Desc');
    expect(marcadas()).toEqual(['Desc']);
  });

  it('remembers the last choice of each integration, as long as the account offers it', () => {
    produtoUtil.checkIfFiltroSelecionado('Forn');
    entraEm('PC_SISTEMAS');
    produtoUtil.checkIfFiltroSelecionado('P.A');
    entraEm('SAP');
    expect(marcadas()).toEqual(['Forn']);
    // Changes which places are offered. Their names no longer match the stored ones, so the stored
    // `Forn` is dropped.
    TestBed.inject(ValidaFlagsUtil).define({ ramoAtuacao: 'AUTOMOTIVO' });
    entraEm('SAP');
    expect(marcadas()).toEqual(['Desc']);
  });

  it('starts anew when the stored choices are damaged', () => {
    localStorage.setItem('novoFiltroConsultaProdutos', '[{"integracao":"SAP","fil');
    entraEm('SAP');
    produtoUtil.checkIfFiltroSelecionado('Forn');
    entraEm('SAP');
    expect(marcadas()).toEqual(['Forn']);
  });
});
