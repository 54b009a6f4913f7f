import type { Documento } from '../../public/arquivos/documento';
import type { Linha } from './colunas-do-relatorio';

/** Says where the prices come from: over the list, or beside each product where they come from several tables. */
export function produtosComTabela(documento: Documento<Linha>, casas: number): Documento<Linha> {
  const colunas = documento.colunas.map((coluna) => (coluna.campo === 'preco' ? { ...coluna, casas } : coluna));
  const linhas = documento.blocos.flatMap((bloco) => bloco.linhas);
  const tabelas = [...new Set(linhas.flatMap(({ preco, tabelaPrecoNome }) => (preco ? [tabelaPrecoNome] : [])))];
  if (tabelas.length > 1) {
    const tabela = { titulo: 'Tabela de preço', campo: 'tabelaPrecoNome' };
    return { ...documento, colunas: [...colunas, tabela] };
  }
  const unica = tabelas.map((nome) => (nome as string | null | undefined) ?? 'Preço de venda');
  return { ...documento, colunas, dados: [...(documento.dados ?? []), ['Tabela de preço', unica.join()]] };
}
