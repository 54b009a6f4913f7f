import { listaDe } from '../../public/util/lista-de';
import type { ProdutoModel } from '../model/produto.model';
import type { Colunas, Numero } from './numero';

/** Whether the product's group is sold in whole packages. */
export function usaEmbalagem(
  { codigoGrupoProduto }: Colunas<ProdutoModel, 'codigoGrupoProduto'>,
  validaEmbalagemPorGrupoProduto: string,
): boolean {
  return (
    codigoGrupoProduto != null && listaDe(validaEmbalagemPorGrupoProduto, ':').includes(String(codigoGrupoProduto))
  );
}

/** Down to whole packages, at least one. A product without a package size keeps its quantity. */
export function emEmbalagens(quantidade: Numero, embalagemCompra: Numero): number {
  const pedida = quantidade ?? 0;
  if (!embalagemCompra || embalagemCompra < 0) return pedida;
  return Math.max(Math.trunc(pedida / embalagemCompra), 1) * embalagemCompra;
}

/** The boxes that would be closed by completing the open one, when it is full enough to ask; undefined otherwise. */
export function caixasASugerir(quantidade: Numero, quantidadeCaixa: Numero, percentualSugestao: number) {
  const [pedida, caixa] = [quantidade ?? 0, quantidadeCaixa ?? 0];
  if (percentualSugestao <= 0 || caixa <= 1) return undefined;
  const aberta = pedida % caixa;
  return aberta > 0 && aberta * 100 >= percentualSugestao * caixa ? Math.floor(pedida / caixa) + 1 : undefined;
}
