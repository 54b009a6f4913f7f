import { Directive, inject, input, linkedSignal, resource } from '@angular/core';
import { Janela } from '../../../public/lib/zumel/janela.service';
import type { PedidoTempModel } from '../../model/pedido.model';
import { ProdutoRepository } from '../../repositories/produto.repository';
import type { ProdutoEmNegociacao } from './produto-em-negociacao';

/** What the negotiation windows of all integrations have in common. Closes with true once an item is in the order. */
@Directive()
export abstract class NegociacaoBase {
  readonly janela = inject<Janela<boolean>>(Janela);
  private readonly produtoRepository = inject(ProdutoRepository);

  /** Missing only when several products are inserted together. */
  readonly produtoListagem = input<ProdutoEmNegociacao>();
  /** The window follows the open order of `PedidoUtil`, which is this one. */
  readonly pedidoTemp = input<PedidoTempModel>();
  readonly produtoParaBonificacao = input(false);
  /** One quantity for all of `multiProdutos`. */
  readonly validaMultiItensDetalhes = input(false);
  readonly multiProdutos = input<readonly ProdutoEmNegociacao[]>([]);
  readonly telaBonificacao = input(false);
  /** The quantity that the window starts with, chosen in the regulator stock. */
  readonly qutEstoqueRegulador = input(0);

  readonly produtoId = linkedSignal(() => this.produtoListagem()?.id);
  readonly produto = resource({
    params: () => this.produtoId(),
    loader: async ({ params: id }) => (await this.produtoRepository.findOneWithFabricante(id))[0],
  });

  touchVoltarModal(): Promise<void> {
    return this.janela.fecha(false);
  }
}
