/*
 * Fills the tables that belong to the integration type of the account. geraDaIntegracao looks the
 * type up in PROPRIAS and hands generator and data to the function found there; a type without an
 * entry inserts nothing. Those functions turn products, clients and companies into rows and insert
 * them, and some are shared: two types run kaldor, two the margin ranges, and tembra joins vorlan
 * with what RUVENA has. Many rates and codes are worked out from ids and positions, so they can be
 * traced back by arithmetic.
 */
import type { Dados } from './dados.ts';
import { type Empresa, EMPRESAS, FILIAL, MATRIZ } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { aliquotasNa, geraClassesFiscais, gruposDaNota } from './impostos.ts';
import { geraFaixasDeMargem, vorlan } from './integracao-vorlan.ts';
import { inserePrazos, PRAZO_RESERVADO, PRAZOS } from './prazos.ts';
import { ATACADO, GERAL, tabelasDe } from './precos.ts';
import { CODIGO_DO_GRUPO, type Produto, produtoNa } from './produtos.ts';
import { centavos, umEmCada } from './sorteio.ts';

/** The tables that only one integration reads. */
const PROPRIAS: Record<string, (gerador: Gerador, dados: Dados) => void> = {
  HADREL_MULTI_EMPRESAS: geraFaixasDeMargem,
  IVRA: ivra,
  KALDOR: kaldor,
  KALDOR_MULTI_EMPRESAS: kaldor,
  NEXILO: geraFaixasDeMargem,
  PC_SISTEMAS: pcSistemas,
  PIRETH: pireth,
  QUARVO: quarvo,
  QUEMBO_PROTHEUS: quemboProtheus,
  RUVENA: operacaoPorEstado,
  SANKHYA: sankhya,
  SAP: sap,
  TEMBRA: tembra,
  VORLAN: vorlan,
  WENDRO: wendro,
};

/**
 * The order counts: the position, 0 for PR and 1 for SC, goes into rates and codes below, and
 * operacaoPorEstado matches it with the position of the company in EMPRESAS.
 */
const ESTADOS = ['PR', 'SC'];

export function geraDaIntegracao(gerador: Gerador, dados: Dados): void {
  PROPRIAS[gerador.conta.emTipoIntegracao]?.(gerador, dados);
}

function ivra(gerador: Gerador, { produtos }: Dados): void {
  gerador.insere(
    'PRODUTO_DESCONTO',
    produtos.filter(umEmCada(3)).map(({ id }) => ({ produtoId: id, tabelaPrecoId: GERAL, empresaId: 1 })),
  );
}

function kaldor(gerador: Gerador, { produtos, clientes }: Dados): void {
  geraClassesFiscais(gerador, clientes, produtos);
  gerador.insere(
    'SBT_KALDOR',
    EMPRESAS.flatMap((e) => aliquotasNa(e).map((taxa) => ({ ...taxa, ...gruposDaNota(taxa), empresaId: e.id }))),
  );
  // Codes above 20 start from 27, the others from 25, and SC adds 3: code 21 would give 27 in PR
  // and 30 in SC.
  gerador.insere(
    'SBT_PMC',
    Object.values(CODIGO_DO_GRUPO).flatMap((codigo) =>
      ESTADOS.map((uf, i) => ({
        idNfProduto: Number(codigo),
        uf,
        redutorPmc: (Number(codigo) > 20 ? 27 : 25) + 3 * i,
      })),
    ),
  );
  gerador.insere(
    'TPMPF',
    produtos.filter(umEmCada(3)).flatMap((produto) => {
      return ESTADOS.map((uf, i) => ({ produtoId: produto.id, uf, pmpf: centavos(produto.preco * (1.3 + i / 20)) }));
    }),
  );
  gerador.insere(
    'UFXES',
    EMPRESAS.flatMap(({ id }) => ESTADOS.map((uf) => ({ empresaId: id, uf, cod_opesai: '1' }))),
  );
  // The rate changes with blocks of 500 ids, from 3 to 5: id 499 gets 3, id 500 gets 4, id 1000
  // gets 5 and id 1500 gets 3 again.
  gerador.insere(
    'produto_repasse_kaldor',
    produtos
      .filter(umEmCada(4))
      .map(({ id }) => ({ produtoId: id, empresaId: 1, percentualRepasse: 3 + (Math.floor(id / 500) % 3) })),
  );
  // The slice takes positions 100 to 159. Adding both ids varies the rate: client 7 with product
  // 101 gives 3 + 108 % 3 = 3, with product 102 it gives 4.
  gerador.insere(
    'PRODUTO_RESSARCIMENTO',
    clientes.filter(umEmCada(7)).flatMap(({ id }) =>
      produtos.slice(100, 160).map((produto) => {
        return {
          clienteId: id,
          produtoId: produto.id,
          tabelaPrecoId: GERAL,
          percentualDesconto: 3 + ((id + produto.id) % 3),
        };
      }),
    ),
  );
}

