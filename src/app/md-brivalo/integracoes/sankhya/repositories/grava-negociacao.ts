/*
 * Writes requests for better prices and their items to the working tables, and keeps each open
 * request's totals in step with its items. Changes to items first look for the open request, which
 * refuses them while a sending is unanswered, and then run as one batch whose last statement sums
 * the items up again. Removing a whole request treats answered ones differently: they are only
 * detached from the order. The order of the statements matters in each batch, as later ones rely
 * on rows that earlier ones have written or deleted.
 */
import { inject, Service } from '@angular/core';
import { linhaVazia } from '../../../../esquema/tabela';
import { VENDAS_TRABALHO } from '../../../../esquema/vendas-aparelho';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { FalhaExplicada } from '../../../../public/lib/zumel/falha-explicada';
import { fixo, sql, type Trecho, valor } from '../../../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../../../public/providers/sqlite-brivalo.provider';
import { EnumStatusPedido, type PedidoTempModel } from '../../../model/pedido.model';
import type { ItemPedidoNegociacaoTempModel, PedidoNegociacaoTempModel } from '../negociacao.model';
import { colunaUnidades } from '../../../regras/unidades';
import { ItemPedidoNegociacaoTempRepository, negociacoesDoPedido } from './item-pedido-negociacao-temp.repository';
import type { LinhaDoDestino } from '../../../repositories/linhas-do-destino';
import { PedidoNegociacaoTempRepository } from './pedido-negociacao-temp.repository';

/** The server may have granted it as it was. */
class NegociacaoSemResposta extends FalhaExplicada {}

/**
 * Meant for use inside an UPDATE of pedido_negociacao_temp: the condition refers to the row being
 * updated, so each request sums up its own items only.
 */
const DA_NEGOCIACAO = sql`FROM item_pedido_negociacao_temp it
  WHERE it.pedidoNegociacaoTempId = pedido_negociacao_temp.id`;

/** What an order asks better prices for. Its client's one open request comes with the first item, and its totals follow all of them. */
@Service()
export class GravaNegociacao {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly negociacaoRepository = inject(PedidoNegociacaoTempRepository);
  private readonly itemRepository = inject(ItemPedidoNegociacaoTempRepository);

  async itens(linhas: readonly LinhaDoDestino[], pedido: PedidoTempModel): Promise<void> {
    // Comes before the batch, so that a refusal leaves everything as it was.
    const aberta = await this.aberta({ pedidoTempId: pedido.id, clienteId: pedido.clienteId });
    // The request is inserted before the items, as its id is known only to the database. Items not
    // yet tied to a request carry 0, and the UPDATE after them fills in the id of the open one;
    // only then can the totals find them. When no request is open, linhas must hold at least one
    // line, since the new request takes its price table from the first.
    await this.banco.executeBatch([
      ...(aberta ? [] : [this.nova(pedido, linhas[0].tabelaPrecoId ?? 0)]),
      ...linhas.map(({ id, ...colunas }) =>
        id
          ? this.itemRepository.sqlUpdate({ ...colunas, id })
          : this.itemRepository.sqlInsert({ ...linhaVazia(VENDAS_TRABALHO.item_pedido_negociacao_temp), ...colunas }),
      ),
      sql`UPDATE item_pedido_negociacao_temp
             SET pedidoNegociacaoTempId = (${negociacoesDoPedido(pedido.id, EnumStatusPedido.ABERTO)})
           WHERE pedidoTempId = ${valor(pedido.id)} AND pedidoNegociacaoTempId = 0`,
      this.segueOsItens(pedido.id),
    ]);
  }

  async excluirItem({
    id,
    pedidoTempId,
    pedidoNegociacaoTempId,
  }: Pick<ItemPedidoNegociacaoTempModel, 'id' | 'pedidoTempId' | 'pedidoNegociacaoTempId'>): Promise<void> {
    // Finds nothing if the item's request has been answered. The DELETE then asks for request 0,
    // which isn't the item's, and the answered item stays.
    const aberta = await this.aberta({ id: pedidoNegociacaoTempId });
    await this.banco.executeBatch([
      sql`DELETE FROM item_pedido_negociacao_temp
           WHERE id = ${valor(id)} AND pedidoNegociacaoTempId = ${valor(aberta?.id ?? 0)}`,
      this.segueOsItens(pedidoTempId),
    ]);
  }

