/*
 * Lays out the best-selling products as one block without totals, in the order the caller gives,
 * under header entries that the caller supplies as well.
 */
import type { Dado, Documento } from '../../public/arquivos/documento';
import type { ProdutosMaisVendidosDTO } from '../model/produtos-mais-vendidos.dto';

export function produtosMaisVendidos(
  linhas: readonly ProdutosMaisVendidosDTO[],
  dados: readonly Dado[],
): Documento<ProdutosMaisVendidosDTO> {
  return {
    titulo: 'Produtos mais vendidos',
    dados,
    colunas: [
      { titulo: 'Produto', campo: 'nome' },
      { titulo: 'Quantidade', campo: 'quantidade', formato: 'numero' },
      { titulo: 'Preço', campo: 'valor', formato: 'reais' },
    ],
    blocos: [{ linhas }],
  };
}
