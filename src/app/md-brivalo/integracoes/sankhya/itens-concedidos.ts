/*
 * Turns granted prices into lines of the order, one item after another. Each item is matched with
 * the product, company and price row as they are now, then checked against the stock, and only
 * then may the seller be asked about replacing an existing line. An item ends up inserted, refused
 * with a reason, or left out because the seller kept the line.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import type { ItemPedidoTempModel } from '../../model/pedido.model';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import type { InsercaoDeItens } from '../../precos/insercao-de-itens';
import { CHECAGENS_DO_ITEM } from '../../regras/checagens-do-item';
import { linhaEmPalavras } from './linha-em-palavras';
import type { ItemPedidoNegociacaoTempModel } from './negociacao.model';

interface Recusado {
  nome: string;
  motivo: TextoHtml;
}

interface Resultado {
  /**
   * Items whose line the seller kept are in neither result: of 5 granted, 3 may enter and 1 be
   * refused while 1 is left out.
   */
  entraram: number;
  /** What the order cannot take. */
  recusados: readonly Recusado[];
}

/** Takes into the order what the distributor has granted. */
@Service()
export class ItensConcedidos {
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly messageService = inject(MessageService);
  private readonly flags = inject(ValidaFlagsUtil);

  /** Each becomes the line of its product, at the terms granted. */
  async insere(itens: readonly ItemPedidoNegociacaoTempModel[]): Promise<Resultado> {
    const insercao = await this.insercaoDaConta.insercao();
    const recusados: Recusado[] = [];
    let entraram = 0;
    // Runs in sequence, since an item may open a question and the next one must wait for its
    // answer.
    for (const item of itens) {
      const resultado = await this.insereItem(item, insercao);
      // Whatever is neither 'entrou' nor 'ficou' is the text of a refusal.
      if (resultado === 'entrou') entraram++;
      else if (resultado !== 'ficou') recusados.push({ nome: item.produtoNomeStr, motivo: resultado });
    }
    return { entraram, recusados };
  }

  private async insereItem(
    item: ItemPedidoNegociacaoTempModel,
    insercao: InsercaoDeItens,
  ): Promise<TextoHtml | 'entrou' | 'ficou'> {
    const { passos } = insercao;
    const produto = { id: item.produtoId, nome: item.produtoNomeStr };
    const dados = await passos.carregarProduto(produto, 'venda', { comInformacoes: false });
    if (!dados) return html`O produto não está mais disponível!`;
    // The price was granted by one company, so it isn't moved to another when the order no longer
    // has a part for that one.
    if (!dados.partes.some(({ empresaId }) => empresaId === item.empresaId)) {
      return html`O pedido não compra mais do estabelecimento que concedeu o preço!`;
    }
    const tabelasPreco = dados.tabelasPreco.filter(({ empresaId }) => empresaId === item.empresaId);
    const daTabela = tabelasPreco.find(({ tabelaPrecoId }) => tabelaPrecoId === item.tabelaPrecoId);
    // If the price table of the grant is gone, the starting row is chosen among those of the same
    // company, as tabelasPreco is already narrowed down.
    const linha = daTabela ?? passos.linhaInicial({ ...dados, tabelasPreco });
    if (!linha) return html`O produto não está mais disponível!`;
    const { contexto, ...negociacao } = passos.comeca(dados, linha);
    const { quantidadeComprada: quantidadeInserida } = item;
    // The granted quantity comes last in the spread and replaces the one the negotiation starts
    // with. The check stands before the question, so the seller isn't asked about an item that
    // can't enter.
    const semEstoque = CHECAGENS_DO_ITEM['estoque']({ ...contexto, ...negociacao.item, quantidadeInserida });
    if (semEstoque) return semEstoque;
    if (!(await this.trocaALinha(dados.itemPedidoTemp, item))) return 'ficou';
    // Bonus units, the recommendation and the cost are those of the line. The company part may be another one by now.
    const {
      id,
      pedidoTempMultiempresaId,
      pedidoNegociacaoTempId,
      observacaoNegItem,
      quantidadeNoPedido,
      quantidadeBonificada,
      codLocal,
      vlrCusto,
      ...concedido
    } = item;
    // The granted terms go in separately from the negotiation, without the columns taken out
    // above.
    await insercao.insere({ contexto, ...negociacao }, concedido);
    return 'entrou';
  }

  /** Asks where the line is cheaper by now, or has another quantity than when the price was asked for. */
  private async trocaALinha(
    linha: ItemPedidoTempModel | null,
    concedido: ItemPedidoNegociacaoTempModel,
  ): Promise<boolean> {
    // Two quantities count as unchanged: the one granted and the one the order had when the price
    // was asked for. With 10 in the order and 12 granted, a line of 10 or 12 raises no question by
    // its quantity, but one of 8 does.
    const quantidades = [concedido.quantidadeComprada, concedido.quantidadeNoPedido];
    const mudou = linha && !quantidades.includes(linha.quantidadeComprada);
    // No line, or an unchanged one that the grant makes no dearer, is settled without asking. At
    // 9.50 granted against 9.00 in the order, the seller decides.
    if (!linha || (!mudou && concedido.valorLiquidoItem <= linha.valorLiquidoItem)) return true;
    const texto = html`<b>${concedido.produtoNomeStr}</b><br /><br />
      No pedido: <b>${linhaEmPalavras(linha, this.flags)}</b><br />
      Na negociação: <b>${linhaEmPalavras(concedido, this.flags)}</b><br /><br />
      Trocar a linha do pedido?`;
    return this.messageService.alertaComRetorno('atencao', texto, 'Trocar');
  }
}
