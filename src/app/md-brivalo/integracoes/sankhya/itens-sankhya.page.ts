/*
 * Adds to the shared item page what this integration needs: a segment for negotiations, a mark on
 * lines that carry a granted price, and a report when a recommended product is removed. The
 * granted items are read again whenever the order or its lines change, and the marks are worked
 * out from the last list read. A removal runs through the base class first; only then is an event
 * stored on the device and sent.
 */
import { Component, inject, resource } from '@angular/core';
import { ultimoLido } from '../../../public/util/ultimo-lido';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ItensPedidoComponent } from '../../pages/pedido/base/itens-pedido.component';
import { ItemPedidoNegociacaoTempRepository } from './repositories/item-pedido-negociacao-temp.repository';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { NcEventoUtil } from './nc-evento.util';
import { NegociacoesComponent } from './negociacoes.component';
import { NcRecomendacaoRepository } from './repositories/repositorios-simples';

@Component({ selector: 'app-itens-sankhya', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensSankhyaPage extends ItensPedidoBase {
  private readonly itemNegociacaoRepository = inject(ItemPedidoNegociacaoTempRepository);
  private readonly ncRecomendacaoRepository = inject(NcRecomendacaoRepository);
  private readonly ncEventosUtil = inject(NcEventoUtil);

  override readonly segmentoProprio = this.flags.utilizaModuloNegociacao
    ? { nome: 'Negociação', componente: NegociacoesComponent }
    : undefined;

  private readonly concedidos = ultimoLido(
    resource({
      // Read again after every change of the lines.
      params: () => ({ pedidoTempId: this.pedidoTemp()?.id ?? 0, itens: this.itens() }),
      loader: ({ params }) => this.itemNegociacaoRepository.findAllConcedidos(params.pedidoTempId),
    }),
  );

  override ionViewWillEnter(): Promise<void> {
    // What was removed without a connection.
    if (this.flags.exibeAbaCheckRecomendacao) void this.ncEventosUtil.initialize();
    return super.ionViewWillEnter();
  }

  protected override marcasDaLinha(item: ItemDaLista): readonly string[] {
    // Product and price must both match: a line at 9.5 loses its mark once the price is 9.4. Until
    // the first list has been read there is no mark.
    const negociado = this.concedidos()?.some(
      ({ produtoId, valorLiquidoItem }) => produtoId === item.produtoId && valorLiquidoItem === item.valorLiquidoItem,
    );
    return [...(negociado ? ['Item negociado'] : []), ...super.marcasDaLinha(item)];
  }

  /** Tells who recommended the product that the seller has removed it. */
  protected override async deletarProduto(item: ItemDaLista): Promise<void> {
    await super.deletarProduto(item);
    // The base method can end without removing anything, as when the seller does not confirm, so
    // the line is looked up again by its own id.
    const ficou = this.itens().some(({ itemPedidoTempId }) => itemPedidoTempId === item.itemPedidoTempId);
    if (ficou || !item.codLocal || !this.flags.exibeAbaCheckRecomendacao) return;
    const { produtoId, valorLiquidoItem } = item;
    // `codLocal` carries the argument id as text, '8' for argument 8. An empty one has already
    // ended the method above.
    const recomendacao = await this.ncRecomendacaoRepository.findOneBy({
      argumentoId: Number(item.codLocal),
      produtoId,
    });
    if (!recomendacao) return;
    // Awaited, because `saveEvents` sends only what is already stored. `item.id` is recorded as
    // the product; the line has its own `itemPedidoTempId`.
    await this.ncEventosUtil.insertEvent(this.pedidoTemp()!, recomendacao, 'click', 'del-item', item, valorLiquidoItem);
    // The next item need not wait for the server.
    void this.ncEventosUtil.saveEvents();
  }
}
