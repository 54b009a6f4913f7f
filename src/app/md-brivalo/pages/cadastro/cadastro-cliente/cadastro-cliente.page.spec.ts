import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { espera } from '../../../../../testes/espera';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { RascunhoFormularioRepository } from '../../../repositories/rascunho-formulario.repository';
import { ConsultaCadastro } from '../consulta-cadastro';
import type { CadastroNoServidor } from '../zelt-view-cadastro.service';
import { CadastroClientePage } from './cadastro-cliente.page';

const CADASTROS: Record<string, string> = { '11.222.333/0001-81': 'PRIMEIRA LTDA', '44.555.666/0001-81': 'OUTRA LTDA' };

it.each([
  { caso: 'a client with a new owner', cliente: { razaoSocial: 'PRIMEIRA LTDA', fantasia: '' } },
  { caso: 'a draft that has outlived the app', cliente: undefined },
])('another CNPJ brings its own name, and nothing that was typed for the first, for $caso', async ({ cliente }) => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  await abreBancoDeTeste();
  const dadosGerais = { vendedorEscolhido: { vendedorId: 57, vendedorNome: 'MARINA' } };
  TestBed.inject(CargaInicialUtil).dadosGerais = dadosGerais as DadosGerais;
  vi.spyOn(TestBed.inject(ConsultaCadastro), 'consulta').mockImplementation(
    async (cnpj) => ({ razaoSocial: CADASTROS[cnpj] }) as CadastroNoServidor,
  );
  const pergunta = vi.spyOn(TestBed.inject(MessageService), 'pergunta');
  pergunta.mockResolvedValue({ botao: 'Novo cadastro', valores: {} });

  const abre = async () => {
    const tela = TestBed.createComponent(CadastroClientePage);
    if (cliente) tela.componentRef.setInput('cliente', { ...cliente, cpfCnpj: '11222333000181' });
    const campos = () => [...(tela.nativeElement as HTMLElement).querySelectorAll('ion-input')];
    await espera(() => expect(campos()).not.toHaveLength(0));
    const digita = async (rotulo: string, value: string) => {
      const campo = campos().find(({ label }) => label?.startsWith(rotulo))!;
      campo.value = value;
      for (const evento of ['ionInput', 'ionChange']) {
        campo.dispatchEvent(new CustomEvent(evento, { detail: { value } }));
      }
      await tela.whenStable();
    };
    const mostra = (valor: string) => espera(() => expect(campos().map(({ value }) => value)).toContain(valor));
    return { campos, digita, mostra };
  };
  if (!cliente) {
    const { digita, mostra } = await abre();
    // Each number is a registration of its own, also while nothing else was typed.
    await digita('CPF', '44.555.666/0001-81');
    await mostra('OUTRA LTDA');
    const chave = async () =>
      (await TestBed.inject(RascunhoFormularioRepository).findOneBy({ parte: 'chave' }))?.conteudo;
    await espera(async () => expect(await chave()).toBeDefined());
    const daOutra = await chave();
    await digita('CPF', '11.222.333/0001-81');
    await mostra('PRIMEIRA LTDA');
    await espera(async () => expect([daOutra, undefined]).not.toContain(await chave()));
  }
  const { campos, digita, mostra } = await abre();
  await digita('E-mail', 'ana@primeira.com');
  expect(pergunta).not.toHaveBeenCalled();
  await digita('CPF', '44.555.666/0001-81');
  await mostra('OUTRA LTDA');
  expect(campos().map(({ value }) => value)).not.toContain('ana@primeira.com');
});
