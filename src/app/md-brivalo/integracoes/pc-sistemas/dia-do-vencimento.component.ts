import { Component, inject, input } from '@angular/core';
import { IonDatetime } from '@ionic/angular/ion-datetime';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';

/** Closes with the day chosen, as yyyy-mm-dd. */
@Component({
  selector: 'dia-do-vencimento',
  template: `
    <app-cabecalho [titulo]="titulo()" />
    <ion-datetime
      presentation="date"
      locale="pt-BR"
      size="cover"
      cancelText="Voltar"
      doneText="Selecionar"
      showDefaultButtons
      [value]="dia()"
      (ionChange)="escolhe($event.detail.value)"
      (ionCancel)="janela.fecha()"
    />
  `,
  imports: [CabecalhoComponent, IonDatetime],
})
export class DiaDoVencimentoComponent {
  readonly janela = inject<Janela<string>>(Janela);

  readonly titulo = input('Vencimento');
  readonly dia = input.required<string>();

  protected escolhe(dia: string | string[] | null | undefined): Promise<void> {
    return this.janela.fecha(typeof dia === 'string' ? dia.slice(0, 10) : undefined);
  }
}
