/*
 * Decides which promotions of the client an item can have and what they do to its price,
 * commission and budget. promocoes reads them for one product or for all, prices them by the type
 * of the client and adds their discounts by quantity. Once one is chosen, getPrecoVendaDaPromocao
 * works out its price, camposDaPromocao says whether the price stays open, and verba what the item
 * takes of the budget. The price and the budget share one rounding of the discount, so they have
 * to change together.
 */
import { inject, Injectable } from '@angular/core';
import type {
  DadosDaNegociacao,
  LinhaDePreco,
  PrecoNoPrazo,
  ProdutoNaVenda,
  PromocaoOferecida,
  VendaDasOfertas,
} from '../../precos/dados-da-negociacao';
import { chaveDaPromocao, type PromocaoLida } from '../../precos/le-promocoes';
import type { Negociacao } from '../../precos/passos-da-negociacao';
import {
  type CondicoesDaPromocao,
  type EscolhaDePromocao,
  RegrasDaNegociacao,
} from '../../precos/regras-da-negociacao';
import type { ItemPedidoTempModel } from '../../model/pedido.model';
import type { PromocaoDoProduto } from '../../model/promocao-do-produto';
import { html } from '../../../public/lib/zumel/html';
import { paramIn } from '../../../public/providers/banco/condicao';
import type { Checagens } from '../../regras/checagens';
import { CHECAGENS_DO_ITEM, type ItemAInserir } from '../../regras/checagens-do-item';
import { faixasDaPromocao, type FaixaDePrecoFixo } from '../../regras/faixas';
import { vendidaComoKit } from '../../regras/kit';
import type { Numero } from '../../regras/numero';
import { precoComDescontos } from '../../regras/preco';
import { type CamposDaEscolha, recusaDaPromocaoFechada } from '../../regras/promocao';
import { calculaDescontoEVerba, type CalculaVerba } from '../../regras/verba';
import { LeUmaVez } from '../../repositories/le-uma-vez';
import { PromocaoProdutoRepository } from '../../repositories/promocao-produto.repository';
import { PromocaoRepository, type UmOuTodos } from '../../repositories/promocao.repository';
import { PedidoUtil } from '../../util/pedido.util';
import { PromocoesPireth } from './promocoes-pireth';

/**
 * It is not provided in the root injector, so it has to be provided where it is used.
 */
@Injectable()
class RegrasPireth extends RegrasDaNegociacao {
  private readonly promocoesPireth = inject(PromocoesPireth);
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly promocaoProdutoRepository = inject(PromocaoProdutoRepository);

  override readonly promocaoTemPrecoDoCliente = true;

  /** Those of the client that have a price for him. Kits are sold whole. */
  override async promocoes(produtoId: UmOuTodos, venda: VendaDasOfertas): Promise<PromocaoLida[]> {
    const { pedido, partes } = venda;
    // The price table of the first part decides for the whole order whether the list is
    // restricted, so partes must not be empty.
    const doCliente = await this.promocaoRepository.findAllByPromocoesDisponiveisProdutoPireth(
      produtoId,
      pedido.clienteId,
      await this.promocoesPireth.restringePromocao(partes[0].tabelaPrecoId),
    );
    // From here on precoProduto and percentualDesconto are the client's price and the promotion's
    // commercial discount. A price of zero or none drops the promotion, so this filter has to come
    // after the price is chosen.
    const oferecidas = doCliente
      .filter((promocao) => !vendidaComoKit(promocao, this.integracao))
      .map((promocao) => ({
        ...promocao,
        precoProduto: precoDoTipo(promocao, venda.cliente?.tipoPreco),
        percentualDesconto: promocao.desconto_comercial ?? 0,
      }))
      .filter(({ precoProduto }) => precoProduto > 0);
    // One query reads the steps of all the promotions left, and the key shares them out. A
    // promotion without steps gets an empty list.
    const passos = Map.groupBy(await this.passos(produtoId, oferecidas), chaveDaPromocao);
    return oferecidas.map((promocao) => ({
      ...promocao,
      tipo: 'padrao',
      descontoFinanceiro: promocao.desconto_financeiro ?? 0,
      faixas: faixasDaPromocao(passos.get(chaveDaPromocao(promocao)) ?? []),
    }));
  }

  /** Discounts that a promotion gives from some quantity on, by rising discount. */
  private async passos(produtoId: UmOuTodos, promocoes: readonly PromocaoDoProduto[]) {
    if (!promocoes.length) return [];
    // When all products are asked for, a promotion can come once for each of its products; the set
    // asks for its id only once.
    const promocaoId = paramIn([...new Set(promocoes.map((promocao) => promocao.promocaoId))]);
    const linhas = await this.promocaoProdutoRepository.findAllByOrderingBy(['percentualDesconto', 'id'], {
      ...(produtoId !== 'todos' && { produtoId }),
      promocaoId,
      brinde: 'N',
    });
    // A row without a quantity or a discount only ties the product to the promotion and is no
    // step.
    return linhas.filter(({ quantidadeCombo, percentualDesconto }) => quantidadeCombo > 0 && percentualDesconto > 0);
  }

