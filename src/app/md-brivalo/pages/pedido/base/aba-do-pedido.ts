import { Directive, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular';
import { html } from '../../../../public/lib/zumel/html';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { PedidoUtil } from '../../../util/pedido.util';
import { DetalhePedidoBase } from './detalhe-pedido.base';

/** What the tabs of an order wizard have in common. */
@Directive()
export abstract class AbaDoPedido {
  protected readonly detalhesPedido = inject(DetalhePedidoBase);
  readonly pedidoUtil = inject(PedidoUtil);
  protected readonly messageService = inject(MessageService);
  protected readonly nav = inject(NavController);
  private readonly router = inject(Router);

  /** What the integration does differently. */
  readonly v = this.detalhesPedido.v;
  readonly pedidoTemp = this.pedidoUtil.pedidoTemp;
  readonly enviado = this.detalhesPedido.enviado;
  /** The icon and the way back of the question before the order is deleted. */
  protected readonly aoExcluir: { imagem: string; volta: string } = { imagem: 'deleteItem', volta: 'Cancelar' };

  readonly touchExcluirPedido = toque('excluir o pedido!', async () => {
    const pedido = this.pedidoTemp();
    if (!pedido?.id) return;
    const { botao } = await this.messageService.pergunta({
      imagem: this.aoExcluir.imagem,
      texto: this.enviado()
        ? html`<p>
            O <text>pedido #${pedido.id} </text> já foi enviado. <br /><br />
            Ele somente deixará de aparecer no dispositivo!
          </p>`
        : html`<p>
            Deseja excluir o <text>pedido #${pedido.id}</text>? <br /><br />
            Ele ainda não foi enviado você perderá todos os dados do pedido!
          </p>`,
      botoes: [
        { text: this.aoExcluir.volta, cssClass: 'cancelButton' },
        { text: 'Excluir', cssClass: 'okButton' },
      ],
    });
    if (botao !== 'Excluir') return;
    await this.pedidoUtil.excluir(pedido.id);
    await this.nav.navigateRoot('/pedido');
  });

  /** Goes to another tab, the last part of the address. */
  protected abreAba(aba: string): Promise<boolean> {
    return this.nav.navigateBack(this.router.url.replace(/[^/]*$/, aba));
  }

  /** Whether lines may still change; says why not. */
  protected async podeAlterar(): Promise<boolean> {
    if (!this.enviado()) return true;
    const texto = html`Você não pode <b>EXCLUIR</b> ou <b>ALTERAR</b> itens de um pedido já enviado!`;
    await this.messageService.alertaComOk('atencao', texto);
    return false;
  }
}
