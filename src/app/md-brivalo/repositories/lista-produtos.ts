import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { emLista, onde, type Trecho } from '../../public/providers/banco/trecho';
import { listaDe } from '../../public/util/lista-de';
import type { PedidoTempModel } from '../model/pedido.model';
import { COLUNAS_DA_LISTAGEM } from '../model/produto-listagem.dto';
import { EstoqueDisponivel, type Empresas } from './estoque-disponivel';
import { condicoesDeProdutos, ordemDosProdutos, type FiltroProdutos } from './filtro-produtos';

/** What tells the lists of products apart. */
export interface Listagem {
  filtro?: FiltroProdutos;
  /** The order whose lines and companies count. */
  pedidoTemp?: PedidoTempModel;
  /** Ids joined by commas. With companies, a product needs stock rows in one of them, unless `semEstoque` is set. */
  empresasIds?: string;
  semEstoque?: boolean;
  condicoes?: readonly Trecho[];
  /** One row for each stock row `est` that meets this, instead of one for each product. */
  porLote?: Trecho;
  /** The stock in such a row, where it is not that of `est` alone. */
  estoqueDaLinha?: string;
  /** Which prices `tpp` of tables `t` count. The cheapest stands beside the product. */
  precos?: Trecho;
  /** One more table, and its columns. */
  juncao?: Trecho;
  /** Only with what is printed of a product: such a list may hold all of them. */
  enxuta?: boolean;
  /** A product may meet several of its rows, each a row of the list and of its pages. */
  repeteProdutos?: boolean;
  colunas?: string;
}

const COLUNAS = COLUNAS_DA_LISTAGEM.map((coluna) => `prod.${coluna}`).join(', ');

const COLUNAS_DO_PRECO = `, preco.precoProduto, preco.percentualDesconto AS descontoDaTabela, preco.percentualDesconto1,
                   preco.percentualgordura, preco.quantidade1, preco.quantidadeMaxima,
                   (SELECT descricao FROM TABELA_PRECO
                     WHERE id = preco.tabelaPrecoId AND empresaId = preco.empresaId) AS tabelaPrecoNome`;

/** After the discount of its table, as `descontoDaLinha` gives it. */
function maisBarato(precos: Trecho): string {
  return `LEFT JOIN TABELA_PRECO_PRODUTO preco ON preco.id = (
            SELECT tpp.id
              FROM TABELA_PRECO_PRODUTO tpp
              JOIN TABELA_PRECO t ON t.id = tpp.tabelaPrecoId AND t.empresaId = tpp.empresaId
             WHERE tpp.produtoId = prod.id AND tpp.precoProduto > 0 AND (${precos.sql})
             ORDER BY tpp.precoProduto * (100 - CASE WHEN tpp.percentualDesconto <> 0 THEN tpp.percentualDesconto
                                                     WHEN tpp.percentualDesconto1 > 0 THEN tpp.percentualDesconto1
                                                     ELSE 0 END), tpp.id
             LIMIT 1)`;
}

/**
 * The products of a page, chosen first, so that what stands beside a product is looked up for these alone. By name,
 * SQLite walks the index that begins with it and stops when the page is full. The "+" keeps it from beginning with all
 * products instead of the page.
 */
function paginaDe(filtro: FiltroProdutos, condicoes: readonly Trecho[], estoque: Trecho): Trecho {
  const { limite, offset = 0 } = filtro;
  const { sql, valores } = onde(condicoes);
  const porEstoque = filtro.ordem === 'estoque';
  return {
    sql: `JOIN (SELECT prod.id ${porEstoque ? `, ${estoque.sql} AS estoque` : ''}
                  FROM PRODUTO prod LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId${sql}
                 ORDER BY ${ordemDosProdutos(filtro)}
                 LIMIT ? OFFSET ?) pagina ON prod.id = +pagina.id`,
    valores: [...(porEstoque ? estoque.valores : []), ...valores, limite!, offset],
  };
}

/** The one statement behind all lists of products. */
@Service()
export class ListaProdutos {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly estoqueDisponivel = inject(EstoqueDisponivel);

