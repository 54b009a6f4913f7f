/*
 * Drives the waiting component through losses of the network by way of a fake `Rede`, and counts
 * how often `voltou` speaks up while its page is on top, covered, and on top again.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Rede } from '../../../public/aparelho/rede';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { EsperaConexaoComponent } from './espera-conexao.component';

it('tells that the network is back, but not a page that lies below another', async () => {
  const conectada = signal(true);
  TestBed.configureTestingModule({
    providers: [
      { provide: Rede, useValue: { conectada, confere: async () => conectada() } },
      { provide: AgendaDaConta, useValue: { fonte: { online: true } } },
      { provide: MessageService, useValue: {} },
    ],
  });
  const tela = TestBed.createComponent(EsperaConexaoComponent);
  const pagina = tela.nativeElement as HTMLElement;
  // The component looks for the page around it in a microtask, so the class has to be set before
  // the first `await`.
  pagina.classList.add('ion-page');
  let vezes = 0;
  tela.componentInstance.voltou.subscribe(() => vezes++);
  const caiEVolta = async () => {
    // Each state has to settle before the next: without the pause the effect would not see the
    // loss, and nothing would count as a return.
    for (const rede of [false, true]) {
      conectada.set(rede);
      await tela.whenStable();
      tela.detectChanges();
    }
    return vezes;
  };
  await tela.whenStable();
  expect(await caiEVolta()).toBe(1);
  pagina.dispatchEvent(new Event('ionViewWillLeave'));
  expect(await caiEVolta()).toBe(1);
  pagina.dispatchEvent(new Event('ionViewWillEnter'));
  expect(await caiEVolta()).toBe(2);
});
