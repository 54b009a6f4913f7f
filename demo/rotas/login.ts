/*
 * Checks a login within its account and hands out the tokens for the other services. The first
 * call gives a token of the kind "sessao", and the routes in LOGIN then run for a known login.
 * dadosGerais gathers account, login and sellers in one answer, with a token each for gateway,
 * cloud and Protheus.
 */
import { exige } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import type { Rotas } from '../servidor/rotas.ts';
import { type ChamadaDaConta, criaToken, type RotasDaConta } from '../servidor/sessao.ts';

interface Entrada {
  identificadorConta: string;
  login: string;
  senha: string;
}

export const ENTRADA: Rotas = {
  'POST api/usuarioConta/login': ({ demo, corpo }) => {
    const { identificadorConta, login, senha } = exige<Entrada>(corpo, 'identificadorConta', 'login', 'senha');
    const conta = demo.conta(identificadorConta);
    const achado = demo.login(conta, login);
    // An unknown login gives undefined here and so ends in the same 401 as a wrong password.
    if (achado?.senha !== senha) throw new Recusa(401, 'Login ou senha incorretos.');
    return { token: criaToken(demo.banco(conta), achado, 'sessao') };
  },
};

export const LOGIN: RotasDaConta = {
  'GET api/usuarioConta/dadosGerais': dadosGerais,
  'POST api/tokentovtx/renovar': ({ banco, login }) => ({ tokenToVtx: criaToken(banco, login, 'gateway') }),
};

function dadosGerais({ demo, banco, conta, login, query }: ChamadaDaConta) {
  // Whatever is not taken out here goes to the device, so a new secret field of the login must be
  // named here too.
  const { vendedores, senha: _senha, login: _login, ...doLogin } = login;
  return {
    contaId: conta.idConta,
    identificadorConta: conta.identificadorConta,
    emTipoIntegracao: conta.emTipoIntegracao,
    perfilContaModuloChave: conta.perfilContaModuloChave,
    enderecoIpCliente: demo.endereco,
    tokenToVtx: criaToken(banco, login, 'gateway'),
    diasTrabalho: [diasTrabalho(demo.agora())],
    tokenNuvem: criaToken(banco, login, 'nuvem'),
    headersProtheus: { Authorization: `Bearer ${criaToken(banco, login, 'protheus')}` },
    ...doLogin,
    usuarioVendedores: vendedores,
    vendedorEscolhido: vendedores.find((v) => v.vendedorId === Number(query.vendedorId)) ?? vendedores[0],
  };
}

/** Mondays to Fridays of the month, and those up to today. */
function diasTrabalho(agora: string): { diasTrabalhados: number; diasUteis: number } {
  const [ano, mes, hoje] = agora.slice(0, 10).split('-').map(Number);
  // Months count from 0 in Date, so `mes` means the following month, and its day 0 is the last of
  // this one: 29 for 2024-02.
  const doMes = Array.from({ length: new Date(ano, mes, 0).getDate() }, (_, i) => i + 1);
  // Sunday is 0 and Saturday 6, and both leave 0, which the filter drops. Holidays count as
  // working days.
  const uteis = doMes.filter((dia) => new Date(ano, mes - 1, dia).getDay() % 6);
  // On 2024-02-14 this gives 10 of 21, today included.
  return { diasTrabalhados: uteis.filter((dia) => dia <= hoje).length, diasUteis: uteis.length };
}
