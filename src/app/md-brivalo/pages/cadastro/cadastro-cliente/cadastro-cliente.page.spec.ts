import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { ConsultaCadastro } from '../consulta-cadastro';
import type { CadastroNoServidor } from '../zelt-view-cadastro.service';
import { CadastroClientePage } from './cadastro-cliente.page';

const CADASTROS: Record<string, string> = { '11.222.333/0001-81': 'PRIMEIRA LTDA', '44.555.666/0001-81': 'OUTRA LTDA' };

it.each([
  { caso: 'a client with a new owner', cliente: { razaoSocial: 'PRIMEIRA LTDA', fantasia: '' } },
  { caso: 'a draft that has outlived the app', cliente: undefined },
])('a new CNPJ brings its own name, for $caso', async ({ cliente }) => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  await abreBancoDeTeste();
  const dadosGerais = { vendedorEscolhido: { vendedorId: 57, vendedorNome: 'MARINA' } };
  TestBed.inject(CargaInicialUtil).dadosGerais = dadosGerais as DadosGerais;
  vi.spyOn(TestBed.inject(ConsultaCadastro), 'consulta').mockImplementation(
    async (cnpj) => ({ razaoSocial: CADASTROS[cnpj] }) as CadastroNoServidor,
  );

  const abre = async () => {
    const tela = TestBed.createComponent(CadastroClientePage);
    if (cliente) tela.componentRef.setInput('cliente', { ...cliente, cpfCnpj: '11222333000181' });
    const elemento = tela.nativeElement as HTMLElement;
    const campos = () => [...elemento.querySelectorAll('ion-input')];
    await vi.waitFor(() => expect(campos()).not.toHaveLength(0));
    return async (cnpj: string) => {
      const [numero] = campos();
      numero.value = cnpj;
      for (const evento of ['ionInput', 'ionChange']) {
        numero.dispatchEvent(new CustomEvent(evento, { detail: { value: cnpj } }));
      }
      await vi.waitFor(() => expect(campos().map(({ value }) => value)).toContain(CADASTROS[cnpj]));
      await tela.whenStable();
    };
  };
  if (!cliente) await (await abre())('11.222.333/0001-81');
  await (
    await abre()
  )('44.555.666/0001-81');
});
