/*
 * Prices the products of a kit from three sources in order of preference: the lines that the order
 * already has, a trial negotiation of one kit, and the promotion or list price. `carrega` gives
 * the rows of the window along with the negotiation itself, so that the window can ask again with
 * other quantities. `resumo` runs the same trial but keeps only the total and whether stock was
 * refused. Both depend on `negociacao`, which gives nothing without an open order. The functions
 * at the end turn products or rows into what a negotiation takes.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import type { KitNegociado } from '../../precos/insercao-de-itens';
import type { ItemDoKit } from '../../precos/negocia-sem-janela';
import { precoComRepasse } from '../../regras/kit';
import { precoComDesconto } from '../../regras/preco-com-desconto';
import { unidadesDaLinha } from '../../regras/unidades';
import { ProdutoRessarcimentoRepository } from '../../repositories/produto-ressarcimento.repository';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { PromocaoProdutoRepository } from '../../repositories/promocao-produto.repository';
import { type Kit, KitKaldorUtil, type ProdutoDoKit } from '../../util/kit-kaldor.util';
import { PedidoUtil } from '../../util/pedido.util';
import { PrecosDaLista } from '../../precos/precos-da-lista';

/** A product of a kit as its window shows it. */
export interface ItemKit extends ProdutoDoKit {
  /**
   * The texts and the image are empty when the product was not found.
   */
  descricao: string;
  fabricante: string;
  imagemProdutoUlr: string;
  /**
   * Before the discount; `precoLiquido` is what is left after it.
   */
  precoProduto: number;
  precoLiquido: number;
  percentualDesconto: number;
  /** What a unit of it holds of those that the price is for. */
  porCaixa: number;
  /** Stock. */
  quantidade: number;
  /** Price of the batch that is on offer; 0 for none. */
  precoLote: number;
  /** With what the client is reimbursed; missing when he is not. */
  precoLiquidoComRepasse?: number;
}

/**
 * The rows are a snapshot of one kit; another number of kits has to go through `itensDosKits` and
 * `negocia`.
 */
export interface KitAberto {
  itens: readonly ItemKit[];
  /** What the open order would store; without one there is nothing to ask. */
  negocia?: (itens: readonly ItemDoKit[]) => KitNegociado;
}

