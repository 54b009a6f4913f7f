import { arredonda } from '../../public/util/arredonda';
import type { Integracao } from '../contrato/integracao';
import { type FaixaDeDesconto, faixaEmVigor } from './faixas';
import type { CalculaImpostos } from './impostos';
import type { Numero } from './numero';
import { precoComDesconto } from './preco-com-desconto';
import { promocaoFechada } from './promocao';

/** Whether the products of a promotion are only sold together. */
export function vendidaComoKit(
  { tipoPromocao = null }: { tipoPromocao?: string | null },
  { promocaoFechadaTrava }: Pick<Integracao, 'promocaoFechadaTrava'>,
): boolean {
  return tipoPromocao === 'F' || (promocaoFechadaTrava && promocaoFechada({ tipoPromocao }));
}

/** The lines that a kit has brought together with this one, itself included; it alone when no kit has. */
export function linhasDoMesmoKit<L extends { kitId: number | null; empresaId: number }>(
  linha: L,
  linhas: readonly L[],
): readonly L[] {
  const { kitId, empresaId } = linha;
  return kitId ? linhas.filter((outra) => outra.kitId === kitId && outra.empresaId === empresaId) : [linha];
}

/** The discount that makes this sale price out of the table's; undefined when the table has none. */
export function descontoDoPreco(precoProduto: Numero, precoLiquido: number): number | undefined {
  return precoProduto ? arredonda((1 - precoLiquido / precoProduto) * 100, 2) : undefined;
}

/** The price with what the client is reimbursed; that of the batch counts before that of the table. */
export function precoComRepasse(precoLote: Numero, precoProduto: Numero, percentual: Numero): number {
  const base = (precoLote ?? 0) > 0 ? precoLote : precoProduto;
  return precoComDesconto(base, -(percentual ?? 0));
}

/** A product that a kit sells in whole boxes. */
export interface ProdutoEmCaixas {
  /** Of one unit. */
  preco: number;
  /** Units in a box; none: single units. */
  quantidadeFechada: Numero;
  /** Units; none: no limit. */
  quantidadeMaxima: Numero;
  estoque: number;
  faixas: readonly FaixaDeDesconto[];
  impostos: CalculaImpostos;
}

/** What so many boxes of it come to. */
export function vendeEmCaixas(
  { preco, quantidadeFechada, faixas, impostos }: ProdutoEmCaixas,
  caixas: number,
  casas: number,
) {
  const quantidadeComprada = caixas * (quantidadeFechada || 1);
  const percDescontoAplicado = faixaEmVigor(faixas, quantidadeComprada)?.desconto ?? 0;
  const valorLiquidoItem = precoComDesconto(preco, percDescontoAplicado, casas);
  const valorSt = impostos({
    precoBase: preco,
    precoVenda: valorLiquidoItem,
    descontoInserido: percDescontoAplicado,
    descontoMaximo: percDescontoAplicado,
  }).st;
  return { quantidadeComprada, valor: preco, percDescontoAplicado, valorLiquidoItem, valorSt };
}

export function maximoDeCaixas({ quantidadeFechada, quantidadeMaxima, estoque }: ProdutoEmCaixas): number {
  return Math.floor(Math.min(quantidadeMaxima || Infinity, Math.max(estoque, 0)) / (quantidadeFechada || 1));
}

/** How many whole kits the lines of an order make up: as many as the product that there is least of. */
export function kitsNoPedido(
  produtos: readonly { produtoId: number; quantidadeNoKit: number }[],
  linhas: readonly { id: number; quantidadeComprada: number }[],
): number {
  const deCada = produtos.map(({ produtoId, quantidadeNoKit }) => {
    const comprada = linhas.find(({ id }) => id === produtoId)?.quantidadeComprada ?? 0;
    return Math.floor(comprada / (quantidadeNoKit || 1));
  });
  return deCada.length ? Math.min(...deCada) : 0;
}

/** Whether the lines of an order are whole kits, as the kit is sold now. */
export function vendidoAssim(
  produtos: readonly { produtoId: number; quantidadeNoKit: number }[],
  linhas: readonly { id: number; quantidadeComprada: number }[],
): boolean {
  const kits = kitsNoPedido(produtos, linhas);
  const inteiro = ({ id, quantidadeComprada }: (typeof linhas)[number]) =>
    produtos.some(
      ({ produtoId, quantidadeNoKit }) => produtoId === id && kits * quantidadeNoKit === quantidadeComprada,
    );
  return kits > 0 && linhas.every(inteiro);
}
