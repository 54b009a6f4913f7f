import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService, FalhaServidor, type OpcoesDaChamada } from '../../public/lib/zumel/api.service';
import { EnumStatusPedido } from '../model/pedido.model';
import type { RespostaDoEnvio } from '../repositories/pedido-inteiro';
import type { RetornoDosPedidos } from '../repositories/retornos-dos-pedidos';

/** `mudou`: the server has had the order since an earlier send, with another content. */
export type Aceite = RespostaDoEnvio & { mudou?: boolean };

export interface RespostaDaNegociacao {
  codNeg: number | string;
  mensagem: string;
  observacao: string;
}

/** What the server is asked about orders. */
@Service()
export class EnviarPedidoTemp {
  private readonly api = inject(ApiService);
  private readonly url = `${inject(ExternoUtil).ipZeltTecnologia}api/pedidoTemp/`;

  async envioPedido(pedido: object, chave: string, semLoader = false): Promise<Aceite> {
    const aceite = await this.envia<RespostaDoEnvio>('salvar', pedido, { chave, semLoader, exige: 'id' });
    if (!aceite.mudou) return aceite;
    const guardada = await this.auditoria(chave).catch(() => ({}));
    return { ...aceite, statusPedido: EnumStatusPedido.FINALIZADO, ...guardada };
  }

  /** A basket that a logistics operator delivers; the server mails it on. Any answer that says something accepts it. */
  async envioPedidoOlEmail(cesta: object, chave: string): Promise<{ mudou?: boolean }> {
    const aceite = await this.envia<{ id?: number }>('pedidoOl/salvar', cesta, { chave });
    if (!aceite || !Object.keys(aceite).length) throw new FalhaServidor(200, 'O servidor não confirmou a cesta.');
    return aceite;
  }

  /** Better prices for some products; an answer grants them. */
  negociacao(negociacao: object, chave: string): Promise<RespostaDaNegociacao> {
    return this.api.post(`${this.url}negociacao/salvar`, negociacao, { chave, exige: 'codNeg' });
  }

  /** The answer that was given to an order; empty when it never arrived. */
  auditoria(uuid: string, opcoes: Pick<OpcoesDaChamada, 'espera'> = {}): Promise<Partial<RespostaDoEnvio>> {
    return this.api.get(`${this.url}auditoria`, { ...opcoes, params: { uuid }, semLoader: true });
  }

  status(pedidosIds: readonly number[]): Promise<RetornoDosPedidos> {
    return this.api.get(`${this.url}status`, { params: { pedidosIds: pedidosIds.join(',') }, semLoader: true });
  }

  private async envia<R extends { id?: number }>(
    caminho: string,
    corpo: object,
    opcoes: OpcoesDaChamada,
  ): Promise<R & { mudou?: boolean }> {
    try {
      return await this.api.post<R>(this.url + caminho, corpo, opcoes);
    } catch (erro) {
      const id = erro instanceof FalhaServidor && erro.status === 409 && (erro.corpo as { id?: number } | null)?.id;
      if (!id) throw erro;
      return { id, mudou: true } as R & { mudou: boolean };
    }
  }
}
