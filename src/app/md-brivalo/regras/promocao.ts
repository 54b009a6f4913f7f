import { reais } from '../../public/util/reais';
import type { Integracao } from '../contrato/integracao';
import type { PedidoTempModel } from '../model/pedido.model';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import type { PromocaoDoProduto } from '../model/promocao-do-produto';
import type { Colunas, Numero } from './numero';

/** What the choice of a promotion, or of none, sets in the negotiation. A missing field keeps its value. */
export interface CamposDaEscolha {
  percentualDescontoFinanceiro: Numero;
  descontoMaximo: Numero;
  descontoInserido?: Numero;
  descontoEPrecoHabilitados: boolean;
  precoMinimoTabProduto?: Numero;
  /** Percent, still without the seller's ceiling. */
  comissao?: Numero;
  quantidadeMinima?: number;
  quantidadeMaxima?: number;
}

/** The order's line that is being changed; null for a new item. */
export type ItemSalvo = { percDescontoAplicado: number } | null;

type Preco = Colunas<TabelaPrecoProdutoModel, 'percentualDescontoAVista' | 'percentualDesconto' | 'precoMinimo'>;

/** No standard promotion: the values of the price record. A line being changed keeps its discount. */
export function camposSemPromocao(preco: Preco, itemSalvo: ItemSalvo): CamposDaEscolha {
  return {
    percentualDescontoFinanceiro: preco.percentualDescontoAVista,
    descontoMaximo: preco.percentualDesconto,
    descontoEPrecoHabilitados: true,
    precoMinimoTabProduto: preco.precoMinimo,
    ...(itemSalvo ? {} : { descontoInserido: preco.percentualDesconto }),
  };
}

/** No CMV promotion: also commission, quantity limits and the lock of the price record. */
export function camposSemPromocaoCmv(
  preco: Preco & Colunas<TabelaPrecoProdutoModel, 'comissao' | 'conta_corrente'>,
  linha: Colunas<TabelaPrecoProdutoModel, 'quantidadeMaxima'>,
  itemSalvo: ItemSalvo,
): CamposDaEscolha {
  return {
    ...camposSemPromocao(preco, itemSalvo),
    descontoEPrecoHabilitados: preco.conta_corrente !== 'N',
    comissao: preco.comissao,
    quantidadeMinima: 1,
    quantidadeMaxima: linha.quantidadeMaxima ?? 0,
  };
}

/** A standard promotion. */
export function camposDaPromocao(
  promocao: Colunas<PromocaoDoProduto, 'descontoFinanceiro' | 'percentualDesconto'>,
  itemSalvo: ItemSalvo,
): CamposDaEscolha {
  return {
    percentualDescontoFinanceiro: promocao.descontoFinanceiro ?? 0,
    descontoMaximo: promocao.percentualDesconto,
    descontoInserido: itemSalvo ? itemSalvo.percDescontoAplicado : promocao.percentualDesconto,
    descontoEPrecoHabilitados: true,
  };
}

type PromocaoCmv = Colunas<
  PromocaoDoProduto,
  | 'descontoFinanceiro'
  | 'percentualDesconto'
  | 'comissao'
  | 'quantidadeMinima'
  | 'quantidadeMaxima'
  | 'precoMinimoPromocao'
>;

/** A CMV promotion brings its own commission, quantity limits and minimum price. */
export function camposDaPromocaoCmv(promocao: PromocaoCmv, itemSalvo: ItemSalvo): CamposDaEscolha {
  return {
    ...camposDaPromocao(promocao, itemSalvo),
    comissao: promocao.comissao,
    quantidadeMinima: promocao.quantidadeMinima ?? 0,
    quantidadeMaxima: promocao.quantidadeMaxima ?? 0,
    precoMinimoTabProduto: promocao.precoMinimoPromocao,
  };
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
