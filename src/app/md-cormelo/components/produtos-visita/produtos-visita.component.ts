/*
 * Lets the user choose products and their quantities in a window. The products on offer come
 * through `lista` and are narrowed by the search text, while the choice is kept apart in
 * `produtosSelecionados`, so a search does not drop a chosen product. Typed values and steps both
 * change the choice through `escolheQuantidade`, and closing hands the whole choice back.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { conta } from '../../../public/util/conta';
import type { ProdutoDaVisita, ProdutoVisitaModel } from '../../model/visitas.model';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';
import { escolheQuantidade, quantidadeDe } from './escolhe-quantidade';
import { filtraProdutos } from './filtra-produtos';
import { ImagemDaVisitaComponent } from './imagem-da-visita.component';

/** The products left at a visit, each with its quantity. Whichever way it closes, the choice stays. */
@Component({
  selector: 'app-produtos-visita',
  templateUrl: './produtos-visita.component.html',
  styleUrl: './produtos-visita.component.css',
  imports: [
    CabecalhoComponent,
    ImagemDaVisitaComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonSearchbar,
    ListaComponent,
  ],
})
export class ProdutosVisitaComponent {
  private readonly offlineUtil = inject(CormeloOfflineUtil);
  readonly janela = inject<Janela<readonly ProdutoDaVisita[]>>(Janela);

  readonly produtosUpdate = input<readonly ProdutoDaVisita[]>([]);

  protected readonly textSearch = signal('');
  protected readonly lista = new Lista(() => this.offlineUtil.produtos());
  protected readonly produtos = computed(() => filtraProdutos(this.lista.linhas(), this.textSearch()));
  /**
   * A writable copy of the input: edits stay here and leave `produtosUpdate` as it was, but a new
   * input value replaces them.
   */
  protected readonly produtosSelecionados = linkedSignal(() => this.produtosUpdate());
  protected readonly rotulo = computed(() => {
    const quantos = this.produtosSelecionados().length;
    return quantos ? `Confirmar ${conta(quantos, 'produto', 'produtos')}` : 'Confirmar sem produtos';
  });
  /**
   * Indexed by id once per change of the choice, so that `quantidade` need not search the choice
   * for each product.
   */
  private readonly quantidades = computed(
    () => new Map(this.produtosSelecionados().map(({ id, quantidade }) => [id, quantidade])),
  );

  constructor() {
    void this.lista.carrega();
  }

  /**
   * A product outside the choice gives an empty text and not 0.
   */
  protected quantidade({ id }: ProdutoVisitaModel): number | string {
    return this.quantidades().get(id) ?? '';
  }

  protected onQuantidadeChange(produto: ProdutoVisitaModel, { target }: Event): void {
    // Stores the whole number and leaves the field's text to `arruma`: typing `3.7` stores 3, and
    // `arruma` then writes 3 into the field.
    const quantidade = quantidadeDe((target as HTMLInputElement).value);
    this.produtosSelecionados.update((escolhidos) => escolheQuantidade(escolhidos, produto, quantidade));
  }

  /** As it was understood. The list shows other products in the same field later. */
  protected arruma(produto: ProdutoVisitaModel, { target }: Event): void {
    // Written to the element itself, as the stored quantity may not have changed: with `x` typed
    // for an unchosen product it is empty before and after, and a binding would have nothing to
    // update.
    (target as HTMLInputElement).value = String(this.quantidade(produto));
  }

  protected muda(produto: ProdutoVisitaModel, diferenca: number): void {
    // `Number('')` is 0, so an unchosen product counts from 0: a step of 1 adds it with quantity
    // 1, and a step of -1 from there gives 0 and removes it.
    const quantidade = Math.max(0, Number(this.quantidade(produto)) + diferenca);
    this.produtosSelecionados.update((escolhidos) => escolheQuantidade(escolhidos, produto, quantidade));
  }

  protected close(): Promise<void> {
    return this.janela.fecha(this.produtosSelecionados());
  }
}