  /** An answered one leaves the order, but stays known: its prices may be in the order, and are the client's alone. */
  async excluir(id: number): Promise<void> {
    // Items go first, because their DELETE reads the state from the request's row, which the
    // second statement removes. The two UPDATEs then find something only if the request was
    // answered: its rows are still there, and a pedidoTempId of 0 takes them out of the order. For
    // any other state they match no row.
    await this.banco.executeBatch([
      sql`DELETE FROM item_pedido_negociacao_temp
           WHERE pedidoNegociacaoTempId IN (SELECT neg.id FROM pedido_negociacao_temp neg
                                             WHERE neg.id = ${valor(id)} AND neg.statusPedido <> ${valor(EnumStatusPedido.ENVIADO)})`,
      sql`DELETE FROM pedido_negociacao_temp WHERE id = ${valor(id)} AND statusPedido <> ${valor(EnumStatusPedido.ENVIADO)}`,
      sql`UPDATE item_pedido_negociacao_temp SET pedidoTempId = 0 WHERE pedidoNegociacaoTempId = ${valor(id)}`,
      sql`UPDATE pedido_negociacao_temp SET pedidoTempId = 0 WHERE id = ${valor(id)}`,
    ]);
  }

  /** The one that takes items. */
  private async aberta(
    qual: Partial<Pick<PedidoNegociacaoTempModel, 'id' | 'pedidoTempId' | 'clienteId'>>,
  ): Promise<PedidoNegociacaoTempModel | undefined> {
    // A request that is open but already has a sending date was sent without a known answer.
    // Changing its items now could make them differ from what has arrived, so the caller gets an
    // error that explains itself.
    const aberta = await this.negociacaoRepository.findOneBy({ ...qual, statusPedido: EnumStatusPedido.ABERTO });
    if (!aberta?.dataEnvioPedido) return aberta;
    throw new NegociacaoSemResposta(
      `A negociação Nº ${aberta.id} pode já ter chegado à distribuidora. Envie de novo antes de mudar os itens.`,
    );
  }

  private nova(pedido: PedidoTempModel, tabelaPrecoId: number): Trecho {
    // The order's columns are spread first, so that the fields below win over those of the same
    // name, above all the state and the marks left by a sending.
    return this.negociacaoRepository.sqlInsert({
      ...pedido,
      pedidoTempId: pedido.id,
      tabelaPrecoId,
      statusPedido: EnumStatusPedido.ABERTO,
      // What became of the order is its own.
      dataEnvioPedido: '',
      retornoPedidoId: null,
      numeroPedidoErp: '',
      mensagemDeErro: '',
    });
  }

  private segueOsItens(pedidoTempId: number): Trecho {
    const unidades = colunaUnidades(this.flags);
    // Rounds the finished sum and not each item, to two places. Over no items SUM gives NULL,
    // where COUNT gives 0.
    const soma = (coluna: string) => sql`(SELECT ROUND(SUM(${fixo(coluna)}), 2) ${DA_NEGOCIACAO})`;
    // Limited to the open state, so answered requests of the same order keep the totals they were
    // sent with. Two units at 90 with an ST of 11,88 make a valorTotal of 203,76 and a
    // valorSubstituicao of 23,76.
    return sql`UPDATE pedido_negociacao_temp
                  SET quantidadeItens = (SELECT COUNT(*) ${DA_NEGOCIACAO}),
                      valorTotal = ${soma(`${unidades} * (it.valorLiquidoItem + it.valorSt)`)},
                      valorSubstituicao = ${soma(`${unidades} * it.valorSt`)},
                      verbaGerada = ${soma('it.valorVerbaGerado')},
                      verbaConsumida = ${soma('it.valorVerbaConsumido')}
                WHERE pedidoTempId = ${valor(pedidoTempId)} AND statusPedido = ${valor(EnumStatusPedido.ABERTO)}`;
  }
}
