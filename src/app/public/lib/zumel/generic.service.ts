import { inject } from '@angular/core';
import { ExternoUtil } from '../../conta/externo.util';
import { ApiService, type OpcoesDaChamada } from './api.service';

/** Base of the named clients: requests below one address. */
export class GenericService {
  private readonly api = inject(ApiService);
  protected apiUrl = '';

  genericPost<R>(endPoint: string, param: unknown): Promise<R> {
    return this.api.post(this.apiUrl + endPoint, param);
  }

  genericPostOptions<R>(endPoint: string, body: unknown, param: OpcoesDaChamada): Promise<R> {
    return this.api.post(this.apiUrl + endPoint, body, param);
  }

  genericGet<R>(endPoint: string, config?: OpcoesDaChamada): Promise<R> {
    return this.api.get(this.apiUrl + endPoint, config);
  }

  genericDelete<R>(endPoint: string): Promise<R> {
    return this.api.delete(this.apiUrl + endPoint);
  }

  genericPut<R>(endPoint: string, { body, ...config }: OpcoesDaChamada & { body?: unknown } = {}): Promise<R> {
    return this.api.put(this.apiUrl + endPoint, body, config);
  }

  /** Only the first file is sent. */
  async genericPostWithFile(endPoint: string, postData: object, [arquivo]: readonly File[]): Promise<void> {
    const formulario = new FormData();
    if (arquivo) formulario.append('arquivo', arquivo);
    for (const [nome, valor] of Object.entries(postData)) formulario.append(nome, JSON.stringify(valor));
    await this.api.post(this.apiUrl + endPoint, formulario);
  }
}

/** Base of the clients of the gateway, whose address depends on the login: each request names all of it. */
export class GenericVtxService extends GenericService {
  readonly post = this.genericPost;
  readonly postOptions = this.genericPostOptions;
  readonly get = this.genericGet;
  readonly delete = this.genericDelete;
  readonly put = this.genericPut;
  readonly postWithFile = this.genericPostWithFile;
}

/** Base of the clients of one resource of the server, such as `api/versao`, that report in the background. */
export class GenericVelkorService extends GenericService {
  constructor(caminho: string) {
    super();
    this.apiUrl = inject(ExternoUtil).ipZeltTecnologia + caminho;
  }

  put<R>({ url, params }: { url: string; params: OpcoesDaChamada['params'] }): Promise<R> {
    return this.genericPut(`/${url}`, { params, semLoader: true });
  }
}
