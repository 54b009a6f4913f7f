import type { LinhaDe } from '../model/linha';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import { descontoDaLinha } from './desconto';
import type { Colunas, Numero } from './numero';
import { precoComDesconto } from './preco-com-desconto';

/** One id may name a table in each company. */
interface TabelaDaEmpresa {
  empresaId: number;
  tabelaPrecoId: number;
}

type Preco = Colunas<TabelaPrecoProdutoModel, 'precoProduto' | 'percentualDesconto' | 'percentualDesconto1'>;

/** `buscaMelhorPrecoProdutoPorTabelas`: the row with the lowest net price, the first of equals. For integrations. */
export function melhorPreco<L extends Preco>(linhas: readonly L[]): L | undefined {
  const liquido = (linha: L) => precoComDesconto(linha.precoProduto, descontoDaLinha(linha));
  const comPreco = linhas.filter(({ precoProduto }) => (precoProduto ?? 0) > 0);
  return comPreco.reduce<L | undefined>(
    (melhor, linha) => (melhor && liquido(melhor) <= liquido(linha) ? melhor : linha),
    undefined,
  );
}

/** Only the first quantity bonus of a product counts, and only for its own price table. */
export function comCondicaoQb<L extends { tabelaPrecoId: number }>(
  linha: L,
  condicoes: readonly Colunas<LinhaDe<'CONDICAO_QB'>, 'tabelaPrecoId' | 'ped_bonif' | 'bonif'>[],
): L & { ped_bonif?: number; bonif?: number } {
  const [primeira] = condicoes;
  if (!primeira?.bonif || !primeira.ped_bonif || primeira.tabelaPrecoId !== linha.tabelaPrecoId) return linha;
  return { ...linha, ped_bonif: primeira.ped_bonif, bonif: primeira.bonif };
}

/** The price of the client's type, when the product has one that is lower. */
export function melhorPrecoDoCliente(
  melhor: number,
  precos: { precoVenda: Numero; precoVenda2: Numero; precoVenda3: Numero },
  tipoPreco: Numero,
): number {
  const porTipo = [precos.precoVenda, precos.precoVenda2, precos.precoVenda3];
  const doCliente = tipoPreco ? porTipo[tipoPreco - 1] : 0;
  return doCliente && doCliente > 0 ? Math.min(melhor, doCliente) : melhor;
}

/** The price table of a company part that keeps a copy of the order from a client; empty when there is none. */
export function tabelaProibida(
  permitidas: readonly { id: number; empresaId: number }[],
  partes: readonly (TabelaDaEmpresa & { tabelaPrecoNomeStr: string })[],
): string {
  const proibida = ({ tabelaPrecoId, empresaId }: TabelaDaEmpresa) =>
    !permitidas.some((tabela) => tabela.id === tabelaPrecoId && tabela.empresaId === empresaId);
  return partes.find(proibida)?.tabelaPrecoNomeStr ?? '';
}
