/*
 * Derives the suggestions from the orders of the last 90 days and from the product list. One
 * ranking by quantity sold feeds both the best sellers of all clients and those of each city,
 * while the featured products depend on their ids alone. Several tables get the same rows, either
 * as they are or repeated for each company.
 */
import { EMPRESAS, FILIAL } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import type { Pedido } from './pedidos.ts';
import type { Produto } from './produtos.ts';
import { umEmCada } from './sorteio.ts';

/** What the app puts forward to the seller: replenishment, best sellers, featured products. */
export function geraSugestoes(gerador: Gerador, produtos: readonly Produto[], pedidos: readonly Pedido[]): void {
  const recentes = pedidos.filter(({ diasAtras }) => diasAtras <= 90);
  // Groups and sets keep the order in which things are first met, so `qtdOrdem` runs from 1 to at
  // most 12 along the client's orders as given, not by quantity.
  const reposicao = [...Map.groupBy(recentes, ({ cliente }) => cliente.id)].flatMap(([clienteId, seus]) => {
    const comprados = new Set(seus.flatMap(({ itens }) => itens.map(({ produto }) => produto.id)));
    return [...comprados].slice(0, 12).map((produtoId, i) => ({ clienteId, produtoId, qtdOrdem: i + 1 }));
  });
  gerador.insere('REPOSICAO_GARANTIDA', reposicao);
  gerador.insere('CHECK_REPOSICAO_GARANTIDA', reposicao);
  gerador.insere('CHECK_REPOSICAO_GARANTIDA_2', reposicao);

  const maisVendidos = maisVendidosEm(recentes).slice(0, 60);
  gerador.insere('VENDA_GARANTIDA', emCadaEmpresa(maisVendidos));
  gerador.insere('CHECK_VENDA_GARANTIDA', emCadaEmpresa(maisVendidos));

  // Each city is ranked from its own clients' orders, so its list can differ from the overall one.
  gerador.insere(
    'PRODUTO_POR_CIDADE',
    [...Map.groupBy(recentes, ({ cliente }) => cliente.cidade.codigo)].flatMap(([cidadeId, daCidade]) =>
      maisVendidosEm(daCidade)
        .slice(0, 40)
        .map(({ produtoId }) => ({ produtoId, cidadeId })),
    ),
  );

  const destaques = produtos.filter(umEmCada(90)).map(({ id }) => ({ produtoId: id }));
  gerador.insere('PRODUTO_SUGESTAO', destaques);
  gerador.insere('CHECK_FOCO', emCadaEmpresa(destaques));
  gerador.insere('GANHE_MAIS', emCadaEmpresa(destaques));
  gerador.insere('PRODUTO_BONIFICACAO', emCadaEmpresa(destaques));
  gerador.insere('PRODUTO_CONTAGEM', maisVendidos);
  gerador.insere('PRODUTO_TROCA', maisVendidos);
}

/**
 * Equal quantities go by the lower product id, so the ranking doesn't depend on the order of the
 * input.
 */
function maisVendidosEm(pedidos: readonly Pedido[]) {
  const itens = pedidos.flatMap((pedido) => pedido.itens);
  return [...Map.groupBy(itens, ({ produto }) => produto.id)]
    .map(([produtoId, vendas]) => ({ produtoId, quantidade: vendas.reduce((soma, v) => soma + v.quantidade, 0) }))
    .sort((a, b) => b.quantidade - a.quantidade || a.produtoId - b.produtoId);
}

/** The branch puts forward fewer. */
function emCadaEmpresa<L extends object>(linhas: readonly L[]): (L & { empresaId: number })[] {
  // The branch loses positions 0, 3, 6 and so on: of 60 rows it keeps 40, without the top one.
  // FILIAL is compared by identity, so it must be the very object in EMPRESAS.
  return EMPRESAS.flatMap((empresa) =>
    linhas.filter((_, i) => empresa !== FILIAL || i % 3).map((linha) => ({ ...linha, empresaId: empresa.id })),
  );
}
