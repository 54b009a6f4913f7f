/*
 * Drives the registration page through its fields and buttons, with a test database, a fake server
 * and stubbed look-ups. liga has to come before abre: it sets up the providers, the tables and the
 * seller whom the page reads on creation. abre then returns small helpers to type, to wait for a
 * value and to send. The cases cover changing the CNPJ, the address that goes with it, drafts that
 * outlive the page, and sending again with the same key and content.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../../testes/servidor-falso';
import { espera } from '../../../../../testes/espera';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { RascunhoFormularioRepository } from '../../../repositories/rascunho-formulario.repository';
import { ConsultaCadastro } from '../consulta-cadastro';
import type { CadastroNoServidor } from '../zelt-view-cadastro.service';
import { FormulariosGuardados } from '../guardados/formularios-guardados';
import { BuscaListas } from './busca-listas';
import { CadastroClientePage } from './cadastro-cliente.page';

const CADASTROS: Record<string, string> = { '11.222.333/0001-81': 'PRIMEIRA LTDA', '44.555.666/0001-81': 'OUTRA LTDA' };

async function liga(servidor = new ServidorFalso({})) {
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  await abreBancoDeTeste();
  const dadosGerais = { vendedorEscolhido: { vendedorId: 57, vendedorNome: 'MARINA' } };
  TestBed.inject(CargaInicialUtil).dadosGerais = dadosGerais as DadosGerais;
  // The answer has no clienteId, so the page takes the client for a new one; a number outside
  // CADASTROS gives a razaoSocial of undefined.
  vi.spyOn(TestBed.inject(ConsultaCadastro), 'consulta').mockImplementation(
    async (cnpj) => ({ razaoSocial: CADASTROS[cnpj] }) as CadastroNoServidor,
  );
  const pergunta = vi.spyOn(TestBed.inject(MessageService), 'pergunta');
  pergunta.mockResolvedValue({ botao: 'Novo cadastro', valores: {} });
  return pergunta;
}

/**
 * With a client the page opens as an update with his name filled in; without one it takes up the
 * draft of the menu's form, if there is one.
 */
async function abre(cliente?: { razaoSocial: string; fantasia: string }) {
  const tela = TestBed.createComponent(CadastroClientePage);
  if (cliente) tela.componentRef.setInput('cliente', { ...cliente, cpfCnpj: '11222333000181' });
  const elemento = tela.nativeElement as HTMLElement;
  const campos = () => [...elemento.querySelectorAll('ion-input')];
  await espera(() => expect(campos()).not.toHaveLength(0));
  const digita = async (rotulo: string, value: string) => {
    const campo = campos().find(({ label }) => label?.startsWith(rotulo))!;
    campo.value = value;
    // Ionic's input emits ionInput while one types and ionChange once the value is settled; the
    // test has to send both, as setting value alone emits neither.
    for (const evento of ['ionInput', 'ionChange']) {
      campo.dispatchEvent(new CustomEvent(evento, { detail: { value } }));
    }
    await tela.whenStable();
  };
  const mostra = (valor: string) => espera(() => expect(campos().map(({ value }) => value)).toContain(valor));
  // TestBed does not run Ionic's view hooks, so a test that needs the lists of choices calls this
  // itself.
  const entra = () => tela.componentInstance.ionViewWillEnter();
  return { campos, digita, mostra, entra, envia: () => elemento.querySelector<HTMLElement>('.principal')!.click() };
}

it.each([
  { caso: 'a client with a new owner', cliente: { razaoSocial: 'PRIMEIRA LTDA', fantasia: '' } },
  { caso: 'a draft that has outlived the app', cliente: undefined },
])('another CNPJ brings its own name, and nothing that was typed for the first, for $caso', async ({ cliente }) => {
  const pergunta = await liga();
  if (!cliente) {
    const { digita, mostra } = await abre(cliente);
    // Each number is a registration of its own, also while nothing else was typed.
    await digita('CPF', '44.555.666/0001-81');
    await mostra('OUTRA LTDA');
    const chave = async () =>
      (await TestBed.inject(RascunhoFormularioRepository).findOneBy({ parte: 'chave' }))?.conteudo;
    await espera(async () => expect(await chave()).toBeDefined());
    const daOutra = await chave();
    await digita('CPF', '11.222.333/0001-81');
    await mostra('PRIMEIRA LTDA');
    // undefined is ruled out too: between the removal of one draft and the writing of the next
    // there may be no key at all, which would pass as a different one.
    await espera(async () => expect([daOutra, undefined]).not.toContain(await chave()));
  }
  const { campos, digita, mostra } = await abre(cliente);
  await digita('E-mail', 'ana@primeira.com');
  expect(pergunta).not.toHaveBeenCalled();
  await digita('CPF', '44.555.666/0001-81');
  await mostra('OUTRA LTDA');
  expect(campos().map(({ value }) => value)).not.toContain('ana@primeira.com');
  // The first one waits under its own number.
  const guardados = await TestBed.inject(FormulariosGuardados).lista();
  expect(guardados.map(({ nome, detalhe }) => `${nome}: ${detalhe}`)).toContain(
    `PRIMEIRA LTDA: ${cliente ? 'Atualização' : 'Cadastro'} · 11.222.333/0001-81 · falta terminar`,
  );
});

