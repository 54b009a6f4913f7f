import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { reais } from '../../../../public/util/reais';
import { ProdutoOlModel } from '../../../model/produto.model';
import type { DadosDaNegociacao } from '../../../precos/dados-da-negociacao';
import { estoqueNaCesta, precoNaCesta, stNaCesta } from '../../../precos/na-cesta-ol';
import type { Numero } from '../../../regras/numero';
import { ItemPedidoTempOlRepository } from '../../../repositories/item-pedido-temp-ol.repository';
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
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly itemRepository = inject(ItemPedidoTempOlRepository);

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
    const { produto, pedido } = dados;
    const preco = precoNaCesta(politicaOl, this.flags.casasDecimais);
    const inserido = await this.janelaService.abreJanela(NegociacaoOlComponent, {
      politicaOl,
      produto,
      pedidoTemp: pedido,
      quantidadeInserida: await this.unidades(dados),
      stUnitario: await stNaCesta(this.p.regras(), dados, pedido.empresaId, preco),
      estoque: estoqueNaCesta(dados, pedido.empresaId),
    });
    if (inserido) await this.p.janela.fecha('cesta');
  });

  /** What was typed just now, else what the basket holds, else what the order has of the product. */
  private async unidades({ itemPedidoTemp, pedido, produto }: DadosDaNegociacao): Promise<Numero> {
    const item = this.p.negociacao()?.item;
    const digitou = item?.quantidadeInserida && item.quantidadeInserida !== itemPedidoTemp?.quantidadeComprada;
    const daCesta = { pedidoTempId: pedido.id, produtoId: produto.id };
    const naCesta = digitou ? undefined : await this.itemRepository.findAberta(daCesta);
    return naCesta?.quantidadeComprada ?? item?.unidades;
  }
}
