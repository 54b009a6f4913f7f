import { inject, Service } from '@angular/core';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import type { InsercaoDeItens } from '../../precos/insercao-de-itens';
import type { ItemPedidoNegociacaoTempModel } from './negociacao.model';
import { CHECAGENS_DO_ITEM } from '../../regras/checagens-do-item';

interface Recusado {
  nome: string;
  motivo: TextoHtml;
}

/** Takes into the order what the distributor has granted. */
@Service()
export class ItensConcedidos {
  private readonly insercaoDaConta = inject(InsercaoDaConta);

  /** Each becomes the line of its product, at the terms granted. Answers what the order cannot take. */
  async insere(itens: readonly ItemPedidoNegociacaoTempModel[]): Promise<Recusado[]> {
    const insercao = await this.insercaoDaConta.insercao();
    const recusados: Recusado[] = [];
    for (const item of itens) {
      const motivo = await this.insereItem(item, insercao);
      if (motivo) recusados.push({ nome: item.produtoNomeStr, motivo });
    }
    return recusados;
  }

  private async insereItem(
    item: ItemPedidoNegociacaoTempModel,
    insercao: InsercaoDeItens,
  ): Promise<TextoHtml | undefined> {
    const { passos } = insercao;
    const produto = { id: item.produtoId, nome: item.produtoNomeStr };
    const dados = await passos.carregarProduto(produto, 'venda', { comInformacoes: false });
    if (!dados) return html`O produto não está mais disponível!`;
    if (!dados.partes.some(({ empresaId }) => empresaId === item.empresaId)) {
      return html`O pedido não compra mais do estabelecimento que concedeu o preço!`;
    }
    const tabelasPreco = dados.tabelasPreco.filter(({ empresaId }) => empresaId === item.empresaId);
    const daTabela = tabelasPreco.find(({ tabelaPrecoId }) => tabelaPrecoId === item.tabelaPrecoId);
    const linha = daTabela ?? passos.linhaInicial({ ...dados, tabelasPreco });
    if (!linha) return html`O produto não está mais disponível!`;
    const { contexto, ...negociacao } = passos.comeca(dados, linha);
    const { quantidadeComprada: quantidadeInserida } = item;
    const semEstoque = CHECAGENS_DO_ITEM['estoque']({ ...contexto, ...negociacao.item, quantidadeInserida });
    if (semEstoque) return semEstoque;
    // Bonus units, the recommendation and the cost are those of the line. The company part may be another one by now.
    const {
      id,
      pedidoTempMultiempresaId,
      pedidoNegociacaoTempId,
      observacaoNegItem,
      quantidadeBonificada,
      codLocal,
      vlrCusto,
      ...concedido
    } = item;
    await insercao.insere({ contexto, ...negociacao }, concedido);
    return undefined;
  }
}
