/*
 * Supplies the items and totals pages of the Ivra wizard and exports their routes. Both hand
 * themselves to a shared component as `p`, so what they override here is what that component
 * shows. The items page reads again how far each discount may go whenever the inserted products
 * change; the totals page adds the transport block.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { ultimoLido } from '../../../public/util/ultimo-lido';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ItensPedidoComponent } from '../../pages/pedido/base/itens-pedido.component';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { TetosDasLinhas } from '../../precos/tetos-das-linhas';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { TransporteComponent } from './transporte.component';

@Component({ selector: 'app-itens-ivra', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensIvraPage extends ItensPedidoBase {
  private readonly linhasRepository = inject(ItemPedidoTempRepository);
  private readonly tetosDasLinhas = inject(TetosDasLinhas);

  override readonly podeExcluir = false;
  override readonly podeAtualizarEstoque = false;

  private readonly descontos = ultimoLido(
    resource({
      // Only the inserted products start a new read. The order and the flags are read inside the
      // loader, where signals are not tracked.
      params: () => this.pedidoUtil.produtosInseridosPedido(),
      loader: ({ params: itens }) => this.validarDescontos(itens),
    }),
  );
  /**
   * Until the first read is done there is no value, and an empty map means that no line has a
   * maximum to show.
   */
  override readonly descontosMaximos = computed(() => this.descontos() ?? new Map());

  /** What each line can have, once the order holds enough for any discount. */
  private async validarDescontos(itens: readonly ItemDaLista[]): Promise<ReadonlyMap<number, number>> {
    const pedido = this.pedidoTemp();
    // Holds the order's id, or something falsy where the account lacks the rule or the order is
    // not saved yet; the repository is then not asked at all.
    const aberto = this.flags.usaPedidoTotvsRm && pedido?.id;
    if (!aberto || !(await this.linhasRepository.descontoTotvsRmHabilitado(pedido))) return new Map();
    return this.tetosDasLinhas.le(itens);
  }
}

@Component({ selector: 'app-totais-ivra', imports: [TotaisPedidoComponent], template: '<totais-pedido [p]="this" />' })
export class TotaisIvraPage extends TotaisPedidoBase {
  override readonly blocos = [TransporteComponent];
}

export default rotasDoPedido({ itens: ItensIvraPage, totais: TotaisIvraPage });
