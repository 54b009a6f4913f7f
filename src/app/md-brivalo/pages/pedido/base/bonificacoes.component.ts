/*
 * Shows the bonus tab from the `BonificacoesBase` passed in as `p`, which owns the order data and
 * the handlers. The computed values turn its signals into what the template needs: whether the
 * combo view is open, whether the combos have gone out, the text for an empty list and the actions
 * of a row. A change in those signals reaches the view without any call here.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { giftOutline } from 'ionicons/icons';
import { type AcaoDaLinha, LinhaComponent } from '../../../../public/lista/linha.component';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { TocavelDirective } from '../../../../public/lista/tocavel.directive';
import { CombosDoPedidoComponent } from '../../../components/combo/combos-do-pedido.component';
import {
  alturaDosItens,
  ProdutoListagemComponent,
} from '../../../components/produto-listagem/produto-listagem.component';
import { AbaDoPedidoComponent } from './aba-do-pedido.component';
import type { ItemDaLista } from '../../../repositories/repositorio-itens';
import type { Bonificado } from '../../../util/pedido-aberto';
import type { BonificacoesBase } from './bonificacoes.base';
import { ContaPipe } from '../../../../public/util/conta.pipe';

addIcons({ giftOutline });

/** The bonus tab of every order wizard. */
@Component({
  selector: 'bonificacoes-pedido',
  templateUrl: './bonificacoes.component.html',
  styleUrl: './bonificacoes.component.css',
  imports: [
    AbaDoPedidoComponent,
    CombosDoPedidoComponent,
    ContaPipe,
    IonButton,
    IonFooter,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    LinhaComponent,
    ListaComponent,
    NgComponentOutlet,
    ProdutoListagemComponent,
    TocavelDirective,
  ],
})
export class BonificacoesComponent {
  readonly p = input.required<BonificacoesBase>();

  /**
   * Without combos the first operand is already falsy, so a segment value left at 'combos' cannot
   * open the combo view.
   */
  protected readonly noCombo = computed(() => this.p().combos() && this.p().segmentValue() === 'combos');
  /**
   * With products of combos 3 and 4 and a `retornoPedidoId` only on combo 3, `enviados` is [3] and
   * the result is false.
   */
  protected readonly combosEnviados = computed(() => {
    const { combos = [], produtos = [] } = this.p().combos() ?? {};
    // An empty array adds nothing to a `flatMap`, so this filters and maps in one step.
    const enviados = combos.flatMap(({ codigoCombo, retornoPedidoId }) => (retornoPedidoId ? codigoCombo : []));
    // `every` is true for an empty list, hence the check that there are products at all.
    return produtos.length > 0 && produtos.every(({ codigoCombo }) => enviados.includes(codigoCombo));
  });
  /**
   * The first reason that applies wins, from the account having nothing to give down to the plain
   * empty list.
   */
  protected readonly vazia = computed(() => {
    const combos = this.p().combos();
    if (!combos && !this.p().podeBonificar()) return 'A distribuidora não tem produtos para bonificar.';
    // Units that a budget pays stand on lines of the sale.
    const porVerba = this.p()
      .pedidoUtil.produtosInseridosPedido()
      .some(({ quantidadeBonificada }) => quantidadeBonificada);
    if (porVerba) return 'Nenhum outro produto foi bonificado.';
    const nenhum = combos ? 'Nenhum produto foi bonificado no pedido.' : 'Nenhum produto bonificado foi inserido.';
    return `${nenhum} A bonificação segue com um pedido de venda.`;
  });
  protected readonly altura = alturaDosItens();
  /**
   * Being computed, the array is shared by the rows and stays the same object until `p` changes.
   */
  private readonly acoes = computed((): AcaoDaLinha<ItemDaLista>[] => [
    { texto: 'Excluir', faz: this.p().touchExcluirProdutoBonificadoSelecionado },
  ]);

  /**
   * Rows of a combo get no delete action. The test is for the key, so it also holds when
   * `codigoCombo` is undefined.
   */
  protected acoesDe(produto: Bonificado): readonly AcaoDaLinha<ItemDaLista>[] {
    return 'codigoCombo' in produto ? [] : this.acoes();
  }
}
