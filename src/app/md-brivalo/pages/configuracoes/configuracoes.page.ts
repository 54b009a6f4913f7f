/*
 * Lets the user edit the number of days read from dia-apaga-pedido and writes it back on saving.
 * The field's signal feeds the validity check, and saving does nothing until that check holds.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonInput } from '@ionic/angular/ion-input';
import { diaApagaPedido, gravaDiaApagaPedido } from '../../envio/dia-apaga-pedido';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { MessageService } from '../../../public/lib/zumel/message.service';

@Component({
  selector: 'app-configuracoes',
  templateUrl: './configuracoes.page.html',
  imports: [CabecalhoComponent, FormsModule, IonButton, IonContent, IonFooter, IonInput],
})
export class ConfiguracoesPage {
  private readonly messageService = inject(MessageService);

  /** What stands in the field: a number, or nothing while it is being typed. */
  protected readonly dias = signal<number | null>(diaApagaPedido());
  /**
   * Number.isInteger converts nothing, so an empty field (null) fails here, as does 2.5; 0 and -1
   * fail the second test. The Number() calls only satisfy the type, as null never gets past the
   * first test.
   */
  protected readonly valido = computed(() => Number.isInteger(this.dias()) && Number(this.dias()) > 0);

  protected async touchSalvar(): Promise<void> {
    if (!this.valido()) return;
    gravaDiaApagaPedido(Number(this.dias()));
    await this.messageService.usaToast('Configurações salvas!');
  }
}
