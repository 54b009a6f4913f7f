import { Component, computed, inject } from '@angular/core';
import { KitsDoPedidoComponent } from '../../components/kit/kits-do-pedido.component';
import type { EmpresaModel } from '../../model/cliente.model';
import type { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { ItensPedidoBase, type SegmentoProprio } from '../../pages/pedido/base/itens-pedido.base';

/** The kits that the companies of the order sell, where they are orders of their own. */
@Component({
  selector: 'kits-das-empresas',
  template: `
    <div class="pagina">
      <app-kits-do-pedido [empresas]="empresas()" [pedidoTemp]="itens.pedidoTemp()" [travado]="itens.enviado()" />
    </div>
  `,
  imports: [KitsDoPedidoComponent],
})
export class KitsDasEmpresasComponent {
  protected readonly itens = inject(ItensPedidoBase);

  protected readonly empresas = computed((): Pick<EmpresaModel, 'id' | 'fantasia'>[] =>
    this.itens.pedidoUtil
      .pedidosTempMultiempresa()
      .map(({ empresaId, empresaDescricaoStr }) => ({ id: empresaId, fantasia: empresaDescricaoStr })),
  );
}

/** The kits as a segment of the items tab, where the account has them. */
export function segmentoDosKits({ usaKitVorlan, nomeclaturaListaKits }: ValidaFlagsUtil): SegmentoProprio | undefined {
  return usaKitVorlan ? { nome: nomeclaturaListaKits || 'Kits', componente: KitsDasEmpresasComponent } : undefined;
}
