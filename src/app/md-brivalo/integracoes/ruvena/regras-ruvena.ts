/*
 * Adapts the negotiation rules to stock kept in several places and to prices per box. The columns
 * of a price row are worked out first, with the stock left and the places that hold it; the
 * columns of the item later pick a place from that list. Taxes and places each depend on a flag of
 * the account.
 */
import { inject, Injectable } from '@angular/core';
import { soma } from '../../../public/util/soma';
import { AliquotaIcmsUtil } from '../../precos/aliquota-icms.util';
import type { LinhaDePreco, ProdutoNaVenda } from '../../precos/dados-da-negociacao';
import type { Negociacao } from '../../precos/passos-da-negociacao';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { ItemPedidoTempModel } from '../../model/pedido.model';
import type { ProdutoModel } from '../../model/produto.model';
import { type CalculaImpostos, calculaSt } from '../../regras/impostos';
import { localDaLinha, locaisDoEstoque } from './locais';
import { parteDe } from '../../regras/preco-com-desconto';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';

@Injectable()
class RegrasRuvena extends RegrasDaNegociacao {
  private readonly aliquotaIcmsUtil = inject(AliquotaIcmsUtil);
  private readonly itemRepository = inject(ItemPedidoTempRepository);

  override async colunasDoPreco(
    linha: LinhaDePreco,
    { produto, pedido, lotes }: ProdutoNaVenda,
  ): Promise<Partial<LinhaDePreco>> {
    // A row without numeroLote takes in the lots of its company whatever their number; one with it
    // takes that lot alone.
    const doPreco = lotes.filter(
      ({ empresaId, lote }) =>
        empresaId === linha.empresaId && (linha.numeroLote === undefined || lote === linha.numeroLote),
    );
    // What orders hold back is taken from the total and also given to locaisDoEstoque: lots of 50
    // and 60 with 6 held leave 104.
    const retidos = await this.itemRepository.getQuantidadeRetencaoEstoque(produto.id, pedido);
    return {
      estoque: soma(doPreco, ({ quantidade }) => quantidade) - soma(retidos, ({ unidades }) => unidades),
      locais: locaisDoEstoque(doPreco, retidos),
      // The window has no input for a discount that the budget pays.
      existeVerbaBonificada: false,
    };
  }

  override async impostos(linha: LinhaDePreco, venda: ProdutoNaVenda): Promise<CalculaImpostos> {
    const { calculaStIpiPesoProduto, casasDecimais } = this.flags;
    if (!calculaStIpiPesoProduto) return super.impostos(linha, venda);
    const { ipi, pesoBruto } = venda.produto;
    const taxa = await this.aliquotaIcmsUtil.aliquotas(venda);
    // The rates are fetched beforehand, so this function can work out the taxes again for a new
    // price without waiting.
    return ({ precoVenda }) => ({
      st: calculaSt(precoVenda ?? 0, taxa, casasDecimais),
      ipi: parteDe(precoVenda, ipi, casasDecimais),
      peso: pesoBruto ?? 0,
    });
  }

  /** Its price is that of a whole box. */
  override unidadesNoEstoque({ fatorConversao }: Partial<Pick<ProdutoModel, 'fatorConversao'>>): number {
    // A missing, null or zero factor counts as 1, so a quantity never turns into zero units.
    return fatorConversao || 1;
  }

  override colunasProprias({ dados, linha, item }: Negociacao): Partial<ItemPedidoTempModel> {
    const { calculaStIpiPesoProduto, usaPedidoNEmpresas } = this.flags;
    // Places are compared in stock units: 4 boxes with a factor of 10 need 40.
    const unidades = (item.quantidadeInserida ?? 0) * this.unidadesNoEstoque(dados.produto);
    // Spreading false adds nothing, so with a flag off its columns are absent rather than emptied.
    return {
      ...(calculaStIpiPesoProduto && { valorRepasse: item.ipiUnitario, despAcessoriasItem: item.pesoUnitario }),
      ...(usaPedidoNEmpresas && { codLocal: localDaLinha(linha.locais ?? [], unidades) }),
    };
  }
}
export default RegrasRuvena;
