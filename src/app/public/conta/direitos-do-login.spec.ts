/*
 * Checks what becomes of a running session when the server changes the rights or the sellers of
 * its login. Each test starts the app against a table of canned answers, signs in, and then has
 * the LOGIN entry answer differently, so that the next request for the login data meets the new
 * state. Two tests let the session change while that request is still under way; two follow the
 * loss of a seller through the notice, the seller worked as next and what stays stored.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import {
  ANA,
  BETO,
  LOGIN,
  NO_AR,
  aparelhoNovo,
  avisos,
  dadosGerais,
  entra,
  liga,
  recebeTitulo,
  salvos,
} from '../../../testes/login-de-teste';
import { espera } from '../../../testes/espera';
import type { PedidoTempModel } from '../../md-brivalo/model/pedido.model';
import { PedidoTempUtil } from '../../md-brivalo/repositories/pedido-temp.util';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import { DireitosDoLogin } from './direitos-do-login';
import { TrabalhoDeixado } from './trabalho-deixado';

beforeEach(aparelhoNovo);

it('takes up new rights at the next start', async () => {
  await entra(await liga(NO_AR));
  const loginUtil = await liga({ ...NO_AR, [LOGIN]: dadosGerais({ isUsuarioSupervisor: true }) });
  await espera(() => expect(loginUtil.usuarioLogado()?.dadosGerais.isUsuarioSupervisor).toBe(true));
});

it('does not bring the former seller back when new rights come while another one is chosen', async () => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  let escolha = Promise.resolve();
  respostas[LOGIN] = () => {
    // The seller changes between request and answer. atualiza then finds that the logged-in user
    // is no longer the object it started with and drops the answer, which would otherwise be
    // stored over Beto.
    escolha = loginUtil.escolheVendedor(loginUtil.usuarioLogado()!, BETO);
    return dadosGerais();
  };
  await TestBed.inject(DireitosDoLogin).atualiza();
  await escolha;
  expect(loginUtil.usuarioLogado()?.dadosGerais.vendedorEscolhido).toEqual(BETO);
  sessionStorage.clear();
  expect((await liga({})).usuarioLogado()?.dadosGerais.vendedorEscolhido).toEqual(BETO);
});

it.each([
  {
    caso: 'refuses the seller',
    // The request that names seller 57 is refused with 403; atualiza then asks once more without a
    // seller and is given Beto.
    resposta: ({ params }: HttpRequest<unknown>) => (params.has('vendedorId') ? 403 : BETO),
  },
  { caso: 'answers with another one', resposta: () => BETO },
])('goes on as another seller when the server $caso, and names what stays behind', async ({ resposta }) => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  await recebeTitulo();
  respostas[LOGIN] = (pedido: HttpRequest<unknown>) => {
    const vendedor = resposta(pedido);
    return typeof vendedor === 'number'
      ? vendedor
      : dadosGerais({ usuarioVendedores: [BETO], vendedorEscolhido: BETO });
  };
  const { pedidoTemp } = TestBed.inject(PedidoTempUtil);
  const trabalhaComo = () => [
    loginUtil.usuarioLogado()?.dadosGerais.vendedorEscolhido.vendedorNome,
    TestBed.inject(SQLiteBrivaloProvider).nomeDataBase,
  ];
  pedidoTemp.set({ id: 1 } as PedidoTempModel);
  expect(await TestBed.inject(DireitosDoLogin).atualiza()).toBe(false);
  // atualiza does not wait for perdeVendedor, so without this pause the empty list of notices
  // could merely mean that it had not run yet.
  await new Promise((passa) => setTimeout(passa, 20));
  expect(avisos).toEqual([]);
  expect(trabalhaComo()).toEqual(['Ana', '57_12_zeriviri_brivalo.db']);
  pedidoTemp.set(undefined);
  await espera(async () => {
    // A round that falls while the loss is still being handled joins the one in progress through
    // perda, which is why a single notice is expected below.
    await TestBed.inject(DireitosDoLogin).atualiza();
    expect(trabalhaComo()).toEqual(['Beto', '58_12_zeriviri_brivalo.db']);
  });
  expect(avisos).toHaveLength(1);
  expect(avisos.pop()).toMatch(
    /não trabalha mais como <b>57 - Ana.*1 recebimento.*Agora você trabalha como <b>58 - Beto/s,
  );
  expect(TestBed.inject(TrabalhoDeixado).lista()).toMatchObject([{ vendedorId: 57, porEnviar: ['1 recebimento'] }]);
});

it('leads to the login screen when the server leaves the login no seller at all', async () => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  respostas[LOGIN] = dadosGerais({ usuarioVendedores: [], vendedorEscolhido: undefined });
  await TestBed.inject(DireitosDoLogin).atualiza();
  await espera(() => expect(loginUtil.usuarioLogado()).toBeNull());
  expect(avisos).toEqual([expect.stringContaining('Fale com a distribuidora.')]);
  // Losing the last seller returns before renova, so the stored login still names Ana, also after
  // a restart without server answers.
  await liga({});
  expect(salvos()).toMatchObject([{ login: 'ana', dadosGerais: { vendedorEscolhido: ANA } }]);
});

it('brings no session back that ends while the server is asked', async () => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  let responde!: (dados: unknown) => void;
  respostas[LOGIN] = () => new Promise((pronto) => (responde = pronto));
  const atualiza = TestBed.inject(DireitosDoLogin).atualiza();
  // The logout may begin only once the request is out: atualiza must already hold the user whose
  // session then ends.
  await espera(() => expect(responde).toBeDefined());
  const saida = loginUtil.logoutTelevendas();
  responde(dadosGerais());
  await Promise.all([atualiza, saida]);
  expect(salvos()).toMatchObject([{ login: 'ana', token: '' }]);
});