function pcSistemas(gerador: Gerador, { produtos }: Dados): void {
  // The find has to succeed: a group that a company has no rate for would leave this undefined,
  // and reading mva from it below would throw.
  const taxaDe = ({ apresentacao }: Produto, empresa: Empresa) =>
    aliquotasNa(empresa).find(({ grupoProduto }) => grupoProduto === CODIGO_DO_GRUPO[apresentacao.grupo])!;
  /** `estado`: 0 at home. */
  const deCadaEstado = <L extends object>(linha: (produto: Produto, empresa: Empresa, estado: number) => L) =>
    produtos.flatMap((produto) =>
      EMPRESAS.flatMap((empresa) =>
        ESTADOS.map((uf, estado) => ({
          produtoId: produto.id,
          empresaId: empresa.id,
          uf,
          ...linha(produtoNa(empresa, produto), empresa, estado),
        })),
      ),
    );
  gerador.insere(
    'SBT_PC_SISTEMAS',
    deCadaEstado((produto, empresa, estado) => {
      const taxa = taxaDe(produto, empresa);
      return { ...taxa, mva: taxa.mva + 4 * estado };
    }),
  );
  gerador.insere(
    'SBT_WINTHOR',
    deCadaEstado(({ apresentacao }, _, estado) => ({ codSt: Number(CODIGO_DO_GRUPO[apresentacao.grupo]) + estado })),
  );
  // Here the position of the company is added, not that of the state: the first company has the
  // codes that SBT_WINTHOR gives to PR, the second those it gives to SC. Rates after a company's
  // first four are left out.
  gerador.insere(
    'SBT_TRIB_WINTHOR',
    EMPRESAS.flatMap((empresa, i) =>
      aliquotasNa(empresa)
        .slice(0, 4)
        .map((taxa) => ({ ...taxa, codSt: Number(taxa.grupoProduto) + i })),
    ),
  );
  // These are fractions, not percentages: icms is 0.12 in PR and about 0.07 in SC. Freight for
  // company 1 is 0.02 in PR and 0.03 in SC.
  gerador.insere(
    'DADOS_RENTABILIDADE',
    deCadaEstado(({ custo }, { id }, estado) => ({
      custoFinanceiro: custo,
      icms: 0.12 - 0.05 * estado,
      pis: 0.0065,
      confins: 0.03,
      frete: 0.01 + 0.01 * (id + estado),
    })),
  );
  gerador.insere(
    'DADOS_COMISSAO',
    tabelasDe(gerador).flatMap((tabela) =>
      produtos.map(({ id }) => ({ produtoId: id, tabelaPrecoId: tabela.id, perComissao: tabela.comissao / 100 })),
    ),
  );
}

function pireth(gerador: Gerador, { produtos }: Dados): void {
  // The general price table has promotions of its own; the others have all.
  gerador.insere(
    'TABELA_PRECO_PROMOCAO',
    [601, 602, 603].map((idPromocao) => ({ idPromocao, idCondicao: GERAL })),
  );
  gerador.insere(
    'CMV_OL',
    produtos.filter(umEmCada(30)).map(({ id, custo }) => ({ produtoId: id, precoCusto: centavos(custo * 0.95) })),
  );
}

/**
 * A range holds positions in the product list, not ids, and its end is left out, as quarvo cuts it
 * with slice: [0, 30] is the first 30 products. The keys of vende become codCliTipo.
 */
interface Combo {
  tipoCombo: string;
  descricao: string;
  quantidadeVenda: number;
  quantidadeBonus: number;
  /** From and to which product: sold to each type of client, and given. */
  vende: Record<string, readonly [number, number]>;
  da: readonly [number, number];
}

