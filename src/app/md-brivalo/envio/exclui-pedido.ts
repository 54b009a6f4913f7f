/*
 * Asks the seller before an order is deleted from this device, and words the question by how much
 * of the order has already left it. An order not marked as sent that turns out to have reached the
 * server is kept, with a notice instead of a question. Otherwise one helper tells what is lost
 * with an order that has gone out, wholly or only its OL basket, and another what is lost with one
 * that has not. Nothing is deleted before the seller confirms; after that the signal carries the
 * id, so that lists can drop it.
 */
import { inject, Service, signal } from '@angular/core';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { LoaderService } from '../../public/lib/zumel/loader.service';
import { MessageService } from '../../public/lib/zumel/message.service';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { PedidoTempOlRepository } from '../repositories/pedido-temp-ol.repository';
import { SubpedidosRepository } from '../repositories/subpedidos.repository';
import { PedidoUtil } from '../util/pedido.util';
import { RespostasPerdidas } from './respostas-perdidas';
import { SituacaoDoPedido } from './situacao-do-pedido';
import { cestasIncertas, naoAceitos, porEnviar } from './textos-do-envio';

/** Deletes an order at the seller's word. */
@Service()
export class ExcluiPedido {
  private readonly respostasPerdidas = inject(RespostasPerdidas);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly situacaoDoPedido = inject(SituacaoDoPedido);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly cestaRepository = inject(PedidoTempOlRepository);
  private readonly subpedidosRepository = inject(SubpedidosRepository);
  private readonly loaderService = inject(LoaderService);
  private readonly messageService = inject(MessageService);

  /** The last one that went, for lists that would show it until they are read again. */
  readonly excluido = signal<{ id: number } | undefined>(undefined);

  /**
   * Asks first, with what the seller has to know, such as that it is paid. False: the order stays. A list may show
   * it as it was before its last send.
   */
  async exclui(pedidoId: number, imagem = 'deleteItem'): Promise<boolean> {
    const pedido = await this.pedidoTempRepository.findOne(pedidoId);
    // An order that is already gone counts as deleted: nothing is asked and the signal keeps its
    // value.
    if (!pedido) return true;
    const enviado = pedido.statusPedido === EnumStatusPedido.ENVIADO;
    // Has to come before the question: a send whose answer got lost leaves the order looking
    // unsent here. An order already marked ENVIADO skips the lookup.
    if (!enviado && (await this.respostasPerdidas.chegouAoServidor(pedidoId))) {
      const aviso = html`O <text>pedido #${pedidoId}</text> já tinha chegado ao servidor e não foi excluído.`;
      await this.messageService.alertaComOk('atencao', aviso);
      return false;
    }
    const { perguntas } = await this.situacaoDoPedido.permissao(pedidoId, 'excluir');
    // Inside this method the name hides the imported function `porEnviar`, which `oQueSePerde`
    // calls.
    const porEnviar = await this.pedidoTempRepository.findNaoEnviados();
    // Neither marked as sent nor among the unsent ones. With unsent orders 5 and 9, an order 7
    // that is not ENVIADO gives true, an order 9 gives false.
    const soCestas = !enviado && !porEnviar.some(({ id }) => id === pedidoId);
    const incertas = cestasIncertas(await this.cestaRepository.findAllBySeExiste({ pedidoTempId: pedidoId }));
    // `||` lets a 0 fall back to the number on this device just as null does.
    const numero = html`<text>pedido #${pedido.retornoPedidoId || pedido.id}</text>`;
    // Stays false when nothing has gone out, and that picks the ordinary question below, the only
    // one that shows `perguntas`.
    const saiu = enviado
      ? html`O ${numero} já foi enviado.`
      : soCestas && html`O ${numero} só tem a cesta OL, que já foi enviada.`;
    const texto = saiu
      ? html`<p>${saiu}<br /><br />${await this.oQueSePerde(pedido)}${incertas}</p>`
      : html`<p>
          Deseja excluir o <text>pedido #${pedido.id}</text>? <br /><br />
          ${perguntas.map((aviso) => html`${aviso}<br /><br />`)} ${await this.oQueNaoFoi(pedido)}${incertas}
        </p>`;
    const confirmado = await this.messageService.alertaComRetorno(imagem, texto, 'Excluir');
    if (!confirmado) return false;
    await this.pedidoUtil.excluir(pedido.id);
    // A new object each time, so the signal notifies its readers even if the id equals the last
    // one.
    this.excluido.set({ id: pedido.id });
    return true;
  }

  private async oQueNaoFoi(pedido: PedidoTempModel): Promise<TextoHtml> {
    // Comes before the stored error message, which is left out when another device has already
    // sent the items.
    if (await this.loaderService.durante(() => this.respostasPerdidas.outroAparelhoEnviou(pedido))) {
      return html`<b>Outro aparelho já enviou os itens deste pedido.</b> Excluir aqui não os cancela, mas apaga o que só
        está neste aparelho!`;
    }
    const { mensagemDeErro, cotacao } = pedido;
    const onde = cotacao === null ? 'ainda não foi enviado' : 'ainda não saiu deste aparelho';
    return html`${mensagemDeErro && html`<b>${mensagemDeErro}</b><br /><br />`} Ele ${onde}: você perderá todos os dados
    do pedido!`;
  }

  private async oQueSePerde({ id, retornoPedidoId }: PedidoTempModel): Promise<TextoHtml> {
    // Strictly 0: an order with null here has simply no number yet and goes on to what it still
    // owes.
    if (retornoPedidoId === 0) return html`<b>O servidor não o conhece mais!</b> Este aparelho tem a única cópia.`;
    const devidos = await this.subpedidosRepository.faltaEnviar(id);
    if (!devidos.length) return html`Ele somente deixará de aparecer no dispositivo!`;
    const recusados = naoAceitos(devidos);
    const naoAceito = recusados && html`O servidor não aceitou: <b>${recusados}</b>. Este aparelho tem a única cópia.`;
    const falta = porEnviar(devidos);
    // With nothing left to send, only the refused ones are named. With both kinds, the text starts
    // with what is still to go and adds the refused ones after it.
    if (!falta) return html`${naoAceito}<br /><br />Excluir mesmo assim?`;
    return html`Falta enviar: <b>${falta}</b>. Se você excluir o pedido agora, isso pode não chegar ao
      servidor!${naoAceito && html`<br /><br />${naoAceito}`}`;
  }
}
