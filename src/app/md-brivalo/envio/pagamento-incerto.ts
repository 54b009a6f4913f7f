/*
 * Keeps track of card payments whose outcome is unknown, using the order's `mensagemDeErro` as the
 * mark. One call sets the mark, another lists the finished orders that bear it, and the check asks
 * the server by the order's key and replaces the mark with the outcome. Any other text in that
 * field means there is nothing to check.
 */
import { inject, Service } from '@angular/core';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { mensagemDe } from '../../public/util/mensagem-de';
import { EnumStatusPedido } from '../model/pedido.model';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { chaveDoPedido } from './corpo-do-pedido';
import { DESCONHECIDO, PagamentoService } from './pagamento.service';
import { INCERTO, PAGO } from './textos-do-envio';

/**
 * Distinct from the class of the same name in pagamento-do-pedido.ts: `instanceof` with one does
 * not match the other.
 */
export class PagamentoNaoPassou extends FalhaExplicada {}

/** Card payments whose answer got lost. */
@Service()
export class PagamentoIncerto {
  private readonly pagamentoApi = inject(PagamentoService);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);

  async anota(id: number): Promise<void> {
    await this.pedidoTempRepository.update({ id, mensagemDeErro: INCERTO });
  }

  /** The finished orders that have one. */
  pedidos(): Promise<{ id: number }[]> {
    return this.pedidoTempRepository.findAllBy({
      statusPedido: EnumStatusPedido.FINALIZADO,
      mensagemDeErro: INCERTO,
    });
  }

  /** Passes for an order that has none, and for one that turns out to be paid. Without an answer nothing changes. */
  async confere(id: number): Promise<void> {
    const pedido = await this.pedidoTempRepository.findOne(id);
    if (pedido?.mensagemDeErro !== INCERTO) return;
    const passou = await this.passou(chaveDoPedido({ partes: await this.parteRepository.findAllByPedido(id) }));
    // Written before the throw, so the failure is reported once: a second call finds no mark and
    // passes. If the request itself fails, this line is not reached and the mark stays.
    await this.pedidoTempRepository.update({ id, mensagemDeErro: passou ? PAGO : '' });
    if (passou) return;
    throw new PagamentoNaoPassou(
      `O pagamento do pedido #${id} não passou e nada foi cobrado. Cobre de novo ou envie o pedido sem ele.`,
    );
  }

  private async passou(pedidoUuid: string): Promise<boolean> {
    try {
      return (await this.pagamentoApi.getDadosPagamento(pedidoUuid)).statusPagamento === 'APROVADO';
    } catch (erro) {
      // The server not knowing the key is an answer too: no payment arrived. Other failures leave
      // the question open and go up to the caller.
      if (mensagemDe(erro) === DESCONHECIDO) return false;
      throw erro;
    }
  }
}
