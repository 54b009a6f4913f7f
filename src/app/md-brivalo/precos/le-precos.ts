/*
 * Turns bare price rows into the lines a negotiation works with, in two steps. `noPrazo` brings
 * prices to the order's payment term, for one or many products; `completa` then takes such rows of
 * a single product and adds stock, minimum, budget and profitability. Both read for whole sets of
 * products or tables and match the rows in memory, which keeps queries few when there are many
 * prices. Only the lot number is asked for price by price. The input order is kept in the output.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { Integracao } from '../contrato/integracao';
import { paramIn } from '../../public/providers/banco/condicao';
import { soma } from '../../public/util/soma';
import { comCondicaoQb } from '../regras/tabela-preco';
import { ehBonificacao } from '../regras/tipo-de-venda';
import { CondicaoQbRepository } from '../repositories/condicao-qb.repository';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { ProdutoVerbaDisplayRepository } from '../repositories/produto-verba-display.repository';
import { PromocaoProdutoRepository } from '../repositories/promocao-produto.repository';
import type { PrecoDeNovaLinha, PrecoDoProduto } from '../repositories/repositorio-preco';
import { CondKitRepository, TabelaPrecoVerbaRepository } from '../repositories/repositorios-simples';
import { RentabilidadeUtil } from '../util/rentabilidade.util';
import type { LinhaDePreco, PrecoNoPrazo, ProdutoNaVenda, VendaDasOfertas } from './dados-da-negociacao';

/** Reads what belongs to the prices of a product. */
@Service()
export class LePrecos {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly rentabilidadeUtil = inject(RentabilidadeUtil);
  private readonly condicaoQbRepository = inject(CondicaoQbRepository);
  private readonly verbaDisplayRepository = inject(ProdutoVerbaDisplayRepository);
  private readonly tabelaPrecoVerbaRepository = inject(TabelaPrecoVerbaRepository);
  private readonly condKitRepository = inject(CondKitRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);

  /** Of one product or of many. */
  async noPrazo<P extends PrecoDeNovaLinha>(
    precos: readonly P[],
    { noPrazo }: Pick<VendaDasOfertas, 'noPrazo'>,
  ): Promise<(P & PrecoNoPrazo)[]> {
    // Several tables and companies may price the same product, so each id is put into the
    // condition once.
    const produtoId = paramIn([...new Set(precos.map((preco) => preco.produtoId))]);
    const { usaVBDisplay } = this.validaFlagsUtil;
    const displays = usaVBDisplay ? await this.verbaDisplayRepository.findAllBy({ produtoId }) : [];
    // Grouped once, so that each price finds its display by key instead of searching the whole
    // list.
    const doPreco = Map.groupBy(displays, chaveDoPreco);
    return precos.map((preco) => {
      // The first display of a key wins. Without one the discount stays undefined, which differs
      // from 0: that is a display whose discount is empty or zero.
      const [display] = doPreco.get(chaveDoPreco(preco)) ?? [];
      return {
        ...preco,
        // What only the line knows is at its term already.
        precoBase: preco.retirado ? preco.precoProduto : noPrazo(preco.precoProduto),
        descontoVerbaDisplay: display && (display.desconto_display ?? 0),
      };
    });
  }

  /**
   * `precos` must all be of `produto`, because conditions and profitability are read for that
   * product alone.
   */
  async completa(
    precos: readonly (PrecoDoProduto & PrecoNoPrazo)[],
    { produto, lotes, pedido, cliente, minimos }: ProdutoNaVenda,
    faixas: Integracao['faixasRentabilidade'],
  ): Promise<LinhaDePreco[]> {
    const produtoId = produto.id;
    // Without repeats and sorted, the same tables give the same key for `leUmaVez` in whatever
    // order the prices come. The sort compares as text: 12, 3, 12 becomes `12,3`, which is good
    // enough for a key.
    const tabelas = [...new Set(precos.map((preco) => preco.tabelaPrecoId))].sort();
    const tabelaPrecoId = paramIn(tabelas);
    // A bonus order gets no QB conditions. `numerosDeLote` comes back in the order of `precos`,
    // which the index below relies on.
    const [condicoes, verbas, kits, numerosDeLote, rentabilidade] = await Promise.all([
      ehBonificacao(pedido) ? [] : this.condicaoQbRepository.findCondicaoWithProduto(produtoId),
      this.leUmaVez.le(`verbas das tabelas ${tabelas.join()}`, () =>
        this.tabelaPrecoVerbaRepository.findAllBySeExiste({ tabelaPrecoId }),
      ),
      this.validaFlagsUtil.usaComboAZ ? this.condKitRepository.findAllBySeExiste({ tabelaPrecoId }) : [],
      Promise.all(precos.map((preco) => this.numeroDoLote(preco))),
      this.rentabilidadeUtil.dadosDoProduto(produto, lotes, cliente?.uf ?? '', ({ empresaId }) => {
        // Chooses the company by lookup. With an order of company 1 and a callback for company 2,
        // `pedido` gives 1, `linha` gives 2 and `versao7` gives none.
        return { versao7: undefined, pedido: pedido.empresaId, linha: empresaId }[faixas];
      }),
    ]);
    return precos.map((preco, i) => {
      const daTabela = (linha: { tabelaPrecoId: number }) => linha.tabelaPrecoId === preco.tabelaPrecoId;
      // A minimum belongs to a table within a company, while budgets and kits below are matched by
      // table alone.
      const minimo = minimos.find((linha) => daTabela(linha) && linha.empresaId === preco.empresaId);
      const numeroLote = numerosDeLote[i];
      // For a price sold by lot, stock is what that lot holds in the price's company. With 10 and
      // 4 there and 6 in another company, the line gets 14. When `numeroLote` is undefined the
      // price keeps its own stock.
      const doLote = lotes.filter(({ lote, empresaId }) => lote === numeroLote && empresaId === preco.empresaId);
      return comCondicaoQb(
        {
          ...preco,
          estoque: numeroLote === undefined ? preco.estoque : soma(doLote, ({ quantidade }) => quantidade),
          existeVerbaBonificada: verbas.some(daTabela),
          temKitPercentual: kits.some(daTabela),
          valorMinimoCodicao: minimo ? minimo.valorLiquido + minimo.valorST : 0,
          numeroLote,
          rentabilidade: rentabilidade(preco),
        },
        condicoes,
      );
    });
  }

  /**
   * Has three outcomes: undefined when the price is not of type `L`, null when it is but no lot
   * number was found, and otherwise the number. `completa` tells undefined from null, so they must
   * not be merged.
   */
  private async numeroDoLote({ tipoPromocao, produtoId, empresaId }: PrecoDoProduto) {
    if (tipoPromocao !== 'L') return undefined;
    const promocao = await this.promocaoProdutoRepository.findOneByPromocaoProdutoPorLote(produtoId, empresaId);
    return promocao?.numeroLote ?? null;
  }
}

/**
 * Displays and prices must build their key alike to meet. The commas keep the ids apart: 1 and 23
 * do not read as 12 and 3.
 */
function chaveDoPreco(preco: { produtoId: number; tabelaPrecoId: number; empresaId: number }): string {
  return `${preco.produtoId},${preco.tabelaPrecoId},${preco.empresaId}`;
}
