import { Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonFooter,
  IonHeader,
  IonInput,
  IonMenuButton,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import { MessageService } from '../../lib/zumel/message.service';
import { diaApagaPedido, gravaDiaApagaPedido } from '../../util/dia-apaga-pedido';

@Component({
  selector: 'app-configuracoes',
  templateUrl: './configuracoes.page.html',
  imports: [
    FormsModule,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonInput,
    IonMenuButton,
    IonTitle,
    IonToolbar,
  ],
})
export class ConfiguracoesPage {
  private readonly messageService = inject(MessageService);

  /** What stands in the field: a number, or nothing while it is being typed. */
  protected readonly dias = signal<number | null>(diaApagaPedido());
  protected readonly valido = computed(() => Number.isInteger(this.dias()) && Number(this.dias()) > 0);

  protected async touchSalvar(): Promise<void> {
    if (!this.valido()) return;
    gravaDiaApagaPedido(Number(this.dias()));
    await this.messageService.usaToast('Configurações salvas!');
  }
}
