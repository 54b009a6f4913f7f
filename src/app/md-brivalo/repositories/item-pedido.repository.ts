/*
 * Reads orders that the server knows, with their lines, the ERP's answers to them and the figures
 * of the sales reports. The queries run on the local database and write nothing. Reports on whole
 * orders share one SELECT and differ only in their filters, while goals and sales by condition are
 * grouped from the lines. Joined master data may be missing, so several columns can be null
 * although the order or line is there.
 */
import { inject, Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, onde, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import { periodo } from '../../public/util/periodo';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import { condicaoDe, type Operador } from '../../public/providers/banco/condicao';
import { doVendedor } from './do-vendedor';
import { comissaoMedia, descontoMedio, VENDIDO } from './medias-das-vendas';
import { type Meta, metasDe } from './metas';
import { type Agrupamento, resumoDoPedido, type ResumoItens } from './resumo-de-itens';

type ItemPedido = LinhaDe<'item_pedido'>;
/**
 * Without the three keys, which ItemRetornado takes from the line itself: they are there even when
 * the ERP has given no answer.
 */
type RetornoDoItem = Omit<LinhaDe<'retorno_status_item_pedido'>, 'id' | 'pedidoId' | 'produtoId'>;

/** A line with what the ERP answered to it; `id` is that of the product. */
export type ItemRetornado = Pick<ItemPedido, 'id' | 'valorLiquidoItem' | 'valorSt' | 'tabelaPrecoId' | 'promocaoId'> & {
  /**
   * Null as long as no answer exists for the product in that order.
   */
  [coluna in keyof RetornoDoItem]: RetornoDoItem[coluna] | null;
} & {
  pedidoId: number;
  produtoId: number;
  /**
   * Holds the id of the item_pedido row, the only one here that tells apart two lines of the same
   * product.
   */
  itemPedidoTempId: number;
  nome: string;
  principioAtivo: string | null;
  codigoBarra: string;
  nomeFabricante: string;
  nomeGrupoProduto: string;
  preco: number;
  quantidadeComprada: number;
  percDescontoAplicado: number;
  precoTotal: number;
  descricaoTabelaPreco: string;
};

/** An order in the sales reports. The averages are in days and in percent of its value. */
export type PedidoDoRelatorio = LinhaDe<'pedido'> & {
  /**
   * The same number as the order's own `valor`, under the name the reports use.
   */
  totalValor: number;
  nomeVendedor: string | null;
  razaoSocial: string | null;
  empresaNome: string | null;
  prazoMedidoTotal: number | null;
  descontoMedioTotal: number | null;
  comissaoMediaTotal: number | null;
  /** The state in the ERP; null until it has one. */
  descricaoStatus: string | null;
  /** Units that the ERP left out. */
  quantidadeCortada: number | null;
};

/**
 * What was sold under one condition, net of discounts and without ST.
 */
export interface VendaDaPolitica {
  tabelaPrecoDescricao: string;
  totalValor: number;
}

/**
 * The column names carry no alias, so this fits only a query that reads item_pedido alone; in a
 * join, `quantidade` or `valorLiquidoItem` could become ambiguous.
 */
const LIQUIDO = 'SUM(quantidade * valorLiquidoItem)';

/** The lines of the orders as the ERP returned them. Days are yyyy-mm-dd. */
@Service()
export class ItemPedidoRepository extends repositorioDe('item_pedido') {
  private readonly relogio = inject(Relogio);

  findAllRetornoItemPedido(pedidoId: number): Promise<ItemRetornado[]> {
    // Joining on the lowest id keeps one row for each line even if the ERP answered several times;
    // a plain join on order and product would repeat the line. Answers are found by product, so
    // two lines of one product in an order show the same answer. precoTotal leaves out the ST.
    return this.findGeneric(
      `SELECT it.produtoId AS id, it.id AS itemPedidoTempId, it.pedidoId, it.produtoId, it.produtoNome AS nome,
              prod.principioAtivo, COALESCE(prod.codigoBarra, '') AS codigoBarra, it.fabricanteNome AS nomeFabricante,
              it.grupoNome AS nomeGrupoProduto, it.valor AS preco, it.quantidade AS quantidadeComprada,
              it.percentualDescontoAplicado AS percDescontoAplicado, it.valorLiquidoItem, it.valorSt,
              it.valorLiquidoItem * it.quantidade AS precoTotal, it.tabelaPrecoId,
              it.tabelaPrecoDescricao AS descricaoTabelaPreco, it.promocaoId,
              ret.quantidadeFaturada, ret.valorUnitario, ret.status, ret.observacao
         FROM item_pedido it
         LEFT JOIN PRODUTO prod ON prod.id = it.produtoId
         LEFT JOIN retorno_status_item_pedido ret
                ON ret.id = (SELECT MIN(id) FROM retorno_status_item_pedido
                              WHERE pedidoId = it.pedidoId AND produtoId = it.produtoId)
        WHERE it.pedidoId = ? ORDER BY ${semAcento('it.produtoNome')}, it.id`,
      [pedidoId],
    );
  }

  /** By the device's number of the order, which has several on the server when it was split by stock location. */
  findAllRetornoStatusItemPedidoTempMultiEmpresa(
    pedidoTempId: number,
  ): Promise<LinhaDe<'retorno_status_item_pedido'>[]> {
    // Used twice below: once for the order's own number on the server, once for those of its
    // parts. A part or order not yet answered has a null number, which matches nothing.
    const pedido = valor(pedidoTempId);
    return this.findGeneric(
      sql`SELECT * FROM retorno_status_item_pedido
           WHERE pedidoId IN (SELECT retornoPedidoId FROM pedido_temp WHERE id = ${pedido}
                              UNION SELECT retornoPedidoId FROM pedido_n_empresa_temp WHERE pedidoTempId = ${pedido})
           ORDER BY id`,
    );
  }

  /** What the client has paid for the product, the last price first. */
  findOneUltimoPrecoDoCliente(
    produtoId: number,
    clienteId: number,
  ): Promise<(Pick<ItemPedido, 'produtoId' | 'valorLiquidoItem' | 'quantidade'> & { dataPedido: string })[]> {
    // All purchases come back, not just the latest, so a caller that wants the last price takes
    // the first row. Of orders with the same dataPedido the line with the higher id comes first.
    // The list is empty if the client never bought the product.
    return this.findGeneric(
      `SELECT it.produtoId, ped.dataPedido, it.valorLiquidoItem, it.quantidade
         FROM item_pedido it JOIN pedido ped ON ped.id = it.pedidoId
        WHERE it.produtoId = ? AND ped.clienteId = ? ORDER BY ped.dataPedido DESC, it.id DESC`,
      [produtoId, clienteId],
    );
  }

  /** As the summary of an order on the device, at list prices. */
  findAllResumoItensPoliticasFornecedor(
    agrupamento: Agrupamento | '',
    pedidoId?: number | Operador,
    nomeFabricante?: string,
  ): Promise<ResumoItens[]> {
    // Without pedidoId there is no condition and the summary covers every order in the table. An
    // Operador in its place allows comparisons other than equality.
    return this.findGeneric(
      resumoDoPedido({
        itens: 'item_pedido',
        condicoes: pedidoId === undefined ? [] : [condicaoDe('it.pedidoId', pedidoId)],
        agrupamento,
        nomeFabricante,
      }),
    );
  }

  /** What was sold under the conditions of logistics operators, by one seller or by all. */
  findAllByRelatoriosOl(startDate: string, endDate: string, vendedorId?: number): Promise<VendaDaPolitica[]> {
    // A line counts when its condition's description is found among the cod_cond values, so the
    // link is by text and not by id.
    const vendidos = onde([
      sql`it.tabelaPrecoDescricao IN (SELECT cod_cond FROM cond_ol_rel)`,
      periodo('ped.dataPedido', startDate, endDate),
      doVendedor('ped.vendedorId', vendedorId),
    ]);
    // A condition without sales in the period has no row, rather than one with 0.
    return this.findGeneric(
      sql`SELECT it.tabelaPrecoDescricao, SUM(it.quantidade * it.valorLiquidoItem) AS totalValor
            FROM pedido ped JOIN item_pedido it ON it.pedidoId = ped.id${vendidos}
           GROUP BY it.tabelaPrecoDescricao`,
    );
  }

  findAllByRelatorioVendaPedidoCliente(
    startDate: string,
    endDate: string,
    clienteId: number,
  ): Promise<PedidoDoRelatorio[]> {
    // Both filters must hold: the client's orders within the period.
    return this.pedidosDoRelatorio(
      condicaoDe('ped.clienteId', clienteId),
      periodo('ped.dataPedido', startDate, endDate),
    );
  }

  /** That order alone, or none. */
  findAllByPedido(pedidoId: number): Promise<PedidoDoRelatorio[]> {
    return this.pedidosDoRelatorio(condicaoDe('ped.id', pedidoId));
  }

  /** The goals of the products against what this month's orders hold of them; of one seller or of all. */
  findAllByMetaSuperavit(vendedorId?: number): Promise<(Meta & { produto: string })[]> {
    const metas = metasDe('META_PRODUTO', ['produto'], vendedorId);
    // The first seven characters of today's date are year and month, so the pattern has the form
    // yyyy-mm% and takes in each day of the current month. The clock comes from Relogio, which
    // lets a test set the month.
    const doMes = onde([
      fixo(VENDIDO),
      sql`ped.dataPedido LIKE ${valor(`${dataDoBanco(this.relogio.agora()).slice(0, 7)}%`)}`,
      doVendedor('ped.vendedorId', vendedorId),
    ]);
    // Goals and sales meet by product name, so a name that differs in any way finds no match. The
    // inner join also drops goals of products that sold nothing this month. With emQuantidade 1
    // units are compared, otherwise value. An objective of 100 with 120 sold gives falta = -20,
    // and as the smallest falta comes first, goals that were passed lead the list.
    return this.findGeneric(
      sql`SELECT produto, emQuantidade, objetivo, vendido AS venda, objetivo - vendido AS falta
            FROM (SELECT meta.*, CASE emQuantidade WHEN 1 THEN vendas.unidades ELSE vendas.valor END AS vendido
                    FROM (${metas}) meta
                    JOIN (SELECT it.produtoNome, SUM(it.quantidade) AS unidades,
                                 SUM(it.quantidade * it.valorLiquidoItem) AS valor
                            FROM pedido ped JOIN item_pedido it ON it.pedidoId = ped.id${doMes}
                           GROUP BY it.produtoNome) vendas ON vendas.produtoNome = meta.produto) metas
           ORDER BY falta`,
    );
  }

  /**
   * The one SELECT behind both report methods; the filters may name the columns of `ped`.
   */
  private pedidosDoRelatorio(...filtros: Trecho[]): Promise<PedidoDoRelatorio[]> {
    // Each order gives a single row: sums over its lines stand in subqueries, since a join with
    // item_pedido would repeat the order, and of several ERP answers only the one with the highest
    // id is joined. The LEFT JOINs keep an order whose seller, client, company or answer is not
    // there. The average discount sets list value against net value; the commission is set against
    // the net value.
    return this.findGeneric(
      sql`SELECT ped.*, ped.valor AS totalValor, ven.nome AS nomeVendedor, cli.razaoSocial, emp.fantasia AS empresaNome,
                 ret.descricaoStatus, ret.quantidadeCortada,
                 ped.prazoMedio AS prazoMedidoTotal,
                 ${fixo(comissaoMedia('ped.valor_comissao', `(SELECT ${LIQUIDO} FROM item_pedido WHERE pedidoId = ped.id)`))}
                   AS comissaoMediaTotal,
                 (SELECT ${fixo(descontoMedio('SUM(quantidade * valor)', LIQUIDO))}
                    FROM item_pedido WHERE pedidoId = ped.id) AS descontoMedioTotal
            FROM pedido ped
            LEFT JOIN VENDEDOR ven ON ven.id = ped.vendedorId
            LEFT JOIN CLIENTE cli ON cli.id = ped.clienteId
            LEFT JOIN empresa emp ON emp.id = ped.empresaId
            LEFT JOIN retorno_status_pedido ret
                   ON ret.id = (SELECT MAX(id) FROM retorno_status_pedido WHERE pedidoTempId = ped.id)${onde(filtros)}
           ORDER BY ped.dataPedido DESC, ped.id DESC`,
    );
  }

  // For integrations: the app itself does not call this

  /** By the server's number of the order. */
  findAllRetornoStatusItemPedidoTemp(retornoPedidoId: number): Promise<LinhaDe<'retorno_status_item_pedido'>[]> {
    // Takes the server's number as it is, without the lookup through pedido_temp, so it finds the
    // answers to that one number only and not those of other parts of a split order.
    return this.findGeneric('SELECT * FROM retorno_status_item_pedido WHERE pedidoId = ? ORDER BY id', [
      retornoPedidoId,
    ]);
  }
}
