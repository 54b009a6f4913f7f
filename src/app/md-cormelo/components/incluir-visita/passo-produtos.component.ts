/*
 * Edits the list of products of a visit, which it shares with its parent through a two-way model.
 * Choosing in the product window, removing and judging each set a new list, and the parent hears
 * of it and stores it. The list and its products are replaced, never changed in place, so the
 * signal notices every edit.
 */
import { Component, inject, input, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { cubeOutline, trashOutline } from 'ionicons/icons';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import type { ProdutoDaVisita } from '../../model/visitas.model';
import { ImagemDaVisitaComponent } from '../produtos-visita/imagem-da-visita.component';
import { ProdutosVisitaComponent } from '../produtos-visita/produtos-visita.component';

addIcons({ cubeOutline, trashOutline });

/** The products of a visit: chosen by its technician, judged one by one in the analysis, later only read. */
@Component({
  selector: 'app-passo-produtos',
  templateUrl: './passo-produtos.component.html',
  styleUrl: './passo-produtos.component.css',
  imports: [ImagemDaVisitaComponent, IonButton, IonIcon, IonInput],
})
export class PassoProdutosComponent {
  private readonly janelaService = inject(JanelaService);

  readonly modo = input.required<'inclui' | 'analisa' | 'le'>();
  /** There is a result to show. */
  readonly analisada = input(false);
  readonly produtos = model.required<readonly ProdutoDaVisita[]>();

  protected readonly openProdutos = toque('abrir os produtos!', async () => {
    const produtosUpdate = this.produtos();
    const produtos = await this.janelaService.abreJanela(ProdutosVisitaComponent, { produtosUpdate });
    // A window closed without a result leaves the list alone. An empty list is truthy and does
    // replace it, so all products can be deselected.
    if (produtos) this.produtos.set(produtos);
  });

  protected removeProduct({ id }: ProdutoDaVisita): void {
    this.produtos.update((produtos) => produtos.filter((produto) => produto.id !== id));
  }

  protected analisa({ id }: ProdutoDaVisita, dados: Partial<ProdutoDaVisita>): void {
    // Merges the given fields into the product with this id: { aprovado: true } on product 1
    // leaves its name and quantity and the other products as they were.
    this.produtos.update((produtos) => produtos.map((p) => (p.id === id ? { ...p, ...dados } : p)));
  }
}
