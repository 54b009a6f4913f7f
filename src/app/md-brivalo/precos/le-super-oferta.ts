import { inject, Service } from '@angular/core';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { ItemPedidoSuperOfertaTempRepository } from '../repositories/item-pedido-super-oferta-temp.repository';
import type { PrecoDoProduto } from '../repositories/repositorio-preco';
import { TabelaPrecoProdutoSORepository } from '../repositories/tabela-preco-produto-so.repository';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import type { ProdutoEmNegociacao, VendaDoPedido } from './dados-da-negociacao';

/** Reads what a super offer has instead of its order. */
@Service()
export class LeSuperOferta {
  private readonly precoRepository = inject(TabelaPrecoProdutoSORepository);
  private readonly precoDaVendaRepository = inject(TabelaPrecoProdutoRepository);
  private readonly itemRepository = inject(ItemPedidoSuperOfertaTempRepository);

  /** Its payment term is chosen once it has lines, and changes no price. */
  async venda(doPedido: VendaDoPedido): Promise<VendaDoPedido> {
    const minimos = await this.itemRepository.getValorMinimoCondicao(doPedido.pedido.id);
    return { ...doPedido, minimos, acrescimoPrazo: 0, noPrazo: (preco) => preco };
  }

  /** Of the one table that the product is listed under, company by company. All of them leave the price to the seller. */
  async precos(
    { id, tabelaPrecoId }: Pick<ProdutoEmNegociacao, 'id' | 'tabelaPrecoId'>,
    { partes }: VendaDoPedido,
  ): Promise<PrecoDoProduto[]> {
    const daParte = partes.map(({ empresaId }) =>
      this.precoRepository.findAllWithWhereTabelaSuperOferta(id, empresaId, tabelaPrecoId ?? 0),
    );
    return (await Promise.all(daParte)).flat().map((preco) => ({ ...preco, negociaDesconto: 1 }));
  }

  /** The line keeps its price when a download has taken the offer away. */
  async comPrecoDaLinha(
    precos: readonly PrecoDoProduto[],
    salvo: ItemPedidoTempModel | null,
  ): Promise<readonly PrecoDoProduto[]> {
    if (!salvo || precos.some(({ empresaId }) => empresaId === salvo.empresaId)) return precos;
    return [...precos, ...(await this.precoDaVendaRepository.findRetirado(salvo, 'TABELA_PRECO_SO'))];
  }
}
