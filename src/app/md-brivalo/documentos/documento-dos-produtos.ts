import type { Documento } from '../../public/arquivos/documento';
import type { Linha } from './colunas-do-relatorio';

/** Says where the prices come from: over the list, or beside each product where they come from several tables. */
export function produtosComTabela(documento: Documento<Linha>): Documento<Linha> {
  const linhas = documento.blocos.flatMap((bloco) => bloco.linhas);
  const tabelas = [...new Set(linhas.flatMap(({ preco, tabelaPrecoNome }) => (preco ? [tabelaPrecoNome] : [])))];
  if (tabelas.length > 1) {
    const tabela = { titulo: 'Tabela de preço', campo: 'tabelaPrecoNome' };
    return { ...documento, colunas: [...documento.colunas, tabela] };
  }
  const unica = tabelas.map((nome) => (nome as string | null | undefined) ?? 'Preço de venda');
  return { ...documento, dados: [...(documento.dados ?? []), ['Tabela de preço', unica.join()]] };
}
