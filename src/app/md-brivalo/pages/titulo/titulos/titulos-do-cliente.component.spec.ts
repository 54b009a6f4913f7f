/*
 * Checks the list of a client's bills on a rendered component: paging, the groups of overdue and
 * coming bills, the text search, and the sending of receipts that wait. Most of it runs on 45
 * bills with one due date per day and a clock fixed at 10 March 2026, so the expected counts
 * follow from the dates.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { espera } from '../../../../../testes/espera';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { Lista } from '../../../../public/lista/lista';
import { Relogio } from '../../../../public/relogio';
import type { TituloModel } from '../../../model/cliente.model';
import { TituloRepository } from '../../../repositories/titulo.repository';
import { TitulosDoClienteComponent } from './titulos-do-cliente.component';

describe('TitulosDoClienteComponent', () => {
  // Builds the screen with its data loaded and returns it with small helpers. Those that act wait
  // until the view is stable, so a count can be read right after them.
  async function abre() {
    const celular = new CelularDeTeste();
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        celular.provedores,
        { provide: Relogio, useValue: { agora: () => new Date(2026, 2, 10) } },
      ],
    });
    await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'SAP' } as DadosGerais;
    // From 8 March on, one day per bill. The dates are made in UTC because `toISOString` writes
    // UTC; local ones could slip to the day before.
    const dias = Array.from({ length: 45 }, (_, i) => new Date(Date.UTC(2026, 2, 8 + i)).toISOString().slice(0, 10));
    await insere(
      'TITULO',
      ...dias.map((dataVencimento, i) => ({
        id: i + 1,
        clienteId: 5,
        numeroTitulo: `N${i + 1}`,
        dataVencimento,
        saldo: 1,
      })),
    );
    const lista = new Lista(() => TestBed.inject(TituloRepository).findAll());
    const tela = TestBed.createComponent(TitulosDoClienteComponent);
    tela.componentRef.setInput('clienteId', 5);
    tela.componentRef.setInput('lista', lista);
    // The test loads the list itself, after it has been handed to the component as an input.
    await lista.carrega();
    await tela.whenStable();
    const elemento = tela.nativeElement as HTMLElement;
    const rolagem = () => elemento.querySelector('ion-infinite-scroll') as HTMLIonInfiniteScrollElement;
    return {
      tela,
      lista,
      avisos: celular.avisos,
      quantos: () => elemento.querySelectorAll('app-titulo').length,
      // There are more pages as long as the infinite scroll is not disabled.
      paginas: () => !rolagem().disabled,
      toca: async (texto: string) => {
        // Takes the first button that contains the text. If none does, nothing is clicked and the
        // test fails later, at its count.
        [...elemento.querySelectorAll('button')].find((botao) => botao.textContent.includes(texto))?.click();
        await tela.whenStable();
      },
      rola: async () => {
        // The event is raised by hand, so no real scrolling is needed.
        rolagem().dispatchEvent(new CustomEvent('ionInfinite'));
        await tela.whenStable();
      },
    };
  }

  it('shows 20 more at each end, and pages again after a load', async () => {
    const { tela, lista, avisos, quantos, paginas, rola } = await abre();
    const vistos = [quantos()];
    for (let i = 0; i < 3; i++) {
      await rola();
      vistos.push(quantos());
    }
    // 20 and 20 make 40, the last 5 make 45, and a third scroll adds nothing. The end is announced
    // once, although there were three scrolls.
    expect([vistos, paginas(), avisos]).toEqual([[20, 40, 45, 45], false, ['Fim da lista']]);
    // A new load starts over at the first 20 and switches the paging on again.
    await lista.carrega();
    await tela.whenStable();
    expect([quantos(), paginas()]).toEqual([20, true]);
  });

  it('sends the payments that wait, whether or not the client still has bills', async () => {
    const servidor = new ServidorFalso({ 'POST http://fabricante.test/api/titulo/recebimento': { id: 1 } });
    TestBed.configureTestingModule({ providers: [provideIonicAngular(), servidor.provedores] });
    await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'SAP' } as DadosGerais;
    // Inserted straight into the table, since there is no bill from which it could be registered.
    await insere('recebimento_titulos_cliente', {
      clienteId: 5,
      numeroTitulo: 9,
      valorPago: 30,
      uuid: 'r',
      enviado: 0,
    });
    // An empty list: the sending must not depend on a bill being shown.
    const lista = new Lista<TituloModel>(async () => []);
    const tela = TestBed.createComponent(TitulosDoClienteComponent);
    tela.componentRef.setInput('clienteId', 5);
    tela.componentRef.setInput('lista', lista);
    await lista.carrega();
    await tela.whenStable();
    // The request may come after the view is stable, so the test waits for the request itself.
    await espera(() => expect(servidor.pedidos.map(({ body }) => body)).toMatchObject([{ valorPago: 30 }]));
  });

  it('shows a group whole; a bill is overdue from the day after its due date', async () => {
    const { tela, quantos, paginas, toca } = await abre();
    await toca('Vencidos');
    // Due on 8 and 9 March. The bill due on the 10th, the day of the clock, is not overdue yet and
    // is among the other 43. Both groups show without paging, even though 43 is more than one
    // page.
    expect([quantos(), paginas()]).toEqual([2, false]);
    await toca('A vencer');
    expect([quantos(), paginas()]).toEqual([43, false]);
    // Lower case finds N45 too. The search works within the chosen group, and this bill, the last
    // one due, belongs to it.
    tela.componentRef.setInput('texto', 'n45');
    await tela.whenStable();
    expect(quantos()).toBe(1);
    // A second tap on the chosen group releases it; with the text gone as well, all 45 bills are
    // paged by 20 again.
    await toca('A vencer');
    tela.componentRef.setInput('texto', '');
    await tela.whenStable();
    expect([quantos(), paginas()]).toEqual([20, true]);
  });
});
