import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService, FalhaServidor } from '../../public/lib/zumel/api.service';
import type { LinhaDe } from '../model/linha';
import { linhasDoMesmoKit } from '../regras/kit';
import type { CorpoDoPedido } from './corpo-do-pedido';

/** An order that waits for the client's word instead of being sent. */
export interface Cotacao {
  id: number;
  /** Names it in the link that the client gets; it is the key of the order. */
  uuid: string;
  clienteId: number;
  status: 'PENDENTE' | 'EM_ANALISE' | 'FINALIZADA';
  dataCriacao: string;
  dataAtualizacao: string;
  /** A `PedidoCotado` as JSON text. */
  json: string;
}

export type ItemCotado = CorpoDoPedido['itemPedidoDTOs'][number] & {
  /** "RE": the client has rejected the line. */
  itemPedidoTempHelperCodNeg?: string;
  /** Of the kit that has brought the line; the client takes or refuses it whole. */
  kitId: number | null;
};

export type PedidoCotado = Omit<CorpoDoPedido, 'itemPedidoDTOs'> & {
  itemPedidoDTOs: ItemCotado[];
  /** What the order still has to get of the customer's list. */
  itensPlanilha?: string | null;
  pedidosNEmpresas?: LinhaDe<'pedido_n_empresa_temp'>[];
};

function rejeitado({ itemPedidoTempHelperCodNeg }: ItemCotado): boolean {
  return itemPedidoTempHelperCodNeg === 'RE';
}

/** What the order loses by the client's answer: a kit that lost a product goes whole. */
export function recusados(itens: readonly ItemCotado[]): ItemCotado[] {
  return itens.filter((item) => linhasDoMesmoKit(item, itens).some(rejeitado));
}

function saiuDoLogin(erro: unknown): boolean {
  return erro instanceof FalhaServidor && erro.status === 403 && erro.explicado;
}

export type NovaCotacao = Pick<Cotacao, 'json' | 'clienteId' | 'status'> & { vendedorId: number };

/** The quotations of the server. */
@Service()
export class CotacaoService {
  private readonly api = inject(ApiService);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly url = `${inject(ExternoUtil).ipZeltTecnologia}api/cotacao`;

  /** `chave` is the key of the order: a second try makes no second quotation. */
  createCotacao(cotacao: NovaCotacao, chave: string): Promise<Pick<Cotacao, 'id' | 'uuid'>> {
    return this.api.post(this.url, cotacao, { chave, exige: 'uuid' });
  }

  /**
   * Those of all its sellers, oldest first: an order may have got another seller since it was offered. A seller whom the
   * server refuses has left the login since that was read, and his quotations with him.
   */
  async doLogin(): Promise<(Cotacao & { vendedorNome: string })[]> {
    const { usuarioVendedores } = this.cargaInicialUtil.dadosGerais;
    const listas = await Promise.allSettled(
      usuarioVendedores.map(async ({ vendedorId, vendedorNome }) =>
        (await this.getListCotacao(vendedorId)).map((cotacao) => ({ ...cotacao, vendedorNome })),
      ),
    );
    const vieram = listas.filter((lista) => lista.status === 'fulfilled').map(({ value }) => value);
    const falhas = listas.filter((lista) => lista.status === 'rejected').map(({ reason }) => reason as unknown);
    const falha = falhas.find((erro) => !vieram.length || !saiuDoLogin(erro));
    if (falha) throw falha;
    return vieram.flat().sort((a, b) => a.id - b.id);
  }

  private getListCotacao(vendedorId: number): Promise<Cotacao[]> {
    return this.api.get(this.url, { params: { vendedorId }, exige: 'length', semLoader: true });
  }

  async deleteCotacao(id: number): Promise<void> {
    await this.api.delete(`${this.url}/${id}`, { exige: 'id' });
  }
}
