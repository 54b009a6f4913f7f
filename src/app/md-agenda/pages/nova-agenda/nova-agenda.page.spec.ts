/*
 * Tests the form for new visits on a real component with a test database, a fixed clock and a test
 * device that collects the notices. The helper abre prepares a supervisor, three sellers and one
 * existing visit, then opens the page with one client from the address. The cases drive the
 * rendered fields and buttons and check the dates shown, the notices, the stored rows and the
 * answer of podeSair. They cover refused dates, a form left open past midnight, leaving with
 * unsaved clients and a change of seller.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreAgenda } from '../../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { EscolheClientes } from '../../../md-brivalo/pages/cliente/escolhe-clientes';
import type { ClienteDaLista } from '../../../md-brivalo/repositories/cliente.repository';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { Relogio } from '../../../public/relogio';
import { NovaAgendaPage } from './nova-agenda.page';

async function abre() {
  const celular = new CelularDeTeste();
  // Months count from 0, so this is 10 March 2026 at 9:00. The object is returned so that a test
  // can replace agora and move the day on.
  const relogio = { agora: () => new Date(2026, 2, 10, 9) };
  TestBed.configureTestingModule({ providers: [celular.provedores, { provide: Relogio, useValue: relogio }] });
  const rosana = { vendedorId: 50, vendedorNome: 'ROSANA', usuarioId: 150 };
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    isUsuarioSupervisor: true,
    loginId: 3,
    vendedorEscolhido: rosana,
  } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define({ usaModuloSupervisor: true });
  await abreBancoDeTeste();
  await insere('VENDEDOR', { id: 57, nome: 'MARINA', usuarioId: 157 }, { id: 58, nome: 'HEITOR', usuarioId: 158 });
  // Leaves one row in AGENDA, which the overnight test later expects to find alone.
  const banco = await abreAgenda({ id: 1, cliente_id: 1001 });
  const tela = TestBed.createComponent(NovaAgendaPage);
  const clientes = [{ id: 1001, razaoSocial: 'ANA', fantasia: '' }];
  tela.componentRef.setInput('listaClienteAgendamento', JSON.stringify(clientes));
  const elemento = tela.nativeElement as HTMLElement;
  // The notice stays for a moment, and shows what it speaks of.
  vi.spyOn(TestBed.inject(MessageService), 'errorLoading').mockImplementation(async (texto) => {
    celular.avisos.push(texto);
    await tela.whenStable();
  });
  // The seller select appears only after asynchronous work, so the tests start once it is there.
  await espera(() => expect(elemento.querySelector('ion-select')).not.toBeNull());
  return {
    banco,
    celular,
    relogio,
    elemento,
    datas: () => [...elemento.querySelectorAll('ion-input')].map(({ value }) => value),
    // Field 0 is the first day and field 1 the last. The value is put on the element before
    // ionInput is sent, as typing would leave it.
    async digita(qual: number, data: string) {
      const campo = elemento.querySelectorAll('ion-input')[qual];
      Object.assign(campo, { value: data }).dispatchEvent(new CustomEvent('ionInput'));
      await tela.whenStable();
    },
    tela,
  };
}

it('a day that is refused does not stay in its field', async () => {
  const { celular, datas, digita } = await abre();
  await digita(1, '2026-03-12');
  // The day before the clock's today falls back to 10 March, while the last day keeps 12 March.
  await digita(0, '2026-03-09');
  await espera(() => expect(datas()).toEqual(['2026-03-10', '2026-03-12']));
  await digita(0, '2026-03-11');
  // 10 March is not in the past but lies before the first day, 11 March, so the last day is pulled
  // up to 11 March with the other notice.
  await digita(1, '2026-03-10');
  await espera(() => expect(datas()).toEqual(['2026-03-11', '2026-03-11']));
  expect(celular.avisos).toEqual([
    'A data não pode ser anterior a hoje.',
    'A data final não pode ser anterior à inicial.',
  ]);
});

it('a form that was left open overnight schedules nothing for the day before', async () => {
  const { banco, celular, datas, elemento, relogio } = await abre();
  // The clock moves to the next morning while both fields still hold 10 March.
  relogio.agora = () => new Date(2026, 2, 11, 8);
  elemento.querySelector<HTMLElement>('ion-footer ion-button')?.click();
  await espera(() => expect(datas()).toEqual(['2026-03-11', '2026-03-11']));
  expect(celular.avisos).toEqual(['A data não pode ser anterior a hoje.']);
  // Only the row inserted by abre is there: the tap corrected the dates and stopped before
  // creating anything.
  expect(await banco.findGeneric('SELECT id FROM AGENDA')).toEqual([{ id: 1 }]);
});

it('asks before clients that were chosen here are lost, and not once they are scheduled', async () => {
  const { celular, elemento, tela } = await abre();
  const p = tela.componentInstance;
  // The list still is the one from the address, so leaving needs no question.
  expect(await p.podeSair()).toBe(true);
  vi.spyOn(TestBed.inject(EscolheClientes), 'paraAgendar').mockResolvedValue([
    { id: 1002, razaoSocial: 'BIA', fantasia: '' } as ClienteDaLista,
  ]);
  elemento.querySelector<HTMLElement>('ion-content .secundario')?.click();
  await espera(() => expect(elemento.textContent).toContain('1002 - BIA'));
  vi.spyOn(TestBed.inject(NavController), 'navigateBack').mockResolvedValue(true);
  // A client added on the screen makes podeSair ask, and without a confirmation the answer is
  // false.
  expect(await p.podeSair()).toBe(false);
  elemento.querySelector<HTMLElement>('ion-footer ion-button')?.click();
  await espera(() => expect(celular.avisos.at(-1)).toContain('Agendamento realizado'));
  // After scheduling, the same list no longer holds the user back.
  expect(await p.podeSair()).toBe(true);
});

it('the clients of one seller are not scheduled for another', async () => {
  const { elemento, tela } = await abre();
  expect(elemento.textContent).toContain('1001 - ANA');
  const vendedor = elemento.querySelector('ion-select')!;
  // Seller 58 takes the place of the one at work, which must empty the list that came with the
  // address.
  vendedor.dispatchEvent(new CustomEvent('ionChange', { detail: { value: 58 } }));
  await tela.whenStable();
  expect(elemento.textContent).toContain('Escolha os clientes');
});
