import type { Cliente } from './clientes.ts';
import { EMPRESAS } from './empresas.ts';
import { loteDe } from './estoque.ts';
import type { Gerador } from './gerador.ts';
import { GERAL } from './precos.ts';
import type { Produto } from './produtos.ts';
import { centavos, umEmCada } from './sorteio.ts';

interface Promocao {
  id: number;
  descricao: string;
  /** A open, F and S closed, L one stock batch. */
  tipo: 'A' | 'F' | 'S' | 'L';
  /** From this quantity on, this discount in percent. */
  degraus: readonly (readonly [quantidade: number, desconto: number])[];
  produtos: Produto[];
  /** Comes with the product of the promotion, which then sets the price itself. */
  brinde?: Produto;
  /** Products of one supplier that the order must hold. */
  mix?: number;
  /** Units that the order must hold. */
  minimo?: number;
}

function promocoesCom(produtos: readonly Produto[]): Promocao[] {
  const doGrupo = (grupo: string, de: number, ate: number) =>
    produtos.filter(({ apresentacao }) => apresentacao.grupo === grupo).slice(de, ate);
  return [
    {
      id: 501,
      descricao: 'LEVE MAIS GENÉRICOS',
      tipo: 'A',
      degraus: [
        [5, 12],
        [20, 15],
        [60, 18],
      ],
      produtos: doGrupo('GENÉRICOS', 0, 40),
      minimo: 20,
    },
    {
      id: 502,
      descricao: 'SEMANA DA HIGIENE E BELEZA',
      tipo: 'A',
      degraus: [[3, 15]],
      produtos: doGrupo('HIGIENE E BELEZA', 0, 60),
      mix: 3,
    },
    {
      id: 503,
      descricao: 'KIT GRIPE E RESFRIADO',
      tipo: 'F',
      degraus: [[1, 16]],
      produtos: doGrupo('GENÉRICOS', 40, 46),
    },
    {
      id: 504,
      descricao: 'KIT PRIMEIROS CUIDADOS DO BEBÊ',
      tipo: 'F',
      degraus: [[2, 14]],
      produtos: doGrupo('HIGIENE E BELEZA', 60, 64),
    },
    {
      id: 505,
      descricao: 'PACOTE FECHADO DE SIMILARES',
      tipo: 'S',
      degraus: [[10, 20]],
      produtos: doGrupo('SIMILARES', 0, 8),
    },
    {
      id: 506,
      descricao: 'LOTE PRÓXIMO DO VENCIMENTO',
      tipo: 'L',
      degraus: [[1, 30]],
      produtos: produtos.filter(({ vencimento }) => vencimento === 2).slice(0, 30),
    },
  ];
}

/** One product each, since the price stands in the promotion. */
function promocoesPireth(produtos: readonly Produto[]): Promocao[] {
  const abertas = produtos.filter(umEmCada(120)).map((produto, i): Promocao => {
    const descricao = `PROMOÇÃO ${produto.nome}`;
    return { id: 601 + i, descricao, tipo: 'A', degraus: [[6, 10]], produtos: [produto], brinde: produtos[i] };
  });
  return [...abertas, ...promocoesCom(produtos).filter(({ tipo }) => tipo === 'F')];
}

export function geraPromocoes(gerador: Gerador, produtos: readonly Produto[], clientes: readonly Cliente[]): void {
  const promocoes = gerador.conta.emTipoIntegracao === 'PIRETH' ? promocoesPireth(produtos) : promocoesCom(produtos);
  const porEmpresa = promocoes.flatMap((promocao) => EMPRESAS.map(({ id }) => ({ promocao, empresaId: id })));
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
      cmvMinimo: 80,
      prazoId: 3,
      ignorarLimitePrazo: 'N',
      flexivel: 'S',
      comissao: 2,
      ...(promocao.brinde && precosPireth(promocao.produtos[0])),
    })),
  );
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
          comissao: 2,
          comissaoProduto: 2,
          cmvMinimo: 80,
          precoMinimoPromocao: centavos(produto.custo * 1.02),
          ordemExibicao: ordem + 1,
          numeroLote: promocao.tipo === 'L' ? loteDe(produto, 0) : '',
        })),
      ),
    ),
  );
  gerador.insere(
    'promocao_produto',
    porEmpresa.flatMap(({ promocao: { id, brinde }, empresaId }) =>
      brinde ? [{ promocaoId: id, produtoId: brinde.id, empresaId, brinde: 'S', quantidadeBrinde: 1 }] : [],
    ),
  );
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
    promocoes
      .filter(({ mix }) => mix)
      .flatMap(({ id, produtos: doMix }) => {
        return doMix.map((produto) => ({ produtoId: produto.id, promocaoId: id }));
      }),
  );
  const concessoes = clientes.flatMap(({ id }) =>
    promocoes
      .filter((promocao) => !umEmCada(5)({ id: id + promocao.id }))
      .map((promocao) => ({ clienteId: id, promocaoId: promocao.id, tabelaPrecoId: GERAL })),
  );
  gerador.insere('cliente_promocao', concessoes);
  gerador.insere('promocao_cliente', concessoes);
  geraKits(
    gerador,
    promocoes.filter(({ tipo }) => tipo === 'F'),
    clientes,
  );
}

function precosPireth({ preco }: Produto) {
  return {
    desconto_comercial: 5,
    desconto_financeiro: 1,
    preco_venda1: centavos(preco * 0.9),
    preco_venda2: centavos(preco * 0.88),
    preco_venda3: centavos(preco * 0.92),
  };
}

/** The kits are the closed promotions under the same ids, since some integrations know them only as such. */
function geraKits(gerador: Gerador, kits: readonly Promocao[], clientes: readonly Cliente[]): void {
  gerador.insere(
    'KIT',
    kits.flatMap(({ id, descricao, produtos, degraus: [[quantidade, desconto]] }) => {
      const valor = centavos(
        produtos.reduce((soma, { preco }) => soma + centavos(preco * (1 - desconto / 100)) * quantidade, 0),
      );
      return EMPRESAS.map((e) => ({ id, descricao, empresaId: e.id, tipoPromocao: 'F', valor }));
    }),
  );
  gerador.insere(
    'KIT_PRODUTO',
    kits.flatMap(({ id, produtos }) =>
      EMPRESAS.flatMap((e) =>
        produtos.map((produto) => ({ kitId: id, promocaoId: id, empresaId: e.id, produtoId: produto.id })),
      ),
    ),
  );
  gerador.insere(
    'KIT_CLIENTE',
    clientes.flatMap(({ id }) => kits.map((kit) => ({ clienteId: id, kitId: kit.id }))),
  );
}
