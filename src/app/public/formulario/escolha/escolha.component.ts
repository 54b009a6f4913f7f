import { Component, input, output } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type { Opcao } from '../../lista/secoes.component';

/** A field with a few values to choose from. */
@Component({
  selector: 'app-escolha',
  template: `
    <ion-select
      fill="outline"
      labelPlacement="stacked"
      interface="action-sheet"
      cancelText="Voltar"
      [interfaceOptions]="{ header: rotulo() }"
      [label]="rotulo()"
      [placeholder]="vazia()"
      [disabled]="travada() || !opcoes().length"
      [helperText]="ajuda()"
      [value]="valor()"
      [selectedText]="texto()"
      (ionChange)="muda($event)"
    >
      @for (opcao of opcoes(); track opcao.valor) {
        <ion-select-option [value]="opcao.valor">{{ opcao.texto }}</ion-select-option>
      }
    </ion-select>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
  imports: [IonSelect, IonSelectOption],
})
export class EscolhaComponent<V> {
  readonly rotulo = input.required<string>();
  readonly opcoes = input.required<readonly Opcao<V>[]>();
  /** One that is not among the options is no choice, unless `texto` names it. */
  readonly valor = input<V>();
  /** Shown for the value, also when it is not offered any more. */
  readonly texto = input<string>();
  readonly vazia = input('Escolha');
  readonly travada = input(false);
  readonly ajuda = input<string>();
  readonly escolhe = output<V>();

  /** The field shows the new value once it is taken: a choice may be refused, or fail. */
  protected muda({ detail, target }: CustomEvent<{ value: V }>): void {
    (target as HTMLIonSelectElement).value = this.valor();
    this.escolhe.emit(detail.value);
  }
}
