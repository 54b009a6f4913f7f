import { Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { FalhaComponent } from './falha.component';
import type { Lista } from './lista';

/** What stands in the place of the rows until they are there: their grey shape, or that they could not be read. */
@Component({
  selector: 'app-carga',
  templateUrl: './carga.component.html',
  styleUrl: './carga.component.css',
  imports: [FalhaComponent, IonSkeletonText],
})
export class CargaComponent<L> {
  readonly lista = input.required<Lista<L>>();
  /** Of a row, in pixels. */
  readonly altura = input.required<number>();

  protected readonly esqueleto = Array.from({ length: 8 });
}
