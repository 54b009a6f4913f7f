import { inject, Service } from '@angular/core';
import { VisitaDoPedido } from '../../md-agenda/util/visita-do-pedido';
import { MessageService } from '../../public/lib/zumel/message.service';
import { textoDaMudanca } from '../../public/util/fila-de-envio';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { PedidoInteiro } from '../repositories/pedido-inteiro';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { PedidoUtil } from '../util/pedido.util';
import { ApagaEnviados } from './apaga-enviados';
import type { Aceite } from './enviar-pedido-temp';
import { EnvioDeSubpedidos } from './envio-de-subpedidos';
import { NOTA_DA_MUDANCA, NOTA_DO_OUTRO_APARELHO, textoDoOutroAparelho } from './textos-do-envio';

export interface Desfecho {
  /** The server has the order as it was before, or as another device has sent it. */
  mudou: boolean;
  deOutroAparelho: boolean;
}

/** What follows once the server has an order, whether it said so at once or had to be asked. */
@Service()
export class ConclusaoDoEnvio {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly pedidoInteiro = inject(PedidoInteiro);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly apagaEnviados = inject(ApagaEnviados);
  private readonly visitaDoPedido = inject(VisitaDoPedido);
  private readonly messageService = inject(MessageService);
  private readonly subpedidos = inject(EnvioDeSubpedidos);

  /** The order itself is marked last: whatever breaks off before is done again with the next send. */
  async conclui({ id, agendaId, dataEnvioPedido: antes }: PedidoTempModel, aceite: Aceite): Promise<Desfecho> {
    await this.visitaDoPedido.enviado(agendaId, aceite.id);
    this.marcaParaApagar(id);
    return this.pedidoUtil.passoDoEnvio(id, async () => {
      const pedido = await this.pedidoTempRepository.findOne(id);
      // One that was opened again has changed since.
      const mudou = aceite.mudou === true || pedido?.statusPedido === EnumStatusPedido.ABERTO;
      // When another device has sent it nobody knows here.
      const dataEnvioPedido = pedido?.dataEnvioPedido || pedido?.dataPedido;
      await this.pedidoTempRepository.update({ id, dataEnvioPedido });
      const deOutroAparelho = aceite.mudou === true && !antes;
      const nota = deOutroAparelho ? NOTA_DO_OUTRO_APARELHO : NOTA_DA_MUDANCA;
      await this.pedidoInteiro.marcarEnviado(id, aceite, mudou ? nota : '');
      return { mudou, deOutroAparelho };
    });
  }

  /** Tells the seller what he has to know, and sends what hangs on the order. */
  async despede(id: number, { mudou, deOutroAparelho }: Desfecho): Promise<void> {
    const texto = deOutroAparelho ? textoDoOutroAparelho(id) : textoDaMudanca(`Pedido #${id}`);
    if (mudou) await this.messageService.alertaComOk('atencao', texto);
    await this.subpedidos.envia(id);
  }

  /** An order that cannot be noted stays until the seller deletes it. */
  private marcaParaApagar(id: number): void {
    try {
      this.apagaEnviados.salvandoDadosDeletarPedido(id, EnumStatusPedido.ENVIADO);
    } catch (erro) {
      console.error(`O pedido #${id} não sairá sozinho do aparelho`, erro);
    }
  }
}
