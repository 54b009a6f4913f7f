import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { mensagemDe } from '../../public/util/mensagem-de';
import type { PedidoTempModel } from '../model/pedido.model';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { chaveDoPedido } from './corpo-do-pedido';
import {
  DESCONHECIDO,
  type Pagamento,
  PagamentoService,
  type RespostaDoPagamento,
  TipoPagamento,
} from './pagamento.service';

export class PagamentoNaoPassou extends FalhaExplicada {}

/** What was asked of the client for an order, and what he has paid. The order keeps both. */
@Service()
export class PagamentoDoPedido {
  private readonly pagamentoApi = inject(PagamentoService);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);

  /** The order says so before the request is out: its answer may get lost, and the money come all the same. */
  async cobra(
    { id, valorTotal, valorCobrado, cobradoPorLink }: PedidoTempModel,
    dados: Omit<Pagamento, 'pedidoUuid'>,
  ): Promise<RespostaDoPagamento> {
    const porLink = Number(dados.tipo === TipoPagamento.LINK);
    await this.pedidoTempRepository.update({ id, valorCobrado: valorTotal, cobradoPorLink: porLink });
    try {
      const resposta = await this.pagamentoApi.enviar({ ...dados, pedidoUuid: await this.chaveDe(id) });
      await this.anota(id, resposta, valorTotal);
      return resposta;
    } catch (erro) {
      // An earlier link is still out.
      if (erro instanceof FalhaServidor && erro.recusado) {
        await this.pedidoTempRepository.update({ id, valorCobrado, cobradoPorLink });
      }
      throw erro;
    }
  }

  /**
   * Whether the order is paid; the server is asked while a payment is under way. Fails without an answer, and once when
   * it turns out that nothing was charged.
   */
  async confere(id: number): Promise<boolean> {
    const { valorCobrado = null, valorPago = null } = (await this.pedidoTempRepository.findOne(id)) ?? {};
    if (valorPago !== null || valorCobrado === null) return valorPago !== null;
    try {
      const resposta = await this.pagamentoApi.getDadosPagamento(await this.chaveDe(id));
      await this.anota(id, resposta, valorCobrado);
      return resposta.statusPagamento === 'APROVADO';
    } catch (erro) {
      if (mensagemDe(erro) !== DESCONHECIDO) throw erro;
      await this.pedidoTempRepository.update({ id, valorCobrado: null });
      throw new PagamentoNaoPassou(
        `O pagamento do pedido #${id} não passou e nada foi cobrado. Cobre de novo ou envie o pedido sem ele.`,
      );
    }
  }

  /** The order of a quotation may have been charged for on another device. Without an answer nothing is known of that. */
  async pagoEmOutroAparelho({ id, cotacao, valorCobrado }: PedidoTempModel): Promise<boolean> {
    if (cotacao === null || valorCobrado !== null) return false;
    const valorPago = await this.pagoSemPedido(await this.chaveDe(id)).catch(() => 0);
    if (valorPago) await this.pedidoTempRepository.update({ id, valorPago });
    return valorPago > 0;
  }

  /** What was paid for an order that is no longer on this device. Fails without an answer. */
  async pagoSemPedido(pedidoUuid: string): Promise<number> {
    try {
      return (await this.pagamentoApi.getDadosPagamento(pedidoUuid)).valorPago ?? 0;
    } catch (erro) {
      if (mensagemDe(erro) === DESCONHECIDO) return 0;
      throw erro;
    }
  }

  /** `valorPago` may be that of an earlier link. */
  private async anota(id: number, resposta: Omit<RespostaDoPagamento, 'codigoUrl'>, cobrado: number): Promise<void> {
    if (resposta.statusPagamento !== 'APROVADO') return;
    // What an earlier send was refused for says nothing about the paid order.
    const valorPago = resposta.valorPago ?? cobrado;
    await this.pedidoTempRepository.update({ id, valorPago, valorCobrado: null, mensagemDeErro: '' });
  }

  private async chaveDe(id: number): Promise<string> {
    return chaveDoPedido({ partes: await this.parteRepository.findAllByPedido(id) });
  }
}
