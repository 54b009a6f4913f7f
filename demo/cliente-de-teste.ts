import { strFromU8, unzipSync } from 'fflate';
import { readFileSync } from 'node:fs';
import { DatabaseSync } from 'node:sqlite';
import { after } from 'node:test';
import { AGENDA_SERVIDOR } from '../src/app/esquema/agenda.ts';
import { criptografar } from '../src/app/public/lib/zumel/criptografar.ts';
import { iniciaDemonstracao } from './principal.ts';

const { assinatura } = JSON.parse(readFileSync('public/perfil.json', 'utf8')) as {
  assinatura: { chave: string; maxTolvexSec: number; deslocamento: number; modulo: number };
};

interface Opcoes {
  corpo?: unknown;
  chave?: string;
  cabecalhos?: Record<string, string>;
}

/** A demonstration server for the tests of a file, and what the seller of the account `demo` can ask it. */
export async function abreDemonstracao(origens: string[] = []) {
  const { porta, fecha } = await iniciaDemonstracao({ porta: 0, origens });
  after(fecha);
  const entra = (login: string, conta?: string) => new ClienteDeTeste(porta).entra(login, conta);
  return { cliente: await entra('demo'), entra };
}

/** Calls the demonstration server as the app does. */
export class ClienteDeTeste {
  private readonly endereco: string;
  token = '';
  tokenToVtx = '';
  /** The sellers of the login, as the download names them. */
  vendedoresIds = '';

  constructor(porta: number) {
    this.endereco = `http://localhost:${porta}/`;
  }

  async entra(login = 'demo', identificadorConta = 'demo'): Promise<this> {
    const corpo = { identificadorConta, login, senha: login };
    this.token = (await this.json<{ token: string }>('POST api/usuarioConta/login', { corpo })).token;
    const { tokenToVtx, usuarioVendedores } = await this.json<{
      tokenToVtx: string;
      usuarioVendedores: { vendedorId: number }[];
    }>('GET api/usuarioConta/dadosGerais');
    this.tokenToVtx = tokenToVtx;
    this.vendedoresIds = usuarioVendedores.map(({ vendedorId }) => vendedorId).join();
    return this;
  }

  /** The same session at a server that was started again. */
  em(porta: number): ClienteDeTeste {
    return Object.assign(new ClienteDeTeste(porta), { ...this, endereco: `http://localhost:${porta}/` });
  }

  /** "GET api/nota?pedidoId=1" */
  chama(pedido: string, { corpo, chave, cabecalhos }: Opcoes = {}): Promise<Response> {
    const [method, caminho] = pedido.split(' ');
    const inicio = Math.floor(Math.random() * 80);
    const frase = criptografar(this.token.slice(inicio, inicio + assinatura.maxTolvexSec), assinatura);
    const headers = {
      ...(this.token && { Authorization: `Bearer ${this.token}`, 'x-frase-sec': `${inicio}.${frase}` }),
      ...(this.tokenToVtx && { 'x-token-vtx': this.tokenToVtx }),
      ...(chave && { 'Idempotency-Key': chave }),
      ...(corpo instanceof FormData ? {} : { 'Content-Type': 'application/json' }),
      ...cabecalhos,
    };
    const body = corpo === undefined || corpo instanceof FormData ? corpo : JSON.stringify(corpo);
    return fetch(this.endereco + caminho, { method, headers, body });
  }

  /** The answer of a request that succeeds. */
  async json<R>(pedido: string, opcoes?: Opcoes): Promise<R> {
    const resposta = await this.chama(pedido, opcoes);
    if (!resposta.ok) throw new Error(`${pedido}: ${resposta.status} ${await resposta.text()}`);
    return (await resposta.json()) as R;
  }

  /** The tables of the account. */
  tabelas(): Promise<{ id: number; descricao: string }[]> {
    return this.json(`GET api/sync/tabelas?vendedoresIds=${this.vendedoresIds}`);
  }

  /** A page of a table of the download. */
  pagina(tabela: string, pagina = 0, banco = 'brivalo', vendedoresIds = this.vendedoresIds): Promise<Response> {
    return this.chama('POST api/sync/tabela', { corpo: { banco, tabela, pagina, vendedoresIds } });
  }

  /** Its INSERT statements. */
  async inserts(resposta: Response): Promise<string[]> {
    const zip = await resposta.bytes();
    return zip.length ? Object.values(unzipSync(zip)).flatMap((a) => JSON.parse(strFromU8(a)) as string[]) : [];
  }

  /** A whole table of the download in SQLite, where it can be asked. */
  async baixa(tabela: string, banco = new DatabaseSync(':memory:'), vendedoresIds?: string): Promise<DatabaseSync> {
    const origem = tabela in AGENDA_SERVIDOR ? 'agenda' : 'brivalo';
    let total = 1;
    for (let pagina = 0; pagina < total; pagina++) {
      const resposta = await this.pagina(tabela, pagina, origem, vendedoresIds);
      if (!pagina) banco.exec(resposta.headers.get('sqlCreateTable') ?? '');
      total = Number(resposta.headers.get('totalPages'));
      banco.exec(`BEGIN; ${(await this.inserts(resposta)).join(';')}; COMMIT`);
    }
    return banco;
  }
}
