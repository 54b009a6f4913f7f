/*
 * Writes the promotions of all companies into their tables: headers, products with discount steps,
 * gifts, requirements, mixes, grants to clients and kits. promocoesDa supplies each company's
 * promotions with products already at that company's prices, and the flat list of promotion and
 * company pairs built from them feeds every insert. Kits are derived last, from the closed
 * promotions in that list.
 */
import type { Cliente } from './clientes.ts';
import { EMPRESAS } from './empresas.ts';
import { loteDe } from './estoque.ts';
import type { Gerador } from './gerador.ts';
import { GERAL } from './precos.ts';
import type { Produto } from './produtos.ts';
import { type Promocao, promocoesDa } from './promocoes-da-empresa.ts';
import { centavos, umEmCada } from './sorteio.ts';

/**
 * The id alone is not enough to tell promotions apart, since companies reuse it with other
 * contents.
 */
interface PromocaoDaEmpresa {
  promocao: Promocao;
  empresaId: number;
}

export function geraPromocoes(gerador: Gerador, produtos: readonly Produto[], clientes: readonly Cliente[]): void {
  const porEmpresa = EMPRESAS.flatMap((empresa) =>
    promocoesDa(empresa, gerador, produtos).map((promocao) => {
      return { promocao, empresaId: empresa.id };
    }),
  );
  // Conditions with a price of their own are spread last, so their flexivel replaces the S above.
  // Their price columns come from the first product, the only one such a promotion has.
  gerador.insere(
    'promocao',
    porEmpresa.map(({ promocao, empresaId }) => ({
      id: promocao.id,
      empresaId,
      descricao: promocao.descricao,
      tipoPromocao: promocao.tipo,
      dataHoraInicio: `${gerador.dia(-20)} 00:00:00`,
      dataHoraFim: `${gerador.dia(40)} 23:59:59`,
      quantidadeMinimaPromocao: promocao.minimo,
      valorMinimoParcela: 100,
      contaCorrente: 'S',
      tipoPagamento: 'BOLETO',
      cmvMinimo: promocao.cmvMinimo,
      prazoId: promocao.prazoId ?? 3,
      ignorarLimitePrazo: 'N',
      flexivel: 'S',
      comissao: promocao.comissao,
      ...(promocao.comPreco && { ...promocao.comPreco, ...precosPorTipo(promocao.produtos[0]) }),
    })),
  );
  // One row per product and step. A step ends one unit before the next begins: steps of 5, 20 and
  // 60 give 5 to 19, 20 to 59 and 60 to 999. The steps must therefore be in rising order.
  gerador.insere(
    'promocao_produto',
    porEmpresa.flatMap(({ promocao, empresaId }) =>
      promocao.produtos.flatMap((produto, ordem) =>
        promocao.degraus.map(([quantidade, desconto], i) => ({
          promocaoId: promocao.id,
          produtoId: produto.id,
          empresaId,
          precoProduto: produto.preco,
          percentualDesconto: desconto,
          quantidadeCombo: quantidade,
          quantidadeMinima: quantidade,
          quantidadeMaxima: (promocao.degraus[i + 1]?.[0] ?? 1000) - 1,
          brinde: 'N',
          produtoFixo: Number(promocao.tipo === 'F'),
          produtoObrigatorio: Number(promocao.tipo === 'F'),
          itemObrigatorio: Number(promocao.tipo === 'F'),
          mixObrigatorioFab: promocao.mix,
          prazo: promocao.prazo,
          comissao: promocao.comissao,
          comissaoProduto: promocao.comissao,
          cmvMinimo: promocao.cmvMinimo,
          precoMinimoPromocao: centavos(produto.custo * 1.02),
          ordemExibicao: ordem + 1,
          numeroLote: promocao.tipo === 'L' ? loteDe(produto, 0) : '',
        })),
      ),
    ),
  );
  // Gifts share the table with the products and are told apart by brinde. The quantity follows
  // from the id: 601 gives 2 units, 602 gives 3 and 603 gives 1.
  gerador.insere(
    'promocao_produto',
    porEmpresa.flatMap(({ promocao: { id, brinde }, empresaId }) =>
      brinde ? [{ promocaoId: id, produtoId: brinde.id, empresaId, brinde: 'S', quantidadeBrinde: 1 + (id % 3) }] : [],
    ),
  );
  // A promotion without a minimum gets no row here.
  gerador.insere(
    'promocao_requisitos',
    porEmpresa
      .filter(({ promocao }) => promocao.minimo)
      .map(({ promocao, empresaId }) => ({
        promocaoId: promocao.id,
        empresaId,
        quantidadeMinima: promocao.minimo,
        nome: promocao.descricao,
        pendencia: `Leve ao menos ${promocao.minimo} unidades`,
      })),
  );
  gerador.insere(
    'PRODUTO_MIX',
    porEmpresa
      .filter(({ promocao }) => promocao.mix)
      .flatMap(({ promocao }) => promocao.produtos.map(({ id }) => ({ produtoId: id, promocaoId: promocao.id }))),
  );
  // Grants name no company, so the Map keeps one entry per id. Where companies share an id the
  // last one's table would win, but they agree: 507 is under the wholesale table in both, the
  // others under the general one.
  const tabelas = new Map(porEmpresa.map(({ promocao }) => [promocao.id, promocao.tabelaPrecoId ?? GERAL]));
  // Leaves out the pairs that umEmCada(5) picks by the sum of both ids, so clients differ in the
  // promotions they get.
  const concessoes = clientes.flatMap(({ id }) =>
    [...tabelas]
      .filter(([promocaoId]) => !umEmCada(5)({ id: id + promocaoId }))
      .map(([promocaoId, tabelaPrecoId]) => ({ clienteId: id, promocaoId, tabelaPrecoId })),
  );
  gerador.insere('cliente_promocao', concessoes);
  // The same rows under a second name; both tables have to stay equal.
  gerador.insere('promocao_cliente', concessoes);
  geraKits(
    gerador,
    porEmpresa.filter(({ promocao }) => promocao.tipo === 'F'),
    clientes,
  );
}