/** The last one sells what the first one gives, so that only one of them can be had. */
const COMBOS: readonly Combo[] = [
  {
    tipoCombo: 'A',
    descricao: 'COMPRE 12 E GANHE 2',
    quantidadeVenda: 12,
    quantidadeBonus: 2,
    vende: { F: [0, 30], P: [0, 20] },
    da: [30, 40],
  },
  {
    tipoCombo: 'B',
    descricao: 'DOBRADINHA DA SEMANA',
    quantidadeVenda: 6,
    quantidadeBonus: 1,
    vende: { F: [40, 70], P: [50, 70] },
    da: [70, 80],
  },
  {
    tipoCombo: 'A',
    descricao: 'LEVE 10 E GANHE 3',
    quantidadeVenda: 10,
    quantidadeBonus: 3,
    vende: { F: [20, 35], P: [10, 35] },
    da: [80, 90],
  },
];

/**
 * The overlap that COMBOS speaks of lies at positions 30 to 34, which the first combo gives and
 * the third sells to both types of client.
 */
function quarvo(gerador: Gerador, { produtos, clientes }: Dados): void {
  // The code comes from the position, C01 to C03, so moving a combo in the list renames it in all
  // three tables.
  const combos = COMBOS.map((combo, i) => ({ ...combo, codCombo: `C0${i + 1}` }));
  const linhas = ({ codCombo, tipoCombo }: (typeof combos)[number], [de, ate]: readonly [number, number]) =>
    produtos.slice(de, ate).map(({ id }) => ({ codCombo, tipoCombo, produtoId: id }));
  gerador.insere('COMBOCAB', combos);
  gerador.insere(
    'COMBODETVDA',
    combos.flatMap((combo) =>
      Object.entries(combo.vende).flatMap(([codCliTipo, quais]) =>
        linhas(combo, quais).map((linha) => ({ ...linha, codCliTipo })),
      ),
    ),
  );
  gerador.insere(
    'COMBODETBON',
    combos.flatMap((combo) => linhas(combo, combo.da)),
  );
  // The term is entered once per price table, and its code is read again for PRAZO_CLIENTE, which
  // keeps the clients on a term that exists.
  const ponderado = { codigo: 10, descricao: '28/56 DIAS PONDERADO', dias: [28, 56], acrescimo: 0, valorMinimo: 500 };
  for (const { id } of tabelasDe(gerador))
    inserePrazos(gerador, [{ ...ponderado, ponderado: id === GERAL ? 4 : 3 }], id);
  gerador.insere(
    'PRAZO_CLIENTE',
    clientes.filter(umEmCada(2)).map(({ id }) => ({ clienteId: id, codigoPrazo: ponderado.codigo })),
  );
}

const VENDA_FUTURA = { codigo: '2', descricao: 'VENDA FUTURA' };

function quemboProtheus(gerador: Gerador, { produtos, clientes }: Dados): void {
  // The id decides the second operation: client 7 gets codes 1 and 3, client 8 codes 1 and 2.
  gerador.insere(
    'tipo_operacao_cliente',
    clientes.flatMap(({ id }) => [
      { clienteId: id, codigo: '1', descricao: 'VENDA' },
      id % 2 ? { clienteId: id, codigo: '3', descricao: 'BONIFICAÇÃO' } : { clienteId: id, ...VENDA_FUTURA },
    ]),
  );
  const contado = produtos[9];
  gerador.insere(
    'CLIENTE_CONTAGEM_ESTOQUE',
    clientes.filter(umEmCada(2)).map(({ id }) => {
      return { clienteId: id, produtoId: contado.id, nomeProduto: contado.nome, qnt: 1 + (id % 9) };
    }),
  );
  // The ids are given here, from 1 on, because the discounts below have to point at them.
  const unidades = produtos
    .filter(umEmCada(10))
    .map(({ id, nome }, i) => ({ id: i + 1, produtoId: id, descricao: nome }));
  gerador.insere('UN_DESCONTO', unidades);
  gerador.insere(
    'DESCONTO_PROGRESSIVO',
    unidades.flatMap(({ id }) => [
      { unDescontoId: id, quantidade: 10, percentualDesconto: 11 + (id % 3) },
      { unDescontoId: id, quantidade: 50, percentualDesconto: 16 + (id % 3) },
    ]),
  );
}

