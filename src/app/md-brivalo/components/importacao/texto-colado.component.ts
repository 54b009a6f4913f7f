import { Component, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { Janela } from '../../../public/lib/zumel/janela.service';

/** A list as far as it is typed. */
interface TextoDigitado {
  texto: string;
  /** Else the seller goes on with it later. */
  importa: boolean;
}

/** Takes a list that the seller pastes or types, one product in each line. */
@Component({
  selector: 'app-texto-colado',
  template: `
    <div class="janela">
      <h2>Importar Texto</h2>
      <p class="secundario-texto">Um produto por linha, pelo código de barras ou pelo nome, com a quantidade.</p>
      <ion-textarea
        fill="outline"
        aria-label="Lista de produtos"
        placeholder="7891000315507 12&#10;6 Dipirona 500mg"
        [rows]="10"
        [value]="textInput()"
        (ionInput)="textInput.set($event.detail.value ?? '')"
      />
      <div class="botoes">
        <ion-button class="secundario" fill="outline" (click)="fecha(false)">Voltar</ion-button>
        <ion-button class="principal" [disabled]="!textInput().trim()" (click)="fecha(true)">Importar</ion-button>
      </div>
    </div>
  `,
  styles: `
    ion-textarea {
      margin-block: 12px 16px;
    }
  `,
  imports: [IonButton, IonTextarea],
})
export class TextoColadoComponent {
  readonly janela = inject<Janela<TextoDigitado>>(Janela);

  /** To go on with. */
  readonly texto = input('');

  protected readonly textInput = linkedSignal(() => this.texto());

  constructor() {
    this.janela.voltar = () => void this.fecha(false);
  }

  protected fecha(importa: boolean): Promise<void> {
    return this.janela.fecha({ texto: this.textInput(), importa });
  }
}
