import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { precoComRepasse } from '../../regras/kit';
import { precoComDesconto } from '../../regras/preco-com-desconto';
import { ProdutoRessarcimentoRepository } from '../../repositories/produto-ressarcimento.repository';
import { ProdutoRepository } from '../../repositories/produto.repository';
import { PromocaoProdutoRepository } from '../../repositories/promocao-produto.repository';
import { type Kit, KitKaldorUtil, type ProdutoDoKit } from '../../util/kit-kaldor.util';
import { PedidoUtil } from '../../util/pedido.util';
import { PrecosDaLista } from '../../util/precos-da-lista';

/** A product of a kit as its window shows it. */
export interface ItemKit extends ProdutoDoKit {
  descricao: string;
  fabricante: string;
  imagemProdutoUlr: string;
  precoProduto: number;
  precoLiquido: number;
  percentualDesconto: number;
  /** Stock. */
  quantidade: number;
  /** Price of the batch that is on offer; 0 for none. */
  precoLote: number;
  /** With what the client is reimbursed; missing when he is not. */
  precoLiquidoComRepasse?: number;
}

/** Reads the products of a kit with the prices that the open order can give. */
@Service()
export class ItensDoKit {
  private readonly kitKaldorUtil = inject(KitKaldorUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly precosDaLista = inject(PrecosDaLista);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);
  private readonly ressarcimentoRepository = inject(ProdutoRessarcimentoRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** `doKit`: what it sells now. */
  async carrega(kit: Kit, doKit: readonly ProdutoDoKit[]): Promise<ItemKit[]> {
    const pedido = this.pedidoUtil.pedidoTemp();
    const ids = doKit.map(({ produtoId }) => produtoId);
    const precos = this.precosDaLista.quais(pedido, { exibeMelhorPreco: true });
    const listados = await this.produtoRepository.findByIds(ids, pedido, precos, String(kit.empresaId));
    const produtos = new Map((await this.precosDaLista.completa(listados, pedido)).map((p) => [p.id, p]));
    const salvas = pedido ? this.kitKaldorUtil.noPedido(kit) : [];
    const itens = doKit.map((item): ItemKit => {
      const { produtoId, promocao } = item;
      const produto = produtos.get(produtoId);
      const preco = {
        precoProduto: promocao?.precoProduto || produto?.preco || 0,
        percentualDesconto: promocao?.percentualDesconto ?? 0,
      };
      const salva = salvas.find((linha) => linha.produtoId === produtoId);
      // In the order it keeps the prices that it came with.
      const doPedido = salva && {
        precoProduto: salva.valor,
        precoLiquido: salva.valorLiquidoItem,
        percentualDesconto: salva.percDescontoAplicado,
      };
      return {
        ...item,
        ...preco,
        descricao: produto?.nome ?? '',
        fabricante: produto?.nomeFabricante ?? '',
        imagemProdutoUlr: produto?.imagemProdutoUlr ?? '',
        quantidade: produto?.estoque ?? 0,
        precoLote: 0,
        precoLiquido: precoComDesconto(preco.precoProduto, preco.percentualDesconto, 2),
        ...doPedido,
      };
    });
    return Promise.all(itens.map((item) => this.addPercentualRessarcimentoItemKit(item, kit)));
  }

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
    const precoLote = lote?.precoProduto ?? 0;
    const precoLiquidoComRepasse = precoComRepasse(precoLote, precoProduto, ressarcimento.percentualDesconto);
    return { ...item, precoLote, precoLiquidoComRepasse };
  }
}
