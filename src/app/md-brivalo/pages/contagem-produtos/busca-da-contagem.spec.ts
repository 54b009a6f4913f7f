/*
 * Runs BuscaDaContagem against a test database with two companies, each holding a stock row for
 * every product. The seller and all rows must be in place before the search opens, because opening
 * reads the companies and loads the first products.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { BuscaDaContagem } from './busca-da-contagem';

const EMPRESAS = [1, 2];

describe('the products to count', () => {
  let busca: BuscaDaContagem;
  const nomes = () => [...new Set(busca.produtos.linhas().map(({ nome }) => nome))];

  async function abre(...produtos: string[]): Promise<void> {
    TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
    await abreBancoDeTeste();
    await insere('empresa', ...EMPRESAS.map((id) => ({ id })));
    await insere('PRODUTO', ...produtos.map((nome, i) => ({ id: i + 1, nome })));
    await insere(
      'estoque_lote',
      ...produtos.flatMap((_, i) => EMPRESAS.map((empresaId) => ({ produtoId: i + 1, empresaId, quantidade: 5 }))),
    );
    busca = TestBed.runInInjectionContext(() => new BuscaDaContagem());
    await busca.abre();
  }

  it('come page by page, each with the rows of all companies', async () => {
    await abre(...Array.from({ length: 90 }, (_, i) => `GAZE ${i + 100}`));
    // Opening has loaded the first 40 of 90 products, so two more pages reach the end and the
    // other calls must add nothing. Two companies make 180 rows.
    for (let pagina = 0; pagina < 4; pagina++) await busca.produtos.mais();
    expect(nomes()).toHaveLength(90);
    expect(busca.produtos.linhas()).toHaveLength(180);
    expect(busca.produtos.temMais()).toBe(false);
  });

  it('are narrowed text by text, until a text is found only among all', async () => {
    await abre('ÁGUA 10ML', 'ÁGUA 20ML', 'GAZE 10CM', 'LUVA');
    await busca.filterProdutos('agua');
    await busca.pesquisa('10');
    expect(nomes()).toEqual(['ÁGUA 10ML']);
    await busca.filterProdutos('10');
    expect(busca.filtros()).toEqual(['agua', '10']);
    // Found neither within the filters nor alone, so the filters stay.
    await busca.pesquisa('xyz');
    expect([nomes(), busca.filtros()]).toEqual([[], ['agua', '10']]);
    // Nothing matches within "agua" and "10", but the last text alone finds the glove, and the
    // filters are dropped.
    await busca.pesquisa('luva');
    expect([nomes(), busca.filtros()]).toEqual([['LUVA'], []]);
    await busca.refreshProduto();
    expect(nomes()).toHaveLength(4);
  });
});
