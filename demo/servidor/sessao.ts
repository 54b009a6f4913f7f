import { randomBytes } from 'node:crypto';
import { criptografar } from '../../src/app/public/lib/zumel/criptografar.ts';
import type { Conta, LoginDaConta } from '../dados/contas.ts';
import type { BancoDaConta } from './banco-da-conta.ts';
import type { Demonstracao } from './demonstracao.ts';
import { Recusa } from '../../http/resposta.ts';
import type { Chamada, Rota, Rotas } from './rotas.ts';

/** A request of a login that is in. */
export interface ChamadaDaConta extends Chamada {
  conta: Conta;
  login: LoginDaConta;
  banco: BancoDaConta;
  /** The sellers that the login may use. */
  vendedores: number[];
}

export type RotasDaConta = Rotas<ChamadaDaConta>;

const DIA = 24 * 60 * 60_000;
/** What a token opens, and how long it does. */
const VALIDADE = { sessao: 30 * DIA, gateway: DIA, nuvem: 30 * DIA, protheus: 30 * DIA };

/** A token begins with its account, so that the server finds it. */
export function criaToken(banco: BancoDaConta, login: LoginDaConta, uso: keyof typeof VALIDADE): string {
  const token = `${banco.conta.identificadorConta}.${randomBytes(96).toString('base64url')}`;
  const agora = Date.now();
  banco.executa('DELETE FROM token WHERE vence <= ?', agora);
  banco.executa('INSERT INTO token VALUES (?, ?, ?, ?)', token, uso, login.login, agora + VALIDADE[uso]);
  return token;
}

export function donoDoToken(demo: Demonstracao, token: string, uso: keyof typeof VALIDADE): Dono | undefined {
  const conta = demo.conta(token.slice(0, token.lastIndexOf('.')));
  if (!conta) return undefined;
  const banco = demo.banco(conta);
  const sql = 'SELECT login FROM token WHERE token = ? AND uso = ? AND vence > ?';
  const achado = banco.linha<{ login: string }>(sql, token, uso, Date.now());
  const login = demo.login(conta, achado?.login);
  return login && { banco, login };
}

interface Dono {
  banco: BancoDaConta;
  login: LoginDaConta;
}

/** Routes of the server that need a login. */
export function comSessao(rotas: RotasDaConta): Rotas {
  return mapa(rotas, (rota) => (chamada) => {
    const token = bearer(chamada);
    const dono = assinaturaConfere(chamada, token) ? donoDoToken(chamada.demo, token, 'sessao') : undefined;
    if (!dono) throw new Recusa(401, 'Sua sessão terminou. Entre de novo.');
    const { banco, login } = dono;
    const vendedores = login.vendedores.map((v) => v.vendedorId);
    confereAlcance(chamada, banco, vendedores);
    return rota({ ...chamada, conta: banco.conta, login, banco, vendedores });
  });
}

/** Routes of the gateway: they need its token besides. */
export function comGateway(rotas: RotasDaConta): Rotas {
  return comSessao(
    mapa(rotas, (rota) => (chamada) => {
      const dono = donoDoToken(chamada.demo, String(chamada.cabecalhos['x-token-vtx']), 'gateway');
      if (dono?.login !== chamada.login) throw new Recusa(403, 'O acesso aos dados terminou. Sincronize de novo.');
      return rota(chamada);
    }),
  );
}

export function bearer({ cabecalhos }: Pick<Chamada, 'cabecalhos'>): string {
  return /^Bearer (.+)$/.exec(cabecalhos.authorization ?? '')?.[1] ?? '';
}

/** Ids under which the agenda and the visits know the sellers of a login. */
export function usuariosDe(login: LoginDaConta): number[] {
  return login.vendedores.map((v) => v.usuarioId);
}

export function confereUsuario(login: LoginDaConta, usuarioId: number): void {
  if (!usuariosDe(login).includes(usuarioId)) throw new Recusa(403, 'Este registro é de outro usuário.');
}

function mapa<De extends Chamada, Para extends Chamada>(rotas: Rotas<De>, troca: (rota: Rota<De>) => Rota<Para>) {
  return Object.fromEntries(Object.entries(rotas).map(([nome, rota]) => [nome, troca(rota)])) as Rotas<Para>;
}

/** Only who knows the session token can scramble a part of it. */
function assinaturaConfere({ demo, cabecalhos }: Chamada, token: string): boolean {
  const { assinatura } = demo.perfil;
  const [inicio, frase] = String(cabecalhos['x-frase-sec']).split('.');
  const parte = token.slice(Number(inicio), Number(inicio) + assinatura.maxTolvexSec);
  return parte.length > 0 && frase === criptografar(parte, assinatura);
}

const CAMPOS_DO_CLIENTE = ['clienteId', 'cliente_id', 'cod_cliente'];

/** Ids in a request never widen what a login sees. What belongs to nobody would be everybody's, so a 0 is no seller. */
function confereAlcance({ query, corpo }: Chamada, banco: BancoDaConta, vendedores: number[]): void {
  const registros = [query, corpo].flat().filter(Boolean) as Record<string, unknown>[];
  const ids = (campo: string) => registros.map((r) => r[campo] ?? '').filter((id) => id !== '');
  for (const id of [...ids('vendedoresIds').flatMap((lista) => String(lista).split(',')), ...ids('vendedorId')])
    if (!vendedores.includes(Number(id))) throw new Recusa(403, 'Este vendedor não pertence ao seu login.');
  for (const id of CAMPOS_DO_CLIENTE.flatMap(ids))
    if (!atende(banco, vendedores, Number(id))) throw new Recusa(403, 'Este cliente não pertence ao seu login.');
}

export function atende(banco: BancoDaConta, vendedores: readonly number[], clienteId: number): boolean {
  const sql = 'SELECT 1 FROM CLIENTE_VENDEDOR WHERE clienteId = ? AND vendedorId IN (SELECT value FROM json_each(?))';
  return banco.linha(sql, clienteId, JSON.stringify(vendedores)) !== undefined;
}
