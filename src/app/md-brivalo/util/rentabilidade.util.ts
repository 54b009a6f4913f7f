/*
 * Gathers flags, batches, bands and order lines and hands them to the profitability rules, which
 * do the arithmetic. For a product, `dadosDoProduto` does all its reading first and returns a
 * plain function, so that many prices can be worked out without further queries. For the open
 * order, `rentabilidadeDoPedido` reads the lines again on each call and looks up a cost for each.
 * The account's flags decide in both cases whether anything is worked out and under which version
 * of the formula.
 */
import { inject, Service } from '@angular/core';
import { ConfiguracaoZeltUtil } from './configuracao-zelt.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { listaDe } from '../../public/util/lista-de';
import { paramIn } from '../../public/providers/banco/condicao';
import type { EstoqueLoteModel, MargemFaixasDto, ProdutoModel } from '../model/produto.model';
import { foraDaRentabilidade } from '../regras/rentabilidade';
import { rentabilidadeDoPedido, type DadosDaRentabilidade } from '../regras/rentabilidade-por-versao';
import { faixasRentabilidade7 } from '../regras/rentabilidade7';
import { unidadesDaLinha } from '../regras/unidades';
import { EstoqueLoteRepository } from '../repositories/estoque-lote.repository';
import { ItemPedidoTempRepository } from '../repositories/item-pedido-temp.repository';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { MargemRentabilidadeRepository } from '../repositories/margem-rentabilidade.repository';
import {
  DadosComissaoRepository,
  DadosRentabilidadeRepository,
  RentabilidadeFaixasRepository,
} from '../repositories/repositorios-simples';
import { PedidoTempUtil } from '../repositories/pedido-temp.util';

/** A price under which the product can be sold. */
export interface PrecoComCusto {
  /**
   * Picks the batch and, in version 10, the profitability data that go with the price.
   */
  empresaId: number;
  /**
   * Picks the commission data in version 10, and can exclude the price from profitability
   * altogether.
   */
  tabelaPrecoId: number;
  precoBase: number;
  precoCusto: number;
}

/** Reads what the profitability formulas need. */
@Service()
export class RentabilidadeUtil {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly configuracaoZeltUtil = inject(ConfiguracaoZeltUtil);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly pedidoTempUtil = inject(PedidoTempUtil);
  private readonly margemRepository = inject(MargemRentabilidadeRepository);
  private readonly dadosRentabilidadeRepository = inject(DadosRentabilidadeRepository);
  private readonly dadosComissaoRepository = inject(DadosComissaoRepository);
  private readonly faixasRepository = inject(RentabilidadeFaixasRepository);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly linhasDoDestino = inject(LinhasDoDestino);
  private readonly estoqueLoteRepository = inject(EstoqueLoteRepository);

  /** Null where the account works its margins out in another way. */
  async margemFaixas(produtoId: number): Promise<MargemFaixasDto | null> {
    const { usaRentabilidade, versaoCalculoRentabilidade } = this.validaFlagsUtil;
    if (!usaRentabilidade || versaoCalculoRentabilidade !== 7) return null;
    // The first row counts. Without rows the index gives undefined, which becomes null to keep the
    // declared result.
    return (await this.margemRepository.findAllMargemFaixas(produtoId))[0] ?? null;
  }

