/*
 * Writes the tables that belong to one family of integrations: tax rules by company, margin
 * shares, super offers and condition kits. The function vorlan runs the whole set, while the
 * margin bands are exported to be used on their own as well. Most figures are computed from
 * product ids, list positions or the company id, so they repeat from run to run. Using the company
 * id as a factor or addend is what makes the same offer or kit differ between the two companies.
 */
import type { Dados } from './dados.ts';
import { type Empresa, EMPRESAS } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { aliquotasNa, geraClassesFiscais, gruposDaNota } from './impostos.ts';
import { inserePrazos, type Prazo, PRAZOS } from './prazos.ts';
import { ATACADO, GERAL, linhaDePreco, type TabelaPreco } from './precos.ts';
import { type Produto, produtoNa } from './produtos.ts';
import { centavos, umEmCada } from './sorteio.ts';

/** Tax rules, margins, super offers and kits of VORLAN and TEMBRA. */
export function vorlan(gerador: Gerador, { produtos, clientes }: Dados): void {
  // Puts clients and products into the groups that the rates below are keyed by; both sides use
  // idNfCliente and idNfProduto.
  geraClassesFiscais(gerador, clientes, produtos);
  // aliquotaNormal is the rate on the marked-up base and aliquotaRetencao the one deducted from
  // the net price. For the exempt class, 12 with a markup of 33 is set against 15.96, and 1.33 *
  // 12 is 15.96 too, so no ST is left.
  gerador.insere(
    'SBT_VORLAN_TRIBUTACAO',
    EMPRESAS.flatMap((empresa) =>
      aliquotasNa(empresa).map((taxa) => ({
        codFilial: empresa.id,
        empresaId: empresa.id,
        ...gruposDaNota(taxa),
        baseIcmsRet: taxa.mva,
        aliquotaIcmsRet: taxa.aliquotaNormal,
        aliquotaIcms: taxa.aliquotaRetencao,
      })),
    ),
  );
  gerador.insere(
    'SBT_VORLAN_PRODUTO_PRECO_VENDA',
    produtos.map(({ id, preco }) => ({ produtoId: id, empresaId: 1, precoVenda: preco })),
  );
  // The five shares add up to 100, because what id % 5 adds to cmv it takes from mpm. Product 7
  // has 73 + 3 + 12 + 2 + 10.
  gerador.insere(
    'margem_venda',
    produtos.map(({ id }) => ({
      produtoId: id,
      cmv: 71 + (id % 5),
      perc_comis: 3,
      aliq_icms: 12,
      perc_frete: 2,
      mpm: 12 - (id % 5),
    })),
  );
  geraFaixasDeMargem(gerador, { produtos });
  gerador.insere(
    'margem_venda_frete',
    clientes.map(({ id }) => ({ clienteId: id, perc_frete: 2 })),
  );
  gerador.insere(
    'margem_venda_comis',
    produtos.map(({ id }) => ({ produtoId: id, perc_comissao: 3 })),
  );
  geraSuperOfertas(gerador, produtos);
  geraKitsDeCondicao(gerador, produtos);
}

/** How much discount leaves which margin, for the accounts with profitability version 7. */
export function geraFaixasDeMargem(gerador: Gerador, { produtos }: Pick<Dados, 'produtos'>): void {
  gerador.insere(
    'margem_faixas',
    produtos.filter(umEmCada(3)).map(({ id }) => {
      // Shifts the first three bands by 0 to 3 and keeps them falling: product 6 gets 22, 14 and
      // 8, above the fixed 2 of f4.
      const mais = id % 4;
      return { produtoid: id, f1: 20 + mais, f2: 12 + mais, f3: 6 + mais, f4: 2, qt_max: 500 };
    }),
  );
}

/**
 * A price table with its own payment terms and a rule for which products take part.
 */
interface SuperOferta extends TabelaPreco {
  prazos: readonly Prazo[];
  /** Every nth product; some are in both. */
  umEmCada: number;
}

/**
 * Each offer has a single band, a quantity and a discount. geraSuperOfertas reads only the first
 * and replaces the list, so a second band would be lost.
 */
const SUPER_OFERTAS: readonly SuperOferta[] = [
  {
    id: 801,
    descricao: 'SUPER OFERTA DO MÊS',
    fator: 0.82,
    faixas: [[1, 3]],
    comissao: 1,
    valorMinimoPedido: 200,
    dias: 30,
    prazos: PRAZOS,
    umEmCada: 40,
  },
  {
    id: 802,
    descricao: 'LIMPA ESTOQUE',
    fator: 0.7,
    faixas: [[1, 1]],
    comissao: 0.5,
    valorMinimoPedido: 600,
    dias: 10,
    prazos: [
      { codigo: 10, descricao: '15 DIAS', dias: [15], acrescimo: 0, valorMinimo: 0 },
      { codigo: 11, descricao: '15/30/45 DIAS', dias: [15, 30, 45], acrescimo: 0, valorMinimo: 0 },
    ],
    umEmCada: 30,
  },
];

