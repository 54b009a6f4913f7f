import type { ProdutoDaVisita, ProdutoVisitaModel } from '../../model/visitas.model';

/** The whole number that a typed text begins with; 0 when it is none or negative. */
export function quantidadeDe(texto: string): number {
  return Math.max(0, Number.parseInt(texto, 10) || 0);
}

/** A product keeps its place and what the analysis entered; with 0 it leaves the choice. */
export function escolheQuantidade(
  escolhidos: readonly ProdutoDaVisita[],
  { id, nome, codigoBarra }: ProdutoVisitaModel,
  quantidade: number,
): readonly ProdutoDaVisita[] {
  if (!quantidade) return escolhidos.filter((produto) => produto.id !== id);
  if (escolhidos.some((produto) => produto.id === id)) {
    return escolhidos.map((produto) => (produto.id === id ? { ...produto, quantidade } : produto));
  }
  return [...escolhidos, { id, nome, codigoBarra, quantidade, aprovado: true, justificativa: '', codigoProduto: '' }];
}
