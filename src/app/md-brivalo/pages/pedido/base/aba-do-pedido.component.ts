import { Component, computed, input } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { trashOutline } from 'ionicons/icons';
import { EnumStatusPedido } from '../../../model/pedido.model';
import type { AbaDoPedido } from './aba-do-pedido';

addIcons({ trashOutline });

/**
 * The frame of a tab: order and client in the bar, the way out, and a notice over an order that may only be read. Buttons of a
 * tab go into the bar with `slot="end"`, what stays above and below the scrolling part is marked `cabecalho` and
 * `rodape`; `semRolagem` is for tabs whose list scrolls itself.
 */
@Component({
  selector: 'aba-do-pedido',
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          <ion-back-button text="" aria-label="Voltar" [defaultHref]="p().volta()" />
        </ion-buttons>
        <ion-title>
          @let pedido = p().pedidoTemp();
          {{ pedido?.id ? 'Pedido #' + (pedido?.retornoPedidoId || pedido?.id) : 'Novo pedido' }}
          @if (p().pedidoUtil.cliente(); as cliente) {
            <small class="uma-linha">{{ cliente.razaoSocial }}</small>
          }
        </ion-title>
        <ion-buttons slot="end">
          <ng-content select="[slot=end]" />
          @if (p().podeExcluir && p().pedidoTemp()?.id) {
            <ion-button aria-label="Excluir pedido" (click)="p().touchExcluirPedido()">
              <ion-icon slot="icon-only" name="trash-outline" aria-hidden="true" />
            </ion-button>
          }
        </ion-buttons>
      </ion-toolbar>
      @if (p().enviado()) {
        <div class="enviado" role="status">{{ aviso() }}</div>
      }
      <ng-content select="[cabecalho]" />
    </ion-header>
    <ion-content [scrollY]="!semRolagem()"><ng-content /></ion-content>
    <ng-content select="[rodape]" />
  `,
  styles: `
    small {
      display: block;
      font-weight: 400;
      opacity: 0.9;
    }

    .enviado {
      padding: 8px var(--margem);
      background: var(--ion-color-warning);
      color: var(--ion-color-warning-contrast);
      font-size: 0.875rem;
      font-weight: 700;
      text-align: center;
    }
  `,
  imports: [IonBackButton, IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar],
  host: { class: 'ion-page' },
})
export class AbaDoPedidoComponent {
  readonly p = input.required<AbaDoPedido>();
  readonly semRolagem = input(false);

  protected readonly aviso = computed(() =>
    this.p().pedidoTemp()?.statusPedido === EnumStatusPedido.ENVIADO
      ? 'ATENÇÃO - PEDIDO JÁ ENVIADO'
      : 'PEDIDO PAGO - FALTA ENVIAR',
  );
}
