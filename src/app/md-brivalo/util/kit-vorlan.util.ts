import { inject, Service, signal } from '@angular/core';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { mensagemDe } from '../../public/util/mensagem-de';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { PedidoUtil } from './pedido.util';

/** The kits of an order, each known by its code. */
@Service()
export class KitVorlanUtil {
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly messageService = inject(MessageService);

  /** A tap on a kit opens nothing meanwhile. */
  readonly deletandoKit = signal(false);

  /** Answers once the question is asked, not when the seller has decided. */
  alertaDeletarKitPedido(kitId: string, pedidoTempId: number): boolean {
    void this.perguntaEExclui(kitId, pedidoTempId);
    return true;
  }

  async deletarKitPedido(kitId: string, pedidoTempId: number): Promise<void> {
    this.deletandoKit.set(true);
    try {
      await this.pedidoUtil.mudaLinhas(() => this.subpedidosRepository.excluir('KIT', [pedidoTempId], kitId));
      await this.pedidoUtil.atualizarCabecalhoPedidoTemp(true);
    } finally {
      this.deletandoKit.set(false);
    }
  }

  private async perguntaEExclui(kitId: string, pedidoTempId: number): Promise<void> {
    const pergunta = html`Deseja excluir o <text>KIT<br /><br /><b>${kitId}</b></text
      ><br /><br />do pedido?`;
    if (!(await this.messageService.alertaComRetorno('deleteItem', pergunta, 'Excluir', 'Cancelar'))) return;
    try {
      await this.deletarKitPedido(kitId, pedidoTempId);
    } catch (erro) {
      const texto = html`Erro ao excluir kit do pedido! <br /><br />Erro: ${mensagemDe(erro)}`;
      await this.messageService.alertaComOk('atencao', texto);
    }
  }
}