function sankhya(gerador: Gerador, { produtos, clientes }: Dados): void {
  const argumentos = ['CLIENTES PARECIDOS COMPRAM', 'FALTOU NO ÚLTIMO PEDIDO', 'MARGEM MAIOR PARA A LOJA'];
  gerador.insere(
    'NC_ARGUMENTOS',
    argumentos.map((descricao) => ({ descricao })),
  );
  // Up to six neighbouring products per client, starting at id % 200: client 205 gets positions 5
  // to 10. argumentoId goes 1, 2, 3 and round again, and relies on NC_ARGUMENTOS, filled without
  // ids just before, numbering its rows from 1 in order.
  gerador.insere(
    'NC_RECOMENDACAO',
    clientes.flatMap(({ id, vendedor }) =>
      produtos.slice(id % 200, (id % 200) + 6).map((produto, i) => ({
        clienteId: id,
        vendedorId: vendedor.vendedorId,
        argumentoId: 1 + (i % argumentos.length),
        produtoId: produto.id,
      })),
    ),
  );
  gerador.insere(
    'TABELA_PRECO_NEGOCIACAO',
    produtos
      .filter(umEmCada(2))
      .flatMap(({ id }) => [
        { tabelaPrecoId: GERAL, produtoId: id, empresaId: MATRIZ.id },
        ...(id % 4 ? [] : [{ tabelaPrecoId: ATACADO, produtoId: id, empresaId: FILIAL.id }]),
      ]),
  );
  // Product 7 in client class 2 gets 2 + 8 = 10 points on top of the group's margin. The class has
  // to read as a number, or mva becomes NaN.
  gerador.insere(
    'SBT_SANKHYA',
    produtos.flatMap(({ id, apresentacao }) =>
      EMPRESAS.flatMap((empresa) =>
        aliquotasNa(empresa)
          .filter(({ grupoProduto }) => grupoProduto === CODIGO_DO_GRUPO[apresentacao.grupo])
          // Each product has a margin of its own, and each class of clients another one.
          .map((taxa) => ({
            ...taxa,
            mva: taxa.mva + (id % 5) + 4 * Number(taxa.classificacaoCliente),
            produtoId: id,
            empresaId: empresa.id,
          })),
      ),
    ),
  );
}

/** Everything may be sold, but for a few products in one of the companies, and others outside one state. */
function sap(gerador: Gerador, { produtos }: Dados): void {
  // Company 1 may sell everything; for the others the multiples of 50 drop out, as id % 50 is then
  // 0 and fails the filter.
  gerador.insere(
    'PERMISSAO_VENDA_GERAL',
    produtos.flatMap(({ id }) =>
      EMPRESAS.filter((empresa) => empresa.id === 1 || id % 50).map((e) => ({ produtoId: id, empresaId: e.id })),
    ),
  );
  gerador.insere(
    'PERMISSAO_VENDA_CLIENTE',
    produtos.map((produto) => ({ produtoId: produto.id, uf: umEmCada(35)(produto) ? ESTADOS[1] : null })),
  );
}

function tembra(gerador: Gerador, dados: Dados): void {
  vorlan(gerador, dados);
  operacaoPorEstado(gerador);
}

/** What leaves the state of the company is another operation. */
function operacaoPorEstado(gerador: Gerador): void {
  gerador.insere('tipo_operacao', [{ codigo: '4', descricao: 'VENDA PARA OUTRO ESTADO' }]);
  // Position i pairs the company with its home state: the first has 1 in PR and 4 in SC, the
  // second the other way round. A company past the end of ESTADOS would get 4 everywhere.
  gerador.insere(
    'UFXES',
    EMPRESAS.flatMap(({ id }, i) =>
      ESTADOS.map((uf) => ({ empresaId: id, uf, cod_opesai: uf === ESTADOS[i] ? '1' : '4' })),
    ),
  );
}

/** The same terms as everywhere, under ids of their own and at other prices. */
function wendro(gerador: Gerador): void {
  // Read by position, so the order has to follow PRAZOS, with one factor per term. The ids count
  // from 101, which leaves 108 free for the reserved term as long as PRAZOS has no more than seven
  // entries.
  const coeficientes = [0.97, 0.98, 1, 1.005, 1.015, 1.03, 0.985];
  gerador.insere('PRAZO_PAGAMENTO', [
    ...PRAZOS.map(({ codigo, descricao }, i) => {
      return { id: 101 + i, codigoPrazo: codigo, descricao, coeficiente: coeficientes[i] };
    }),
    { id: 108, codigoPrazo: PRAZO_RESERVADO, descricao: 'CAMPANHA 40/60/80 DIAS', coeficiente: 0.99 },
  ]);
}