  consulta({
    estoqueDaLinha = 'est.quantidade',
    filtro = {},
    pedidoTemp,
    porLote,
    precos,
    juncao,
    ...listagem
  }: Listagem): Trecho {
    const empresasIds = listaDe(listagem.empresasIds, ',').map(Number);
    const empresas: Empresas = (empresaId) => [
      ...(empresasIds.length ? [emLista(empresaId, empresasIds)] : []),
      ...this.estoqueDisponivel.empresasDoPedido(empresaId, pedidoTemp),
    ];
    const lotes = this.estoqueDisponivel.lotes('prod.id', empresas);
    // The first batch that has stock stands for the product.
    const est = porLote
      ? { ...porLote, sql: `est.produtoId = prod.id AND ${porLote.sql}` }
      : { ...lotes, sql: `est.id = (SELECT lote.id ${lotes.sql} ORDER BY lote.quantidade <= 0, lote.id LIMIT 1)` };

    const soma = this.estoqueDisponivel.soma('prod.id', empresas);
    const estoque = porLote
      ? this.estoqueDisponivel.descontaRetido({ sql: estoqueDaLinha, valores: [] }, 'prod.id', (empresaId) => [
          { sql: `${empresaId} = est.empresaId`, valores: [] },
        ])
      : this.estoqueDisponivel.descontaRetido(soma, 'prod.id', empresas);
    const { somaEstoqueLoteTotal, usaPedidoNEmpresas } = this.validaFlagsUtil;
    const total = somaEstoqueLoteTotal || usaPedidoNEmpresas ? soma : { sql: 'est.estoqueTotal', valores: [] };
    const estoqueTotal = this.estoqueDisponivel.descontaRetido(total, 'prod.id', empresas);

    const condicoes = [
      ...(listagem.condicoes ?? []),
      ...condicoesDeProdutos(filtro, empresasIds),
      ...(filtro.apenasComEstoque ? [{ ...estoque, sql: `${estoque.sql} > 0` }] : []),
    ];
    const comEstoque = { ...lotes, sql: `EXISTS (SELECT 1 ${lotes.sql})` };
    const pagina =
      filtro.limite === undefined || listagem.repeteProdutos
        ? undefined
        : paginaDe(filtro, [...condicoes, ...(empresasIds.length ? [comEstoque] : [])], estoque);
    const condicao = onde(pagina ? [] : condicoes);
    const colunas = listagem.enxuta
      ? {
          sql: `prod.id, prod.nome, prod.unidade, fab.nome AS nomeFabricante, ${estoque.sql} AS estoque`,
          valores: estoque.valores,
        }
      : this.colunasDaTela(estoque, estoqueTotal);
    return {
      sql: `SELECT ${colunas.sql}
                   ${precos ? COLUNAS_DO_PRECO : ''} ${listagem.colunas ?? ''}
              FROM PRODUTO prod ${pagina?.sql ?? ''} ${juncao?.sql ?? ''}
              ${precos ? maisBarato(precos) : ''}
              LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
              ${empresasIds.length && !listagem.semEstoque ? '' : 'LEFT'} JOIN estoque_lote est ON ${est.sql}
              LEFT JOIN empresa emp ON emp.id = est.empresaId
              LEFT JOIN TABELA_PRECO tab ON tab.id = ? AND tab.empresaId = ?
              LEFT JOIN item_pedido_temp ipt
                     ON ipt.produtoId = prod.id
                    AND ipt.id IN (SELECT MIN(linha.id) FROM item_pedido_temp linha
                                    WHERE linha.pedidoTempId = ? GROUP BY linha.produtoId)
              LEFT JOIN promocao promo
                     ON promo.id = COALESCE(ipt.promocaoId, ipt.promocaoCmvId) AND promo.empresaId = ipt.empresaId
              ${condicao.sql}
             ORDER BY ${ordemDosProdutos(filtro)}${listagem.repeteProdutos ? ' LIMIT ? OFFSET ?' : ''}`,
      valores: [
        ...colunas.valores,
        ...(pagina?.valores ?? []),
        ...(juncao?.valores ?? []),
        ...(precos?.valores ?? []),
        ...est.valores,
        ...[pedidoTemp?.tabelaPrecoId ?? null, pedidoTemp?.empresaId ?? null, pedidoTemp?.id ?? null],
        ...condicao.valores,
        ...(listagem.repeteProdutos ? [filtro.limite ?? -1, filtro.offset ?? 0] : []),
      ],
    };
  }

  private colunasDaTela(estoque: Trecho, estoqueTotal: Trecho): Trecho {
    return {
      sql: `${COLUNAS}, prod.fatorConversao, fab.nome AS nomeFabricante,
                   emp.fantasia AS empresaDescricao, est.nomeLocal, est.validadeLote AS validade,
                   ${estoque.sql} AS estoque, ${estoqueTotal.sql} AS estoqueTotal, tab.dataHoraFim,
                   ipt.id AS itemPedidoTempId, ipt.percDescontoAplicado AS percentualDesconto,
                   ipt.promocaoId, ipt.promocaoCmvId, promo.descricao AS descricaoPromocao,
                   EXISTS (SELECT 1 FROM item_pedido ip WHERE ip.produtoId = prod.id) AS positivado,
                   EXISTS (SELECT 1 FROM PRODUTO_SUGESTAO ps WHERE ps.produtoId = prod.id) AS sugestao,
                   EXISTS (SELECT 1 FROM TABELA_PRECO_PRODUTO tpp
                             JOIN TABELA_PRECO t ON t.id = tpp.tabelaPrecoId AND t.empresaId = tpp.empresaId
                            WHERE tpp.produtoId = prod.id AND t.promocional = 1) AS promocional,
                   EXISTS (SELECT 1 FROM promocao_produto pl
                             JOIN promocao lote ON lote.id = pl.promocaoId AND lote.empresaId = pl.empresaId
                            WHERE pl.produtoId = prod.id AND pl.empresaId = est.empresaId
                              AND lote.tipoPromocao = 'L') AS promocaoDeLote`,
      valores: [...estoque.valores, ...estoqueTotal.valores],
    };
  }
}
