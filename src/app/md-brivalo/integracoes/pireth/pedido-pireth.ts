/*
 * Adds closed promotions to the data page of the order and a shorter note to its totals page, and
 * builds the order's routes from the two. A closed promotion and its products belong together, so
 * the data page steps in where promocaoId may change. Choosing a promotion or another price table
 * asks the seller first and saves afterwards; loading a client or saving the order acts first,
 * then compares and removes what no longer belongs. PacoteFechado handles the lines, while this
 * page writes the header.
 */
import { Component, inject } from '@angular/core';
import type { LinhaDe } from '../../model/linha';
import type { PedidoTempModel } from '../../model/pedido.model';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { PromocaoDoPedidoComponent } from '../../pages/pedido/blocos/promocao-do-pedido.component';
import { type CampoDaNota, type NotaGuardada, semUltimo } from '../../regras/notas';
import { promocaoFechada } from '../../regras/promocao';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { PacoteFechado } from './pacote-fechado';

@Component({ selector: 'app-dados-pireth', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosPirethPage extends DadosPedidoBase {
  private readonly pacoteFechado = inject(PacoteFechado);

  override readonly blocos = [PromocaoDoPedidoComponent];

  override async escolherPromocao(promocao: LinhaDe<'promocao'> | undefined): Promise<void> {
    const pedido = this.pedidoTemp();
    const falta = this.detalhesPedido.falta();
    if (promocao && promocaoFechada(promocao)) {
      if (falta) return this.messageService.alertaComOk('atencao', `${falta} antes da promoção fechada!`);
      // False means that the seller backed out or left the kit, so the order must not be marked
      // with the promotion.
      if (!(await this.pacoteFechado.entra(promocao))) return;
    } else if (pedido?.promocaoFechada && !(await this.pacoteFechado.perguntaESai(pedido))) return;
    // Saved last, when the products are already in or out, so a refusal above leaves the header
    // untouched.
    await super.escolherPromocao(promocao);
  }

  override touchCarregarDadosCliente(clienteId: number, vendedorId?: number): Promise<void> {
    return this.comPacote(() => super.touchCarregarDadosCliente(clienteId, vendedorId));
  }

  override salvarPedidoTemp(mudancas?: Partial<PedidoTempModel>): Promise<void> {
    return this.comPacote(() => super.salvarPedidoTemp(mudancas));
  }

  /** Another client may end a closed promotion too. */
  private async comPacote(muda: () => Promise<void>): Promise<void> {
    // Has to be read before muda runs, which may replace the order's promotion.
    const antes = this.pedidoTemp();
    await muda();
    // From promotion 1 to 0 the products go; from 1 to 1 they stay. Should one wrapped call run
    // inside another, the inner one removes them and the outer finds none, so there is no second
    // notice.
    if (antes?.promocaoFechada && this.pedidoTemp()?.promocaoId !== antes.promocaoId) {
      await this.pacoteFechado.sai(antes);
    }
  }

  /** Another price table may end the order's promotion. A closed one takes its products along, if the seller agrees. */
  protected override async salvarPartes(
    partes: readonly ParteEscolhida[],
    mudancas?: Partial<PedidoTempModel>,
  ): Promise<void> {
    const pedido = this.pedidoTemp();
    // The first part alone decides, and an order without a promotion skips the query.
    const promocoes = pedido?.promocaoId ? await this.promocoesDoPedido(pedido.clienteId, partes[0]) : [];
    // With promotion 1 in the order and a table that offers just promotion 2, this is true.
    const acaba = pedido?.promocaoId && !promocoes.some(({ id }) => id === pedido.promocaoId);
    if (!acaba) return super.salvarPartes(partes, mudancas);
    // A refusal returns before anything is saved, so the old price table stays as well.
    if (pedido.promocaoFechada && !(await this.pacoteFechado.perguntaESai(pedido))) return;
    // The zeros come after the spread so that they win over a promocaoId in mudancas.
    await super.salvarPartes(partes, { ...mudancas, promocaoId: 0, promocaoFechada: 0 });
  }
}

@Component({
  selector: 'app-totais-pireth',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisPirethPage extends TotaisPedidoBase {
  protected override guardaNota(digitado: string, campo: CampoDaNota): NotaGuardada {
    // The base class cuts the text first and semUltimo works on its result, so 130 typed
    // characters end as 99.
    return semUltimo(super.guardaNota(digitado, campo));
  }
}

export default rotasDoPedido({ dados: DadosPirethPage, totais: TotaisPirethPage });
