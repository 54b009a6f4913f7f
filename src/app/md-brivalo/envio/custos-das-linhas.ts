/*
 * Fills in the cost and the profitability of order lines whose price is already fixed. Table
 * prices are read once for the whole batch and matched to the lines in memory; the cost comes from
 * there. When the account uses profitability, the data of the products is gathered once per
 * product, and each line is then calculated from its own price, its cost and the table price at
 * the payment term of the order.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { paramIn } from '../../public/providers/banco/condicao';
import type { ItemPedidoTempModel, PedidoTempModel } from '../model/pedido.model';
import { digitadosDaLinha, recalculaPreco } from '../regras/preco';
import { type DadosDaRentabilidade, rentabilidadeDoItem } from '../regras/rentabilidade-por-versao';
import { ClienteRepository } from '../repositories/cliente.repository';
import { EstoqueLoteRepository } from '../repositories/estoque-lote.repository';
import { ProdutoRepository } from '../repositories/produto.repository';
import { TabelaPrecoProdutoRepository } from '../repositories/tabela-preco-produto.repository';
import { PrecosNoPrazo } from '../util/precos-no-prazo';
import { type PrecoComCusto, RentabilidadeUtil } from '../util/rentabilidade.util';

type Linha = Omit<ItemPedidoTempModel, 'id'>;
type PedidoDasLinhas = Pick<PedidoTempModel, 'clienteId' | 'codigoPrazo' | 'tabelaPrecoId' | 'empresaId'>;
type DadosNoPreco = (preco: PrecoComCusto) => DadosDaRentabilidade;

/** What lines at a settled price cost the company, and what they earn it. */
@Service()
export class CustosDasLinhas {
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly estoqueLoteRepository = inject(EstoqueLoteRepository);
  private readonly precoRepository = inject(TabelaPrecoProdutoRepository);
  private readonly precosNoPrazo = inject(PrecosNoPrazo);
  private readonly produtoRepository = inject(ProdutoRepository);
  private readonly rentabilidadeUtil = inject(RentabilidadeUtil);
  private readonly flags = inject(ValidaFlagsUtil);

  /**
   * Returns new lines in the given order and leaves the originals untouched. With usaRentabilidade
   * off, just vlrCusto is set and a rentabilidade already on the line stays as it was.
   */
  async completa(linhas: readonly Linha[], pedido: PedidoDasLinhas): Promise<Linha[]> {
    const precos = await this.precoRepository.findAllBySeExiste({
      produtoId: paramIn(linhas.map(({ produtoId }) => produtoId)),
      tabelaPrecoId: paramIn(linhas.map(({ tabelaPrecoId }) => tabelaPrecoId)),
    });
    const daTabela = (linha: Linha) =>
      precos.find(
        ({ produtoId, tabelaPrecoId, empresaId }) =>
          produtoId === linha.produtoId && tabelaPrecoId === linha.tabelaPrecoId && empresaId === linha.empresaId,
      );
    // A line without a table price costs 0. This has to come before the profitability, which reads
    // vlrCusto from the line.
    const comCusto = linhas.map((linha) => ({ ...linha, vlrCusto: daTabela(linha)?.precoCusto ?? 0 }));
    if (!this.flags.usaRentabilidade) return comCusto;
    const uf = (await this.clienteRepository.findOne(pedido.clienteId))?.uf ?? '';
    // Two lines of the same product share one read.
    const ids = [...new Set(linhas.map(({ produtoId }) => produtoId))];
    const dados = new Map(await Promise.all(ids.map(async (id) => [id, await this.dadosDe(id, uf)] as const)));
    const noPrazo = await this.precosNoPrazo.noPrazo(pedido);
    return comCusto.map((linha) => {
      // A kit or a promotion has another price, but earns by that of the table.
      const preco = daTabela(linha);
      // Without a table price the line's own price stands in, so that the calculation still has a
      // base.
      const precoDaTabela = preco ? noPrazo(preco.precoProduto) : linha.valor;
      return { ...linha, rentabilidade: this.rentabilidade(linha, precoDaTabela, dados.get(linha.produtoId)) };
    });
  }

  private async dadosDe(produtoId: number, uf: string): Promise<DadosNoPreco | undefined> {
    const [produto, lotes] = await Promise.all([
      this.produtoRepository.findOne(produtoId),
      this.estoqueLoteRepository.findAllByProdutoIdAllEstoque(produtoId),
    ]);
    // Gives a function instead of figures, because the price and the cost are known per line and
    // not per product. A product that isn't found leads to a profitability of 0.
    return produto && this.rentabilidadeUtil.dadosDoProduto(produto, lotes, uf, () => undefined);
  }

  /**
   * Runs the line through the usual price calculation to get a sale, then weighs that sale against
   * the data of the product.
   */
  private rentabilidade(linha: Linha, precoDaTabela: number, dadosNoPreco: DadosNoPreco | undefined): number {
    if (!dadosNoPreco) return 0;
    const { casasDecimais } = this.flags;
    const { valor: precoBase, vlrCusto: precoCusto, valorSt: stUnitario } = linha;
    // Without tiers, ceilings or initial discounts, no rule for new prices is handed to the
    // recalculation of a price that is already settled.
    const semFaixas = { faixasDePrecoFixo: [], faixasDeDesconto: [], ofereceDescontoVerba: false };
    const semLimites = { tetoDoDesconto: () => null, descontoInicial: () => null };
    const base = { precoBase, casasDecimais, ...semFaixas, ...semLimites };
    const digitados = digitadosDaLinha(linha, base);
    const preco = recalculaPreco({ quantidadeInserida: linha.quantidadeComprada, digitados }, base);
    // Two base prices are in play: the sale starts from the line's own valor, while the product
    // data gets the table price. Mixing them up would change the result for kits and promotions.
    const dados = dadosNoPreco({ ...linha, precoBase: precoDaTabela, precoCusto });
    const venda = { ...preco, stUnitario, precoCusto };
    return rentabilidadeDoItem(venda, dados, this.flags, casasDecimais).valorRentabilidade ?? 0;
  }
}
