/*
 * Fills the tables that modify or explain a price, combining products, price tables, payment terms
 * and companies. Prices come from precoNaTabela and terms from prazosNa, so these rows follow the
 * same tables and terms as their sources.
 */
import { EMPRESAS, MATRIZ } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { prazosNa } from './prazos.ts';
import { ATACADO, GERAL, precoNaTabela, tabelasDe } from './precos.ts';
import type { Produto } from './produtos.ts';
import { centavos, umEmCada } from './sorteio.ts';

/** What else bears on a price: bonus quantities, days by product line, bands of profitability. */
export function geraCondicoes(gerador: Gerador, produtos: readonly Produto[]): void {
  const tabelas = tabelasDe(gerador);
  gerador.insere(
    'CONDICAO_QB',
    produtos.filter(umEmCada(40)).flatMap(({ id }) => [
      { produtoId: id, tabelaPrecoId: GERAL, ped_bonif: 12, bonif: 1 },
      { produtoId: id, tabelaPrecoId: ATACADO, ped_bonif: 24, bonif: 3 },
    ]),
  );
  gerador.insere(
    'PRODUTO_VERBA_DISPLAY',
    produtos.filter(umEmCada(60)).map(({ id }) => {
      return { empresaId: 1, produtoId: id, tabelaPrecoId: GERAL, desconto_display: 4 };
    }),
  );
  gerador.insere(
    'PRAZO_LINHA_TABELA_PRECO',
    tabelas.flatMap(({ id: tabelaPrecoId }) =>
      prazosNa(MATRIZ, tabelaPrecoId).flatMap(({ codigo: prazoId, dias }) =>
        // Perfumery is paid one instalment earlier.
        [1, 2].map((linhaId) => ({ tabelaPrecoId, prazoId, linhaId, diasPrazo: dias.at(-linhaId) ?? dias[0] })),
      ),
    ),
  );
  // Tables with precifica set are left out. MELHOR PREÇO takes the percentage of the last band, so
  // 10 turns 20.00 into 18.00; every table used here needs at least one band. PMC starts from the
  // product's own price, not the table's.
  gerador.insere(
    'RELATORIO_PRECO',
    produtos.filter(umEmCada(10)).flatMap((produto) =>
      tabelas
        .filter(({ precifica }) => !precifica)
        .flatMap((tabela) => {
          const preco = precoNaTabela(produto, tabela);
          const coluna = { produtoId: produto.id, nomeProduto: produto.nome, tabelaPrecoId: tabela.id };
          return [
            { ...coluna, descricao: 'TABELA', valor: preco },
            { ...coluna, descricao: 'MELHOR PREÇO', valor: centavos(preco * (1 - tabela.faixas.at(-1)![1] / 100)) },
            { ...coluna, descricao: 'PMC', valor: centavos(produto.preco * 1.52) },
          ];
        }),
    ),
  );
  // Neighbouring bands share their limit. The first company changes band at 10 and 20, the second
  // at 8 and 16, so the order of EMPRESAS matters.
  gerador.insere(
    'RENTABILIDADE_FAIXAS',
    // The branch is content with less.
    EMPRESAS.flatMap(({ id }, i) => [
      { empresaId: id, descricao: 'BAIXA', valorInicial: -100, valorFinal: 10 - 2 * i, cor: '#b4434f' },
      { empresaId: id, descricao: 'MÉDIA', valorInicial: 10 - 2 * i, valorFinal: 20 - 4 * i, cor: '#a8651b' },
      { empresaId: id, descricao: 'BOA', valorInicial: 20 - 4 * i, valorFinal: 100, cor: '#1b7f4b' },
    ]),
  );
  gerador.insere('rentabilidade_acumulada', [{ vlrLiqItemTotal: 184_300, prcCusMedComTotal: 149_800 }]);
}
