import { Component, computed, input } from '@angular/core';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import type { CampoDaNota } from '../../../regras/notas';
import type { TotaisPedidoBase } from '../base/totais-pedido.base';

/** The kind of the order and what goes with it in writing. */
@Component({
  selector: 'notas-do-pedido',
  templateUrl: './notas.component.html',
  imports: [IonSelect, IonSelectOption, IonTextarea],
})
export class NotasComponent {
  readonly p = input.required<TotaisPedidoBase>();

  protected readonly campos = computed((): { campo: CampoDaNota; rotulo: string }[] => [
    ...(this.p().modoCinquenta() ? [{ campo: 'numPedCli' as const, rotulo: 'Número do pedido do cliente' }] : []),
    { campo: 'observacao2', rotulo: 'Segunda observação' },
    { campo: 'observacao', rotulo: 'Observação' },
  ]);

  protected digita(campo: CampoDaNota, { currentTarget }: Event): void {
    const area = currentTarget as HTMLIonTextareaElement;
    area.value = this.p().msgTamanhoMaximoTexto(area.value ?? '', campo);
  }

  protected tirarFoco(evento: Event): void {
    evento.preventDefault();
    (evento.target as HTMLElement).blur();
  }
}
