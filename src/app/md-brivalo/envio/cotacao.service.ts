import { inject, Service } from '@angular/core';
import { ApiService } from '../../public/lib/zumel/api.service';
import { ExternoUtil } from '../../public/util/externo.util';

/** An order that waits for the client's word instead of being sent. */
export interface Cotacao {
  id: number;
  /** Names it in the link that the client gets; it is the key of the order. */
  uuid: string;
  clienteId: number;
  status: 'PENDENTE' | 'EM_ANALISE' | 'FINALIZADA';
  dataCriacao: string;
  dataAtualizacao: string;
  /** The order as JSON text. The client has rejected the lines whose `itemPedidoTempHelperCodNeg` is "RE". */
  json: string;
}

export type NovaCotacao = Pick<Cotacao, 'json' | 'clienteId' | 'status'> & { vendedorId: number };

/** The quotations of the maker's server. */
@Service()
export class CotacaoService {
  private readonly api = inject(ApiService);
  private readonly url = `${inject(ExternoUtil).ipZeltTecnologia}api/cotacao`;

  /** `chave` is the key of the order: a second try makes no second quotation. */
  createCotacao(cotacao: NovaCotacao, chave: string): Promise<Pick<Cotacao, 'id' | 'uuid'> | null> {
    return this.api.post(this.url, cotacao, { chave });
  }

  /** Oldest first. */
  getListCotacao(vendedorId: number): Promise<Cotacao[]> {
    return this.api.get(this.url, { params: { vendedorId }, semLoader: true });
  }

  deleteCotacao(id: number): Promise<Pick<Cotacao, 'id'> | null> {
    return this.api.delete(`${this.url}/${id}`);
  }
}
