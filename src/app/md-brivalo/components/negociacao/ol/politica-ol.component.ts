import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { reais } from '../../../../public/util/reais';
import { ProdutoOlModel } from '../../../model/produto.model';
import { NegociacaoBase } from '../negociacao-base';
import { NegociacaoOlComponent } from './negociacao-ol.component';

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
  private readonly janelaService = inject(JanelaService);

  protected readonly p = inject(NegociacaoBase);

  private readonly politicaOl = computed(() => this.p.dados()?.tabelasPrecoProdutoOl[0]);
  protected readonly texto = computed(() => {
    const politica = this.politicaOl();
    const dados = this.p.dados();
    if (!politica || !dados?.partes.length || !dados.lotes.length) return undefined;
    const { tabelaPrecoDescricao, percentualDesconto, precoProduto } = politica;
    const { desconto, precoLiquido } = new ProdutoOlModel(tabelaPrecoDescricao, percentualDesconto, precoProduto);
    if (desconto > 0) return `${desconto.toLocaleString('pt-BR')}%`;
    return this.p.v().rotuloOl === 'dinheiro' ? reais(precoLiquido) : `${precoLiquido.toLocaleString('pt-BR')}%`;
  });

  protected readonly touchAbrirNegociacaoOl = toque('abrir a política OL!', async () => {
    const dados = this.p.dados();
    const politicaOl = this.politicaOl();
    if (!dados || !politicaOl) return;
    const item = this.p.negociacao()?.item;
    const inserido = await this.janelaService.abreJanela(NegociacaoOlComponent, {
      politicaOl,
      produto: dados.produto,
      pedidoTemp: dados.pedido,
      quantidadeInserida: item?.quantidadeInserida,
      stUnitario: item?.stUnitario ?? 0,
      estoque: dados.lotes[0].estoqueTotal,
    });
    if (inserido) await this.p.janela.fecha('cesta');
  });
}
