import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import {
  emLista,
  fixo,
  juntaTrechos,
  onde,
  type Opcional,
  sql,
  type Trecho,
  umaPagina,
  valor,
} from '../../public/providers/banco/trecho';
import { listaDe } from '../../public/util/lista-de';
import type { PedidoTempModel } from '../model/pedido.model';
import { COLUNAS_DA_LISTAGEM } from '../model/produto-listagem.dto';
import { EstoqueDisponivel, type Empresas } from './estoque-disponivel';
import { condicoesDeProdutos, ordemDosProdutos, type FiltroProdutos } from './filtro-produtos';

/** The price beside a product. */
export interface PrecosListados {
  /** Which prices `tpp` of tables `t` count. */
  quais: Trecho;
  /** The first of them stands beside the product; without an order the cheapest does. */
  ordem?: Trecho;
  /** Of a product `prod` the stock beside that price. To find the price of each would take a sorted list too long. */
  estoque?: Trecho;
}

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
  estoqueDaLinha?: Trecho;
  /** Where several companies sell, the stock of a product is that of the one whose price stands beside it. */
  precos?: PrecosListados;
  /** The column that names that company where the price comes with `juncao`. */
  quemVende?: string;
  /** One more table, and its columns. */
  juncao?: Trecho;
  /** Only with what is printed of a product: such a list may hold all of them. */
  enxuta?: boolean;
  /** A product may meet several of its rows, each a row of the list and of its pages. */
  repeteProdutos?: boolean;
  colunas?: Trecho;
}

/** What a row shows of the stock. */
interface EstoqueListado {
  /** The stock row `est` beside it. */
  est: Trecho;
  estoque: Trecho;
  estoqueTotal: Trecho;
}

const COLUNAS = fixo(COLUNAS_DA_LISTAGEM.map((coluna) => `prod.${coluna}`).join(', '));

const COLUNAS_DO_PRECO = sql`, preco.precoProduto, preco.percentualDesconto AS descontoDaTabela, preco.percentualDesconto1,
                   preco.percentualgordura, preco.quantidade1, preco.quantidadeMaxima,
                   preco.empresaId AS empresaDoPreco, preco.tabelaPrecoId AS tabelaDoPrecoId,
                   (SELECT descricao FROM TABELA_PRECO
                     WHERE id = preco.tabelaPrecoId AND empresaId = preco.empresaId) AS tabelaPrecoNome`;

/** After the discount of its table, as `descontoDaLinha` gives it. */
const O_MAIS_BARATO = sql`tpp.precoProduto * (100 - CASE WHEN tpp.percentualDesconto <> 0 THEN tpp.percentualDesconto
                                                     WHEN tpp.percentualDesconto1 > 0 THEN tpp.percentualDesconto1
                                                     ELSE 0 END)`;

function precoAoLado({ quais, ordem = O_MAIS_BARATO }: PrecosListados): Trecho {
  return sql`LEFT JOIN TABELA_PRECO_PRODUTO preco ON preco.id = (
            SELECT tpp.id
              FROM TABELA_PRECO_PRODUTO tpp
              JOIN TABELA_PRECO t ON t.id = tpp.tabelaPrecoId AND t.empresaId = tpp.empresaId
             WHERE tpp.produtoId = prod.id AND tpp.precoProduto > 0 AND (${quais})
             ORDER BY ${ordem}, tpp.id
             LIMIT 1)`;
}

/**
 * The products of a page, chosen first, so that what stands beside a product is looked up for these alone. By name,
 * SQLite walks the index that begins with it and stops when the page is full. The "+" keeps it from beginning with all
 * products instead of the page.
 */
function paginaDe(filtro: FiltroProdutos, condicoes: readonly Opcional[], estoque: Trecho): Trecho {
  const porEstoque = filtro.ordem === 'estoque' && sql`, ${estoque} AS estoque`;
  return sql`JOIN (SELECT prod.id ${porEstoque}
                     FROM PRODUTO prod LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId${onde(condicoes)}
                    ORDER BY ${ordemDosProdutos(filtro)}
                    ${umaPagina(filtro)}) pagina ON prod.id = +pagina.id`;
}

/** The one statement behind all lists of products. */
@Service()
export class ListaProdutos {
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly estoqueDisponivel = inject(EstoqueDisponivel);

