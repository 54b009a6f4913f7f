import { Directive, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { enderecoAtual } from '../../../../public/lib/zumel/endereco';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { ExcluiPedido } from '../../../envio/exclui-pedido';
import type { Integracao } from '../../../contrato/integracao';
import { permissao } from '../../../regras/permissoes-do-pedido';
import { recusaDaPromocaoFechada } from '../../../regras/promocao';
import { PedidoUtil } from '../../../util/pedido.util';
import { DetalhePedidoPage } from './detalhe-pedido.page';

/** What the tabs of an order wizard have in common. */
@Directive()
export abstract class AbaDoPedido {
  protected readonly detalhesPedido = inject(DetalhePedidoPage);
  readonly pedidoUtil = inject(PedidoUtil);
  private readonly excluiPedido = inject(ExcluiPedido);
  protected readonly messageService = inject(MessageService);
  protected readonly nav = inject(NavController);
  private readonly router = inject(Router);

  readonly pedidoTemp = this.pedidoUtil.pedidoTemp;
  readonly enviado = this.detalhesPedido.enviado;
  /** What the account's ERP does differently. */
  get v(): Integracao {
    return this.detalhesPedido.v;
  }

  readonly volta = this.detalhesPedido.volta;
  readonly podeExcluir: boolean = true;
  /** The picture of the question before the order is deleted. */
  protected readonly imagemAoExcluir: string = 'deleteItem';

  readonly touchExcluirPedido = toque('excluir o pedido!', () => this.excluirPedido());

  protected async excluirPedido(): Promise<void> {
    const id = this.pedidoTemp()?.id;
    if (!id || !(await this.excluiPedido.exclui(id, this.imagemAoExcluir))) return;
    await this.detalhesPedido.sai();
  }

  protected endereco(): string {
    return enderecoAtual(this.router);
  }

  /** Goes to another tab, the last part of the address. */
  protected abreAba(aba: string): Promise<boolean> {
    return this.nav.navigateBack(this.router.url.replace(/[^/]*$/, aba));
  }

  /** Whether the order takes further products; says why not. */
  protected async podeIncluir(): Promise<boolean> {
    if (!(await this.podeAlterar())) return false;
    const recusa = recusaDaPromocaoFechada(this.pedidoTemp(), this.v);
    if (recusa) await this.messageService.alertaComOk('atencao', recusa);
    return !recusa;
  }

  /** Whether lines may still change; says why not. */
  protected async podeAlterar(): Promise<boolean> {
    const pedido = this.pedidoTemp();
    const recusa = pedido && permissao(pedido, 'mudar').recusa;
    if (recusa) await this.messageService.alertaComOk('atencao', recusa);
    return !recusa;
  }
}
