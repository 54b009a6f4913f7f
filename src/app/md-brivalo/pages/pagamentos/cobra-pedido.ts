import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { chaveDoPedido } from '../../envio/corpo-do-pedido';
import { EnvioDePedidos } from '../../envio/envio-de-pedidos';
import { EnumStatusPedido } from '../../model/pedido.model';
import { PedidoTempMultiempresaRepository } from '../../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import type { PedidoParaEnvio } from '../../repositories/repositorio-cabecalho';
import { type Pagamento, PagamentoService, type RespostaDoPagamento } from './pagamento.service';

class PagamentoIncerto extends FalhaExplicada {}
class PedidoMudou extends FalhaExplicada {}

/** Takes the payment of an order, which then goes to the server at once: a paid order must not change any more. */
@Service()
export class CobraPedido {
  private readonly envioDePedidos = inject(EnvioDePedidos);
  private readonly messageService = inject(MessageService);
  private readonly pagamentoApi = inject(PagamentoService);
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
    const partes = await this.parteRepository.findAllByPedido(id);
    const resposta = await this.pagamentoApi
      .enviar({ ...dados, pedidoUuid: chaveDoPedido({ partes }) })
      .catch((erro: unknown) => {
        if (!(erro instanceof FalhaServidor) || erro.recusado) throw erro;
        throw new PagamentoIncerto(
          `${erro.message} O pagamento pode ter passado. Tente de novo: um pedido pago não é cobrado outra vez.`,
        );
      });
    if (resposta.statusPagamento === 'APROVADO') await this.enviaPago(id);
    return resposta;
  }

  /** Never fails: what went wrong is told. */
  async enviaPago(id: number): Promise<void> {
    try {
      await this.envioDePedidos.montarPedidoParaEnvio(id);
      const texto = html`<b>Pagamento aprovado!</b><br /><br />O <text>Pedido #${id}</text> foi enviado com sucesso!`;
      await this.messageService.alertaComOk('check', texto);
    } catch (erro) {
      console.error(`O pedido #${id} está pago e não foi enviado`, erro);
      await this.pedidoTempRepository.update({ id, mensagemDeErro: 'PAGO! Falta enviar.' });
      const texto = html`O <text>Pedido #${id}</text> está <b>pago</b>, mas ainda precisa ser enviado!<br /><br />${
          (erro as Error).message
        }<br /><br />Envie pela lista de pedidos, sem mudar nada nele.`;
      await this.messageService.alertaComOk('atencao', texto);
    }
  }
}