  /** For each price of a product. `empresaDasFaixas`: whose bands colour the value; without it those of the flags do. */
  async dadosDoProduto(
    produto: ProdutoModel,
    lotes: readonly EstoqueLoteModel[],
    uf: string,
    empresaDasFaixas: (preco: PrecoComCusto) => number | undefined,
  ): Promise<(preco: PrecoComCusto) => DadosDaRentabilidade> {
    const { usaRentabilidade, versaoCalculoRentabilidade, politicaSemRentabilidade } = this.validaFlagsUtil;
    const produtoId = produto.id;
    // The version number alone is not enough: it may be set while profitability is switched off.
    const naVersao10 = usaRentabilidade && versaoCalculoRentabilidade === 10;
    // The reads don't depend on each other and run together. What the account doesn't use becomes
    // an empty list or undefined without a query, so the searches below simply find nothing.
    const [margem, fornecedoresFora, dados, comissoes, faixas] = await Promise.all([
      this.margemFaixas(produtoId),
      usaRentabilidade ? this.configuracaoZeltUtil.buscar('FORN_FORA_RENTABILIDADE') : undefined,
      naVersao10 ? this.dadosRentabilidadeRepository.findAllBy({ produtoId, uf }) : [],
      naVersao10 ? this.dadosComissaoRepository.findAllBy({ produtoId }) : [],
      usaRentabilidade
        ? this.leUmaVez.le('faixas de rentabilidade', () => this.faixasRepository.findAllBySeExiste({}))
        : [],
    ]);
    // Runs once per price and stays synchronous. `find` takes the first batch of the price's
    // company, so the order of `lotes` matters where a company has several. If `empresaDasFaixas`
    // gives undefined, no band with a company number matches and the list of bands is empty.
    return (preco) => ({
      excluida:
        foraDaRentabilidade(fornecedoresFora, produto.fabricanteId) ||
        foraDaRentabilidade(politicaSemRentabilidade, preco.tabelaPrecoId),
      lote: lotes.find(({ empresaId }) => empresaId === preco.empresaId),
      // Where the volume counts, the price is that of one stock unit, like the cost.
      fatorConversao: this.validaFlagsUtil.usaRegraVolumeSankhya ? 1 : produto.fatorConversao,
      faixasRentabilidade7: faixasRentabilidade7(margem, preco.precoBase, preco.precoCusto),
      precoDasFaixas: preco.precoBase,
      dadosRentabilidade: dados.find(({ empresaId }) => empresaId === preco.empresaId),
      dadosComissao: comissoes.find(({ tabelaPrecoId }) => tabelaPrecoId === preco.tabelaPrecoId),
      faixasDaEmpresa: faixas.filter(({ empresaId }) => empresaId === empresaDasFaixas(preco)),
    });
  }

  /** The lines of the open order that count in version 7, the most profitable first. */
  async getItensRentabilidade7() {
    // The flag holds price table ids separated by colons: '3:7' becomes [3, 7].
    const politicas = listaDe(this.validaFlagsUtil.politicasParaRentabilidadeSete, ':').map(Number);
    return this.itemPedidoTempRepository.findAllDistinctSelectingByOrderingBy(
      ['produtoId', 'produtoNomeStr', 'quantidadeComprada', 'valorLiquidoItem', 'rentabilidade', 'valorSt'],
      { pedidoTempId: this.pedidoTempUtil.pedidoTemp()?.id ?? 0, tabelaPrecoId: paramIn(politicas) },
      ['rentabilidade DESC'],
    );
  }

  /** Percent of the open order with its super offer, or of the lines of one company part. */
  async rentabilidadeDoPedido(pedidoTempMultiempresaId?: number): Promise<number> {
    const pedido = this.pedidoTempUtil.pedidoTemp();
    const { usaRentabilidade, versaoCalculoRentabilidade, casasDecimais } = this.validaFlagsUtil;
    // 0 stands for "nothing to work out" as well as for a real margin of zero, so callers can't
    // tell the two apart.
    if (!pedido?.id || !usaRentabilidade) return 0;
    const linhas = (await this.linhasDoDestino.doPedido(pedido.id)).flatMap(({ destino, linha }) => {
      // Without an argument the `undefined` in the list matches, and every line passes. With part
      // 7, a line of part 7 passes and one of part 8 doesn't.
      const daParte = [undefined, linha.pedidoTempMultiempresaId].includes(pedidoTempMultiempresaId);
      // Lines of other destinations are dropped here, also when a company part is asked for.
      // `flatMap` removes the empty arrays and keeps the lines.
      return daParte && (destino === 'venda' || destino === 'superOferta') ? linha : [];
    });
    // One batch query per line, all started together; the result keeps the order of the lines.
    const comCusto = await Promise.all(
      linhas.map(async (linha) => {
        // The batch that its own margin is worked out with.
        const lotes = await this.estoqueLoteRepository.findAllByProdutoIdAllEstoque(linha.produtoId);
        // A product can have batches in several companies. The line's own company decides, not
        // that of the order's header, and the first match is taken.
        const lote = lotes.find(({ empresaId }) => empresaId === linha.empresaId);
        const unidades = unidadesDaLinha(linha, this.validaFlagsUtil);
        // Without a batch the cost stays undefined instead of 0, so the formula can tell an
        // unknown cost from a free product.
        return { ...linha, unidades, precoCustoMedioComercial: lote?.precoCustoMedioComercial };
      }),
    );
    return rentabilidadeDoPedido(comCusto, versaoCalculoRentabilidade, casasDecimais);
  }
}
