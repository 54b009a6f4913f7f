/*
 * Opens the page of overdue bills on a test database and works it through its elements, as a user
 * would. Each test adds its own rows to a common base of one client with three bills, or drops a
 * table, and then waits for the total to follow. The clock stands still on the evening of 31 March
 * 2026, because what is overdue depends on the day.
 */
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { VendedoresComponent } from '../../../md-brivalo/components/vendedores/vendedores.component';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../../public/relogio';
import { InadimplentePage } from './inadimplente.page';

/** Nothing is laid out in a test. */
Element.prototype.scrollTo = () => undefined;
Element.prototype.scrollIntoView = () => undefined;

/**
 * Opens the page, switches to the consolidated view and answers with functions in place of
 * elements: each looks the page up again when called, so it sees what was drawn last.
 */
async function abreConsolidado() {
  const tela = TestBed.createComponent(InadimplentePage);
  const pagina = tela.nativeElement as HTMLElement;
  await tela.whenStable();
  pagina
    .querySelector('ion-segment')!
    .dispatchEvent(new CustomEvent('ionChange', { detail: { value: 'consolidado' } }));
  const fichas = () => [...pagina.querySelectorAll<HTMLElement>('app-fichas button')];
  const campo = () => pagina.querySelector('app-escolha ion-select')!;
  return {
    fichas,
    clientes: () =>
      [...pagina.querySelectorAll('app-escolha ion-select-option')].map((opcao) => opcao.textContent.trim()),
    escolhe: (value: string) => campo().dispatchEvent(new CustomEvent('ionChange', { detail: { value } })),
    // Fails at once when no chip has this text, so the chips must be on the page before the first
    // touch.
    toca: (texto: string) =>
      fichas()
        .find((ficha) => ficha.textContent.trim() === texto)!
        .click(),
    marcadas: () =>
      fichas()
        .filter((ficha) => ficha.getAttribute('aria-checked') === 'true')
        .map((f) => f.textContent.trim()),
    // Sets the seller directly on the component, without going through its own controls.
    trocaVendedor: (id: number) =>
      (
        tela.debugElement.query(By.directive(VendedoresComponent)).componentInstance as VendedoresComponent
      ).vendedor.set({ id } as VendedorModel),
    texto: () => pagina.textContent,
    // Currency formatting puts a no-break space after R$; all white space becomes a plain one so
    // that the expected texts can be typed normally. Without a total on the page the answer is
    // undefined.
    total: () => pagina.querySelector('dd')?.textContent.replace(/\s/g, ' '),
  };
}

describe('InadimplentePage', () => {
  beforeEach(async () => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
    // Months count from 0, so 2 is March. At 22:00 the UTC date is already 1 April in Brazil, and
    // a page that took its day from there would count the bill due on 31 March as overdue.
    vi.spyOn(TestBed.inject(Relogio), 'agora').mockReturnValue(new Date(2026, 2, 31, 22));
    await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 50 } } as DadosGerais;
    await insere('CLIENTE', { id: 1, razaoSocial: 'Ágata' });
    // On that day the three bills are 0, 1 and 75 days late. The first is not overdue, so its 1 is
    // missing from each total: 10 + 100 = 110. The different sizes show which bills a sum
    // contains.
    await insere(
      'TITULO',
      { clienteId: 1, vendedorId: 50, saldo: 1, dataVencimento: '2026-03-31' },
      { clienteId: 1, vendedorId: 50, saldo: 10, dataVencimento: '2026-03-30' },
      { clienteId: 1, vendedorId: 50, saldo: 100, dataVencimento: '2026-01-15' },
    );
  });

  it('narrows the overdue bills to a period, until TOTAL brings them all back', async () => {
    // A fim of 0 means no upper end: the bill 75 days late falls under ACIMA, the one a day late
    // under ATÉ 30.
    await insere(
      'KPI_INADIMPLENCIA_CONSOLIDADO',
      { descricao: 'ATÉ 30', inicio: 1, fim: 30 },
      { descricao: 'ACIMA', inicio: 31, fim: 0 },
    );
    const { fichas, toca, marcadas, total } = await abreConsolidado();
    await espera(() => expect(fichas().map((f) => f.textContent.trim())).toEqual(['ATÉ 30', 'ACIMA', 'TOTAL']));
    for (const { ficha, soma } of [
      { ficha: 'ATÉ 30', soma: 'R$ 10,00' },
      { ficha: 'ACIMA', soma: 'R$ 100,00' },
      { ficha: 'TOTAL', soma: 'R$ 110,00' },
    ]) {
      toca(ficha);
      await espera(() => expect(total()).toBe(soma));
      // The chips exclude one another: choosing one releases the one before.
      expect(marcadas()).toEqual([ficha]);
    }
  });

  it('shows the overdue bills of one client, and those of all again', async () => {
    await insere('CLIENTE', { id: 2, razaoSocial: 'Brasa' });
    // Brasa's bill brings the total of all clients to 110 + 1000.
    await insere('TITULO', { clienteId: 2, vendedorId: 50, saldo: 1000, dataVencimento: '2026-03-01' });
    await insere('KPI_INADIMPLENCIA_CONSOLIDADO', { descricao: 'ATÉ 30', inicio: 1, fim: 30 });
    const { clientes, escolhe, total, trocaVendedor } = await abreConsolidado();
    // Ágata comes before Brasa, although plain order by character code would put the accented
    // letter last.
    await espera(() => expect(clientes()).toEqual(['Todos os clientes', 'Ágata', 'Brasa']));
    escolhe('Ágata');
    await espera(() => expect(total()).toBe('R$ 110,00'));
    escolhe('Todos os clientes');
    await espera(() => expect(total()).toBe('R$ 1.110,00'));

    // Another seller has other clients.
    await insere('TITULO', { clienteId: 2, vendedorId: 58, saldo: 7, dataVencimento: '2026-03-01' });
    escolhe('Ágata');
    await espera(() => expect(total()).toBe('R$ 110,00'));
    // Ágata is still chosen and owes this seller nothing. The 7 of Brasa appears only if the
    // choice is dropped along with the seller.
    trocaVendedor(58);
    await espera(() => expect(total()).toBe('R$ 7,00'));
  });

  it('has all overdue bills in an account without periods', async () => {
    // Without the table of periods the page still has to add up the bills, only without chips.
    await TestBed.inject(SQLiteBrivaloProvider).executeSql('DROP TABLE KPI_INADIMPLENCIA_CONSOLIDADO');
    const { fichas, total } = await abreConsolidado();
    await espera(() => expect(total()).toBe('R$ 110,00'));
    expect(fichas()).toEqual([]);
  });

  it('says that the ERP sends no bills, and not that nothing is owed', async () => {
    await TestBed.inject(SQLiteBrivaloProvider).executeSql('DROP TABLE TITULO');
    const { texto, total } = await abreConsolidado();
    await espera(() => expect(texto()).toContain('A distribuidora não informa estes dados.'));
    // A total of zero would claim that nobody owes anything, so there must be none.
    expect(total()).toBeUndefined();
  });
});
