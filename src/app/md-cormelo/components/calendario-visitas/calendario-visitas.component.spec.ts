/*
 * Checks that applying a state in the visit filter still hands back the days it was opened with.
 * The window is replaced by an object whose fecha records the result; the test ticks the first
 * checkbox, submits the form and looks at that record.
 */
import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { CalendarioVisitasComponent, type FiltroEscolhido } from './calendario-visitas.component';
import { espera } from '../../../../testes/espera';

it('a state that is chosen keeps the days on show', async () => {
  const escolhidos: FiltroEscolhido[] = [];
  const fecha = async (filtro: FiltroEscolhido) => void escolhidos.push(filtro);
  TestBed.configureTestingModule({ providers: [{ provide: Janela, useValue: { fecha } }] });
  TestBed.inject(CargaInicialUtil).dadosGerais = { usuarioVisitaAcesso: 'TECNICO' } as DadosGerais;
  const tela = TestBed.createComponent(CalendarioVisitasComponent);
  const dias = { inicio: '2026-12-01', fim: '2026-12-31' };
  tela.componentRef.setInput('dias', dias);
  await tela.whenStable();
  const elemento = tela.nativeElement as HTMLElement;
  elemento.querySelector<HTMLElement>('[role=checkbox]')?.click();
  elemento.querySelector('form')?.dispatchEvent(new Event('submit'));
  // Applying awaits the validation first, so the window closes only after the submit event has
  // returned.
  await espera(() => expect(escolhidos).toMatchObject([{ dias, status: [0] }]));
});
