/*
 * Lays out the negotiation window around the NegociacaoBase that comes in as the input p, which
 * holds the state and does the work. The component itself derives mode and title, holds back the
 * lower part of the view and moves the focus. Its provider hands the same instance to whatever
 * injects NegociacaoBase inside the view, so all of it shares one set of signals. Since p is a
 * required input, that injection works only once p is bound.
 */
import { CurrencyPipe, NgComponentOutlet } from '@angular/common';
import { afterRenderEffect, Component, computed, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { swapHorizontalOutline } from 'ionicons/icons';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { EsqueletoComponent } from '../../../public/lista/esqueleto.component';
import { FalhaComponent } from '../../../public/lista/falha.component';
import type { Destino } from '../../repositories/linhas-do-destino';
import { AvisosDoItemComponent } from './avisos-do-item.component';
import { CartaoDaTabelaComponent } from './cartao-da-tabela.component';
import { EntradaDoItemComponent } from './entrada-do-item.component';
import { NegociacaoBase } from './negociacao-base';
import { PainelDoProdutoComponent } from './painel-do-produto.component';
import { VariosItensComponent } from './varios-itens.component';

addIcons({ swapHorizontalOutline });

/** Of a new item, and of one that is changed. */
const TITULOS: Record<Destino, readonly [string, string]> = {
  venda: ['Inserir item', 'Alterar item'],
  bonificacao: ['Bonificar item', 'Alterar bonificação'],
  troca: ['Inserir troca', 'Alterar troca'],
  superOferta: ['Inserir na super oferta', 'Alterar super oferta'],
};

/** The face of every negotiation window. */
@Component({
  selector: 'janela-negociacao',
  templateUrl: './janela-negociacao.component.html',
  styleUrl: './janela-negociacao.component.css',
  imports: [
    AvisosDoItemComponent,
    CabecalhoComponent,
    CartaoDaTabelaComponent,
    CurrencyPipe,
    EntradaDoItemComponent,
    EsqueletoComponent,
    FalhaComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    NgComponentOutlet,
    PainelDoProdutoComponent,
    VariosItensComponent,
  ],
  // What the ERP adds is made inside this view and reaches its window by the base class.
  providers: [{ provide: NegociacaoBase, useFactory: () => inject(JanelaNegociacaoComponent).p() }],
})
export class JanelaNegociacaoComponent {
  readonly p = input.required<NegociacaoBase>();

  /**
   * With both inputs set, telaBonificacao wins and the titles of a single item apply.
   */
  protected readonly varios = computed(() => this.p().validaMultiItensDetalhes() && !this.p().telaBonificacao());
  protected readonly titulo = computed(() => {
    const bonus = this.p().destino() === 'bonificacao';
    if (this.varios()) return bonus ? 'Bonificar produtos' : 'Inserir produtos';
    // The window's own titles go before the table. A line already saved for the product picks the
    // second of the pair, such as 'Alterar troca' instead of 'Inserir troca'; while the rows are
    // read, dados() is undefined and the first one shows.
    const [insere, altera] = this.p().conteudo.titulos ?? TITULOS[this.p().destino()];
    return this.p().dados()?.itemPedidoTemp ? altera : insere;
  });
  /** What stands below the fields comes a moment after them: the seller types at once. */
  protected readonly inteira = signal(false);

  constructor() {
    afterRenderEffect(() => {
      // The timeout moves the change to a later task, after the render that brought the fields.
      // Nothing here sets inteira back to false, so a change of product does not hold the lower
      // part back again.
      if (this.p().dados()) setTimeout(() => this.inteira.set(true));
    });
  }

  /** Enter ends a field; the next one inserts the item. */
  protected focaInserir({ target }: Event): void {
    if (!(target instanceof HTMLInputElement)) return;
    // The search stays within the page of the field, so that the footer of another open page is
    // not hit. The focus has to go to the native button in the shadow root, for that is what the
    // next Enter presses.
    const botao = target.closest('.ion-page')?.querySelector('ion-footer ion-button.principal');
    botao?.shadowRoot?.querySelector('button')?.focus();
  }
}
