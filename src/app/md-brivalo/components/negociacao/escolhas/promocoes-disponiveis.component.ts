/*
 * Lets the user tick promotions in a window and closes it with the ticked ids. Each change of a
 * checkbox toggles its id in one signal, which also decides the label of the button and is the
 * answer when the button is pressed.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { Janela } from '../../../../public/lib/zumel/janela.service';

interface Promocao {
  id: number;
  descricao: string;
}

/** Promotions to tick; the answer holds their ids in the order of the ticks. */
@Component({
  selector: 'app-promocoes-disponiveis',
  template: `
    @for (promocao of promocoes(); track promocao.id) {
      <ion-checkbox justify="space-between" (ionChange)="touchSelecionarPromocao(promocao)">
        {{ promocao.id }} - {{ promocao.descricao }}
      </ion-checkbox>
    }
    <ion-button class="principal" expand="block" (click)="exit()">{{ msgButtonPromocao() }}</ion-button>
  `,
  styles: `
    :host {
      display: block;
      padding: 12px;
    }

    ion-checkbox {
      width: 100%;
      min-height: 48px;
    }
  `,
  imports: [IonButton, IonCheckbox],
})
export class PromocoesDisponiveisComponent {
  readonly janela = inject<Janela<readonly number[]>>(Janela);

  readonly promocoes = input.required<readonly Promocao[]>();

  protected readonly promocoesSelecionadas = signal<readonly number[]>([]);
  /**
   * The same button leaves the window either way; with nothing ticked it reads as going back, and
   * the answer is an empty list.
   */
  protected readonly msgButtonPromocao = computed(() => (this.promocoesSelecionadas().length ? 'Aplicar' : 'Voltar'));

  protected touchSelecionarPromocao({ id }: Promocao): void {
    // Builds a new array each time, since a signal does not notice a change inside the same one.
    // Ticking 3 and 7, then clearing and ticking 3 again, gives 7, 3.
    this.promocoesSelecionadas.update((ids) =>
      ids.includes(id) ? ids.filter((selecionado) => selecionado !== id) : [...ids, id],
    );
  }

  protected exit(): Promise<void> {
    return this.janela.fecha(this.promocoesSelecionadas());
  }
}
