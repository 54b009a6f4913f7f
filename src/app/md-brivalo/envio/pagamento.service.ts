import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService } from '../../public/lib/zumel/api.service';

/** A card as it was typed. It goes to the server and nowhere else: not into a table, not into a log. */
export interface CartaoDto {
  numero: number;
  codigoSeguranca: string;
  /** MM/YYYY */
  validade: string;
  bandeira: string;
  nome: string;
  cpfCnpj: string;
  parcelas: number;
  valorPedido: number;
}

/** For a link that the client pays by himself. */
export interface PagamentoUrl {
  clienteId: number;
  telefone: string;
  email: string;
  valorPedido: number;
  parcelas: number;
}

export const TipoPagamento = { DEBITO: 1, CREDITO: 2, LINK: 3 } as const;
export type TipoPagamento = (typeof TipoPagamento)[keyof typeof TipoPagamento];

export interface Pagamento {
  tipo: TipoPagamento;
  /** Key of the order. */
  pedidoUuid: string;
  cartao?: CartaoDto;
  pagamentoUrl?: PagamentoUrl;
}

export interface RespostaDoPagamento {
  statusPagamento: 'APROVADO' | 'AGUARDANDO';
  /** What the client has paid in fact, perhaps by an earlier link. */
  valorPago?: number;
  codigoUrl: string;
  url?: string;
}

/** What the server answers for a code that it does not know. */
export const DESCONHECIDO = 'Pedido não encontrado na base de dados.';

/** The seller, who only wants to know, looks on meanwhile. */
const ESPERA_MS = 10_000;

@Service()
export class PagamentoService {
  private readonly api = inject(ApiService);
  private readonly url = `${inject(ExternoUtil).ipZeltTecnologia}api/pagamento`;

  /** An order that is paid answers every further payment with the first answer: it is charged once. A new link ends the one before. */
  enviar(pagamento: Pagamento): Promise<RespostaDoPagamento> {
    return this.api.post(this.url, pagamento, { chave: `${pagamento.pedidoUuid}-PAG`, exige: 'statusPagamento' });
  }

  /** By the code of a payment, or by the key of its order, which knows of all its payments. */
  getDadosPagamento(codigoUrl: string): Promise<Pick<RespostaDoPagamento, 'statusPagamento' | 'valorPago'>> {
    return this.api.get(`${this.url}/${codigoUrl}`, { espera: ESPERA_MS, exige: 'statusPagamento' });
  }
}
