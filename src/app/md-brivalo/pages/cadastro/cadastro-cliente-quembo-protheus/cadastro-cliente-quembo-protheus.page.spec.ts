/*
 * Checks that the page shows no input while the draft is still being read, and shows the draft's
 * values afterwards. The first read fails, the retry hangs on a promise that the test holds, and
 * the release lets the form appear.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { CadastroClienteQuemboProtheusPage } from './cadastro-cliente-quembo-protheus.page';
import { CADASTRO_VAZIO, RascunhoDoCadastro } from './rascunho-do-cadastro';

it('nothing can be typed before the draft is there, which would take its place', async () => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  await abreBancoDeTeste();
  const rascunho = TestBed.inject(RascunhoDoCadastro);
  const { id } = await rascunho.le();
  await rascunho.grava(id, { ...CADASTRO_VAZIO, razao: 'NOVA LTDA' });
  // Read back before the spy is set, since le no longer reaches the store after it.
  const lido = await rascunho.le();
  let libera: () => void = () => undefined;
  const livre = new Promise<void>((resolve) => (libera = resolve));
  vi.spyOn(rascunho, 'le')
    .mockRejectedValueOnce(new Error('database is locked'))
    .mockReturnValue(livre.then(() => lido));

  const tela = TestBed.createComponent(CadastroClienteQuemboProtheusPage);
  const elemento = tela.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(elemento.textContent).toContain('O cadastro não foi lido.'));
  elemento.querySelector('app-falha ion-button')?.dispatchEvent(new Event('click'));
  await tela.whenStable();
  // The retry is still waiting here; an input now could take text that the draft would then
  // overwrite.
  expect(elemento.querySelector('ion-input')).toBeNull();
  libera();
  const valores = () => [...elemento.querySelectorAll('ion-input')].map(({ value }) => value);
  await vi.waitFor(() => expect(valores()).toContain('NOVA LTDA'));
});