function geraSuperOfertas(gerador: Gerador, produtos: readonly Produto[]): void {
  for (const superOferta of SUPER_OFERTAS) {
    const { id, descricao, dias, valorMinimoPedido, prazos } = superOferta;
    // The offer runs to the last second of its final day: 30 days from 2027-03-17 end on
    // 2027-04-16.
    const dataHoraFim = `${gerador.dia(dias)} 23:59:59`;
    gerador.insere(
      'TABELA_PRECO_SO',
      EMPRESAS.map((empresa) => {
        // The id serves as a factor: LIMPA ESTOQUE asks for 600 at company 1 and 1200 at company
        // 2, with instalments of at least half that.
        const minimo = valorMinimoPedido * empresa.id;
        const minimos = { valorMinimoPedido: minimo, valorMinimoParcela: minimo / 2 };
        return { id, descricao, empresaId: empresa.id, dataHoraFim, ...minimos };
      }),
    );
    const [[, desconto]] = superOferta.faixas;
    // Company 2 gets one point more discount and half the commission: the monthly offer goes from
    // 3 and 1 to 4 and 0.5. Only a copy is changed, so the constant stays the same for the next
    // company.
    const superOfertaNa = ({ id: empresaId }: Empresa): SuperOferta => ({
      ...superOferta,
      faixas: [[1, desconto + empresaId - 1]],
      comissao: superOferta.comissao / empresaId,
    });
    // The product is first turned into that of the company, so the offer starts from the company's
    // own price.
    gerador.insere(
      'tabela_preco_produto_so',
      EMPRESAS.flatMap((empresa) =>
        produtos
          .filter(umEmCada(superOferta.umEmCada))
          .map((produto) => linhaDePreco(produtoNa(empresa, produto), superOfertaNa(empresa), empresa.id)),
      ),
    );
    inserePrazos(gerador, prazos, id);
  }
}

function geraKitsDeCondicao(gerador: Gerador, produtos: readonly Produto[]): void {
  // Each kit takes ten products in a row and the next one as its gift: positions 0 to 9 with 10,
  // then 12 to 21 with 22. No product is in both kits. At least 23 products are needed, as
  // otherwise the second gift is undefined and reading its id throws.
  const kits = [
    { descricao: 'KIT BALCÃO', tabelaPrecoId: GERAL, minValor: 300, parcelaMinima: 150 },
    { descricao: 'KIT PRATELEIRA CHEIA', tabelaPrecoId: ATACADO, minValor: 500, parcelaMinima: 200 },
  ].map((kit, i) => ({
    ...kit,
    cod_cond: `K${i + 1}`,
    itens: produtos.slice(i * 12, i * 12 + 10),
    brinde: produtos[i * 12 + 10],
  }));
  // One row for each kit and company. KIT BALCÃO asks for 300 with instalments from 175 at company
  // 1, and for 600 with instalments from 200 at company 2.
  gerador.insere(
    'cond_kit',
    kits.flatMap(({ cod_cond, descricao, tabelaPrecoId, minValor, parcelaMinima }) =>
      EMPRESAS.map(({ id }) => {
        return {
          cod_cond,
          descricao,
          tabelaPrecoId,
          empresaID: id,
          minValor: minValor * id,
          parcelaMinima: parcelaMinima + 25 * id,
        };
      }),
    ),
  );
  // Items name no company, so both share the price: 12 percent under the product's base price,
  // 8.80 for one of 10.00. A full box is the closed quantity.
  gerador.insere(
    'cond_kit_prod',
    kits.flatMap(({ cod_cond, tabelaPrecoId, itens }) =>
      itens.map(({ id, preco, caixa }) => ({
        cod_cond,
        produtoId: id,
        tabelaPrecoId,
        preco: centavos(preco * 0.88),
        quantidadeMaxima: 100,
        quantidadeFechada: caixa,
      })),
    ),
  );
  // The first kit gives one unit of its gift, the second two.
  gerador.insere(
    'cond_kit_brinde',
    kits.map(({ cod_cond, brinde }, i) => ({ cod_cond, produtoId: brinde.id, quantBrinde: 1 + i })),
  );
  // The first item of each kit is its fixed product; it is also among the items above.
  gerador.insere(
    'cond_kit_prod_fixo',
    kits.map(({ cod_cond, itens }) => ({ cod_cond, produtoId: itens[0].id })),
  );
}
