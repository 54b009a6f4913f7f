/*
 * Shows the logistics operator's price on a button within the negotiation and opens the basket
 * window from there. The text also decides whether there is a button at all: while it is
 * undefined, none is drawn. A press hands the loaded data and a quantity to AbrePoliticaOl.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { toque } from '../../../../public/lib/zumel/toque';
import { reais } from '../../../../public/util/reais';
import { ProdutoOlModel } from '../../../model/produto.model';
import type { DadosDaNegociacao } from '../../../precos/dados-da-negociacao';
import type { Numero } from '../../../regras/numero';
import { NegociacaoBase } from '../negociacao-base';
import { AbrePoliticaOl } from './abre-politica-ol';

/** The way to the logistics operator's price, where the product has one. */
@Component({
  selector: 'app-politica-ol',
  template: `
    @if (texto(); as preco) {
      <ion-button class="secundario" fill="outline" expand="block" (click)="touchAbrirNegociacaoOl()">
        POLÍTICA OL: {{ preco }}
      </ion-button>
    }
  `,
  styles: `
    ion-button {
      margin-bottom: 12px;
    }
  `,
  imports: [IonButton],
})
export class PoliticaOlComponent {
  private readonly abrePoliticaOl = inject(AbrePoliticaOl);

  protected readonly p = inject(NegociacaoBase);

  private readonly politicaOl = computed(() => this.p.dados()?.tabelasPrecoProdutoOl[0]);
  protected readonly texto = computed(() => {
    const politica = this.politicaOl();
    const dados = this.p.dados();
    // A policy is not enough: the order's partes and the product's lots must have a row each.
    if (!politica || !dados?.partes.length || !dados.lotes.length) return undefined;
    const { tabelaPrecoDescricao, percentualDesconto, precoProduto } = politica;
    const { desconto, precoLiquido } = new ProdutoOlModel(tabelaPrecoDescricao, percentualDesconto, precoProduto);
    // A discount is shown instead of the price, so 5.5 reads 5,5%. The variant decides how the
    // price is written only when there is no discount.
    if (desconto > 0) return `${desconto.toLocaleString('pt-BR')}%`;
    return this.p.v().rotuloOl === 'dinheiro' ? reais(precoLiquido) : `${precoLiquido.toLocaleString('pt-BR')}%`;
  });

  protected readonly touchAbrirNegociacaoOl = toque('abrir a política OL!', async () => {
    const dados = this.p.dados();
    if (!dados) return;
    const inserido = await this.abrePoliticaOl.abre(dados, this.p.regras(), await this.unidades(dados));
    // Once the product is in the basket, the negotiation closes too; otherwise it stays open.
    if (inserido) await this.p.janela.fecha('cesta');
  });

  /** What was typed just now, else what the basket holds, else what the order has of the product. */
  private async unidades(dados: DadosDaNegociacao): Promise<Numero> {
    const item = this.p.negociacao()?.item;
    // A quantity equal to the saved one counts as loaded, not typed. With 10 saved and 12 in the
    // field, the basket is not asked and the item's units are used. With 10 in both, the basket's
    // quantity goes first.
    const digitou = item?.quantidadeInserida && item.quantidadeInserida !== dados.itemPedidoTemp?.quantidadeComprada;
    return (digitou ? undefined : await this.abrePoliticaOl.naCesta(dados)) ?? item?.unidades;
  }
}