/** Reads the products of a kit with the prices that the open order can give. */
@Service()
export class ItensDoKit {
  private readonly insercaoDaConta = inject(InsercaoDaConta);
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly precosDaLista = inject(PrecosDaLista);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);
  private readonly ressarcimentoRepository = inject(ProdutoRessarcimentoRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** `doKit`: what it sells now. */
  async carrega(kit: Kit, doKit: readonly ProdutoDoKit[]): Promise<KitAberto> {
    // Neither read needs the other. `negocia` is undefined without an open order, and the rows
    // then fall back on stored or listed prices.
    const [produtos, negocia] = await Promise.all([this.produtos(kit, doKit), this.negociacao(kit, doKit)]);
    const negociados = negocia?.(umKit(doKit)).linhas;
    const salvas = this.kitKaldorUtil.noPedido(kit);
    const itens = doKit.map((item): ItemKit => {
      const { produtoId, promocao } = item;
      const produto = produtos.get(produtoId);
      // `||` lets a promotion price of 0 fall through to the list price, while the `??` on the
      // discount keeps a 0% of the promotion.
      const precoProduto = promocao?.precoProduto || produto?.preco || 0;
      const percentualDesconto = promocao?.percentualDesconto ?? 0;
      const negociado = negociados?.find(({ dados }) => dados.produto.id === produtoId)?.item;
      const salva = salvas.find((linha) => linha.produtoId === produtoId);
      // Each price field falls back by itself: the stored line, then the negotiation, then the
      // promotion or list price. `??` keeps a stored discount of 0, which `||` would replace with
      // the negotiated one. `porCaixa` is found by asking what a purchase of 1 amounts to, with a
      // conversion factor of 1 for an unknown product.
      return {
        ...item,
        descricao: produto?.nome ?? '',
        fabricante: produto?.nomeFabricante ?? '',
        imagemProdutoUlr: produto?.imagemProdutoUlr ?? '',
        quantidade: produto?.estoque ?? 0,
        porCaixa: unidadesDaLinha(
          { quantidadeComprada: 1, fatorConversao: produto?.fatorConversao ?? 1 },
          this.validaFlagsUtil,
        ),
        precoLote: 0,
        precoProduto: salva?.valor ?? negociado?.precoBase ?? precoProduto,
        percentualDesconto: salva?.percDescontoAplicado ?? negociado?.descontoInserido ?? percentualDesconto,
        precoLiquido:
          salva?.valorLiquidoItem ?? negociado?.precoVenda ?? precoComDesconto(precoProduto, percentualDesconto, 2),
      };
    });
    // The reimbursement comes last because it is worked out from the `precoProduto` that the row
    // ended up with.
    return {
      negocia,
      itens: await Promise.all(itens.map((item) => this.addPercentualRessarcimentoItemKit(item, kit))),
    };
  }

  /** What one of it costs, in the open order, with ST; else as the server names it. And whether there is none to sell. */
  async resumo(kit: Kit): Promise<{ valor: Kit['valor']; semEstoque: boolean }> {
    // Without an open order nothing is negotiated, so the stock is not judged either.
    if (!this.pedidoUtil.pedidoTemp()?.id) return { valor: kit.valor, semEstoque: false };
    const doKit = await this.kitKaldorUtil.produtosDoKit(kit);
    // `negociacao` looks at the order again. Should it be gone by then, `valor` is undefined and
    // nothing counts as sold out.
    const negociado = (await this.negociacao(kit, doKit))?.(umKit(doKit));
    return { valor: negociado?.total, semEstoque: esgotados(negociado).length > 0 };
  }

  /**
   * The answer is a function that can be called repeatedly, for one kit as for several, without
   * reading the kit again here.
   */
  private async negociacao(kit: Kit, doKit: readonly ProdutoDoKit[]): Promise<KitAberto['negocia']> {
    if (!this.pedidoUtil.pedidoTemp()?.id) return undefined;
    const insercao = await this.insercaoDaConta.insercao();
    return insercao.leKit(
      kit,
      doKit.map(({ produtoId: id }) => ({ id, nome: '' })),
    );
  }

  /**
   * The choice of prices has to come first, since the product query takes it. `completa` then
   * works on the products found, and the map is built from its result. An id that was not found is
   * simply missing from the map.
   */
  private async produtos({ empresaId }: Kit, doKit: readonly ProdutoDoKit[]) {
    const pedido = this.pedidoUtil.pedidoTemp();
    const ids = doKit.map(({ produtoId }) => produtoId);
    const precos = this.precosDaLista.quais(pedido, { exibeMelhorPreco: true });
    const listados = await this.produtoRepository.findByIds(ids, pedido, precos, String(empresaId));
    return new Map((await this.precosDaLista.completa(listados, pedido)).map((produto) => [produto.id, produto]));
  }

  /**
   * Returns the row unchanged when there is no order, the flag is off, the table does not exist or
   * the client has no reimbursement for the product; `precoLote` then stays 0 and
   * `precoLiquidoComRepasse` missing. The table is checked first so that the query does not run on
   * one that is not there.
   */
  private async addPercentualRessarcimentoItemKit(item: ItemKit, { empresaId }: Kit): Promise<ItemKit> {
    const pedido = this.pedidoUtil.pedidoTemp();
    if (!pedido || !this.validaFlagsUtil.usaProdutoRessarcimento) return item;
    if (!(await this.ressarcimentoRepository.tableExists())) return item;
    const { produtoId, precoProduto } = item;
    const ressarcimento = await this.ressarcimentoRepository.findPercentualDescontoRessarcimento(
      Number(pedido.clienteIdStr),
      produtoId,
      pedido,
    );
    if (!ressarcimento) return item;
    const lote = await this.promocaoProdutoRepository.findOneByPromocaoProdutoPorLote(produtoId, empresaId);
    // Without a batch on offer, 0 goes into the calculation and the row still gets its reimbursed
    // price.
    const precoLote = lote?.precoProduto ?? 0;
    const precoLiquidoComRepasse = precoComRepasse(precoLote, precoProduto, ressarcimento.percentualDesconto);
    return { ...item, precoLote, precoLiquidoComRepasse };
  }
}

/** The products of which there is not enough for it. */
export function esgotados(negociado: KitNegociado | undefined): readonly number[] {
  // Refusals for other reasons do not count here. Without a negotiation the list is empty, which
  // callers read as nothing sold out.
  const linhas = negociado?.linhas.filter(({ item }) => item.recusa?.checagem === 'estoque') ?? [];
  return linhas.map(({ dados }) => dados.produto.id);
}

/** So many kits, at the prices that the window shows. */
export function itensDosKits(itens: readonly ItemKit[], kits: number): ItemDoKit[] {
  // Builds on `doKit` and then replaces the blank name and adds the shown price and discount as
  // typed ones. Four kits with 3 of a product ask for 12.
  return itens.map((item) => ({
    ...doKit(item, kits),
    produto: { id: item.produtoId, nome: item.descricao },
    digitado: { precoVenda: item.precoLiquido, descontoInserido: item.percentualDesconto },
  }));
}

/** As it is sold before anybody types. */
function umKit(itens: readonly ProdutoDoKit[]): ItemDoKit[] {
  // Has no `digitado`, so the negotiation starts from the kit's own conditions.
  return itens.map((item) => doKit(item, 1));
}

/**
 * The quantity is for all the kits together: 2 kits with 3 of the product give 6. Without a
 * promotion both the price and the discount of the kit stay undefined.
 */
function doKit({ produtoId: id, quantidadeNoKit, promocao }: ProdutoDoKit, kits: number): ItemDoKit {
  return {
    produto: { id, nome: '' },
    quantidade: kits * quantidadeNoKit,
    precoDoKit: promocao?.precoProduto,
    descontoDoKit: promocao?.percentualDesconto,
  };
}
