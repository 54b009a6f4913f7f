/*
 * Shows the items of one quotation and closes its window with true when the order button is
 * tapped. ngOnInit starts the loader inside Lista, which takes the items from the cotacao input,
 * looks up their products and merges both into rows carrying a rejeitado mark. The template and
 * altura both go by that mark: one adds the line about the refusal, the other the room for it.
 */
import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import {
  alturaDosItens,
  type ProdutoDaLinha,
  ProdutoListagemComponent,
} from '../../components/produto-listagem/produto-listagem.component';
import { recusados } from '../../envio/cotacao.service';
import { ProdutoRepository } from '../../repositories/produto.repository';
import type { CotacaoAberta } from './cotacao-aberta';

/** The lines of a quotation, with what the client has said to each. Closes with true when they are to become an order. */
@Component({
  selector: 'app-itens-da-cotacao',
  template: `
    <app-cabecalho [titulo]="'Cotação Nº ' + cotacao().id" />
    <ion-content [scrollY]="false">
      <div class="pagina">
        @if (statusItens(); as status) {
          <p>
            <span
              >Aprovados: <b>{{ status.aprovado }}</b></span
            >
            <span class="falha"
              >Reprovados: <b>{{ status.repreprovado }}</b></span
            >
          </p>
        }
        <app-lista [lista]="itensDaCotacao" [altura]="altura" vazia="Não há itens para essa cotação!">
          <ng-template let-item>
            <produto-listagem [compacto]="true" [produto]="item" />
            @if (item.rejeitado) {
              <p class="falha">Reprovado pelo cliente</p>
            }
          </ng-template>
        </app-lista>
      </div>
    </ion-content>
    <ion-footer class="acoes">
      <div class="botoes"><ion-button class="principal" (click)="janela.fecha(true)">Fazer pedido</ion-button></div>
    </ion-footer>
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 4px 12px;
      margin: 0;
      padding: 12px var(--margem);
    }

    produto-listagem:has(+ p) {
      height: calc(100% - 28px * var(--letra));
    }

    produto-listagem + p {
      height: calc(28px * var(--letra));
      padding-block: 0;
      font-size: 0.8125rem;
    }
  `,
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter, ListaComponent, ProdutoListagemComponent],
})
export class ItensDaCotacaoComponent implements OnInit {
  private readonly produtoRepository = inject(ProdutoRepository);
  readonly janela = inject<Janela<boolean>>(Janela);

  readonly cotacao = input.required<CotacaoAberta>();

  /**
   * A quotation without jsonCotacao counts as one without items, so the loader yields an empty
   * list and the text in vazia shows.
   */
  private readonly itens = computed(() => this.cotacao().jsonCotacao?.itemPedidoDTOs ?? []);
  /** Once the client has answered. */
  protected readonly statusItens = computed(() => {
    const { aceitos, qdtItens, status } = this.cotacao();
    return status === 'PENDENTE' ? undefined : { aprovado: aceitos, repreprovado: qdtItens - aceitos };
  });
  protected readonly itensDaCotacao = new Lista(async () => {
    const produtos = await this.produtoRepository.findByIds(this.itens().map(({ produtoId }) => produtoId));
    // Must receive the same item objects that are mapped below, since includes compares by
    // reference and a copy would never match.
    const fora = recusados(this.itens());
    return this.itens().map((item) => {
      // A product that the repository does not return still gets a row: item 7 is then called
      // "Produto 7", with an empty manufacturer.
      const { nome = `Produto ${item.produtoId}`, nomeFabricante = '' } =
        produtos.find(({ id }) => id === item.produtoId) ?? {};
      // The id comes after the spread, so that the product's id wins over one the item may carry
      // itself.
      return { ...item, id: item.produtoId, nome, nomeFabricante, rejeitado: fora.includes(item) };
    });
  });

  private readonly alturaDoItem = alturaDosItens();
  /**
   * The 28 is the height that the styles give the paragraph under a refused product. Change both
   * together, or the rows no longer fit their content.
   */
  protected readonly altura = (item: ProdutoDaLinha & { rejeitado: boolean }): number =>
    this.alturaDoItem(item) + (item.rejeitado ? 28 : 0);

  ngOnInit(): void {
    // Not earlier: the loader reads cotacao, a required input, which throws when read before
    // Angular has set it.
    void this.itensDaCotacao.carrega();
  }
}
