import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { reais } from '../../../public/util/reais';
import { chaveDoPedido } from '../../envio/corpo-do-pedido';
import { EnvioDePedidos } from '../../envio/envio-de-pedidos';
import { PagamentoIncerto, PagamentoNaoPassou } from '../../envio/pagamento-incerto';
import { PAGO } from '../../envio/textos-do-envio';
import { EnumStatusPedido } from '../../model/pedido.model';
import { PedidoTempMultiempresaRepository } from '../../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import type { PedidoParaEnvio } from '../../repositories/repositorio-cabecalho';
import { guardaLink, linkDoPedido } from './links-de-pagamento';
import {
  DESCONHECIDO,
  type Pagamento,
  PagamentoService,
  type RespostaDoPagamento,
  TipoPagamento,
} from '../../envio/pagamento.service';

class CobrancaIncerta extends FalhaExplicada {}
class PedidoMudou extends FalhaExplicada {}

/** Takes the payment of an order, which then goes to the server at once: a paid order must not change any more. */
@Service()
export class CobraPedido {
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly messageService = inject(MessageService);
  private readonly pagamentoApi = inject(PagamentoService);
  private readonly pagamentoIncerto = inject(PagamentoIncerto);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);

  async enviarDadosPagamento(
    { id, valorTotal }: PedidoParaEnvio,
    dados: Omit<Pagamento, 'pedidoUuid'>,
  ): Promise<RespostaDoPagamento> {
    const atual = await this.pedidoTempRepository.findOne(id);
    if (atual?.statusPedido !== EnumStatusPedido.FINALIZADO || atual.valorTotal !== valorTotal) {
      throw new PedidoMudou(`O pedido #${id} mudou e não foi cobrado. Volte à lista e escolha de novo.`);
    }
    const pedidoUuid = await this.chaveDe(id);
    const resposta = await this.pagamentoApi.enviar({ ...dados, pedidoUuid }).catch(async (erro: unknown) => {
      // A link has charged nobody yet.
      if (!(erro instanceof FalhaServidor) || erro.recusado || dados.tipo === TipoPagamento.LINK) throw erro;
      await this.pagamentoIncerto.anota(id);
      throw new CobrancaIncerta(
        `${erro.message} O pagamento pode ter passado. Tente de novo: um pedido pago não é cobrado outra vez.`,
      );
    });
    if (resposta.statusPagamento === 'APROVADO') await this.enviaPago(id);
    else guardaLink(pedidoUuid, { codigoUrl: resposta.codigoUrl, valor: valorTotal });
    return resposta;
  }

  /** Whether the client has paid by his link meanwhile; the order has then gone to the server. */
  async pagoPorLink({ id, valorTotal }: PedidoParaEnvio): Promise<boolean> {
    const pedidoUuid = await this.chaveDe(id);
    const link = linkDoPedido(pedidoUuid);
    if (!link) return false;
    const { statusPagamento } = await this.pagamentoApi.getDadosPagamento(link.codigoUrl).catch((erro: unknown) => {
      if ((erro as Error).message === DESCONHECIDO) guardaLink(pedidoUuid);
      throw erro;
    });
    if (statusPagamento !== 'APROVADO') return false;
    if (link.valor !== valorTotal) {
      const texto = html`O cliente já pagou <b>${reais(link.valor)}</b> pelo link, mas o
        <text>Pedido #${id}</text> mudou e agora soma <b>${reais(valorTotal)}</b>!<br /><br />Acerte a diferença com ele
        e envie pela lista de pedidos.`;
      await this.messageService.alertaComOk('atencao', texto);
      return false;
    }
    await this.enviaPago(id);
    return true;
  }

  /** Settles the payments whose answer got lost; orders that turn out to be paid go to the server. True: there were some. */
  async confereIncertos(): Promise<boolean> {
    const pedidos = await this.pagamentoIncerto.pedidos();
    for (const { id } of pedidos) {
      try {
        await this.pagamentoIncerto.confere(id);
        await this.enviaPago(id);
      } catch (erro) {
        if (erro instanceof PagamentoNaoPassou) await this.messageService.alertaComOk('atencao', erro.message);
        else console.warn(`Não se sabe se o pedido #${id} foi pago`, erro);
      }
    }
    return pedidos.length > 0;
  }

  /** Never fails: what went wrong is told. */
  async enviaPago(id: number): Promise<void> {
    try {
      await this.pedidoTempRepository.update({ id, mensagemDeErro: PAGO });
      await this.envioDePedidos.montarPedidoParaEnvio(id);
      const texto = html`<b>Pagamento aprovado!</b><br /><br />O <text>Pedido #${id}</text> foi enviado com sucesso!`;
      await this.messageService.alertaComOk('check', texto);
    } catch (erro) {
      console.error(`O pedido #${id} está pago e não foi enviado`, erro);
      const motivo = mensagemDe(erro);
      const texto = html`O <text>Pedido #${id}</text> está <b>pago</b>, mas ainda precisa ser enviado!<br /><br />${motivo}<br /><br />Envie
        pela lista de pedidos, sem mudar nada nele.`;
      await this.messageService.alertaComOk('atencao', texto);
    }
  }

  private async chaveDe(id: number): Promise<string> {
    return chaveDoPedido({ partes: await this.parteRepository.findAllByPedido(id) });
  }
}
