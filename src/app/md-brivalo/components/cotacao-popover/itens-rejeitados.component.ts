/*
 * Shows the rejected products of a quotation in a list and hands the tapped one back to whoever
 * opened the window. The rows come ready through the input, so nothing is loaded here. Tapping a
 * row closes the window with that product as its result, which the quotation menu awaits in order
 * to open it for editing.
 */
import { Component, inject, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { ListaComponent } from '../../../public/lista/lista.component';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { alturaDoProduto, ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';

/** What the client has rejected in a quotation. Closes with the product that the seller wants to negotiate again. */
@Component({
  selector: 'app-itens-rejeitados',
  template: `
    <app-cabecalho titulo="Itens Rejeitados" />
    <ion-content [scrollY]="false">
      <app-lista
        [visiveis]="itensRejeitados()"
        [altura]="alturaDoProduto()"
        vazia="O cliente não rejeitou nenhum item."
      >
        <ng-template let-produto>
          <produto-listagem tocavel [produto]="produto" (click)="janela.fecha(produto)" />
        </ng-template>
      </app-lista>
    </ion-content>
  `,
  styles: `
    produto-listagem {
      height: 100%;
    }
  `,
  imports: [CabecalhoComponent, IonContent, ListaComponent, ProdutoListagemComponent, TocavelDirective],
})
export class ItensRejeitadosComponent {
  readonly janela = inject<Janela<ProdutoListagemDto>>(Janela);

  readonly itensRejeitados = input.required<readonly ProdutoListagemDto[]>();

  /**
   * A template reaches only members of its class, so the imported function is exposed as a field.
   * The template calls it for the row height that the list needs.
   */
  protected readonly alturaDoProduto = alturaDoProduto;
}
