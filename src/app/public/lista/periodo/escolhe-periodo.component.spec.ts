/*
 * Submits the period form with a given start and end, and checks that it either closes the window
 * with the accepted period or shows one warning, never both.
 */
import { TestBed } from '@angular/core/testing';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { Janela } from '../../lib/zumel/janela.service';
import { EscolhePeriodoComponent } from './escolhe-periodo.component';

it.each([
  { caso: 'one day', inicio: '2026-03-10', fim: '2026-03-10', fica: { inicio: '2026-03-10', fim: '2026-03-10' } },
  {
    caso: 'not before the first day',
    inicio: '2025-12-31',
    fim: '2026-03-10',
    fica: { inicio: '2026-01-01', fim: '2026-03-10' },
  },
  { caso: 'the end before the start', inicio: '2026-03-11', fim: '2026-03-10', fica: undefined },
  { caso: 'an empty day', inicio: '', fim: '2026-03-10', fica: undefined },
])('$caso', async ({ inicio, fim, fica }) => {
  const celular = new CelularDeTeste();
  const fecha = vi.fn(async () => undefined);
  // A real `Janela` around a spy, so that what the form closes with can be read from its calls.
  TestBed.configureTestingModule({ providers: [celular.provedores, { provide: Janela, useValue: new Janela(fecha) }] });
  const tela = TestBed.createComponent(EscolhePeriodoComponent);
  tela.componentRef.setInput('periodo', { inicio, fim });
  tela.componentRef.setInput('minimo', '2026-01-01');
  // The form has to be rendered first; the optional call below would skip a missing one silently.
  await tela.whenStable();
  (tela.nativeElement as HTMLElement).querySelector('form')?.dispatchEvent(new Event('submit'));
  await tela.whenStable();
  // `fica` is the period expected on closing; undefined means refused.
  expect(fecha.mock.calls).toEqual(fica ? [[fica]] : []);
  expect(celular.avisos).toHaveLength(fica ? 0 : 1);
});
