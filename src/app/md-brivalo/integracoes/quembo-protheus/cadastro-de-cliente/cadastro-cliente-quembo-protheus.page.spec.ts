/*
 * Drives the real registration page over a test database, with the server, the look-up and the
 * questions replaced. The first test holds back the reading of the draft to see that no field
 * appears too early. The second types one number and then another, and watches the stored draft
 * rather than the screen.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { espera } from '../../../../../testes/espera';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { ConsultaCadastro } from '../../../pages/cadastro/consulta-cadastro';
import type { CadastroNoServidor } from '../../../pages/cadastro/zelt-view-cadastro.service';
import { CadastroClienteQuemboProtheusPage } from './cadastro-cliente-quembo-protheus.page';
import { CADASTRO_VAZIO, RascunhoDoCadastro } from './rascunho-do-cadastro';

it('nothing can be typed before the draft is there, which would take its place', async () => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  await abreBancoDeTeste();
  const rascunho = TestBed.inject(RascunhoDoCadastro);
  // The first reading gives the id under which the draft is then written. The result of the next
  // one is kept before `le` is replaced below.
  const { id } = await rascunho.le();
  await rascunho.grava(id, { ...CADASTRO_VAZIO, razao: 'NOVA LTDA' });
  const lido = await rascunho.le();
  // A promise runs its function at once, so `libera` is the real resolver before anything waits
  // for it.
  let libera: () => void = () => undefined;
  const livre = new Promise<void>((resolve) => (libera = resolve));
  // The first reading fails, and the retry hangs until `libera` is called.
  vi.spyOn(rascunho, 'le')
    .mockRejectedValueOnce(new Error('database is locked'))
    .mockReturnValue(livre.then(() => lido));

  const tela = TestBed.createComponent(CadastroClienteQuemboProtheusPage);
  const elemento = tela.nativeElement as HTMLElement;
  await espera(() => expect(elemento.textContent).toContain('O cadastro não foi lido.'));
  elemento.querySelector('app-falha ion-button')?.dispatchEvent(new Event('click'));
  await tela.whenStable();
  // The retry is still waiting, so there must be no field to type in.
  expect(elemento.querySelector('ion-input')).toBeNull();
  libera();
  const valores = () => [...elemento.querySelectorAll('ion-input')].map(({ value }) => value);
  await espera(() => expect(valores()).toContain('NOVA LTDA'));
});

// The e-mail is typed by hand, the other fields come from the look-up. A new registration begins
// without it and a corrected number keeps it. With `deixa` the page is built anew, so what was
// found and what was typed must be told apart from the draft alone.
it.each([
  { botao: 'Novo cadastro', emailfin: '' },
  { botao: 'Novo cadastro', deixa: true, emailfin: '' },
  { botao: 'Corrigir o número', deixa: true, emailfin: 'ana@primeira.com' },
])('a draft for another number, "$botao", left before: $deixa', async ({ botao, deixa, emailfin }) => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  await abreBancoDeTeste();
  const cadastros: Record<string, Partial<CadastroNoServidor>> = {
    '11.222.333/0001-81': { razaoSocial: 'PRIMEIRA LTDA', inscricaoEstadual: '123' },
    '44.555.666/0001-81': { razaoSocial: 'OUTRA LTDA' },
  };
  vi.spyOn(TestBed.inject(ConsultaCadastro), 'consulta').mockImplementation(
    async (cnpj) => cadastros[cnpj] as CadastroNoServidor,
  );
  vi.spyOn(TestBed.inject(MessageService), 'pergunta').mockResolvedValue({ botao, valores: {} });
  const rascunho = TestBed.inject(RascunhoDoCadastro);
  // Repeats the reading until the draft holds the values, since the page saves it in its own time.
  const guardou = (dados: object) =>
    espera(async () => expect((await rascunho.le()).dadosCliente).toMatchObject(dados));
  const abre = async () => {
    const elemento = TestBed.createComponent(CadastroClienteQuemboProtheusPage).nativeElement as HTMLElement;
    const campo = (rotulo: string) =>
      [...elemento.querySelectorAll('ion-input')].find(({ label }) => label?.startsWith(rotulo));
    // Fields exist only once the draft is read.
    await espera(() => expect(campo('CPF')).toBeDefined());
    return (rotulo: string, value: string) => {
      // Ionic sends `ionInput` while typing and `ionChange` when the value is committed, and the
      // test needs both.
      for (const evento of ['ionInput', 'ionChange']) {
        campo(rotulo)!.value = value;
        campo(rotulo)!.dispatchEvent(new CustomEvent(evento, { detail: { value } }));
      }
    };
  };

  let digita = await abre();
  digita('CPF', '11.222.333/0001-81');
  await guardou({ razao: 'PRIMEIRA LTDA', inscricao: '123' });
  digita('E-mail', 'ana@primeira.com');
  // Waits for the e-mail to be stored, or a page opened next could read a draft without it.
  await guardou({ emailfin: 'ana@primeira.com' });
  if (deixa) digita = await abre();
  digita('CPF', '44.555.666/0001-81');
  // The second company has no state registration, so the first one's 123 must go in every case.
  await guardou({ cpfcnpj: '44.555.666/0001-81', razao: 'OUTRA LTDA', inscricao: '', emailfin });
});
