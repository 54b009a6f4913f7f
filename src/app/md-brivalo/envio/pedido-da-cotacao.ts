import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { DateUtil } from '../../public/util/date.util';
import { EnumStatusPedido } from '../model/pedido.model';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { PedidoTempMultiempresaRepository } from '../repositories/pedido-temp-multiempresa.repository';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { ParcelaPedidoTempRepository } from '../repositories/repositorios-simples';
import { type PedidoCotado, rejeitado } from './cotacao.service';
import { CustosDasLinhas } from './custos-das-linhas';

const NOVO = '(SELECT MAX(id) FROM pedido_temp)';
/** Stands for the id of the order until the order has one. */
const SEM_PEDIDO = -1;

/** The order that a quotation turns into. It has the key of the quotation, so there is only one. */
@Service()
export class PedidoDaCotacao {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly custosDasLinhas = inject(CustosDasLinhas);
  private readonly dateUtil = inject(DateUtil);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly parcelaRepository = inject(ParcelaPedidoTempRepository);
  private readonly parteRepository = inject(PedidoTempMultiempresaRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);

  async encontra(uuid: string): Promise<number | undefined> {
    return (await this.parteRepository.findOneBy({ pedidoZeltUUID: uuid }))?.pedidoTempId;
  }

  /** As an open order of today, without the lines that the client has rejected, at the prices quoted. */
  async cria(cotado: PedidoCotado, uuid: string): Promise<number> {
    const pedido = {
      ...comColunas('pedido_temp', cotado),
      statusPedido: EnumStatusPedido.ABERTO,
      dataPedido: this.dateUtil.hoje(),
      dataEnvioPedido: '',
      agendaId: 0,
    };
    const partes = cotado.pedidosTempMultiempresa.map((parte, i) => ({
      ...comColunas('pedido_temp_multiempresa', parte),
      pedidoTempId: SEM_PEDIDO,
      ...(i === 0 && { pedidoZeltUUID: uuid }),
    }));
    const itens = cotado.itemPedidoDTOs
      .filter((item) => !rejeitado(item))
      .map((item) => ({ ...comColunas('item_pedido_temp', item), pedidoTempId: SEM_PEDIDO }));
    // The client reads the quotation, so it does not tell what the lines cost.
    const comCustos = await this.custosDasLinhas.completa(itens, cotado.clienteId);
    const parcelas = (cotado.parcelas ?? []).map((parcela) => ({
      ...comColunas('parcela_pedido_temp', parcela),
      pedidoTempId: SEM_PEDIDO,
      // Of the days on offer the quotation has only those that were ticked.
      isChecked: Number(!parcela.vencimentoParcela),
    }));
    await this.banco.executeBatch([
      this.pedidoTempRepository.sqlInsert(pedido),
      ...partes.map((parte) => this.parteRepository.sqlInsert(parte)),
      ...comCustos.map((item) => this.itemPedidoTempRepository.sqlInsert(item)),
      ...parcelas.map((parcela) => this.parcelaRepository.sqlInsert(parcela)),
      { sql: `UPDATE parcela_pedido_temp SET pedidoTempId = ${NOVO} WHERE pedidoTempId = ?`, valores: [SEM_PEDIDO] },
      `UPDATE pedido_temp_multiempresa AS parte
          SET pedidoTempId = ${NOVO}, codigoPrazoStr = COALESCE(codigoPrazo, ''),
              empresaDescricaoStr = ${nomeEm('empresa', 'fantasia', 'id = parte.empresaId')},
              tabelaPrecoNomeStr = ${nomeEm('TABELA_PRECO', 'descricao', 'id = parte.tabelaPrecoId AND empresaId = parte.empresaId')},
              prazoDescricaoStr = ${nomeEm('prazo', 'descricao', 'id = parte.codigoPrazo')},
              prazoQuantidadeDiasStr = ${nomeEm('prazo', 'quantidadeDias', 'id = parte.codigoPrazo')},
              tipoOperacaoDescricaoStr = ${nomeEm('tipo_operacao', 'descricao', 'codigo = parte.tipoOperacaoIdStr')}
        WHERE pedidoTempId = ${SEM_PEDIDO}`,
      `UPDATE item_pedido_temp AS item
          SET pedidoTempId = ${NOVO},
              pedidoTempMultiempresaId = (
                SELECT parte.id FROM pedido_temp_multiempresa parte WHERE parte.pedidoTempId = ${NOVO}
                 ORDER BY parte.empresaId = item.empresaId DESC, parte.id LIMIT 1),
              produtoNomeStr = ${nomeEm('PRODUTO', 'nome', 'id = item.produtoId')},
              tabelaPrecoNomeStr = ${nomeEm('TABELA_PRECO', 'descricao', 'id = item.tabelaPrecoId AND empresaId = item.empresaId')}
        WHERE pedidoTempId = ${SEM_PEDIDO}`,
    ]);
    return (await this.encontra(uuid)) as number;
  }
}

function nomeEm(tabela: string, coluna: string, condicao: string): string {
  return `COALESCE((SELECT ${coluna} FROM ${tabela} WHERE ${tabela}.${condicao} LIMIT 1), '')`;
}

/** Only what the table has of it: the text comes from outside. */
function comColunas<T extends keyof typeof VENDAS_MANTIDAS>(tabela: T, dados: object) {
  const { id: _, ...vazia } = linhaVazia(VENDAS_MANTIDAS[tabela]);
  const daTabela = Object.entries(dados).filter(([coluna]) => coluna in vazia);
  return { ...vazia, ...Object.fromEntries(daTabela) };
}
