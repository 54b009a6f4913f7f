import { reais } from '../../public/util/reais';
import type { Integracao } from '../contrato/integracao';
import type { PedidoTempModel } from '../model/pedido.model';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import type { PromocaoDoProduto } from '../model/promocao-do-produto';
import type { Colunas, Numero } from './numero';

/**
 * What the choice of a promotion, or of none, sets in the negotiation, besides price and discounts: those are the
 * promotion's own. A missing field keeps its value.
 */
export interface CamposDaEscolha {
  percentualDescontoFinanceiro: Numero;
  /** Of a saved line, which a standard promotion leaves. */
  descontoDaLinha?: number;
  descontoEPrecoHabilitados: boolean;
  precoMinimoTabProduto?: Numero;
  /** Percent, still without the seller's ceiling. */
  comissao?: Numero;
  quantidadeMinima?: number;
  quantidadeMaxima?: number;
}

/** The order's line that is being changed; null for a new item. */
export type ItemSalvo = { percDescontoAplicado: number } | null;

type Preco = Colunas<TabelaPrecoProdutoModel, 'percentualDescontoAVista' | 'precoMinimo'>;

/** No standard promotion: the values of the price record. */
export function camposSemPromocao(preco: Preco): CamposDaEscolha {
  return {
    percentualDescontoFinanceiro: preco.percentualDescontoAVista,
    descontoEPrecoHabilitados: true,
    precoMinimoTabProduto: preco.precoMinimo,
  };
}

/** No CMV promotion: also commission, quantity limits and the lock of the price record. */
export function camposSemPromocaoCmv(
  preco: Preco & Colunas<TabelaPrecoProdutoModel, 'comissao' | 'conta_corrente'>,
  linha: Colunas<TabelaPrecoProdutoModel, 'quantidadeMaxima'>,
): CamposDaEscolha {
  return {
    ...camposSemPromocao(preco),
    descontoEPrecoHabilitados: preco.conta_corrente !== 'N',
    comissao: preco.comissao,
    quantidadeMinima: 1,
    quantidadeMaxima: linha.quantidadeMaxima ?? 0,
  };
}

/** A standard promotion. */
export function camposDaPromocao(
  promocao: Colunas<PromocaoDoProduto, 'descontoFinanceiro'>,
  itemSalvo: ItemSalvo,
): CamposDaEscolha {
  return {
    percentualDescontoFinanceiro: promocao.descontoFinanceiro ?? 0,
    descontoDaLinha: itemSalvo?.percDescontoAplicado,
    descontoEPrecoHabilitados: true,
  };
}

type PromocaoCmv = Colunas<
  PromocaoDoProduto,
  'descontoFinanceiro' | 'comissao' | 'quantidadeMinima' | 'quantidadeMaxima' | 'precoMinimoPromocao'
>;

/** A CMV promotion brings its own commission, quantity limits and minimum price. */
export function camposDaPromocaoCmv(promocao: PromocaoCmv): CamposDaEscolha {
  return {
    ...camposDaPromocao(promocao, null),
    comissao: promocao.comissao,
    quantidadeMinima: promocao.quantidadeMinima ?? 0,
    quantidadeMaxima: promocao.quantidadeMaxima ?? 0,
    precoMinimoTabProduto: promocao.precoMinimoPromocao,
  };
}

/** Whether an item costs more in a promotion, which holds then only if the seller has chosen it. */
export function encarece(
  naPromocao: { precoVenda: Numero },
  semPromocao: { precoVenda: Numero; recusa?: unknown },
): boolean {
  return !semPromocao.recusa && (semPromocao.precoVenda ?? 0) < (naPromocao.precoVenda ?? 0);
}

/** How the pickers show a promotion. */
export function opcaoDaPromocao(
  promocao: Pick<PromocaoDoProduto, 'promocaoId' | 'descricao'> & { precoVenda: number },
): string {
  return `${promocao.promocaoId} - ${promocao.descricao} - Preço: ${reais(promocao.precoVenda)}`;
}

export function promocaoFechada(promocao: { tipoPromocao: string | null } | undefined): boolean {
  return promocao?.tipoPromocao === 'S';
}

/** Why the order takes no product but those of the closed promotion that it is made under. */
export function recusaDaPromocaoFechada(
  pedido: Pick<PedidoTempModel, 'promocaoFechada'> | undefined,
  { promocaoFechadaTrava }: Pick<Integracao, 'promocaoFechadaTrava'>,
): string | undefined {
  return promocaoFechadaTrava && pedido?.promocaoFechada === 1
    ? 'A promoção do pedido é fechada. Escolha outra em Dados para adicionar produtos.'
    : undefined;
}