  /** A new item always opens with the largest discount. */
  override async condicoesDosPrecos<P extends PrecoNoPrazo>(precos: readonly P[]): Promise<readonly P[]> {
    return precos.map((preco) => ({ ...preco, descontoVerbaDisplay: undefined }));
  }

  override async colunasDoPreco(_linha: LinhaDePreco, venda: ProdutoNaVenda): Promise<Partial<LinhaDePreco>> {
    return {
      brinde: await this.isProdutoBrinde(venda.produto.id),
    };
  }

  /**
   * Looks for any row that has the product as a gift, whatever the promotion or client. The key
   * holds the product's id, so products do not share an answer.
   */
  private isProdutoBrinde(produtoId: number): Promise<boolean> {
    return this.leUmaVez.le(`brinde ${produtoId}`, async () => {
      return (await this.promocaoProdutoRepository.findOneBy({ produtoId, brinde: 'S' })) !== undefined;
    });
  }

  /** What comes in by its kit is no other product, and a bonus is not sold. */
  override readonly checagens: Checagens<ItemAInserir> = {
    promocaoFechada: ({ usaPrecoPromocaoKit, produtoParaBonificacao }) => {
      // Reads the order at each check, so a change in its closed promotion counts while the window
      // is open.
      const recusa = recusaDaPromocaoFechada(this.pedidoUtil.pedidoTemp(), this.integracao);
      return recusa && !usaPrecoPromocaoKit && !produtoParaBonificacao ? html`${recusa}` : undefined;
    },
    ...CHECAGENS_DO_ITEM,
  };

  /** The price of a promotion holds for any quantity. */
  override faixasDePrecoFixo(linha: PrecoNoPrazo, promocoes: readonly PromocaoOferecida[]): FaixaDePrecoFixo[] {
    return promocoes.length ? [] : super.faixasDePrecoFixo(linha, promocoes);
  }

  /** The money of a promotion's discount is rounded like a price. */
  override casasDoDesconto(emPromocao = false): number {
    return emPromocao ? this.flags.casasDecimais : super.casasDoDesconto();
  }

  /**
   * With two decimal places, 10.1 less 5 % is 10.1 less 0.51 (from 0.505), so 9.59. The financial
   * discount plays no part in this price.
   */
  override getPrecoVendaDaPromocao({ precoProduto, percentualDesconto }: CondicoesDaPromocao): number {
    const { casasDecimais } = this.flags;
    return precoComDescontos(precoProduto, percentualDesconto, 0, casasDecimais, casasDecimais);
  }

  /**
   * Either switch alone leaves the price open as far as the inherited rule does; only both at N
   * lock it here.
   */
  override usaDescontoNegociado(linha: PrecoNoPrazo): boolean {
    const travada = linha.conta_corrente === 'N' && linha.flexivel === 'N';
    return !travada && super.usaDescontoNegociado(linha);
  }

  /** A promotion frees a locked price, unless it is locked itself. */
  override camposDaPromocao(escolha: EscolhaDePromocao): CamposDaEscolha {
    const { promocao } = escolha;
    if (!promocao) return super.camposDaPromocao(escolha);
    // The inherited rule gets no saved item, so it works as for a fresh choice. The promotion's
    // lock and commission come after the spread because they must win over the inherited ones.
    return {
      ...super.camposDaPromocao({ ...escolha, salvo: null }),
      descontoEPrecoHabilitados: promocao.flexivel !== 'N',
      comissao: promocao.comissao,
    };
  }

  /** That of the price or the promotion alone. */
  override comissao(daEscolha: Numero): number {
    // A missing or negative commission counts as 0.
    return Math.max(daEscolha ?? 0, 0);
  }

  /**
   * Stock and rounding are settled once, when the function is made; the base price comes with each
   * call. emPromocao must be passed for a promotion, or the discount is rounded differently from
   * its price and a rest can fall on the budget.
   */
  override verba(linha: LinhaDePreco, dados: DadosDaNegociacao, emPromocao?: boolean): CalculaVerba {
    const estoque = this.estoqueDaVerba(linha, dados);
    const casasDoDesconto = this.casasDoDesconto(emPromocao);
    return (venda, casasDecimais) => {
      const opcoes = { precoVendaParaVerba: venda.precoBase, estoque, casasDecimais, casasDoDesconto };
      return calculaDescontoEVerba(venda, opcoes).verbaProduto;
    };
  }

  /**
   * The id is that of the product's row in the promotion, not promocaoId. Without a promotion it
   * is 0, which also clears the column of an item that had one.
   */
  override colunasProprias({ promocoes }: Negociacao): Partial<ItemPedidoTempModel> {
    return { promocaoCmvId: promocoes[0]?.id ?? 0 };
  }
}

/** Clients without a type pay the third price. */
function precoDoTipo(promocao: PromocaoDoProduto, tipoPreco: Numero): number {
  // A missing price gives 0, which makes promocoes leave the promotion out. It does not fall back
  // on another of the three.
  const { preco_venda1, preco_venda2, preco_venda3 } = promocao;
  return (tipoPreco === 1 ? preco_venda1 : tipoPreco === 2 ? preco_venda2 : preco_venda3) ?? 0;
}
export default RegrasPireth;
