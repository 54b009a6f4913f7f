/*
 * Shows the totals of the order and, before finishing it, asks about negotiated products that the
 * order lacks or sells at a higher price. finalizarPedido waits for dispensaOsNegociados, which
 * compares the client's requests with the inserted lines. Only a true answer lets the base class
 * finish.
 */
import { Component, inject, signal } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { TotaisComVerbasPage } from '../../pages/pedido/blocos/paginas-com-verbas';
import { linhaEmPalavras } from './linha-em-palavras';
import { ItemPedidoNegociacaoTempRepository } from './repositories/item-pedido-negociacao-temp.repository';
import { ESTADOS, situacaoDe } from './situacao-da-negociacao';
import { VencimentosDoPrazoComponent } from './vencimentos-do-prazo.component';

@Component({
  selector: 'app-totais-sankhya',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisSankhyaPage extends TotaisComVerbasPage {
  private readonly itemNegociacaoRepository = inject(ItemPedidoNegociacaoTempRepository);

  override readonly blocos = [VencimentosDoPrazoComponent];
  override readonly pedeNumeroDoCliente = signal(true);

  protected override async finalizarPedido(): Promise<void> {
    // If recusa() already returns something, the question is left out and the base class takes
    // over.
    if (this.recusa() || (await this.dispensaOsNegociados())) await super.finalizarPedido();
  }

  /** The order leaves for good: what was negotiated for its client, and is in it at no such price, is lost then. */
  private async dispensaOsNegociados(): Promise<boolean> {
    if (!this.flags.utilizaModuloNegociacao) return true;
    const pedidos = await this.itemNegociacaoRepository.findAllPedidosParaOCliente(this.pedidoTemp()?.id ?? 0);
    // A Map keeps the last entry of a product, so this relies on the requests coming oldest first.
    // Refused ones drop out beforehand, or they would displace an older grant.
    const maisNovos = new Map(
      pedidos.flatMap((pedido) => (situacaoDe(pedido) === 'recusada' ? [] : [[pedido.produtoId, pedido]])),
    );
    const linhas = this.pedidoUtil.produtosInseridosPedido();
    // A line covers a request at the same or a lower price: 9 covers 9.5, but not 8.
    const fora = [...maisNovos.values()].filter(
      (item) =>
        !linhas.some((linha) => linha.produtoId === item.produtoId && linha.valorLiquidoItem <= item.valorLiquidoItem),
    );
    // Read after the await, since the page may have been left in the meantime.
    if (!fora.length || this.saiu()) return true;
    const nomes = fora.map(
      (item) =>
        html`<br /><br /><b>${item.produtoNomeStr}</b><br />${linhaEmPalavras(item, this.flags)} ·
          ${ESTADOS[situacaoDe(item)].texto}`,
    );
    const texto = html`O pedido está sem o que foi negociado:${nomes}<br /><br />Finalizar assim?`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Finalizar');
  }
}