  consulta({ filtro = {}, pedidoTemp, precos, juncao, ...listagem }: Listagem): Trecho {
    const empresasIds = listaDe(listagem.empresasIds, ',').map(Number);
    const empresas: Empresas = (empresaId) => [
      ...(empresasIds.length ? [emLista(empresaId, empresasIds)] : []),
      ...this.estoqueDisponivel.empresasDoPedido(empresaId, pedidoTemp),
    ];
    const { quemVende = precos && empresasIds.length !== 1 ? 'preco.empresaId' : undefined } = listagem;
    const { est, estoque, estoqueTotal } = listagem.porLote
      ? this.linhaPorLote(listagem.porLote, listagem.estoqueDaLinha)
      : this.linhaPorProduto(quemVende ? soDe(quemVende, empresas) : empresas);

    const porPagina = filtro.limite !== undefined && !listagem.repeteProdutos;
    const deTodas = this.semRetido(this.estoqueDisponivel.soma('prod.id', empresas), empresas);
    const naPagina = quemVende ? (precos?.estoque ?? deTodas) : estoque;
    const lotes = this.estoqueDisponivel.lotes('prod.id', empresas);
    const exigeLote = empresasIds.length > 0 && !listagem.semEstoque;
    const condicoes = [
      ...(listagem.condicoes ?? []),
      ...condicoesDeProdutos(filtro, empresasIds),
      filtro.apenasComEstoque && sql`${porPagina ? naPagina : estoque} > 0`,
      exigeLote && (porPagina || quemVende) && sql`EXISTS (SELECT 1 ${lotes})`,
    ];
    const colunas = listagem.enxuta
      ? sql`prod.id, prod.nome, prod.unidade, fab.nome AS nomeFabricante, ${estoque} AS estoque`
      : colunasDaTela(estoque, estoqueTotal);
    return sql`SELECT ${colunas}
                   ${precos && COLUNAS_DO_PRECO} ${listagem.colunas}
              FROM PRODUTO prod ${porPagina && paginaDe(filtro, condicoes, naPagina)} ${juncao}
              ${precos && precoAoLado(precos)}
              LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
              ${(!exigeLote || quemVende) && sql`LEFT`} JOIN estoque_lote est ON ${est}
              LEFT JOIN empresa emp ON emp.id = est.empresaId
              LEFT JOIN TABELA_PRECO tab
                     ON tab.id = ${valor(pedidoTemp?.tabelaPrecoId ?? null)} AND tab.empresaId = ${valor(pedidoTemp?.empresaId ?? null)}
              LEFT JOIN item_pedido_temp ipt
                     ON ipt.produtoId = prod.id
                    AND ipt.id IN (SELECT MIN(linha.id) FROM item_pedido_temp linha
                                    WHERE linha.pedidoTempId = ${valor(pedidoTemp?.id ?? null)} GROUP BY linha.produtoId)
              LEFT JOIN promocao promo
                     ON promo.id = COALESCE(ipt.promocaoId, ipt.promocaoCmvId) AND promo.empresaId = ipt.empresaId
              ${!porPagina && onde(condicoes)}
             ORDER BY ${ordemDosProdutos(filtro)} ${listagem.repeteProdutos && umaPagina(filtro)}`;
  }

  /** A row for each batch. */
  private linhaPorLote(porLote: Trecho, quantidade = sql`est.quantidade`): EstoqueListado {
    const estoque = this.semRetido(quantidade, (empresaId) => [sql`${fixo(empresaId)} = est.empresaId`]);
    return { est: sql`est.produtoId = prod.id AND ${porLote}`, estoque, estoqueTotal: estoque };
  }

  /** A row for each product. The first batch that has stock stands for it. */
  private linhaPorProduto(empresas: Empresas): EstoqueListado {
    const { somaEstoqueLoteTotal, usaPedidoNEmpresas } = this.validaFlagsUtil;
    const est = sql`est.id = (SELECT lote.id ${this.estoqueDisponivel.lotes('prod.id', empresas)}
                       ORDER BY lote.quantidade <= 0, lote.id LIMIT 1)`;
    const soma = this.estoqueDisponivel.soma('prod.id', empresas);
    const total = somaEstoqueLoteTotal || usaPedidoNEmpresas ? soma : sql`est.estoqueTotal`;
    return { est, estoque: this.semRetido(soma, empresas), estoqueTotal: this.semRetido(total, empresas) };
  }

  private semRetido(quantidade: Trecho, empresas: Empresas): Trecho {
    return this.estoqueDisponivel.descontaRetido(quantidade, 'prod.id', empresas);
  }
}

/** The company in the column `quemVende` alone; of a product without a price all of them count. */
function soDe(quemVende: string, empresas: Empresas): Empresas {
  return (empresaId) => {
    const semPreco = juntaTrechos([sql`${fixo(quemVende)} IS NULL`, ...empresas(empresaId)], ' AND ');
    return [sql`${fixo(empresaId)} = ${fixo(quemVende)} OR ${semPreco}`];
  };
}

function colunasDaTela(estoque: Trecho, estoqueTotal: Trecho): Trecho {
  return sql`${COLUNAS}, prod.fatorConversao, fab.nome AS nomeFabricante,
                   emp.fantasia AS empresaDescricao, est.nomeLocal, est.validadeLote AS validade,
                   ${estoque} AS estoque, ${estoqueTotal} AS estoqueTotal, tab.dataHoraFim,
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
                              AND lote.tipoPromocao = 'L') AS promocaoDeLote`;
}
