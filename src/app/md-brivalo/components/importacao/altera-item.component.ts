/*
 * Lets the seller pick a product in place of the one on an imported row. The search text, or the
 * row's own text while the search is blank, is looked up in the catalogue, and the ids found
 * become entries for the current order. Each change of the search loads the list again. Touching
 * an entry either explains why it cannot be taken or closes the window with that entry as its
 * answer.
 */
import { Component, effect, inject, input, signal, untracked } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import type { PedidoTempModel } from '../../model/pedido.model';
import { alturaDoProduto, ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';
import type { Catalogo } from './catalogo';
import { ConfereItens, type EntradaImportada } from './confere-itens';

/**
 * Limits only the similar products; those that the text names outright come on top of it.
 */
const MAXIMO = 60;

/** Offers products for a row of an imported list, those most like it first. */
@Component({
  selector: 'app-altera-item',
  template: `
    <app-cabecalho titulo="Escolher produto" />
    <ion-content [scrollY]="false">
      <div class="pagina">
        @if (texto()) {
          <p class="secundario-texto duas-linhas">No lugar de: {{ texto() }}</p>
        }
        <div class="busca">
          <ion-searchbar
            placeholder="Buscar produto"
            [value]="textoPesquisa()"
            (ionInput)="textoPesquisa.set($event.detail.value ?? '')"
          />
        </div>
        <app-lista [lista]="produtos" [altura]="alturaDoProduto()" vazia="A sua pesquisa não encontrou nenhum produto!">
          <ng-template let-entrada>
            <produto-listagem
              tocavel
              [compacto]="true"
              [produto]="entrada.item"
              [pedidoTempId]="pedidoTemp().id"
              (click)="touchAlterarItemModal(entrada)"
            />
          </ng-template>
        </app-lista>
      </div>
    </ion-content>
  `,
  styles: `
    p {
      flex: none;
      margin: 12px var(--margem) 0;
    }

    produto-listagem {
      height: 100%;
    }
  `,
  imports: [CabecalhoComponent, IonContent, IonSearchbar, ListaComponent, ProdutoListagemComponent, TocavelDirective],
})
export class AlteraItemComponent {
  readonly janela = inject<Janela<EntradaImportada>>(Janela);
  private readonly confereItens = inject(ConfereItens);
  private readonly messageService = inject(MessageService);

  /** What the row says. */
  readonly texto = input('');
  readonly catalogo = input.required<Catalogo>();
  readonly pedidoTemp = input.required<PedidoTempModel>();

  /**
   * The template reaches only members of the class, so the imported function is held here for it
   * to call.
   */
  protected readonly alturaDoProduto = alturaDoProduto;
  protected readonly textoPesquisa = signal('');
  protected readonly produtos = new Lista(() => {
    // A search of nothing but spaces counts as blank. The list therefore opens with suggestions
    // for the row itself and returns to them when the search is cleared.
    const texto = this.textoPesquisa().trim() || this.texto();
    // Products that the text names go first, then the similar ones. The Set keeps the first place
    // of an id found both ways: [1, 5] and [5, 1, 2] become 1, 5, 2.
    const ids = [...new Set([...this.catalogo().procura(texto), ...this.catalogo().parecidos(texto, MAXIMO)])];
    return this.confereItens.entradas(ids, this.catalogo(), this.pedidoTemp());
  });

  constructor() {
    // Runs first once the inputs are set, so the required ones can be read by then; calling
    // `carrega` straight from the constructor would be too early for them.
    effect(() => {
      // Read only to make the effect depend on it.
      this.textoPesquisa();
      // Whatever signals loading reads stay out of the effect's dependencies, so only a new search
      // text runs it again.
      untracked(() => void this.produtos.carrega());
    });
  }

  /**
   * An entry with a `motivo` is never handed back: the seller reads the reason and the window
   * stays open for another choice.
   */
  protected async touchAlterarItemModal(entrada: EntradaImportada): Promise<void> {
    if (entrada.motivo) await this.messageService.alertaComOk('atencao', `${entrada.motivo}.`);
    else await this.janela.fecha(entrada);
  }
}
