import { inject, Service } from '@angular/core';
import { ApiService } from '../lib/zumel/api.service';
import { ExternoUtil } from '../util/externo.util';
import { backEndLocal } from './banco/banco-sqlite';

export interface PastaListada {
  arquivos: { nome: string; isPasta: boolean }[];
  lastPath: string;
}

/** The local back end, which keeps databases and files while the app runs in a browser. */
@Service()
export class ConnectorExternoProvider {
  private readonly api = inject(ApiService);
  private readonly externoUtil = inject(ExternoUtil);

  tokenVendedorWeb = '';
  /** Answer of the last question about files. */
  resultado: unknown;

  authToken(vendedorLogado: number): Promise<void> {
    return Promise.reject(new Error(String(vendedorLogado)));
  }

  /** `nomeArquivo` begins with the seller's key, as in "57_12/imgAws/prod-101-1.png". */
  async checkFile(nomeArquivo: string): Promise<void> {
    this.resultado = await this.post(`${this.area}/arquivos/checkFile`, { nomeArquivo });
  }

  async getListArquivos(url: string, endpoint: string, nomePasta: string): Promise<void> {
    this.resultado = await this.envia(`${url}/api/arquivos/${endpoint}`, { nomePasta });
  }

  async gerenciarPastas(pasta: string, acao: 'criarPasta' | 'deletarPasta'): Promise<unknown> {
    return this.post(`${this.area}/arquivos/gerenciarPastas`, { pasta, acao });
  }

  async arquivoGeral(
    pasta: string,
    nomeArquivo: string,
    conteudo: string,
    codificacao: 'binary' | 'base64' | 'utf8',
    vendedorLogado: string,
  ): Promise<void> {
    const corpo = { pasta, nomeArquivo, conteudo, codificacao, vendedorLogado };
    await this.post(`${this.area}/arquivos/arquivoGeral`, corpo);
  }

  getUrlImg(vendedorLogado: string, path: string, file: string): string {
    const { endpointServidor } = this.externoUtil;
    return `${endpointServidor}/${this.area}/arquivos/getImg?img=arquivos_${vendedorLogado}/${path}/${file}`;
  }

  private get area(): 'api' | 'televenda' {
    return backEndLocal() ? 'api' : 'televenda';
  }

  private post(caminho: string, corpo: object): Promise<unknown> {
    return this.envia(`${this.externoUtil.endpointServidor}/${caminho}`, corpo);
  }

  private envia(url: string, corpo: object): Promise<unknown> {
    const headers: Record<string, string> = backEndLocal() ? { 'x-access-token': this.tokenVendedorWeb } : {};
    return this.api.post(url, { params: { isHeader: 'no' }, ...corpo }, { headers, semLoader: true });
  }
}
