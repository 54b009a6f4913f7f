/*
 * Shows the earned units in a table inside a window that its own button closes. The parent's list
 * is turned round in a computed before it reaches the table.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { QuadroComponent } from '../../../../public/lista/quadro.component';
import type { Ganho } from '../../../repositories/condicao-qb.repository';

/** The units that an order earns by its quantities, the last line first. */
@Component({
  selector: 'app-ganhos',
  template: `
    <app-quadro [colunas]="colunas" [linhas]="ganhos()" vazio="Nenhum ganho encontrado!" />
    <ion-button fill="clear" expand="block" (click)="janela.fecha()">Fechar</ion-button>
  `,
  imports: [IonButton, QuadroComponent],
})
export class GanhosComponent {
  protected readonly janela = inject(Janela);

  readonly ganhosDisponiveis = input<readonly Ganho[]>([]);

  protected readonly ganhos = computed(() => [...this.ganhosDisponiveis()].reverse());
  protected readonly colunas = [
    { campo: 'qtdeGanhar', titulo: 'Qtd.' },
    { campo: 'produtoNomeStr', titulo: 'Produto' },
  ] as const;
}
