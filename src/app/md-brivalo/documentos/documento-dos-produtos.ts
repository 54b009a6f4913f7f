import type { Coluna, Documento } from '../../public/arquivos/documento';
import type { ProdutoListagemDto } from '../model/produto-listagem.dto';
import type { FormaDaLista } from './relatorio.util';

type Produto = Pick<ProdutoListagemDto, 'id' | 'nome' | 'nomeFabricante' | 'estoque' | 'unidade'>;
export type ProdutoNoPapel = Produto & Pick<ProdutoListagemDto, 'preco' | 'tabelaPrecoNome'>;

export const COLUNAS_DO_PRODUTO: readonly Coluna<Produto>[] = [
  { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
  { titulo: 'Produto', campo: 'nome' },
  { titulo: 'Fornecedor', campo: 'nomeFabricante' },
  { titulo: 'Estoque', campo: 'estoque', formato: 'numero' },
  { titulo: 'Unidade', campo: 'unidade', formato: 'codigo' },
];
export const TABELA_DE_PRECO: Coluna<ProdutoNoPapel> = { titulo: 'Tabela de preço', campo: 'tabelaPrecoNome' };

export function colunasComPreco(casas: number): readonly Coluna<ProdutoNoPapel>[] {
  return [...COLUNAS_DO_PRODUTO, { titulo: 'Preço', campo: 'preco', formato: 'reais', casas, opcional: true }];
}

/** The products of a search. */
export function listaDeProdutos(casas: number): FormaDaLista<ProdutoNoPapel> {
  return { colunas: colunasComPreco(casas), completa: comTabela };
}

/** Says where the prices come from: over the list, or beside each product where they come from several tables. */
function comTabela(documento: Documento<ProdutoNoPapel>): Documento<ProdutoNoPapel> {
  const linhas = documento.blocos.flatMap((bloco) => bloco.linhas);
  const tabelas = [...new Set(linhas.flatMap(({ preco, tabelaPrecoNome }) => (preco ? [tabelaPrecoNome] : [])))];
  if (tabelas.length > 1) return { ...documento, colunas: [...documento.colunas, TABELA_DE_PRECO] };
  const unica = tabelas.map((nome) => nome ?? 'Preço de venda');
  return { ...documento, dados: [...(documento.dados ?? []), ['Tabela de preço', unica.join()]] };
}
