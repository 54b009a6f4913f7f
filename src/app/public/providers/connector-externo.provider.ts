import { inject, Service } from '@angular/core';
import { ApiService, FalhaServidor, type Parametros } from '../lib/zumel/api.service';
import { ExternoUtil } from '../conta/externo.util';
import { APP_CONFIG_DEFAULT } from '../perfil';
import { backEndLocal } from './banco/banco-sqlite';
import type { LinhaSql } from './banco/driver-sqlite';
import type { PaginaZipada } from './banco/pagina-zipada';
import type { Trecho } from './banco/trecho';

/** Rows for a query; otherwise what the back end says about the change. */
export type RespostaSql = LinhaSql[] | { insertId?: number; rowsAffected?: number };

/** What became of one of several statements. */
export interface RespostaDoComando<R = RespostaSql> {
  resposta?: R;
  /** Why it was refused. */
  mensagem?: string;
}

/** Rows without the names of their columns: a fifth as long. */
interface RespostaEmColunas {
  colunas: readonly string[];
  linhas: readonly (readonly unknown[])[];
}

export interface PastaListada {
  arquivos: { nome: string; isPasta: boolean }[];
  lastPath: string;
}

/** Every request of the browser mode is marked as none of the server's. */
const MARCA = { isHeader: 'no' };

/** The way to the back end that keeps databases and files when the app runs in a browser. */
@Service()
export class ConnectorExternoProvider {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly chaveSecreta = inject(APP_CONFIG_DEFAULT).chaveSecreta;

  tokenVendedorWeb = '';
  /** The last answer about files. */
  resultado: unknown;

  async authToken(vendedorLogado: number): Promise<void> {
    const corpo = { params: MARCA, vendedorLogado, chaveSecreta: this.chaveSecreta };
    const url = `${this.externoUtil.endpointServidor}/authToken`;
    const [{ token }] = await this.api.post<{ token: string }[]>(url, corpo, { semLoader: true, comCookies: true });
    this.tokenVendedorWeb = token;
  }

  /** Statements for one database. Nothing to run, nothing sent. */
  async executePost(data: string | readonly string[], dbForUse: string): Promise<RespostaSql | undefined> {
    if (!data.length) return undefined;
    const altera = [data].flat().some((sql) => /insert|create|alter/i.test(sql));
    return this.sendToBackNodeJs(data, altera ? 'insert' : 'execute', dbForUse);
  }

  sendToBackNodeJs(
    data: string | readonly string[] | Trecho,
    operacao: 'create' | 'insert' | 'execute',
    dbForUse?: string,
  ): Promise<RespostaSql> {
    return this.envia<RespostaSql>('banco/executeSql', { operacao, data, dbForUse });
  }

  /** Only the project's own back end does. Another one's refusal may even be unreadable from here. */
  recebePaginas(): Promise<boolean> {
    return this.api.post(this.enderecoDasPaginas(), undefined, { ...this.opcoes(), params: MARCA }).then(
      () => true,
      () => false,
    );
  }

  /** Several statements, each for itself. Only the project's own back end takes them. */
  async executaCada(data: readonly string[], dbForUse: string): Promise<RespostaDoComando[]> {
    const respostas = await this.posta<RespostaDoComando<RespostaSql | RespostaEmColunas>[]>(
      `${this.externoUtil.endpointServidor}/api/banco/cada`,
      { params: MARCA, data, dbForUse, emColunas: true },
    );
    return respostas.map(({ resposta, mensagem }) => {
      // One that the seller has not brought up to date yet names them in each row.
      return { resposta: resposta && 'colunas' in resposta ? comNomes(resposta) : resposta, mensagem };
    });
  }

  async enviaPagina(dbForUse: string, { zip, tabela, destino }: PaginaZipada): Promise<void> {
    await this.posta(this.enderecoDasPaginas(), zip, { ...MARCA, dbForUse, tabela, destino });
  }

  /** Whether there is such a file below the sellers' folders, as `57_12/imgAws/prod-101-1.png`. */
  async checkFile(nomeArquivo: string): Promise<void> {
    this.resultado = await this.envia('arquivos/checkFile', { nomeArquivo });
  }

