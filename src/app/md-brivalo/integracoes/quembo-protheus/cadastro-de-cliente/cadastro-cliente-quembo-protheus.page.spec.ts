import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { ConsultaCadastro } from '../../../pages/cadastro/consulta-cadastro';
import type { CadastroNoServidor } from '../../../pages/cadastro/zelt-view-cadastro.service';
import { CadastroClienteQuemboProtheusPage } from './cadastro-cliente-quembo-protheus.page';
import { CADASTRO_VAZIO, RascunhoDoCadastro } from './rascunho-do-cadastro';

it('nothing can be typed before the draft is there, which would take its place', async () => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  await abreBancoDeTeste();
  const rascunho = TestBed.inject(RascunhoDoCadastro);
  const { id } = await rascunho.le();
  await rascunho.grava(id, { ...CADASTRO_VAZIO, razao: 'NOVA LTDA' });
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
  expect(elemento.querySelector('ion-input')).toBeNull();
  libera();
  const valores = () => [...elemento.querySelectorAll('ion-input')].map(({ value }) => value);
  await vi.waitFor(() => expect(valores()).toContain('NOVA LTDA'));
});

it.each([
  { botao: 'Novo cadastro', razao: 'OUTRA LTDA', emailfin: '' },
  { botao: 'Corrigir o número', razao: 'OUTRA LTDA', emailfin: 'ana@primeira.com' },
])('a draft that was left, another number, "$botao"', async ({ botao, ...esperado }) => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  await abreBancoDeTeste();
  const rascunho = TestBed.inject(RascunhoDoCadastro);
  const { id } = await rascunho.le();
  const primeira = { cpfcnpj: '11.222.333/0001-81', razao: 'PRIMEIRA LTDA', emailfin: 'ana@primeira.com' };
  await rascunho.grava(id, { ...CADASTRO_VAZIO, ...primeira });
  const achada = { razaoSocial: 'OUTRA LTDA' } as CadastroNoServidor;
  vi.spyOn(TestBed.inject(ConsultaCadastro), 'consulta').mockResolvedValue(achada);
  vi.spyOn(TestBed.inject(MessageService), 'pergunta').mockResolvedValue({ botao, valores: {} });

  const tela = TestBed.createComponent(CadastroClienteQuemboProtheusPage);
  const elemento = tela.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(elemento.querySelector('ion-input')).not.toBeNull());
  const numero = elemento.querySelector('ion-input')!;
  numero.value = '44.555.666/0001-81';
  numero.dispatchEvent(new CustomEvent('ionInput', { detail: { value: numero.value } }));
  numero.dispatchEvent(new CustomEvent('ionChange', { detail: { value: numero.value } }));
  await vi.waitFor(async () => {
    expect((await rascunho.le()).dadosCliente).toMatchObject({ cpfcnpj: '44.555.666/0001-81', ...esperado });
  });
});
