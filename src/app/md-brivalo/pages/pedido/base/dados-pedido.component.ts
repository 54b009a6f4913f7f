import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton, IonFooter, IonIcon, IonSelect, IonSelectOption } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { chevronForwardOutline, personAddOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../../public/util/valida-flags.util';
import { AbaDoPedidoComponent } from './aba-do-pedido.component';
import { DadosClienteComponent } from './dados-cliente.component';
import type { DadosPedidoBase } from './dados-pedido.base';

addIcons({ chevronForwardOutline, personAddOutline });

/** The view of every header tab: the client, then what is chosen for him, then what is known of him. */
@Component({
  selector: 'dados-pedido',
  templateUrl: './dados-pedido.component.html',
  styleUrl: './dados-pedido.component.css',
  imports: [
    AbaDoPedidoComponent,
    CurrencyPipe,
    DadosClienteComponent,
    IonButton,
    IonFooter,
    IonIcon,
    IonSelect,
    IonSelectOption,
    RouterLink,
  ],
})
export class DadosPedidoComponent {
  private readonly flags = inject(ValidaFlagsUtil);

  readonly p = input.required<DadosPedidoBase>();

  /** One block for each company part, and an empty one while another company may be added. */
  protected readonly blocos = computed(() => {
    const { unidades, tabelasPreco } = this.p().escolhas();
    const partes = this.p().partes();
    const cabeMaisUma = this.flags.usaPedidoMultiempresa && partes.length === 1 && unidades.length > 1;
    const [primeira = {}, ...outras] = cabeMaisUma && partes[0].empresaId ? [...partes, {}] : partes;
    return [primeira, ...outras].map((parte, n) => ({
      parte,
      unidades: unidades.filter(({ id }) => n === 0 || id !== primeira.empresaId),
      tabelas: tabelasPreco.get(parte.empresaId ?? 0) ?? [],
      // Lines keep the prices of the company that they were sold by.
      travada: this.p()
        .pedidoUtil.produtosInseridosPedido()
        .some((item) => parte.id !== undefined && item.pedidoTempMultiempresaId === parte.id),
      comTipo: this.p().escolhas().tiposOperacao.length > 0 && (n > 0 || this.p().v.tipoOperacaoParteUm),
    }));
  });
}
