/*
 * Runs the visit screen against a test database to check that typed input is kept. One test types
 * as technician and as supervisor, then opens the screen anew and expects the text to be there.
 * The other switches between a known contact and a typed one, and reads the stored row after each
 * choice.
 */
import { registerLocaleData } from '@angular/common';
import pt from '@angular/common/locales/pt';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import { abreVisitas, agendamento, visita } from '../../../../testes/abre-visitas';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { espera } from '../../../../testes/espera';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { IncluirVisitaComponent } from './incluir-visita.component';

// Angular can format in pt-BR only after that locale's data is registered.
registerLocaleData(pt, 'pt-BR');

it.each([
  { quem: 'TECNICO', status: 1, campo: 'Nome' },
  { quem: 'SUPERVISOR', status: 2, campo: 'Código do produto' },
])('what a $quem has typed outlives the app', async ({ quem, status, campo }) => {
  TestBed.configureTestingModule({
    providers: [new ServidorFalso({}).provedores, { provide: Janela, useValue: {} }],
  });
  await abreBancoDeTeste();
  const marcado = agendamento({ status, cnpj: '45.987.001/0001-40' });
  const { agendamentos, visitas } = await abreVisitas(quem);
  const produtos = JSON.stringify([{ id: 1, nome: 'SABÃO', quantidade: 1, aprovado: true }]);
  await agendamentos.insertBatch([marcado]);
  // The latitude marks the visit as already begun; without one the technician's screen would look
  // for a position and hold back its writes.
  await visitas.insertBatch([visita({ status, latitude: '-25', produtos })]);
  const abre = async () => {
    const tela = TestBed.createComponent(IncluirVisitaComponent);
    tela.componentRef.setInput('agendamento', marcado);
    tela.componentRef.setInput('analysis', status === 2);
    const acha = () =>
      [...(tela.nativeElement as HTMLElement).querySelectorAll('ion-input')].find(({ label }) =>
        label?.startsWith(campo),
      );
    await espera(() => expect(acha()).toBeDefined());
    return acha()!;
  };
  const digitado = await abre();
  // Three letters without a pause: those typed while a write is still waiting must be stored too,
  // not just the first.
  for (const value of ['B', 'BI', 'BIA']) {
    Object.assign(digitado, { value }).dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  }
  // Each attempt opens a new screen, as after a restart. One opened before the write finished
  // would go on showing the old value.
  await espera(async () => expect((await abre()).value).toBe('BIA'));
});

it('a known contact chosen by mistake takes nothing from the person who was typed', async () => {
  TestBed.configureTestingModule({
    providers: [new ServidorFalso({}).provedores, { provide: Janela, useValue: {} }],
  });
  await abreBancoDeTeste();
  const { agendamentos, visitas } = await abreVisitas();
  // Two appointments at the same company: number 1 is past and supplies the known contact, number
  // 2 is the one being filled in.
  const [antes, agora] = [3, 1].map((status, i) => agendamento({ id: i + 1, status, cnpj: '45.987.001/0001-40' }));
  await agendamentos.insertBatch([antes, agora]);
  await visitas.insertBatch([
    visita({ status: 3, nomeContatoUm: 'CECÍLIA', cargoContatoUm: 'Sócia' }),
    visita({ id: 2, codigoAgendamento: 2, latitude: '-25' }),
  ]);
  const tela = TestBed.createComponent(IncluirVisitaComponent);
  tela.componentRef.setInput('agendamento', agora);
  const acha = <E extends Element>(seletor: string) => (tela.nativeElement as HTMLElement).querySelector<E>(seletor);
  await espera(() => expect(acha('ion-input')).not.toBeNull());
  Object.assign(acha('ion-input')!, { value: 'BIA' }).dispatchEvent(new CustomEvent('ionInput'));
  acha<HTMLElement>('nav button')!.click();
  await espera(() => expect(acha('ion-select')).not.toBeNull());
  // Choosing CECÍLIA brings her role along; going back to the empty choice must restore BIA and
  // also take away the role 'Sócia', which was never hers.
  for (const [value, esperado] of [
    ['CECÍLIA', { nomeContatoUm: 'CECÍLIA', cargoContatoUm: 'Sócia' }],
    ['', { nomeContatoUm: 'BIA', cargoContatoUm: null }],
  ]) {
    acha('ion-select')!.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await espera(async () => expect(await visitas.findOne(2)).toMatchObject(esperado as object));
  }
});
