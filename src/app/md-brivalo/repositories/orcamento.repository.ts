/*
 * Reads quotations for a report, the lines of one quotation, and a summary of those lines. The
 * lines are renamed to the fields of ItemRetornado, and the summary comes from the same builder
 * that takes its table of lines as a parameter.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { onde, sql } from '../../public/providers/banco/trecho';
import { condicaoDe } from '../../public/providers/banco/condicao';
import type { LinhaDe } from '../model/linha';
import { doVendedor } from './do-vendedor';
import { repositorioDe } from './generic.repository';
import type { ItemRetornado } from './item-pedido.repository';
import { type Agrupamento, type ResumoItens, resumoDoPedido } from './resumo-de-itens';

/**
 * Both names come from LEFT JOINs and are null where the client or the company has no row.
 */
export type OrcamentoDoRelatorio = LinhaDe<'ORCAMENTO'> & { razaoSocial: string | null; empresaNome: string | null };

export type ItemDoOrcamento = Pick<
  ItemRetornado,
  'id' | 'nome' | 'nomeFabricante' | 'quantidadeComprada' | 'percDescontoAplicado' | 'valorLiquidoItem' | 'valorSt'
>;

/** The quotations that the ERP keeps. */
@Service()
export class OrcamentoRepository extends repositorioDe('ORCAMENTO') {
  /** Of one seller or of all, the newest first. */
  findAllDoRelatorio(vendedorId?: number): Promise<OrcamentoDoRelatorio[]> {
    return this.findGeneric(
      sql`SELECT orc.*, cli.razaoSocial, emp.fantasia AS empresaNome
            FROM ORCAMENTO orc
            LEFT JOIN CLIENTE cli ON cli.id = orc.clienteId
            LEFT JOIN empresa emp ON emp.id = orc.empresaId${onde([doVendedor('orc.vendedorId', vendedorId)])}
           ORDER BY orc.dataPedido DESC, orc.id DESC`,
    );
  }

  /**
   * The answered id is the product's, not the line's, so it repeats if a product stands on two
   * lines. The sort therefore needs it.id: a bare id would mean the alias. The column pedidoId
   * holds the number of the quotation here.
   */
  findAllItens(orcamentoId: number): Promise<ItemDoOrcamento[]> {
    return this.findGeneric(
      `SELECT produtoId AS id, produtoNome AS nome, fabricanteNome AS nomeFabricante, quantidade AS quantidadeComprada,
              percentualDescontoAplicado AS percDescontoAplicado, valorLiquidoItem, valorSt
         FROM ITEM_ORCAMENTO it WHERE pedidoId = ? ORDER BY ${semAcento('produtoNome')}, it.id`,
      [orcamentoId],
    );
  }

  findAllResumoItens(agrupamento: Agrupamento, orcamentoId: number): Promise<ResumoItens[]> {
    const condicoes = [condicaoDe('it.pedidoId', orcamentoId)];
    return this.findGeneric(resumoDoPedido({ itens: 'ITEM_ORCAMENTO', condicoes, agrupamento }));
  }
}
