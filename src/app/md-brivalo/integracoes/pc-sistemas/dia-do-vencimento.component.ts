/*
 * Shows a calendar in a window and closes it with the chosen day. The calendar has buttons of its
 * own in the slot, so a tapped day is not taken until Selecionar calls confirm; that raises
 * ionChange, which leads to escolhe. Voltar closes the window without a value.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';

/** Closes with the day chosen, as yyyy-mm-dd. */
@Component({
  selector: 'dia-do-vencimento',
  template: `
    <app-cabecalho [titulo]="titulo()" />
    <ion-datetime
      #calendario
      presentation="date"
      locale="pt-BR"
      size="cover"
      [value]="dia()"
      [max]="ultimo()"
      (ionChange)="escolhe($event.detail.value)"
    >
      <div slot="buttons" class="botoes">
        <ion-button class="secundario" fill="outline" (click)="janela.fecha()">Voltar</ion-button>
        <ion-button class="principal" (click)="calendario.confirm()">Selecionar</ion-button>
      </div>
    </ion-datetime>
  `,
  imports: [CabecalhoComponent, IonButton, IonDatetime],
})
export class DiaDoVencimentoComponent {
  readonly janela = inject<Janela<string>>(Janela);

  readonly titulo = input('Vencimento');
  readonly dia = input.required<string>();
  /** The last day that can be chosen. */
  readonly ultimo = input<string>();

  /**
   * The value may carry a time, so its first ten characters are taken: 2027-01-04T10:00:00 becomes
   * 2027-01-04. A list or a missing value closes the window without a day.
   */
  protected escolhe(dia: string | string[] | null | undefined): Promise<void> {
    return this.janela.fecha(typeof dia === 'string' ? dia.slice(0, 10) : undefined);
  }
}
