/*
 * Lets the seller set a quantity at the price of the policy and saves it as a line in the
 * supplier's basket. The inputs feed computed signals: the policy gives minimum and price, and
 * these with the ST and the quantity give the total. A press checks the quantity against the
 * minimum and then the stock, finds or makes the basket, writes the line and closes the window. A
 * refused quantity brings a warning and leaves the window open.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../../public/lib/zumel/html';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { EnumStatusPedido, type PedidoTempModel } from '../../../model/pedido.model';
import type { ProdutoModel } from '../../../model/produto.model';
import { precoNaCesta } from '../../../precos/na-cesta-ol';
import { semEstoque } from '../../../regras/checagens-do-item';
import { limitaAoEstoque } from '../../../regras/estoque';
import type { Numero } from '../../../regras/numero';
import { ItemPedidoTempOlRepository } from '../../../repositories/item-pedido-temp-ol.repository';
import { PedidoTempOlRepository } from '../../../repositories/pedido-temp-ol.repository';
import type { PoliticaOl } from '../../../repositories/tabela-preco-produto-ol.repository';
import { CampoNumeroComponent } from '../../../../public/formulario/campo-numero/campo-numero.component';
import { porcento } from '../celulas';

/** Puts a product into the basket that a logistics operator delivers. Closes with true once it is in. */
@Component({
  selector: 'app-negociacao-ol',
  templateUrl: './negociacao-ol.component.html',
  styles: `
    .coluna > h2 {
      margin: 0;
    }

    .coluna > p {
      margin: 4px 0 12px;
    }
  `,
  imports: [CabecalhoComponent, CampoNumeroComponent, CurrencyPipe, IonButton, IonContent, IonFooter],
})
export class NegociacaoOlComponent {
  readonly janela = inject<Janela<boolean>>(Janela);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly messageService = inject(MessageService);
  private readonly pedidoTempOlRepository = inject(PedidoTempOlRepository);
  private readonly itemPedidoTempOlRepository = inject(ItemPedidoTempOlRepository);

  readonly politicaOl = input.required<PoliticaOl>();
  readonly produto = input.required<ProdutoModel & { nomeFabricante: string | null }>();
  readonly pedidoTemp = input.required<PedidoTempModel>();
  readonly quantidadeInserida = input<Numero>();
  readonly stUnitario = input(0);
  readonly estoque = input<Numero>();

  /**
   * A policy without a quantity, or with 0, still asks for one unit.
   */
  private readonly minima = computed(() => Math.max(this.politicaOl().quantidade1 || 0, 1));
  /**
   * Starts from the quantity handed in, or from the minimum where that is missing or 0, and starts
   * over when its source changes. Decimals are cut: 7.9 gives 7. A quantity below the minimum is
   * kept here and refused at the press.
   */
  protected readonly quantidade = linkedSignal(() => Math.trunc(this.quantidadeInserida() || this.minima()));
  private readonly preco = computed(() => precoNaCesta(this.politicaOl(), this.flags.casasDecimais));
  protected readonly precoVenda = computed(() => this.preco().valorLiquidoItem);
  /**
   * The ST is added to the price of one unit before multiplying: (10 + 1.50) × 3 is 34.50.
   */
  protected readonly totalMaisSt = computed(() => (this.precoVenda() + this.stUnitario()) * this.quantidade());
  protected readonly textoDoDesconto = computed(() => {
    const { percDescontoAplicado } = this.preco();
    return percDescontoAplicado ? porcento(percDescontoAplicado) : '0,0 %';
  });

  /** Only whole units are sold. */
  protected recalcularValores(quantidade: number | null): void {
    // An emptied field goes back to the minimum. A typed 0 stays 0, and the press refuses it.
    this.quantidade.set(Math.trunc(quantidade ?? this.minima()));
  }

  protected readonly touchInserirNaCesta = toque('inserir o item na cesta OL!', async () => {
    const { id: tabelaPrecoId, tabelaPrecoDescricao } = this.politicaOl();
    const quantidadeComprada = this.quantidade();
    const minima = this.minima();
    if (quantidadeComprada < minima) {
      const texto = html`Quantidade mínima para essa política: <b>${minima} un.</b>`;
      return this.messageService.alertaComOk('atencao', texto);
    }
    // An unknown stock counts as 0, so where the stock limits the sale nothing can be inserted
    // then. A quantity equal to the stock still passes.
    const estoque = this.estoque() ?? 0;
    if (limitaAoEstoque(this.pedidoTemp().empresaId, this.flags) && quantidadeComprada > estoque) {
      return this.messageService.alertaComOk('atencao', semEstoque(estoque));
    }
    // Comes after the checks, so that a refused quantity leaves no empty basket behind.
    const cesta = (await this.carregarPedidoTempOl()) ?? (await this.criarPedidoTempOl());
    const doProduto = { pedidoTempId: cesta.pedidoTempId, produtoId: this.produto().id };
    const linha = await this.itemPedidoTempOlRepository.findAberta(doProduto);
    // The id of the open line makes this a replacement: 3 and then 5 leaves 5, not 8. With no line
    // found the id is undefined and a new one is written.
    await this.itemPedidoTempOlRepository.save({
      id: linha?.id,
      ...doProduto,
      pedidoTempOlId: cesta.id,
      quantidadeComprada,
      ...this.preco(),
      valorSt: this.stUnitario(),
      tabelaPrecoId,
      tabelaPrecoDescricao,
      exportado: null,
    });
    // Waits for the save, so that whoever opened the window hears of the line only once it is
    // stored.
    await this.janela.fecha(true);
  });

  /**
   * Searches by order and manufacturer, which is why products of one manufacturer share a basket
   * within an order.
   */
  private carregarPedidoTempOl() {
    return this.pedidoTempOlRepository.findOnePorPedidoTempIdEFornecedor(
      this.pedidoTemp().id,
      this.produto().fabricanteId,
    );
  }

  /**
   * Customer, seller and company are copied from the order. The price table is that of the product
   * that opens the basket; each line stores its own beside it.
   */
  private criarPedidoTempOl() {
    const { id: pedidoTempId, clienteId, vendedorId, empresaId } = this.pedidoTemp();
    const { fabricanteId, nomeFabricante } = this.produto();
    return this.pedidoTempOlRepository.insert({
      pedidoTempId,
      clienteId,
      vendedorId,
      empresaId,
      fabricanteId,
      fabricanteNome: nomeFabricante ?? '',
      tabelaPrecoId: this.politicaOl().id,
      statusPedido: EnumStatusPedido.ABERTO,
    });
  }
}
