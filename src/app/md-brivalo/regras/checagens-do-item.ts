/*
 * Decides whether a line may go into the order and words the refusal for the seller. Each check in
 * `CHECAGENS_DO_ITEM` takes the whole item and gives back a text, or undefined to let it pass;
 * none changes the item or reads anything else. The order of the keys matters, because the first
 * refusal is the one reported. The functions at the end build texts that several checks, or other
 * rules such as those for bonus units, share.
 */
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { arredonda } from '../../public/util/arredonda';
import { reais } from '../../public/util/reais';
import type { Integracao } from '../contrato/integracao';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import type { Checagens } from './checagens';
import type { Colunas, Numero } from './numero';
import { JA_ENVIADO } from './permissoes-do-pedido';
import { precoComDescontos, type PrecoDoItem } from './preco';
import { contaTemSaldoDeVerba, type LinhaComVerba, verbaParaOItem, verbaTemLimite } from './verba';

/** An item about to go into the order, as the last recalculation left it. */
export interface ItemAInserir extends Pick<
  PrecoDoItem,
  'precoBase' | 'precoVenda' | 'quantidadeInserida' | 'descontoMaximo'
> {
  statusPedido: number;
  integracao: Pick<Integracao, 'limiteDaVerba' | 'saldoDeVerba'>;
  flags: FlagsDoItem;
  /** Undefined: no price row is chosen. */
  tabelaPrecoSelecionada: Colunas<TabelaPrecoProdutoModel, 'precoProduto' | 'precoMinimo' | 'quantidade1'> | undefined;
  /** Of the price record or the promotion. */
  precoMinimoTabProduto: Numero;
  temPromocaoCmv: boolean;
  usaPrecoPromocaoKit: boolean;
  /**
   * For both limits, null and 0 mean that there is none.
   */
  quantidadeMinima: Numero;
  quantidadeMaxima: Numero;
  /** The price table has percentage kits, which know no largest quantity (`usaComboAZ`). */
  temKitPercentual: boolean;
  /** The whole value of a bonus item, with its ST, is paid from the budget. */
  produtoParaBonificacao: boolean;
  nomeDoProduto: string;
  /**
   * Negative when the item takes from the budget, positive when it adds to it.
   */
  verbaInserida: number;
  verbaDisponivel: number;
  /**
   * The line as it was before this change; null counts as nothing taken so far.
   */
  itemPedidoTemp: LinhaComVerba | null;
  /** False: the product is gone from the device. */
  produtoExiste: boolean;
  /** The seller may sell it to the client. */
  produtoPermitido: boolean;
  /** Stock that is left; undefined: it is not checked. */
  estoqueDisponivel: number | undefined;
  quantidadeNasOutrasLinhas: number;
  casasDecimais: number;
}

type FlagsDoItem = Pick<
  FlagsDaConta,
  | 'precoMinimoMercadoria'
  | 'usaFaixa'
  | 'usaBonificacao'
  | 'utilizaPrecoMinimoKaldor'
  | 'utilizaCalculoVerba'
  | 'utilizaRegraPadraoQuarvo'
>;

