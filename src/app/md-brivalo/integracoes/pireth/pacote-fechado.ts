/*
 * Keeps the lines of an order in step with its closed promotion. The way in goes through the kit
 * window and then clears out the other products; the ways out delete the kit, either after a
 * question or with a notice once the promotion is already lost. Whether the promotion is in the
 * order is judged by its lines, read through KitKaldorUtil, and not by the order's header. The
 * callers save or clear promocaoId themselves, so a false here must stop them.
 */
import { inject, Service } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { DetalheKitKaldorComponent } from '../../components/kit/detalhe-kit-kaldor.component';
import type { LinhaDe } from '../../model/linha';
import type { PedidoTempModel } from '../../model/pedido.model';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { paramIn } from '../../../public/providers/banco/condicao';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import { KitKaldorUtil } from '../../util/kit-kaldor.util';
import { PedidoUtil } from '../../util/pedido.util';

type DoPedido = Pick<PedidoTempModel, 'promocaoId' | 'empresaId'>;

/** The products of a closed promotion. They come into the order as a kit, alone, and leave it with the promotion. */
@Service()
export class PacoteFechado {
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly pedidoUtil = inject(PedidoUtil);

  /** False: the seller leaves the order as it is. */
  async entra(promocao: LinhaDe<'promocao'>): Promise<boolean> {
    const doPacote = this.kitKaldorUtil.noPedido(promocao);
    // Compared by object identity, not by product id.
    const outros = this.pedidoUtil.produtosInseridosPedido().filter((item) => !doPacote.includes(item));
    const texto = html`<b>${promocao.descricao}</b> é uma promoção fechada, sem outros itens no pedido.<br /><br />
      Com ela ${outros.length === 1 ? 'sai' : 'saem'} do
      pedido:${outros.map(({ nome }) => html`<br /><b>${nome}</b>`)}<br /><br />
      Deseja continuar?`;
    // Asked before anything changes, and skipped when there is nothing to lose.
    if (outros.length && !(await this.messageService.alertaComRetorno('atencao', texto, 'Continuar'))) return false;
    await this.janelaService.abreJanela(DetalheKitKaldorComponent, { kitKaldor: promocao });
    // The window's own result is not used: lines of the kit in the order are what shows that the
    // seller took it.
    if (!this.kitKaldorUtil.noPedido(promocao).length) return false;
    if (outros.length) {
      // The list dates from before the window opened, so the lines that the kit has just added are
      // not in it. Deleting this late also means that leaving the window costs the seller nothing.
      const id = paramIn(outros.map(({ itemPedidoTempId }) => itemPedidoTempId));
      await this.pedidoUtil.mudaLinhas(() => this.itemPedidoTempRepository.deleteBy({ id }));
      await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    }
    return true;
  }

  /** At the seller's word; false when he takes it back. */
  async perguntaESai(pedido: DoPedido): Promise<boolean> {
    // With no product of the promotion in the order there is nothing to ask, and the answer is
    // true.
    return !this.noPedido(pedido) || this.kitKaldorUtil.perguntaEExclui(await this.pacote(pedido));
  }

  /** Since the order has lost its promotion. */
  async sai(pedido: DoPedido): Promise<void> {
    // Also keeps a second call for the same order quiet, since the first has removed the lines.
    if (!this.noPedido(pedido)) return;
    const { id, empresaId, descricao } = await this.pacote(pedido);
    await this.kitKaldorUtil.deletandoKitDoPedido(id, empresaId);
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    const texto = html`A promoção <b>${descricao}</b> não vale mais para o pedido. Os produtos dela saíram dele.`;
    await this.messageService.alertaComOk('atencao', texto);
  }

  private noPedido({ promocaoId: id, empresaId }: DoPedido): boolean {
    return this.kitKaldorUtil.noPedido({ id, empresaId }).length > 0;
  }

  /** The last download may have taken the promotion away. */
  private async pacote({ promocaoId: id, empresaId }: DoPedido) {
    const promocao = await this.promocaoRepository.findOneBy({ id, empresaId });
    // The lines must be removable without the promotion's row, so its id serves as the name:
    // promotion 12 is announced as "12".
    return promocao ?? { id, empresaId, descricao: String(id) };
  }
}
