/*
 * Puts a CestaOl on the screen. The component keeps no basket data of its own: it takes the basket
 * as a required input, turns terms and minimums into choices and text, and hands a deletion back
 * to the basket.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { type AcaoDaLinha, LinhaComponent } from '../../../../public/lista/linha.component';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { reais } from '../../../../public/util/reais';
import type { CestaOl, FornecedorDaCesta, ItemDaCesta } from './itens-cesta';

/** The basket of the logistics operator: its lines, what each supplier's add up to, the term, and the way out. */
@Component({
  selector: 'cesta-ol',
  templateUrl: './itens-cesta.component.html',
  styleUrl: './itens-cesta.component.css',
  imports: [CurrencyPipe, DecimalPipe, EscolhaComponent, IonButton, IonCheckbox, LinhaComponent, ListaComponent],
})
export class CestaOlComponent {
  readonly cesta = input.required<CestaOl>();

  protected readonly prazos = computed(() =>
    this.cesta()
      .prazosOl()
      .map(({ codigoPrazo, descricao }) => ({ valor: codigoPrazo, texto: `Prazo - ${descricao}` })),
  );
  /**
   * The arrow reads the input at the press. Read while the fields are set up, a required input
   * would throw.
   */
  protected readonly acoes: readonly AcaoDaLinha<ItemDaCesta>[] = [
    { texto: 'Excluir', perigo: true, faz: (item) => this.cesta().deleteProductOl(item) },
  ];

  /**
   * The value is the whole term, as setPrazoPedidoOl takes it; prazos gives the bare code for
   * touchAtualizarPrazo.
   */
  protected opcoes({ prazos }: FornecedorDaCesta) {
    return prazos.map((prazo) => ({ valor: prazo, texto: prazo.descricao }));
  }

  /**
   * 150 and 1200 give "R$ 150,00 e 1.200 un.".
   */
  protected minimos({ valorMinimoPedido, quantidadeMinimaUnidade }: FornecedorDaCesta): string {
    return `${reais(valorMinimoPedido)} e ${quantidadeMinimaUnidade.toLocaleString('pt-BR')} un.`;
  }
}
