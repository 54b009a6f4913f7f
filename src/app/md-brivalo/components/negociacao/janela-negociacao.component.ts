import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonContent,
  IonFooter,
  IonHeader,
  IonIcon,
  IonSkeletonText,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import { addIcons } from 'ionicons';
import { arrowBackOutline, calculatorOutline, swapHorizontalOutline } from 'ionicons/icons';
import { AvisosDoItemComponent } from './avisos-do-item.component';
import { CartaoDaTabelaComponent } from './cartao-da-tabela.component';
import { EntradaDoItemComponent } from './entrada-do-item.component';
import type { NegociacaoBase } from './negociacao-base';
import { PainelDoProdutoComponent } from './painel-do-produto.component';
import { VariosItensComponent } from './varios-itens.component';

addIcons({ arrowBackOutline, calculatorOutline, swapHorizontalOutline });

/** The face of every negotiation window. */
@Component({
  selector: 'janela-negociacao',
  templateUrl: './janela-negociacao.component.html',
  styleUrl: './janela-negociacao.component.css',
  imports: [
    AvisosDoItemComponent,
    CartaoDaTabelaComponent,
    CurrencyPipe,
    EntradaDoItemComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonIcon,
    IonSkeletonText,
    IonTitle,
    IonToolbar,
    PainelDoProdutoComponent,
    VariosItensComponent,
  ],
})
export class JanelaNegociacaoComponent {
  readonly p = input.required<NegociacaoBase>();
}
