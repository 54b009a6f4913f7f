/*
 * Lists the waiting records by client name and hands one back to the parent when its button is
 * tapped. The button appears only where `naoSaiu` is neither null nor 0. Nothing is changed here:
 * the parent has to act on `corrige` and pass a new list.
 */
import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

export interface AguardaEnvio {
  /**
   * Tracks the rows, so it must be unique within the list.
   */
  id: number;
  nomeCliente: string;
  /** It can be taken back: see `SaidaDoAparelho`. */
  naoSaiu: number | null;
}

/** What was finished at clients and waits for its server. */
@Component({
  selector: 'app-aguardam-envio',
  template: `
    <section class="cartao">
      <h2>Aguardam envio</h2>
      @for (registro of registros(); track registro.id) {
        <div>
          <span class="duas-linhas">{{ registro.nomeCliente }}</span>
          @if (registro.naoSaiu) {
            <ion-button class="secundario" fill="outline" (click)="corrige.emit(registro)">Corrigir</ion-button>
          }
        </div>
      }
    </section>
  `,
  styles: `
    section {
      margin: 0;
    }

    div {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      min-height: 56px;
    }

    ion-button {
      flex: none;
    }
  `,
  imports: [IonButton],
})
export class AguardamEnvioComponent<R extends AguardaEnvio> {
  readonly registros = input.required<readonly R[]>();
  /**
   * Emits the very record from the list, in the parent's own type `R`.
   */
  readonly corrige = output<R>();
}
