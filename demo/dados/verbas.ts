import { HEITOR, MARINA, SUPERVISORA } from './contas.ts';
import { vendedoresDe, EMPRESAS } from './empresas.ts';
import { FORNECEDORES } from './fornecedores.ts';
import type { Gerador } from './gerador.ts';
import { ATACADO, GERAL } from './precos.ts';
import type { Produto } from './produtos.ts';
import { centavos, umEmCada } from './sorteio.ts';

/** No two sellers have the same, so that an order held to a colleague's shows. */
const DO_VENDEDOR: Readonly<Record<number, { pedidoMinimo: number; verba: number; comissao: readonly number[] }>> = {
  [SUPERVISORA.vendedorId]: { pedidoMinimo: 1000, verba: 3000, comissao: [1, 3] },
  [MARINA.vendedorId]: { pedidoMinimo: 200, verba: 1200, comissao: [2, 5] },
  [HEITOR.vendedorId]: { pedidoMinimo: 400, verba: 900, comissao: [2.5, 4] },
};

/** Budgets and commissions of the sellers, and the discounts that are not part of a price table. */
export function geraVerbas(gerador: Gerador, produtos: readonly Produto[]): void {
  const vendedores = vendedoresDe(gerador.conta).map(({ vendedorId }) => vendedorId);
  const daSerie = produtos.filter(umEmCada(20));
  const verbas = vendedores.flatMap((vendedorId) =>
    ['VERBA DE BONIFICAÇÃO', 'VERBA DE AÇÃO NO PONTO DE VENDA'].map((descricao) => {
      return { descricao, vendedorId, empresaId: 1, valorDisponivel: DO_VENDEDOR[vendedorId].verba };
    }),
  );
  gerador.insere('VERBA', verbas);
  gerador.insere('TABELA_PRECO_VERBA', [{ tabelaPrecoId: GERAL, verbaId: 1 }]);
  gerador.insere(
    'PRODUTO_VERBA',
    verbas.flatMap((_, i) =>
      daSerie.flatMap((produto, j) => {
        const geraConsome = j % 3;
        // The two budgets of a seller take turns.
        if (Math.floor(j / 3) % 2 !== i % 2) return [];
        // Selling one earns a few percent, giving one away costs its price.
        const valor = geraConsome === 1 ? produto.preco : centavos(produto.preco * 0.04);
        return { verbaId: i + 1, produtoId: produto.id, geraConsome, multiplo: 1, valor };
      }),
    ),
  );
  gerador.insere(
    'VERBA_VENDEDOR',
    vendedores.flatMap((vendedorId) =>
      EMPRESAS.map(({ id }) => ({
        vendedorId,
        empresaId: id,
        valorDisponivel: (2500 + 10 * vendedorId) / id,
        comissao: DO_VENDEDOR[vendedorId].comissao[0] / id,
        limite_comissao: DO_VENDEDOR[vendedorId].comissao[1] - id / 2,
      })),
    ),
  );
  gerador.insere(
    'VALOR_PEDIDO_VENDEDOR',
    vendedores.flatMap((vendedorId) =>
      [ATACADO, GERAL].map((tabelaPrecoId) => ({
        vendedorId,
        tabelaPrecoId,
        valorMinimoPedido: DO_VENDEDOR[vendedorId].pedidoMinimo * tabelaPrecoId,
      })),
    ),
  );
  gerador.insere(
    'COMISSAO_FABRICANTE',
    FORNECEDORES.map(({ id }) => ({ fabricanteId: id, percentualComissaoNormal: 2 + (id % 3) })),
  );
}
