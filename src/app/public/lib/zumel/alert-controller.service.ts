import { inject, Service } from '@angular/core';
import type { AlertOptions } from '@ionic/angular';
import { AlertController } from '@ionic/angular/alert-controller';
import { html, type TextoHtml } from './html';

/** A text of the program's own with tags comes from html`...`; any other text is shown as it is. */
export type Texto = string | TextoHtml;

export type OpcoesDoAlerta = Omit<AlertOptions, 'message'> & { message?: Texto };

/** Ionic's dialogs with texts that are safe to show. Screens go through MessageService. */
@Service()
export class AlertControllerService {
  private readonly alertas = inject(AlertController);

  /** A tap outside closes it only where the options say so. */
  create({ message, ...opcoes }: OpcoesDoAlerta): Promise<HTMLIonAlertElement> {
    return this.alertas.create({
      backdropDismiss: false,
      ...opcoes,
      message: html`${message}`.texto,
    });
  }
}
