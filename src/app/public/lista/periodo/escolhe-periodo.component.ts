/*
 * Lets the user edit a start and an end day, then closes the window with them or warns and stays
 * open. The edits live in local signals, so the period handed in is left alone until the window
 * closes.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { Janela } from '../../lib/zumel/janela.service';
import { MessageService } from '../../lib/zumel/message.service';
import type { Periodo } from '../../util/periodo';

const RECUSA = 'A data inicial não pode ser maior que a data final, ou ficar em branco!';

/** Two days to type or to pick from the device's calendar. */
@Component({
  selector: 'app-escolhe-periodo',
  templateUrl: './escolhe-periodo.component.html',
  imports: [FormsModule, IonButton, IonInput],
})
export class EscolhePeriodoComponent {
  private readonly messageService = inject(MessageService);
  readonly janela = inject<Janela<Periodo>>(Janela);

  readonly periodo = input.required<Periodo>();
  readonly minimo = input('');

  /**
   * Follows the input until edited, and starts over when the input changes.
   */
  protected readonly inicio = linkedSignal(() => this.periodo().inicio);
  protected readonly fim = linkedSignal(() => this.periodo().fim);

  protected async touchAplicar(): Promise<void> {
    // An empty start is not raised to the minimum, so it is refused below. Days are compared as
    // yyyy-mm-dd text: 2025-12-31 becomes 2026-01-01 if that is the minimum.
    const inicio = this.inicio() && this.inicio() < this.minimo() ? this.minimo() : this.inicio();
    const fim = this.fim();
    if (!inicio || !fim || inicio > fim) return this.messageService.alertaComOk('atencao', RECUSA);
    await this.janela.fecha({ inicio, fim });
  }
}
