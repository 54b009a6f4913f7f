/*
 * Binds the shared line queries to the super offer's lines and its own price tables, and adds
 * totals by company part and by supplier.
 */
import { Service } from '@angular/core';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { RepositorioItens, type SomaItens } from './repositorio-itens';
import { totaisPorFabricante, type TotalPorFabricante } from './totais-por-fabricante';

@Service()
export class ItemPedidoSuperOfertaTempRepository extends RepositorioItens<'item_pedido_super_oferta_temp'> {
  constructor() {
    super('item_pedido_super_oferta_temp', 'TABELA_PRECO_SO', 'tabela_preco_produto_so');
  }

  /** The totals of a company part. */
  getSomaTotalItensPedidoMultiEmpresa(pedidoTempMultiempresaId: number): Promise<SomaItens[]> {
    return this.soma([condicaoDe('pedidoTempMultiempresaId', pedidoTempMultiempresaId)]);
  }

  /**
   * The price table is matched by id and company together, since the id alone could bring in
   * another company's terms. Quantities are counted in this.unidades.
   */
  findAllTotalProdutosSuperOferta(pedidoTempId: number): Promise<TotalPorFabricante[]> {
    return this.findGeneric(
      totaisPorFabricante(
        this.tableName,
        'TABELA_PRECO_SO',
        'pol.id = it.tabelaPrecoId AND pol.empresaId = it.empresaId',
        this.unidades,
      ),
      [pedidoTempId],
    );
  }
}
