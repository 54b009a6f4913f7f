/*
 * Offers a row's actions in an action sheet, for those who do not swipe. A tap turns the same
 * `AcaoDaLinha` entries that the row takes into sheet buttons, adds one to cancel, and presents
 * the sheet.
 */
import { Component, inject, input } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { ellipsisVerticalOutline } from 'ionicons/icons';
import type { AcaoDaLinha } from './linha.component';

addIcons({ ellipsisVerticalOutline });

/** Stands in an `app-linha` and names the actions that a swipe uncovers. */
@Component({
  selector: 'app-opcoes',
  template: `
    <button type="button" [attr.aria-label]="'Opções de ' + titulo()" (click)="touchAbrir()">
      <ion-icon name="ellipsis-vertical-outline" aria-hidden="true" />
    </button>
  `,
  styles: `
    button {
      position: relative;
      display: flex;
      align-items: center;
      justify-content: center;
      width: 48px;
      height: 44px;
      color: var(--azulprofundo);
      font-size: 20px;
    }
  `,
  imports: [IonIcon],
})
export class OpcoesComponent<L> {
  private readonly folhas = inject(ActionSheetController);

  readonly titulo = input.required<string>();
  readonly linha = input.required<L>();
  readonly acoes = input.required<readonly AcaoDaLinha<L>[]>();

  protected async touchAbrir(): Promise<void> {
    // Read once at the tap: the handlers keep this row even if the input changes while the sheet
    // is open.
    const linha = this.linha();
    const acoes = this.acoes().map(({ texto, faz, perigo }) => ({
      text: texto,
      role: perigo && 'destructive',
      // A handler that returns false would keep the sheet open; `void` drops the result of `faz`,
      // so the sheet closes whatever the action returns.
      handler: () => void faz(linha),
    }));
    const folha = await this.folhas.create({
      header: this.titulo(),
      buttons: [...acoes, { text: 'Voltar', role: 'cancel' }],
    });
    await folha.present();
  }
}
