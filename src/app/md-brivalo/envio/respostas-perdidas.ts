import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { usaOsBancos } from '../../public/providers/bancos-em-uso';
import { mensagemDe } from '../../public/util/mensagem-de';
import { EnumCotacao, EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import type { RespostaDoEnvio } from '../repositories/pedido-inteiro';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { type Subpedido, SubpedidosRepository } from '../repositories/subpedidos.repository';
import { PedidoUtil } from '../util/pedido.util';
import { ConclusaoDoEnvio } from './conclusao-do-envio';
import { chaveDoPedido, chaveDoSubpedido } from './corpo-do-pedido';
import { type Aceite, EnviarPedidoTemp } from './enviar-pedido-temp';
import { NOTA_DO_RESTO } from './textos-do-envio';
import { UmEnvioPorVez } from './um-envio-por-vez';

/** The seller waits for the answer to go on with something else. */
const PERGUNTA_MS = 5000;

/** An order was sent whose answer got lost, and nobody knows yet whether it arrived. */
export class EnvioIncerto extends FalhaExplicada {}

/**
 * An order may have arrived although no answer came, and another device may have sent what it made of the same quotation.
 * The server is asked, and an order that it has counts as sent from then on.
 */
@Service()
export class RespostasPerdidas {
  private readonly enviarPedidoTemp = inject(EnviarPedidoTemp);
  private readonly conclusao = inject(ConclusaoDoEnvio);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly messageService = inject(MessageService);
  private readonly umEnvio = inject(UmEnvioPorVez);

  /** Finds out about the orders that were sent and got no answer. Without a connection or a session it gives up. */
  atualizarStatusPedidos(): Promise<void> {
    return usaOsBancos(this.buscaRespostasPerdidas());
  }

  private async buscaRespostasPerdidas(): Promise<void> {
    const { FINALIZADO } = EnumStatusPedido;
    const pedidos = await this.pedidoTempRepository.findAllPedidos();
    for (const pedido of pedidos) {
      if (pedido.retornoPedidoId) continue;
      const semResposta = pedido.statusPedido !== FINALIZADO && pedido.dataEnvioPedido;
      // Another device may have sent what it made of the same quotation.
      if (semResposta || pedido.cotacao !== null) await this.atualizandoPedidoSemRetorno(pedido);
    }
  }

  private async atualizandoPedidoSemRetorno(pedido: PedidoTempModel): Promise<void> {
    try {
      const desfecho = await this.umEnvio.naVez(async () => {
        const aceite = await this.aceiteAnterior(pedido);
        if (!aceite || (await this.deixaOResto(pedido))) return undefined;
        return this.conclusao.conclui(pedido, aceite);
      });
      if (desfecho) await this.conclusao.despede(pedido.id, desfecho);
    } catch (erro) {
      if (!(erro instanceof FalhaServidor) || erro.impedeTodos) throw erro;
      console.warn(`O servidor não respondeu pelo pedido #${pedido.id}`, erro);
      if (!erro.ilegivel) return;
      const texto = html`Um erro no servidor foi encontrado! <br /><br /><b> Notifique o suporte! </b>`;
      await this.messageService.alertaComOk('atencao', texto);
    }
  }

  /** What hangs on an order that only another device has sent would go along, and the seller has not said so yet. */
  private async deixaOResto({ id, dataEnvioPedido }: PedidoTempModel): Promise<boolean> {
    if (dataEnvioPedido || !(await this.subpedidosRepository.porEnviar(id)).length) return false;
    const doResto = { cotacao: EnumCotacao.RESPONDIDA, mensagemDeErro: NOTA_DO_RESTO };
    await this.pedidoUtil.passoDoEnvio(id, () => this.pedidoTempRepository.update({ id, ...doResto }));
    return true;
  }

  /**
   * Asked before an order is given up. One that arrived although its answer got lost counts as sent from now on. Fails
   * when that cannot be found out.
   */
  chegouAoServidor(pedidoId: number): Promise<boolean> {
    const confere = this.umEnvio.nestaAba.naVez(async () => {
      const desfecho = await this.umEnvio.naVez(async () => {
        const pedido = await this.pedidoTempRepository.findOne(pedidoId);
        if (pedido?.statusPedido === EnumStatusPedido.ENVIADO) return 'enviado';
        if (!pedido?.dataEnvioPedido) return undefined;
        const aceite = await this.aceiteAnterior(pedido).catch((erro: unknown) => {
          throw new EnvioIncerto(
            `O pedido #${pedidoId} já saiu uma vez e pode ter chegado ao servidor. É preciso conferir antes: ${mensagemDe(erro)}`,
          );
        });
        return aceite && this.conclusao.conclui(pedido, aceite);
      });
      if (desfecho && desfecho !== 'enviado') await this.conclusao.despede(pedidoId, desfecho);
      return desfecho !== undefined;
    });
    return usaOsBancos(confere);
  }

  /** What it made of the same quotation. Without a quick answer nothing is known of that. */
  async outroAparelhoEnviou(pedido: PedidoTempModel): Promise<boolean> {
    if (pedido.cotacao === null) return false;
    const resposta = this.pedidoTempAuditoria(pedido, undefined, { espera: PERGUNTA_MS });
    return (await resposta.catch(() => undefined)) !== undefined;
  }

  /** Of a quotation another device may have made an order with other lines. */
  private async aceiteAnterior(pedido: PedidoTempModel): Promise<Aceite | undefined> {
    const resposta = await this.pedidoTempAuditoria(pedido);
    const mudou = pedido.cotacao !== null && pedido.statusPedido !== EnumStatusPedido.ENVIADO;
    return resposta && { ...resposta, mudou };
  }

  /** What the server answered to the order, or to one that hangs on it, if it ever arrived. */
  async pedidoTempAuditoria(
    { id }: Pick<PedidoTempModel, 'id'>,
    subpedido?: Subpedido,
    opcoes?: { espera: number },
  ): Promise<RespostaDoEnvio | undefined> {
    const partes = await this.parteRepository.findAllByPedido(id);
    if (!partes.length) return undefined;
    const chave = subpedido ? chaveDoSubpedido({ partes }, subpedido) : chaveDoPedido({ partes });
    const resposta = await this.enviarPedidoTemp.auditoria(chave, opcoes);
    return resposta.id ? (resposta as RespostaDoEnvio) : undefined;
  }
}
