/*
 * Charges finished orders, settles charges whose outcome is open and hands paid orders to
 * EnvioDePedidos. enviarDadosPagamento charges, consultaDadosPagamento asks about one order before
 * it may be charged, and confereCobrancas goes through those that have a valorCobrado. All three
 * lead to enviaPago, which tells the seller of a failed send instead of passing the error on, as
 * the payment stands whatever becomes of the send.
 */
import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { paramIn } from '../../../public/providers/banco/condicao';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { reais } from '../../../public/util/reais';
import { EnvioDePedidos } from '../../envio/envio-de-pedidos';
import { type Pagamento, type RespostaDoPagamento, TipoPagamento } from '../../envio/pagamento.service';
import { PagamentoDoPedido, PagamentoNaoPassou } from '../../envio/pagamento-do-pedido';
import { SituacaoDoPedido } from '../../envio/situacao-do-pedido';
import { EnumStatusPedido } from '../../model/pedido.model';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import type { PedidoParaEnvio } from '../../repositories/repositorio-cabecalho';

/**
 * Thrown when the answer to a charge was lost, so that nobody knows whether money moved.
 */
class CobrancaIncerta extends FalhaExplicada {}
class PedidoMudou extends FalhaExplicada {}

/** Takes the payment of an order, which then goes to the server at once: a paid order must not change any more. */
@Service()
export class CobraPedido {
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly messageService = inject(MessageService);
  private readonly pagamentoDoPedido = inject(PagamentoDoPedido);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly situacaoDoPedido = inject(SituacaoDoPedido);

  async enviarDadosPagamento(
    { id, valorTotal }: PedidoParaEnvio,
    dados: Omit<Pagamento, 'pedidoUuid'>,
  ): Promise<RespostaDoPagamento> {
    // Read again because the order passed in may be older than the stored one. A missing order,
    // one that is not finished and one with another total all stop here, before anything is
    // charged: 80 on the screen against 99.9 stored is turned down.
    const atual = await this.pedidoTempRepository.findOne(id);
    if (atual?.statusPedido !== EnumStatusPedido.FINALIZADO || atual.valorTotal !== valorTotal) {
      throw new PedidoMudou(`O pedido #${id} mudou e não foi cobrado. Volte à lista e escolha de novo.`);
    }
    const resposta = await this.pagamentoDoPedido.cobra(atual, dados).catch((erro: unknown) => {
      // A link has charged nobody yet.
      if (!(erro instanceof FalhaServidor) || erro.recusado || dados.tipo === TipoPagamento.LINK) throw erro;
      throw new CobrancaIncerta(
        `${erro.message} O pagamento pode ter passado. Tente de novo: um pedido pago não é cobrado outra vez.`,
      );
    });
    // With another status, such as a link still waiting, the answer goes back to the caller and
    // nothing is sent.
    if (resposta.statusPagamento === 'APROVADO') await this.enviaPago(id);
    return resposta;
  }

  /** Whether the order may be charged. One that turns out to be paid goes to the server. */
  async consultaDadosPagamento(id: number): Promise<boolean> {
    // A paid order gives false even if its send fails, as enviaPago catches that; for an unpaid
    // one the answer is that of confirma.
    if (!(await this.pagamentoDoPedido.confere(id))) return this.situacaoDoPedido.confirma(id, 'cobrar');
    await this.enviaPago(id);
    return false;
  }

  /** Settles the payments under way; finished orders that turn out to be paid go to the server. True: there were some. */
  async confereCobrancas(): Promise<boolean> {
    // Open orders count too: a client can pay by his link while the seller is still changing the
    // order.
    const cobrados = await this.pedidoTempRepository.findAllBy({
      statusPedido: paramIn([EnumStatusPedido.FINALIZADO, EnumStatusPedido.ABERTO]),
      valorCobrado: { operator: 'GT', value: 0 },
    });
    for (const { id, statusPedido } of cobrados) {
      try {
        if (!(await this.pagamentoDoPedido.confere(id))) continue;
        await (statusPedido === EnumStatusPedido.FINALIZADO ? this.enviaPago(id) : this.avisaPago(id));
      } catch (erro) {
        // Failures stay inside the loop so that one order does not hold up the rest. The seller
        // hears only of a payment that did not pass; an unclear one just leaves a warning in the
        // console.
        if (erro instanceof PagamentoNaoPassou) await this.messageService.alertaComOk('atencao', erro.message);
        else console.warn(`Não se sabe se o pedido #${id} foi pago`, erro);
        // The others would wait in vain too.
        if (erro instanceof FalhaServidor && erro.semConexao) break;
      }
    }
    // Counts what was found, not what was settled: it is true even if the first order lost the
    // connection.
    return cobrados.length > 0;
  }

  /** The seller still works on it. */
  private async avisaPago(id: number): Promise<void> {
    // Read after confere, since the rows in cobrados are from before it and may lack the amount it
    // stored.
    const { valorPago } = (await this.pedidoTempRepository.findOne(id)) ?? {};
    const texto = html`O cliente já pagou <b>${reais(valorPago ?? 0)}</b> pelo <text>Pedido #${id}</text>, que está em
      aberto.<br /><br />Finalize o pedido para enviar.`;
    await this.messageService.alertaComOk('atencao', texto);
  }

  /** Never fails: what went wrong is told. */
  private async enviaPago(id: number): Promise<void> {
    try {
      await this.envioDePedidos.montarPedidoParaEnvio(id);
      const texto = html`<b>Pagamento aprovado!</b><br /><br />O <text>Pedido #${id}</text> foi enviado com sucesso!`;
      await this.messageService.alertaComOk('check', texto);
    } catch (erro) {
      console.error(`O pedido #${id} está pago e não foi enviado`, erro);
      // A refused order needs a change before it can go, so the seller is told to correct it or
      // have the money returned; after another failure, such as no connection, he is sent to the
      // list to try again.
      const recusado = erro instanceof FalhaServidor && erro.recusado;
      const texto = html`O <text>Pedido #${id}</text> está <b>pago</b>, mas ainda precisa ser enviado!<br /><br />${mensagemDe(erro)}<br /><br />${
          recusado
            ? 'Corrija o pedido e envie de novo, ou peça à distribuidora que devolva o pagamento.'
            : 'Envie pela lista de pedidos.'
        }`;
      await this.messageService.alertaComOk('atencao', texto);
    }
  }
}
