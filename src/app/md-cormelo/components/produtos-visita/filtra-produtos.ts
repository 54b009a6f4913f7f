/*
 * Narrows a loaded list of products to those containing the typed text, keeping their order.
 */
import type { ProdutoVisitaModel } from '../../model/visitas.model';

/** By name, barcode or id. */
export function filtraProdutos(produtos: readonly ProdutoVisitaModel[], texto: string): readonly ProdutoVisitaModel[] {
  // Nothing is trimmed, so a space at the end has to match too.
  const procurado = texto.toLowerCase();
  return produtos.filter((produto) =>
    [produto.nome.toLowerCase(), produto.codigoBarra, produto.id].some((campo) => String(campo).includes(procurado)),
  );
}
