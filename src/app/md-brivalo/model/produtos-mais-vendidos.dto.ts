/** A best seller that the seller puts on the list for his client. */
export interface ProdutosMaisVendidosDTO {
  nome: string;
  quantidade: number;
  /** Unit price. */
  valor: number;
}
