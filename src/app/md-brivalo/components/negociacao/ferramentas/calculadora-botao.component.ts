/*
 * A button on its own that opens the calculator beside the place of the tap. It needs no
 * negotiation and takes nothing back from the window, so it can stand in any bar.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { calculatorOutline } from 'ionicons/icons';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { CalculadoraComponent } from '../calculadora/calculadora.component';

addIcons({ calculatorOutline });

@Component({
  selector: 'app-calculadora-botao',
  template: `
    <ion-button aria-label="Calculadora" (click)="touchAbreCalculadora($event)">
      <ion-icon slot="icon-only" name="calculator-outline" aria-hidden="true" />
    </ion-button>
  `,
  imports: [IonButton, IonIcon],
})
export class CalculadoraBotaoComponent {
  private readonly janelaService = inject(JanelaService);

  /**
   * The calculator gets no inputs, hence the empty object; the event serves as the anchor of the
   * window.
   */
  protected async touchAbreCalculadora(ancora: Event): Promise<void> {
    await this.janelaService.mostraJanela(CalculadoraComponent, {}, { ancora });
  }
}
