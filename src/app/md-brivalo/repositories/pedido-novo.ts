/*
 * Writes a whole order as one batch of statements. The dependent rows go in under a placeholder
 * order id, because the header's own id is known only once it is inserted; the updates that follow
 * swap in the real id and look up names in this device's tables. After the batch, the parts are
 * matched to the terms by name.
 */
import { inject, Service } from '@angular/core';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe } from '../model/linha';
import { ItemPedidoTempRepository } from './item-pedido-temp.repository';
import { PedidoNEmpresaTempRepository } from './pedido-n-empresa-temp.repository';
import { PedidoTempMultiempresaRepository } from './pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from './pedido-temp.repository';
import { ParcelaPedidoTempRepository } from './repositorios-simples';

/**
 * Evaluated by each statement that holds it, so it means the new order only after the header's
 * insert, and while that row has the highest id.
 */
const NOVO = '(SELECT MAX(id) FROM pedido_temp)';
/** Stands for the id of the order until the order has one. */
const SEM_PEDIDO = -1;

interface LinhasDoPedido {
  pedido: Omit<LinhaDe<'pedido_temp'>, 'id'>;
  partes: readonly Omit<LinhaDe<'pedido_temp_multiempresa'>, 'id'>[];
  itens: readonly Omit<LinhaDe<'item_pedido_temp'>, 'id'>[];
  parcelas: readonly Omit<LinhaDe<'parcela_pedido_temp'>, 'id'>[];
  locais: readonly Omit<LinhaDe<'pedido_n_empresa_temp'>, 'id'>[];
}

/** Stores an order that comes from elsewhere, under the ids and names that this device has for everything in it. */
@Service()
export class PedidoNovo {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly localRepository = inject(PedidoNEmpresaTempRepository);
  private readonly parcelaRepository = inject(ParcelaPedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);

  async grava({ pedido, partes, itens, parcelas, locais }: LinhasDoPedido): Promise<void> {
    // Spread after the row, so it replaces whatever pedidoTempId the row brought along.
    const semPedido = { pedidoTempId: SEM_PEDIDO };
    // The header goes first, or NOVO would name an older order. The parts move to the new id
    // before the lines do, since a line looks for its part under that id. With parts of companies
    // 1 and 2, a line of company 2 gets the second part, and one of company 3 the part with the
    // lowest id.
    await this.banco.executeBatch([
      this.pedidoTempRepository.sqlInsert(pedido),
      ...partes.map((parte) => this.parteRepository.sqlInsert({ ...parte, ...semPedido })),
      ...itens.map((item) => this.itemPedidoTempRepository.sqlInsert({ ...item, ...semPedido })),
      ...parcelas.map((parcela) => this.parcelaRepository.sqlInsert({ ...parcela, ...semPedido })),
      ...locais.map((local) => this.localRepository.sqlInsert({ ...local, ...semPedido })),
      `UPDATE parcela_pedido_temp SET pedidoTempId = ${NOVO} WHERE pedidoTempId = ${SEM_PEDIDO}`,
      `UPDATE pedido_n_empresa_temp SET pedidoTempId = ${NOVO} WHERE pedidoTempId = ${SEM_PEDIDO}`,
      `UPDATE pedido_temp_multiempresa AS parte
          SET pedidoTempId = ${NOVO}, codigoPrazoStr = COALESCE(codigoPrazo, ''),
              empresaDescricaoStr = ${nomeEm('empresa', 'fantasia', 'id = parte.empresaId')},
              tabelaPrecoNomeStr = ${nomeEm('TABELA_PRECO', 'descricao', 'id = parte.tabelaPrecoId AND empresaId = parte.empresaId')},
              prazoDescricaoStr = COALESCE(NULLIF(prazoDescricaoStr, ''), ${nomeEm('prazo', 'descricao', 'id = parte.codigoPrazo')}),
              prazoQuantidadeDiasStr = ${nomeEm('prazo', 'quantidadeDias', 'id = parte.codigoPrazo')},
              tipoOperacaoDescricaoStr = ${nomeEm('tipo_operacao', 'descricao', 'codigo = parte.tipoOperacaoIdStr')}
        WHERE pedidoTempId = ${SEM_PEDIDO}`,
      `UPDATE item_pedido_temp AS item
          SET pedidoTempId = ${NOVO},
              pedidoTempMultiempresaId = (
                SELECT parte.id FROM pedido_temp_multiempresa parte WHERE parte.pedidoTempId = ${NOVO}
                 ORDER BY parte.empresaId = item.empresaId DESC, parte.id LIMIT 1),
              produtoNomeStr = COALESCE(NULLIF(${nomeEm('PRODUTO', 'nome', 'id = item.produtoId')}, ''),
                                        NULLIF(item.produtoNomeStr, ''), 'Produto ' || item.produtoId),
              tabelaPrecoNomeStr = ${nomeEm('TABELA_PRECO', 'descricao', 'id = item.tabelaPrecoId AND empresaId = item.empresaId')}
        WHERE pedidoTempId = ${SEM_PEDIDO}`,
    ]);
    // Matches by the term names that the batch has just filled in, so it has to come after it.
    await this.parteRepository.seguePrazosDoServidor();
  }
}

/**
 * A missing row or a null name gives an empty string. The table is put before the first column
 * only: 'id = parte.empresaId' on empresa becomes empresa.id = parte.empresaId. The arguments
 * become SQL text unescaped, so pass fixed text.
 */
function nomeEm(tabela: string, coluna: string, condicao: string): string {
  return `COALESCE((SELECT ${coluna} FROM ${tabela} WHERE ${tabela}.${condicao} LIMIT 1), '')`;
}
