/*
 * Rules for the lines of a request for better prices, in place of those for an order. Prices come
 * only from tables that are open to negotiation, a saved item is looked up in the open request,
 * and lines are written through GravaNegociacao. Taxes and budget stay as RegrasSankhya has them,
 * so a request reckons them as the order would.
 */
import { inject, Injectable } from '@angular/core';
import { paramIn } from '../../../public/providers/banco/condicao';
import type { ProdutoEmNegociacao, VendaDasOfertas } from '../../precos/dados-da-negociacao';
import type { ItemPedidoTempModel, PedidoTempModel } from '../../model/pedido.model';
import { CHECAGENS_DO_ITEM } from '../../regras/checagens-do-item';
import { GravaNegociacao } from './repositories/grava-negociacao';
import { ItemPedidoNegociacaoTempRepository } from './repositories/item-pedido-negociacao-temp.repository';
import type { Destino, LinhaDoDestino } from '../../repositories/linhas-do-destino';
import type { PrecoDoProduto } from '../../repositories/repositorio-preco';
import { RegrasSankhya } from './regras-sankhya';
import { TabelaPrecoNegociacaoRepository } from './repositories/repositorios-simples';

const { quantidade, preco } = CHECAGENS_DO_ITEM;

/** A seller may ask for any price, whatever the order would allow. */
@Injectable()
class RegrasDoPedidoDeNegociacao extends RegrasSankhya {
  private readonly tabelaPrecoNegociacaoRepository = inject(TabelaPrecoNegociacaoRepository);
  private readonly itemRepository = inject(ItemPedidoNegociacaoTempRepository);
  private readonly gravaNegociacao = inject(GravaNegociacao);

  /**
   * Just these two of the item's checks apply; the others in CHECAGENS_DO_ITEM are left out of a
   * request.
   */
  override readonly checagens = { quantidade, preco };

  /** Of the tables that are open to requests. */
  override async precosDoProduto(
    produtoId: number | readonly number[],
    venda: VendaDasOfertas,
  ): Promise<PrecoDoProduto[]> {
    const empresaId = paramIn(venda.partes.map((parte) => parte.empresaId));
    // flat() lets one id and a list of ids take the same path.
    const dosProdutos = { produtoId: paramIn([produtoId].flat()), empresaId };
    const abertas = await this.tabelaPrecoNegociacaoRepository.findAllBy(dosProdutos);
    // Each company's part is repeated for each of its open tables: a company with tables 7 and 9
    // gives two parts, and one without an open table drops out.
    const partes = venda.partes.flatMap((parte) => {
      const daEmpresa = abertas.filter((aberta) => aberta.empresaId === parte.empresaId);
      const tabelas = new Set(daEmpresa.map(({ tabelaPrecoId }) => tabelaPrecoId));
      return [...tabelas].map((tabelaPrecoId) => ({ ...parte, tabelaPrecoId }));
    });
    const precos = await super.precosDoProduto(produtoId, { ...venda, partes });
    const chave = (preco: { produtoId: number; tabelaPrecoId: number; empresaId: number }) =>
      [preco.produtoId, preco.tabelaPrecoId, preco.empresaId].join();
    // The parts carry no product, so with several products the base class may also answer for a
    // pair that isn't open. If table 7 is open for product 1 but not for product 2, this removes
    // product 2's price in table 7.
    const chaves = new Set(abertas.map(chave));
    return precos.filter((preco) => chaves.has(chave(preco)));
  }

  override precosDeNovasLinhas(produtosIds: readonly number[], venda: VendaDasOfertas): Promise<PrecoDoProduto[]> {
    // New lines get the same restriction to open tables as the product window.
    return this.precosDoProduto(produtosIds, venda);
  }

  override itemSalvo({ id }: ProdutoEmNegociacao, pedidoTempId: number): Promise<ItemPedidoTempModel | undefined> {
    return this.itemRepository.findOneAberto(pedidoTempId, id);
  }

  override usaDescontoNegociado(): boolean {
    return true;
  }

  protected override gravaLinhas(
    _destino: Destino,
    linhas: readonly LinhaDoDestino[],
    pedido: PedidoTempModel,
  ): Promise<void> {
    // The destination plays no part here: whatever it is, the lines go to the request and not to
    // the order.
    return this.gravaNegociacao.itens(linhas, pedido);
  }
}
export default RegrasDoPedidoDeNegociacao;
