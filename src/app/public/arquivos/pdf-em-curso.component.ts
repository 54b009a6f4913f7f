/*
 * Starts the PDF as soon as the window opens, shows its progress and closes the window when the
 * work has ended. Stopping goes through one `AbortController`: it makes `geraPdf` fail, and
 * `ngOnInit` then closes without a result.
 */
import { PercentPipe } from '@angular/common';
import { Component, inject, input, type OnInit, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonProgressBar } from '@ionic/angular/ion-progress-bar';
import { Janela } from '../lib/zumel/janela.service';
import type { Documento } from './documento';
import { geraPdf } from './gera-pdf';

/** Shows how far the PDF of a long list is. Closes with it, or with nothing when the seller stops it. */
@Component({
  selector: 'app-pdf-em-curso',
  template: `
    <div class="janela">
      <div role="status">
        <h2>Gerando o PDF</h2>
        <ion-progress-bar aria-label="Andamento" [value]="feito()" />
        <p>{{ feito() | percent }}</p>
      </div>
      <div class="botoes">
        <ion-button class="secundario" fill="outline" (click)="parada.abort()">Parar</ion-button>
      </div>
    </div>
  `,
  styles: `
    ion-progress-bar {
      margin-top: 20px;
    }
  `,
  imports: [IonButton, IonProgressBar, PercentPipe],
})
export class PdfEmCursoComponent implements OnInit {
  readonly janela = inject<Janela<Promise<File>>>(Janela);

  readonly documento = input.required<Documento<object>>();

  protected readonly feito = signal(0);
  protected readonly parada = new AbortController();

  constructor() {
    // Going back stops the work just as the button does; the closing itself is left to `ngOnInit`.
    this.janela.voltar = () => this.parada.abort();
  }

  async ngOnInit(): Promise<void> {
    // Not in the constructor, where a required input has no value yet and reading it throws.
    const pdf = geraPdf(this.documento(), (feito) => this.feito.set(feito), this.parada.signal);
    // Waits for either outcome without throwing, so that the window closes after a failure too.
    await Promise.allSettled([pdf]);
    // A failure is for who asked for the document.
    await this.janela.fecha(this.parada.signal.aborted ? undefined : pdf);
  }
}
