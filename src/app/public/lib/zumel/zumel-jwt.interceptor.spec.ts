/*
 * Runs requests through `ApiService` and the interceptor against a fake server, and looks at what
 * was sent and what came of refusals. `beforeEach` puts a token, a gateway address and a gateway
 * token in place; each test then sets the answers by method and address. Ending the session is
 * replaced by a counter, so that the tests can tell one ending from several.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { espera } from '../../../../testes/espera';
import { ConexaoUtil } from '../../conta/conexao.util';
import { CargaInicialUtil, type DadosGerais } from '../../conta/carga-inicial.util';
import { LoginUtil } from '../../conta/login.util';
import { ApiService, type OpcoesDaChamada } from './api.service';
import { MessageService } from './message.service';

const TOKEN = 'a'.repeat(128);
/**
 * The expected lists of headers keep this order, because the sent ones are found by filtering it.
 */
const DO_APP = ['Authorization', 'x-frase-sec', 'x-token-vtx', 'Idempotency-Key'];

let servidor: ServidorFalso;
let avisos: string[];
let saidas: number;

beforeEach(() => {
  localStorage.clear();
  avisos = [];
  saidas = 0;
  servidor = new ServidorFalso({});
  TestBed.configureTestingModule({
    providers: [
      servidor.provedores,
      { provide: MessageService, useValue: { usaToast: async (texto: string) => avisos.push(texto) } },
    ],
  });
  const loginUtil = TestBed.inject(LoginUtil);
  loginUtil.token = TOKEN;
  // Clearing the token matters: the next 401 no longer matches the current session, so it doesn't
  // end it again.
  loginUtil.perdeSessao = async () => {
    saidas++;
    loginUtil.token = '';
  };
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    enderecoIpCliente: 'http://gateway.test/',
    tokenToVtx: 'vtx',
  } as DadosGerais;
});

function chama(url: string, opcoes: OpcoesDaChamada = {}, corpo: unknown = {}): Promise<unknown> {
  return TestBed.inject(ApiService).post(url, corpo, { semLoader: true, ...opcoes });
}

it.each([
  { url: 'http://fabricante.test/api/x', headers: ['Authorization', 'x-frase-sec'] },
  { url: 'http://gateway.test/api/x', headers: ['Authorization', 'x-frase-sec', 'x-token-vtx'] },
  { url: 'http://fabricante.test/api/usuarioConta/login', headers: [] },
  { url: 'http://fabricante.test/open/cotacao/1', headers: [] },
  { url: 'http://push.test/api/v1/notifications', headers: [] },
  { url: 'http://fabricante.test.outro/api/x', headers: [] },
  { url: 'http://fabricante.test/api/x', opcoes: { params: { isHeader: 'no' } }, headers: [] },
  { url: 'http://fabricante.test/api/usuarioConta/login', opcoes: { chave: 'k' }, headers: ['Idempotency-Key'] },
])('gives $url only the headers that are its own: $headers', async ({ url, opcoes, headers }) => {
  // Whether the call succeeds is beside the point; the request has been recorded either way.
  await chama(url, opcoes).catch(() => undefined);
  expect(DO_APP.filter((nome) => servidor.pedidos[0].headers.has(nome))).toEqual(headers);
});

it('ends the session once, however many requests are refused', async () => {
  servidor.respostas = { 'POST http://fabricante.test/a': 401, 'POST http://fabricante.test/b': 401 };
  await Promise.allSettled([chama('http://fabricante.test/a'), chama('http://fabricante.test/b')]);
  await espera(() => expect(avisos).toEqual(['Sua sessão terminou. Entre de novo.']));
  expect(saidas).toBe(1);
});

it('keeps a new session when an answer to the former one comes late', async () => {
  servidor.respostas = { 'POST http://fabricante.test/a': 401 };
  const antigo = chama('http://fabricante.test/a');
  // Set while the answer is outstanding: the refused header holds the old token, so the new
  // session stays. Sending again would also need the same user before and after.
  TestBed.inject(LoginUtil).token = 'b'.repeat(128);
  await expect(antigo).rejects.toMatchObject({ status: 401 });
  expect(saidas).toBe(0);
});

it('renews the gateway token once for all requests that it has failed', async () => {
  // Refuses until the renewed token arrives, which shows that the second sending builds its
  // headers afresh.
  const tabela = ({ headers }: HttpRequest<unknown>) => (headers.get('x-token-vtx') === 'novo' ? ['linha'] : 403);
  servidor.respostas = {
    'POST http://gateway.test/a': tabela,
    'POST http://gateway.test/b': tabela,
    'POST http://fabricante.test/api/tokentovtx/renovar': { tokenToVtx: 'novo' },
  };
  const respostas = await Promise.all([chama('http://gateway.test/a'), chama('http://gateway.test/b')]);
  expect(respostas).toEqual([['linha'], ['linha']]);
  // Both refusals wait for the same pending renewal.
  expect(servidor.pedidos.filter(({ url }) => url.endsWith('renovar'))).toHaveLength(1);
});

it('goes on with the old gateway token when the renewal brings no new one', async () => {
  servidor.respostas = { 'POST http://fabricante.test/api/tokentovtx/renovar': {} };
  const { dadosGerais } = TestBed.inject(CargaInicialUtil);
  // The old token is read beforehand, as the renewal works on this same object.
  const [conexaoUtil, antes] = [TestBed.inject(ConexaoUtil), dadosGerais.tokenToVtx];
  await conexaoUtil.refreshTokenVtx(dadosGerais);
  expect([conexaoUtil.retornoToken, dadosGerais.tokenToVtx]).toEqual([true, antes]);
});

it('gives up when the renewal is refused too, also where both servers share an address', async () => {
  // The renewal now counts as a gateway request itself. Were its 403 to start a renewal, it would
  // wait for the one it belongs to, and this call would never settle.
  TestBed.inject(CargaInicialUtil).dadosGerais.enderecoIpCliente = 'http://fabricante.test/';
  servidor.respostas = {
    'POST http://fabricante.test/a': 403,
    'POST http://fabricante.test/api/tokentovtx/renovar': 403,
  };
  await expect(chama('http://fabricante.test/a')).rejects.toMatchObject({ status: 403 });
});

it('moves the afternoon hours of a body to UTC once, and leaves the caller his own', async () => {
  // 180 minutes is UTC-3; fixing it frees the test from the machine's time zone.
  vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(180);
  // Months count from 0, so 11 is December.
  const dia = (hora: number, minuto = 0) => new Date(2026, 11, 19, hora, minuto);
  // 12:59 has the hour 12, which is not above 12, and stays; 18:30 less 180 minutes becomes 15:30,
  // also inside a list. The text and the null pass unchanged.
  const corpo = { manha: dia(12, 59), visitas: [{ fim: dia(18, 30) }], texto: '2026-12-19 18:30', nada: null };
  await chama('http://fabricante.test/a', {}, corpo).catch(() => undefined);
  expect(servidor.pedidos[0].body).toEqual({ ...corpo, visitas: [{ fim: dia(15, 30) }] });
  // The shift is made on a clone, so sending the same body again wouldn't shift it twice.
  expect(corpo.visitas).toEqual([{ fim: dia(18, 30) }]);
});