/** Why a line cannot go into the order. */
export const CHECAGENS_DO_ITEM: Checagens<ItemAInserir> = {
  // Stands first so that an order already sent gives this reason, whatever else is wrong with the
  // item.
  pedidoEnviado: ({ statusPedido }) => (statusPedido === 1 ? html`${JA_ENVIADO}` : undefined),

  // A chosen row with a price of 0 or null counts as no price too.
  semPreco: ({ tabelaPrecoSelecionada }) =>
    tabelaPrecoSelecionada?.precoProduto ? undefined : html`O produto não tem preço nesta tabela.`,

  quantidade: ({ quantidadeInserida }) =>
    (quantidadeInserida ?? 0) < 1 ? html`<b>A quantidade precisa ser 1 ou mais.</b>` : undefined,

  preco: ({ precoVenda }) => {
    // Null counts as 0 and is refused here; NaN fails this comparison and falls to the next line.
    if ((precoVenda ?? 0) <= 0) return html`<b>O preço de venda precisa ser maior que 0.</b>`;
    return Number.isFinite(precoVenda) ? undefined : html`<b>O preço está em formato inválido.</b>`;
  },

  precoMinimoMercadoria: ({ precoVenda, flags }) => abaixoDoMinimo(precoVenda, flags.precoMinimoMercadoria),

  // A promotion or kit price is free of the first tier; the minimum is then 0, which no quantity
  // that passed `quantidade` falls below.
  faixaMinima: ({ flags, usaPrecoPromocaoKit, tabelaPrecoSelecionada, quantidadeInserida }) => {
    const minima = flags.usaFaixa && !usaPrecoPromocaoKit ? (tabelaPrecoSelecionada?.quantidade1 ?? 0) : 0;
    return (quantidadeInserida ?? 0) < minima
      ? html`A quantidade é menor que a da primeira faixa: <b>${minima}</b>.`
      : undefined;
  },

  limitesDaQuantidade: (item) => {
    const quantidade = item.quantidadeInserida ?? 0;
    const minima = item.quantidadeMinima || 0;
    // From here on, 0 stands for no maximum.
    const maxima = item.temKitPercentual ? 0 : item.quantidadeMaxima || 0;
    if (quantidade >= minima && (maxima <= 0 || quantidade <= maxima)) return undefined;
    // The way out is offered only to those below the minimum, since a promotion is what can be
    // dropped to sell less.
    const saida = item.temPromocaoCmv && quantidade < minima ? ' Para vender menos, tire a promoção.' : '';
    if (maxima <= 0) return html`A quantidade mínima é <b>${minima}</b>!${saida}`;
    // Without a minimum the range starts at 1, the least that `quantidade` accepts.
    return html`A quantidade deve ficar entre <b>${minima || 1}</b> e <b>${maxima}</b>!${saida}`;
  },

  precoMinimo: ({ precoVenda, flags, precoMinimoTabProduto }) =>
    flags.utilizaPrecoMinimoKaldor ? abaixoDoMinimo(precoVenda, precoMinimoTabProduto) : undefined,

  // An account with a budget balance has no largest discount here; the `verba` check is where its
  // budget can stop the item.
  descontoMaximo: ({ precoBase, precoVenda, descontoMaximo, integracao, flags, casasDecimais }) => {
    // The limit is compared as a price, not as a percentage: 10.5 % off 100 lets 89.50 pass and
    // refuses 89.49.
    const menorPreco = precoComDescontos(precoBase, descontoMaximo, 0, casasDecimais);
    if (contaTemSaldoDeVerba(integracao, flags) || (precoVenda ?? 0) >= menorPreco) return undefined;
    return html`Desconto maior que o máximo permitido: <b>${(descontoMaximo ?? 0).toLocaleString('pt-BR')} %</b>`;
  },

  verba: ({ integracao, flags, itemPedidoTemp, verbaInserida, ...item }) => {
    if (!verbaTemLimite(integracao, flags, item.produtoParaBonificacao)) return undefined;
    // Rounding keeps binary fractions from refusing an exact fit: 0.7 + 0.1 comes out just below
    // 0.8.
    const disponivel = arredonda(verbaParaOItem({ ...item, itemPedidoTemp }), item.casasDecimais);
    // Whoever takes no more than he did may owe: others have taken the budget since.
    const tomava = Math.abs(itemPedidoTemp?.valorVerbaConsumido ?? 0);
    // A line that took 50 may take 50 again even when the budget stands at -9, but not 51. An item
    // that adds to the budget has a negative left side and passes.
    if (-verbaInserida <= Math.max(disponivel, tomava)) return undefined;
    return integracao.limiteDaVerba === 'bonus'
      ? semBonus(item.nomeDoProduto)
      : semVerba('O produto', -verbaInserida, disponivel);
  },

  produto: ({ produtoExiste }) => (produtoExiste ? undefined : html`O produto não está mais disponível!`),

  permissao: ({ produtoPermitido, nomeDoProduto }) =>
    produtoPermitido ? undefined : html`<b>${nomeDoProduto}</b> não pode ser vendido para esse cliente!`,

  // The same product may stand in other lines of the order, so their units count against the stock
  // as well.
  estoque: ({ estoqueDisponivel, quantidadeInserida, quantidadeNasOutrasLinhas }) => {
    const quantidade = (quantidadeInserida ?? 0) + quantidadeNasOutrasLinhas;
    // Compared with undefined because a stock of 0 is a real limit. The text tells what this line
    // can still have: with 10 in stock and 1 in another line, 9; never less than 0.
    return estoqueDisponivel !== undefined && quantidade > estoqueDisponivel
      ? semEstoque(Math.max(estoqueDisponivel - quantidadeNasOutrasLinhas, 0))
      : undefined;
  },
};

/**
 * Null or 0 as `minimo` means no minimum. A price equal to it passes, and a missing price counts
 * as 0.
 */
export function abaixoDoMinimo(precoVenda: Numero, minimo: Numero): TextoHtml | undefined {
  if (!minimo || (precoVenda ?? 0) >= minimo) return undefined;
  return html`Preço de venda menor que o preço mínimo do produto: <b>${reais(minimo)}</b>!`;
}

/**
 * `consumo` is expected as a positive amount, so callers turn the sign of a negative
 * `verbaInserida`.
 */
export function semVerba(oQue: 'O produto' | 'O pedido', consumo: number, disponivel: number): TextoHtml {
  return html`<b>${oQue} está consumindo <text>${reais(consumo)}</text> de verba! <br><br> O vendedor tem disponível <text>${reais(disponivel)}</text>!</b>`;
}

function semBonus(produto: string): TextoHtml {
  return html`O produto <br><br><b>${produto}</b><br><br> não pode ser bonificado!<br><br>A verba consumida é <b><text>MAIOR</text> que o limite disponível!</b>`;
}

export function semEstoque(estoque: number): TextoHtml {
  return html`<b>A quantidade é maior do que o estoque disponível: <text>${estoque.toLocaleString('pt-BR')} un/cx</text>.</b>`;
}
