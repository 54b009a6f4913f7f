/*
 * Extends the items tab with the margin button, the kits segment and a question that follows a
 * deletion. The deletion itself stays with the base class.
 */
import { Component, inject } from '@angular/core';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ItensPedidoComponent } from '../../pages/pedido/base/itens-pedido.component';
import { segmentoDosKits } from './kits-das-empresas.component';
import { MargemBotaoComponent } from './margem-botao.component';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { KitVorlanUtil } from '../../util/kit-vorlan.util';

@Component({ selector: 'app-itens-vorlan', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensVorlanPage extends ItensPedidoBase {
  private readonly kitVorlanUtil = inject(KitVorlanUtil);

  override readonly ferramentas = [MargemBotaoComponent];
  override readonly segmentoProprio = segmentoDosKits(this.flags);

  /** Whoever gives a product up may not want the kits that hold it either. */
  protected override async excluirLinhas(linhas: readonly ItemDaLista[]): Promise<void> {
    // The lines go first; if that fails, the error leaves the method and no question about kits
    // comes up.
    await super.excluirLinhas(linhas);
    const { usaKitVorlan, usaKitVorlanComPedido } = this.flags;
    // Both flags are needed, and only sales count: deleting a bonus line asks nothing.
    if (usaKitVorlan && usaKitVorlanComPedido && this.destino() === 'venda') {
      await this.kitVorlanUtil.perguntaPelosKitsDe(linhas.map(({ produtoId }) => produtoId));
    }
  }
}
