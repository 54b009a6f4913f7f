import { NgComponentOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { giftOutline } from 'ionicons/icons';
import { LinhaComponent } from '../../../../public/lista/linha.component';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { TocavelDirective } from '../../../../public/lista/tocavel.directive';
import { ProdutoListagemComponent } from '../../../components/produto-listagem/produto-listagem.component';
import { AbaDoPedidoComponent } from './aba-do-pedido.component';
import type { BonificacoesBase } from './bonificacoes.base';

addIcons({ giftOutline });

/** The bonus tab of every order wizard. */
@Component({
  selector: 'bonificacoes-pedido',
  templateUrl: './bonificacoes.component.html',
  styleUrl: './bonificacoes.component.css',
  imports: [
    AbaDoPedidoComponent,
    IonButton,
    IonFooter,
    IonIcon,
    LinhaComponent,
    ListaComponent,
    NgComponentOutlet,
    ProdutoListagemComponent,
    TocavelDirective,
  ],
})
export class BonificacoesComponent {
  readonly p = input.required<BonificacoesBase>();

  protected readonly acoes = computed(() => [
    { texto: 'Remover', faz: this.p().touchExcluirProdutoBonificadoSelecionado },
  ]);
}