  async getListArquivos(url: string, endpoint: string, nomePasta: string): Promise<void> {
    this.resultado = await this.posta(`${url}/api/arquivos/${endpoint}`, { params: MARCA, nomePasta });
  }

  gerenciarPastas(pasta: string, acao: 'criarPasta' | 'deletarPasta'): Promise<{ status: string }> {
    return this.envia('arquivos/gerenciarPastas', { pasta, acao });
  }

  /** Stores a generated file in the seller's area. */
  async arquivoGeral(
    pasta: string,
    nomeArquivo: string,
    conteudo: string,
    codificacao: 'binary' | 'base64' | 'utf8',
    vendedorLogado: string,
  ): Promise<void> {
    await this.envia('arquivos/arquivoGeral', { pasta, nomeArquivo, conteudo, codificacao, vendedorLogado });
  }

  async downloadFile(url: string, responseType: 'json' | 'text' | 'blob' | 'arraybuffer'): Promise<void> {
    this.resultado = await this.le(url, responseType);
  }

  getUrlArquivoGeral(caminhoArquivo: string, vendedorLogado: string): string {
    return this.endereco(`arquivos/getFile?path=${naQuery(`arquivos_${vendedorLogado}/${caminhoArquivo}`)}`);
  }

  getUrlImg(vendedorLogado: string, path: string, file: string): string {
    return this.endereco(`arquivos/getImg?img=${naQuery(`arquivos_${vendedorLogado}/${path}/${file}`)}`);
  }

  /** Of a file that `getListArquivos` has named. */
  getUrlArquivoGeralPath(url: string, arquivo: string): string {
    return `${url}/api/arquivos/getFile?path=${naQuery(arquivo)}`;
  }

  /** Of a whole database as a file. */
  getUrlBanco(nome: string): string {
    return this.endereco(`banco/arquivo?nome=${naQuery(nome)}`);
  }

  private endereco(caminho: string): string {
    return `${this.externoUtil.endpointServidor}/${backEndLocal() ? 'api' : 'televenda'}/${caminho}`;
  }

  private enderecoDasPaginas(): string {
    return `${this.externoUtil.endpointServidor}/api/banco/pagina`;
  }

  private envia<R>(caminho: string, corpo: object): Promise<R> {
    return this.posta(this.endereco(caminho), { params: MARCA, ...corpo });
  }

  private async posta<R>(url: string, corpo: object, params?: Parametros): Promise<R> {
    try {
      return await this.api.post<R>(url, corpo, { ...this.opcoes(), params });
    } catch (erro) {
      // It runs on the seller's own machine: his internet has nothing to do with it.
      if (!(erro instanceof FalhaServidor) || !erro.semConexao) throw erro;
      throw new FalhaServidor(0, 'O servidor local não respondeu. Confira se ele está ligado e tente de novo.');
    }
  }

  private le(url: string, tipo?: 'json' | 'text' | 'blob' | 'arraybuffer'): Promise<unknown> {
    return this.api.get(url, { ...this.opcoes(), params: MARCA, tipo });
  }

  /** The telesales back end knows its sellers by their cookie. */
  private opcoes() {
    const headers: Record<string, string> = backEndLocal() ? { 'x-access-token': this.tokenVendedorWeb } : {};
    return { headers, semLoader: true, comCookies: true, espera: 0 };
  }

  // For integrations: the app itself does not call this

  async updateApp(): Promise<void> {
    await this.le(`${this.externoUtil.endpointServidor}/api/updateApp`);
  }
}

/** A path stays readable in an address. */
function naQuery(caminho: string): string {
  return encodeURIComponent(caminho).replaceAll('%2F', '/');
}

/** Each row is a copy of an empty one: column by column browsers make objects that are slow to read and to copy. */
function comNomes({ colunas, linhas }: RespostaEmColunas): LinhaSql[] {
  const vazia = JSON.parse(JSON.stringify(Object.fromEntries(colunas.map((coluna) => [coluna, null])))) as LinhaSql;
  return linhas.map((valores) => {
    const linha = { ...vazia };
    for (let i = 0; i < colunas.length; i++) linha[colunas[i]] = valores[i];
    return linha;
  });
}