it("an address is that of one look-up, or the seller's own, also after another CNPJ", async () => {
  const enderecoDoCep = { logradouro: 'Rua XV', bairro: 'Centro', localidade: 'CURITIBA', uf: 'PR' };
  const servidor = new ServidorFalso({ 'GET http://cep.test/ws/80010123/json': () => enderecoDoCep });
  // With this answer the page is expected to carry on in the same form, so the typed address meets
  // the look-up of another number.
  (await liga(servidor)).mockResolvedValue({ botao: 'Corrigir o número', valores: {} });
  const enderecos: Record<string, Partial<CadastroNoServidor>> = {
    '11.222.333/0001-81': { cep: '81000-100', logradouro: 'Rua A', numero: '1', cidade: 'CURITIBA', uf: 'PR' },
    '44.555.666/0001-81': { cep: '01000-200', logradouro: 'Rua B', numero: '2', cidade: 'SAO PAULO', uf: 'SP' },
  };
  vi.spyOn(TestBed.inject(ConsultaCadastro), 'consulta').mockImplementation(
    async (cnpj) => ({ razaoSocial: CADASTROS[cnpj], ...enderecos[cnpj] }) as CadastroNoServidor,
  );
  const { campos, digita, mostra } = await abre();
  const endereco = () =>
    ['CEP', 'Número', 'Rua', 'Cidade', 'UF'].map(
      (rotulo) => campos().find(({ label }) => label?.startsWith(rotulo))!.value,
    );
  await digita('CPF', '44.555.666/0001-81');
  await mostra('Rua B');
  await digita('CPF', '11.222.333/0001-81');
  await mostra('Rua A');
  expect(endereco()).toEqual(['81000-100', '1', 'Rua A', 'CURITIBA', 'PR']);
  await digita('CEP', '80010-123');
  await mostra('Rua XV');
  await digita('CPF', '44.555.666/0001-81');
  await mostra('OUTRA LTDA');
  // Rua XV came by the postcode that the seller typed, so Rua B is not put in. The number is
  // empty: 1 had come with the first CNPJ, and 2 belongs to the other street.
  expect(endereco()).toEqual(['80010-123', '', 'Rua XV', 'CURITIBA', 'PR']);
});

// Status 0 is how Angular reports a request that got no answer; 502 comes from a gateway.
it.each([0, 502])('what was finished and met no server (%i) waits, and leaves as it stood, once', async (falha) => {
  const chaves: unknown[] = [];
  let perde = true;
  const servidor = new ServidorFalso({
    'POST http://fabricante.test/api/cadastro/cliente': ({ headers, body }: HttpRequest<FormData>) => {
      chaves.push([headers.get('Idempotency-Key'), body!.get('cadastro')]);
      return perde ? falha : { id: 1 };
    },
  });
  await liga(servidor);
  const aviso = vi.spyOn(TestBed.inject(MessageService), 'alertaComOk').mockResolvedValue();
  // A known client needs neither photos nor an address, so the buyer's two fields complete the
  // form.
  const { digita, envia } = await abre({ razaoSocial: 'PRIMEIRA LTDA', fantasia: '' });
  await digita('Nome do comprador', 'Ana');
  await digita('Telefone do comprador', '(41) 99988-7766');
  envia();
  // The page shows this notice after it has stored the form, so the list can be read from here on.
  await espera(() => expect(String(aviso.mock.lastCall?.[1])).toContain('Guardado neste aparelho!'));
  const guardados = TestBed.inject(FormulariosGuardados);
  const [{ id, pronto }] = await guardados.lista();
  expect(pronto).toBe(true);
  perde = false;
  await guardados.envia(id);
  // One comparison covers three things: there were two requests, and the second carried the same
  // key and the same content.
  expect(chaves).toEqual([chaves[0], chaves[0]]);
  expect(await guardados.lista()).toEqual([]);
});

