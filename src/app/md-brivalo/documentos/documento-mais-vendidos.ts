import type { Documento } from '../../public/arquivos/documento';
import type { ProdutosMaisVendidosDTO } from '../model/produtos-mais-vendidos.dto';

export function produtosMaisVendidos(linhas: readonly ProdutosMaisVendidosDTO[]): Documento<ProdutosMaisVendidosDTO> {
  return {
    titulo: 'Produtos mais vendidos',
    colunas: [
      { titulo: 'Produto', campo: 'nome' },
      { titulo: 'Quantidade', campo: 'quantidade', formato: 'numero' },
      { titulo: 'Preço', campo: 'valor', formato: 'reais' },
    ],
    blocos: [{ linhas }],
  };
}
