/*
 * Shows two buttons, one for a spreadsheet and one for text, and passes the choice to `fecha` as a
 * word; it reads no list itself.
 */
import { Component, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { clipboardOutline, documentOutline } from 'ionicons/icons';
import { Janela } from '../../../public/lib/zumel/janela.service';

// Registered under camel-case keys, the icons are found by the template as "clipboard-outline" and
// "document-outline"; an icon added there must be added here too.
addIcons({ clipboardOutline, documentOutline });

/** The menu of the import window: where the list comes from. */
@Component({
  selector: 'app-opcoes-importacao',
  template: `
    <ion-list lines="none">
      <ion-item button [detail]="false" (click)="janela.fecha('planilha')">
        <ion-icon slot="start" name="document-outline" aria-hidden="true" /><ion-label>Importar Planilha</ion-label>
      </ion-item>
      <ion-item button [detail]="false" (click)="janela.fecha('texto')">
        <ion-icon slot="start" name="clipboard-outline" aria-hidden="true" /><ion-label>Importar Texto</ion-label>
      </ion-item>
    </ion-list>
  `,
  imports: [IonIcon, IonItem, IonLabel, IonList],
})
export class OpcoesImportacaoComponent {
  /**
   * Not private, since the template calls it. The type argument exists only at compile time:
   * injection goes by the class alone.
   */
  readonly janela = inject<Janela<'planilha' | 'texto'>>(Janela);
}
