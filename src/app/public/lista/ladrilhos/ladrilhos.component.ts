/*
 * Turns a list of entries into link tiles, each with a picture and a label. The router does the
 * navigation, and Ionic animates it as a step forward.
 */
import { Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonRouterLinkWithHref } from '@ionic/angular/ion-router-link';

export interface Ladrilho {
  texto: string;
  /** A picture of `assets/imgs`. */
  imagem: string;
  /**
   * Target of the link and tracking key at once, so two tiles must not share a route.
   */
  rota: string;
}

/** A menu of large tiles. */
@Component({
  selector: 'app-ladrilhos',
  template: `
    @for (ladrilho of ladrilhos(); track ladrilho.rota) {
      <a class="cartao" routerDirection="forward" [routerLink]="ladrilho.rota">
        <img alt="" [src]="'assets/imgs/' + ladrilho.imagem + '.svg'" />
        <strong>{{ ladrilho.texto }}</strong>
      </a>
    }
  `,
  styleUrl: './ladrilhos.component.css',
  imports: [IonRouterLinkWithHref, RouterLink],
})
export class LadrilhosComponent {
  readonly ladrilhos = input.required<readonly Ladrilho[]>();
}
