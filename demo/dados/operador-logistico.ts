/*
 * Enters the conditions under which three suppliers deliver through a logistics operator.
 * CONDICOES is crossed with EMPRESAS once, and that list feeds the payment terms, the prices and
 * the link between condition, supplier and company. The id of a condition doubles as tabelaPrecoId
 * in the terms and prices, which ties them to its row in COND_OL.
 */
import type { Cliente } from './clientes.ts';
import { EMPRESAS, FILIAL, MATRIZ } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { GENERICOS, tabelasDe } from './precos.ts';
import { type Produto, produtoNa } from './produtos.ts';
import { centavos, umEmCada } from './sorteio.ts';

/** Conditions of the suppliers that deliver through a logistics operator. */
const CONDICOES = [
  { id: 701, fabricanteId: 1, descricao: 'OL ORVANTE - GERAL', desconto: 18, pedido: 300, parcela: 150, unidades: 10 },
  {
    id: 702,
    fabricanteId: 4,
    descricao: 'OL TERNAVI - LANÇAMENTOS',
    desconto: 22,
    pedido: 400,
    parcela: 180,
    unidades: 5,
  },
  {
    id: 703,
    fabricanteId: 12,
    descricao: 'OL SOLDARA - LINHA COMPLETA',
    desconto: 15,
    pedido: 250,
    parcela: 100,
    unidades: 12,
  },
];

/**
 * Keyed by company id. The entry is spread into the second term below, so a company without one
 * would get that term without description or instalments.
 */
const PARCELADO = {
  [MATRIZ.id]: { descricao: '30/45/60 DIAS', quantidadeParcela: 3 },
  [FILIAL.id]: { descricao: '30/60 DIAS', quantidadeParcela: 2 },
};

export function geraOperadorLogistico(
  gerador: Gerador,
  produtos: readonly Produto[],
  clientes: readonly Cliente[],
): void {
  const porEmpresa = CONDICOES.flatMap((condicao) =>
    EMPRESAS.map((empresa) => ({ condicao, empresa, empresaId: empresa.id })),
  );
  gerador.insere(
    'COND_OL',
    CONDICOES.map(({ id, descricao, pedido, parcela, unidades }) => {
      return {
        id,
        descricao,
        valorMinimoPedido: pedido,
        valorMinimoParcela: parcela,
        quantidadeMinimaUnidade: unidades,
      };
    }),
  );
  gerador.insere(
    'PRAZO_OL',
    porEmpresa.flatMap(({ condicao, empresaId }) => [
      { codigoPrazo: 1, descricao: '30 DIAS', quantidadeParcela: 1, tabelaPrecoId: condicao.id, empresaId },
      { codigoPrazo: 2, ...PARCELADO[empresaId], tabelaPrecoId: condicao.id, empresaId },
    ]),
  );
  // Only products of the condition's supplier get a price, 10% above the one produtoNa gives for
  // the company: 20.00 becomes 22.00. FILIAL has 3 points less discount, so 18 becomes 15 there.
  gerador.insere(
    'TABELA_PRECO_PRODUTO_OL',
    porEmpresa.flatMap(({ condicao, empresa, empresaId }) =>
      produtos
        .filter(({ fornecedor }) => fornecedor.id === condicao.fabricanteId)
        .map((produto) => ({
          tabelaPrecoId: condicao.id,
          produtoId: produto.id,
          empresaId,
          precoProduto: centavos(produtoNa(empresa, produto).preco * 1.1),
          percentualDesconto: condicao.desconto - 3 * Number(empresaId === FILIAL.id),
          quantidade1: 3,
        })),
    ),
  );
  gerador.insere(
    'COND_LAB_FILIAL_OL',
    porEmpresa.map(({ condicao, empresaId }) => {
      return { condOlId: condicao.id, fabricanteId: condicao.fabricanteId, empresaId };
    }),
  );
  // A client picked here is linked to the suppliers of all three conditions.
  gerador.insere(
    'CLIENTE_FABRICANTE_OL',
    clientes.filter(umEmCada(2)).flatMap(({ id }) => {
      return CONDICOES.map(({ fabricanteId }) => ({ clienteId: id, fabricanteId }));
    }),
  );
  // The logistics-operator report counts the sales under these price tables.
  gerador.insere(
    'cond_ol_rel',
    tabelasDe(gerador)
      .filter(({ id }) => id === GENERICOS)
      .map(({ descricao }) => ({ cod_cond: descricao })),
  );
}