/** By the price type of the client. */
function precosPorTipo({ preco }: Produto) {
  // A list price of 10.00 gives 9.00, 8.80 and 9.20.
  return {
    preco_venda1: centavos(preco * 0.9),
    preco_venda2: centavos(preco * 0.88),
    preco_venda3: centavos(preco * 0.92),
  };
}

/** The kits are the closed promotions under the same ids, since some integrations know them only as such. */
function geraKits(gerador: Gerador, kits: readonly PromocaoDaEmpresa[], clientes: readonly Cliente[]): void {
  gerador.insere(
    'KIT',
    kits.map(({ promocao: { id, descricao, produtos, degraus }, empresaId }) => {
      // Only the first step is read, which suffices as closed promotions have just one.
      const [[quantidade, desconto]] = degraus;
      // The unit price is rounded before it is multiplied: 10.00 less 14% is 8.60, and two units
      // add 17.20.
      const valor = centavos(
        produtos.reduce((soma, { preco }) => soma + centavos(preco * (1 - desconto / 100)) * quantidade, 0),
      );
      return { id, descricao, empresaId, tipoPromocao: 'F', valor };
    }),
  );
  gerador.insere(
    'KIT_PRODUTO',
    kits.flatMap(({ promocao: { id, produtos }, empresaId }) =>
      produtos.map((produto) => ({ kitId: id, promocaoId: id, empresaId, produtoId: produto.id })),
    ),
  );
  // A kit of both companies, such as 503, must reach a client once. Head office kits 503 and 504
  // and branch kits 503 and 505 leave three ids.
  const kitsIds = [...new Set(kits.map(({ promocao }) => promocao.id))];
  // Unlike the promotions, kits go to every client without exception.
  gerador.insere(
    'KIT_CLIENTE',
    clientes.flatMap(({ id }) => kitsIds.map((kitId) => ({ clienteId: id, kitId }))),
  );
}
