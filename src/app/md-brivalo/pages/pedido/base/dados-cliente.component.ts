/*
 * Shows the client cards of the order header from the tab and the client record it gets as inputs.
 * When the tab reports expired licences, an effect brings their card into view; a tap on the
 * address hands it to a navigation app.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, effect, type ElementRef, inject, input, viewChild } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import {
  alertCircle,
  callOutline,
  createOutline,
  logoWhatsapp,
  navigateOutline,
  peopleOutline,
  receiptOutline,
} from 'ionicons/icons';
import { OutrosApps } from '../../../../public/aparelho/outros-apps';
import { toque } from '../../../../public/lib/zumel/toque';
import { DateUtil } from '../../../../public/util/date.util';
import type { FichaDoPedido } from './dados-ficha';
import type { DadosPedidoBase } from './dados-pedido.base';

// Ionicons finds an icon by name only after it is registered, so an icon newly used in the
// template has to be added here too.
addIcons({ alertCircle, callOutline, createOutline, logoWhatsapp, navigateOutline, peopleOutline, receiptOutline });

/** Cards to swipe through: what the client owes, his documents, how to reach him. */
@Component({
  selector: 'dados-cliente',
  templateUrl: './dados-cliente.component.html',
  styleUrl: './dados-cliente.component.css',
  imports: [CurrencyPipe, IonButton, IonIcon],
})
export class DadosClienteComponent {
  protected readonly outrosApps = inject(OutrosApps);
  protected readonly dateUtil = inject(DateUtil);

  readonly p = input.required<DadosPedidoBase>();
  readonly ficha = input.required<FichaDoPedido>();

  /**
   * Being required, this throws when read while the template has no licencas element.
   */
  private readonly licencas = viewChild.required<ElementRef<HTMLElement>>('licencas');

  constructor() {
    // Runs again whenever the signal changes. The element is read only after the condition holds,
    // and centring works sideways while the page moves vertically no more than needed.
    effect(() => {
      if (this.p().existemAlvarasVencidos())
        this.licencas().nativeElement.scrollIntoView({ inline: 'center', block: 'nearest' });
    });
  }

  protected readonly touchIniciarNavegacao = toque('abrir a navegação!', async () => {
    const { clienteEndereco } = this.ficha();
    // A client without an address makes the tap do nothing.
    if (clienteEndereco) await this.outrosApps.iniciarNavegacao(clienteEndereco);
  });
}