it.each([
  { resposta: 'Abrir o guardado', fica: '' },
  { resposta: 'Continuar aqui', fica: '11.222.333/0001-81' },
])('a CNPJ whose registration waits to be sent is named: $resposta', async ({ resposta, fica }) => {
  const pergunta = await liga();
  // The seller takes his time, in which the form shows what he has typed.
  pergunta.mockImplementation(async () => {
    await new Promise((pronto) => setTimeout(pronto, 50));
    return { botao: resposta, valores: {} };
  });
  const dados = { cpfCnpj: '11.222.333/0001-81', razaoSocial: 'PRIMEIRA LTDA' };
  // The name differs from 'cadastro novo', under which the page keeps its own draft, so this one
  // counts as another form.
  const guardado = { formulario: 'cadastro abc', conteudo: JSON.stringify(dados) };
  await insere('RASCUNHO_FORMULARIO', { ...guardado, parte: 'dados' }, { ...guardado, parte: 'envio' });
  const abreGuardado = vi.spyOn(TestBed.inject(FormulariosGuardados), 'abre').mockResolvedValue();
  const { campos, digita } = await abre();
  await digita('CPF', '11.222.333/0001-81');
  await espera(() => expect(String(pergunta.mock.lastCall?.[0].texto)).toContain('PRIMEIRA LTDA'));
  // Opening the stored form empties this one, since nothing besides the number was typed; the
  // other answer leaves the number standing.
  await espera(() => expect(campos()[0].value).toBe(fica));
  expect(abreGuardado.mock.calls).toEqual(fica ? [] : [['cadastro abc']]);
});

it('sent again unchanged, a form goes as it went, though a list of its choices is missing by then', async () => {
  const chegaram: unknown[] = [];
  const servidor = new ServidorFalso({
    'POST http://fabricante.test/api/cadastro/cliente': ({ headers, body }: HttpRequest<FormData>) => {
      chegaram.push([headers.get('Idempotency-Key'), body!.get('cadastro')]);
      // After this status the draft has to stay under its name, where the second round finds it.
      return 429;
    },
  });
  // Answers the question about missing photos, which a new registration without pictures brings
  // up.
  (await liga(servidor)).mockResolvedValue({ botao: 'Enviar sem elas', valores: {} });
  const endereco = {
    cep: '80010-123',
    numero: '1',
    logradouro: 'Rua A',
    bairro: 'Centro',
    cidade: 'CURITIBA',
    uf: 'PR',
  };
  const cpfCnpj = '11.222.333/0001-81';
  const contato = { razaoSocial: 'PRIMEIRA LTDA', telefone: '(41) 3333-4444', email: 'ana@primeira.com' };
  const dados = { cpfCnpj, ...contato, ...endereco, ramoAtividade: 'FARMÁCIA' };
  // achado holds the same number as dados, so the page does not start a look-up of its own on
  // opening.
  const partes = Object.entries({ dados, chave: 'chave', achado: { cpfCnpj } });
  await TestBed.inject(RascunhoFormularioRepository).troca(
    'cadastro novo',
    partes.map(([parte, conteudo]) => ({ parte, conteudo: JSON.stringify(conteudo) })),
  );
  const listas = { vendedores: [], ramosDeAtividades: ['FARMÁCIA'], redes: [], estabelecimentos: [] };
  const busca = vi.spyOn(TestBed.inject(BuscaListas), 'busca').mockResolvedValue(listas);
  for (const vez of [1, 2]) {
    // A new page each time, so the second sending can rely only on what the first one stored.
    const { mostra, envia, entra } = await abre();
    await entra();
    await mostra('PRIMEIRA LTDA');
    envia();
    await espera(() => expect(chegaram).toHaveLength(vez));
    busca.mockResolvedValue({ ...listas, ramosDeAtividades: [] });
  }
  expect(chegaram[0]).toEqual(['chave', expect.stringContaining('FARMÁCIA')]);
  expect(chegaram[1]).toEqual(chegaram[0]);
});

it('what found the device busy is kept before it is sent: the answer may get lost, and the app end', async () => {
  await liga();
  const ocupado = vi
    .spyOn(TestBed.inject(RascunhoFormularioRepository), 'troca')
    .mockRejectedValue(new Error('database is locked'));
  const cliente = { razaoSocial: 'PRIMEIRA LTDA', fantasia: '' };
  const { digita, envia } = await abre(cliente);
  await digita('Nome do comprador', 'Ana');
  await digita('Telefone do comprador', '(41) 99988-7766');
  // Waits for a write that has really failed; otherwise the typed values might be stored normally
  // after the restore.
  await espera(() => expect(ocupado).toHaveBeenCalled());
  ocupado.mockRestore();
  envia();
  // Nothing is typed after the restore, so the values must have been written by the sending
  // itself.
  await espera(async () => {
    const dados = await TestBed.inject(RascunhoFormularioRepository).findOneBy({ parte: 'dados' });
    expect(dados?.conteudo).toContain('Ana');
  });
});
