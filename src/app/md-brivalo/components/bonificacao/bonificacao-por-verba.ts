import { inject, Service } from '@angular/core';
import { FalhaExplicada } from '../../../public/lib/zumel/falha-explicada';
import { html, type TextoHtml } from '../../../public/lib/zumel/html';
import type { Trecho } from '../../../public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { reais } from '../../../public/util/reais';
import { linhaVazia } from '../../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../../esquema/vendas-aparelho';
import { EnumStatusPedido, type ItemPedidoTempModel } from '../../model/pedido.model';
import {
  BonificacaoVerbaPedidoRepository,
  type VerbaDoPedido,
} from '../../repositories/bonificacao-verba-pedido.repository';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import { type ProdutoDaVerba, ProdutoRepository } from '../../repositories/produto.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { AbreNegociacao } from '../negociacao/abre-negociacao';

/** The order cannot take the product at all. */
class SemPreco extends FalhaExplicada {}

/** Bonus units of the open order that the budgets pay which its own lines earn. */
@Service()
export class BonificacaoPorVerba {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly abreNegociacao = inject(AbreNegociacao);
  private readonly verbaRepository = inject(BonificacaoVerbaPedidoRepository);
  private readonly itemRepository = inject(ItemPedidoTempRepository);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);

  /** Brings the stored budgets of the order in line with its lines. Those of a sent order stay as they went. */
  async atualizaVerba(): Promise<readonly VerbaDoPedido[]> {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido?.id) return [];
    const lidas = await this.pedidoUtil.aposGravar(() => this.verbaRepository.findAllDasLinhas(pedido));
    const verbas = lidas.filter(({ valorVerbaGerado, valorVerbaConsumido }) => valorVerbaGerado || valorVerbaConsumido);
    if (pedido.statusPedido === EnumStatusPedido.ENVIADO || !(await this.verbaRepository.tableExists())) return verbas;
    await this.verbaRepository.substitui(pedido.id, verbas);
    return verbas;
  }

  /** Whoever sells less after giving bonus units may owe them to a budget. */
  async recusa(): Promise<TextoHtml | undefined> {
    const verbas = await this.atualizaVerba();
    const estourada = verbas.find(
      ({ valorVerbaGerado, valorVerbaConsumido }) => valorVerbaConsumido > valorVerbaGerado,
    );
    if (!estourada) return undefined;
    const { descricao, valorVerbaGerado, valorVerbaConsumido } = estourada;
    return html`A verba <b>${descricao}</b> gerou ${reais(valorVerbaGerado)}, mas os produtos bonificados consomem
      <b>${reais(valorVerbaConsumido)}</b>!<br /><br />Bonifique menos para finalizar o pedido.`;
  }

  /** What the budget can give, with what the order takes of it by now. Their stock is what the rest of the order leaves. */
  async produtosDaVerba(verbaId: number): Promise<ProdutoDaVerba[]> {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido) return [];
    const [produtos, linhas, noPedido] = await Promise.all([
      this.produtoRepository.findAllByVerba(verbaId, pedido),
      this.itemRepository.findAllBy({ pedidoTempId: pedido.id }),
      this.linhasDoDestino.noPedido(pedido.id),
    ]);
    return produtos.map((produto) => {
      const bonificada = linhas.find((linha) => linha.produtoId === produto.id && linha.quantidadeBonificada);
      const quantidadeBonificada = bonificada?.quantidadeBonificada ?? null;
      const estoque = (produto.estoque ?? 0) - noPedido(produto.id) + (quantidadeBonificada ?? 0);
      return { ...produto, estoque, quantidadeBonificada };
    });
  }

  /** Each quantity takes the place of the former one, on the line that sells the product if there is one. */
  async inserirItensPorVerba(produtos: readonly ProdutoDaVerba[]): Promise<void> {
    const pedidoTempId = this.pedidoUtil.pedidoTemp()?.id;
    const linhas = await this.itemRepository.findAllBy({ pedidoTempId });
    const gravacoes = await Promise.all(
      produtos.map((produto) => this.grava(produto, verificaProdutosDeVendaNoPedido(linhas, produto))),
    );
    await this.pedidoUtil.mudaLinhas(() => this.banco.executeBatch(gravacoes.flat()));
    await this.pedidoUtil.atualizarCabecalhoPedidoTemp();
    await this.atualizaVerba();
  }

  private async grava(produto: ProdutoDaVerba, linha: ItemPedidoTempModel | undefined): Promise<Trecho[]> {
    const quantidadeBonificada = produto.quantidadeBonificada || null;
    if (linha && !linha.quantidadeComprada && !quantidadeBonificada) {
      return [this.itemRepository.sqlExcluir(linha.id)];
    }
    if (linha) return [this.itemRepository.sqlUpdate({ id: linha.id, quantidadeBonificada })];
    if (!quantidadeBonificada) return [];
    const nova = { ...(await this.semCompra(produto)), quantidadeBonificada };
    return [this.itemRepository.sqlInsert({ ...linhaVazia(VENDAS_MANTIDAS.item_pedido_temp), ...nova })];
  }

  /** A line at the price that a sale would begin with, but without a bought quantity. */
  private async semCompra(produto: ProdutoDaVerba): Promise<Partial<ItemPedidoTempModel>> {
    const { passos } = await this.abreNegociacao.insercao();
    const dados = await passos.carregarProduto(produto, 'venda', { comInformacoes: false });
    const preco = dados && passos.linhaInicial(dados);
    if (!preco) throw new SemPreco(`${produto.nome} não tem preço neste pedido.`);
    return passos.linhaDoPedido(passos.comeca(dados, preco, 0));
  }
}

/** The line that has bonus units of the product already, else the last one that sells it. */
function verificaProdutosDeVendaNoPedido(linhas: readonly ItemPedidoTempModel[], { id }: { id: number }) {
  const doProduto = linhas.filter(({ produtoId }) => produtoId === id);
  return doProduto.find(({ quantidadeBonificada }) => quantidadeBonificada) ?? doProduto.at(-1);
}
