import { inject } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import {
  comoTrecho,
  emLista,
  fixo,
  onde,
  type Opcional,
  sql,
  type Trecho,
  valor,
} from '../../public/providers/banco/trecho';
import { DateUtil } from '../../public/util/date.util';
import { periodo } from '../../public/util/periodo';
import type { LinhaDe } from '../model/linha';
import { VALOR_DAS_CESTAS } from './item-pedido-temp-ol.repository';
import { GenericRepository } from './generic.repository';
import { condicaoDe } from '../../public/providers/banco/condicao';
import type { Integracao } from '../contrato/integracao';
import { EnumStatusPedido, type PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { colunaUnidades } from '../regras/unidades';
import { itensEmNegociacao, itensSemVenda } from './por-enviar';
import { STATUS_RETENCAO, verbaLiberada } from './verba-retida.repository';

export type TabelaDeCabecalhos = 'pedido_temp' | 'pedido_negociacao_temp' | 'pedido_super_oferta_temp';

/** What tells the tables of headers apart. */
export interface Cabecalho {
  /** Column with the id of the order, to which company parts and lines belong. */
  pedidoId: 'id' | 'pedidoTempId';
  itens: 'item_pedido_temp' | 'item_pedido_negociacao_temp' | 'item_pedido_super_oferta_temp';
  /** Condition on the state `status` that the filter asks for. */
  comStatus: string;
  /** A back end shared by all sellers lists only the orders of the login's. */
  separaVendedores: boolean;
}

/** A row of the order list. `ORDEM`: 1 open, 2 finished, 3 sent. */
export type PedidoDaLista<T extends TabelaDeCabecalhos = 'pedido_temp'> = LinhaDe<T> & {
  uuid: string | null;
  ORDEM: number;
};

export type PedidoParaEnvio = Pick<
  LinhaDe<'pedido_temp'>,
  'id' | 'retornoPedidoId' | 'clienteId' | 'valorTotal' | 'valorSt' | 'dataPedido' | 'quantidadeItens' | 'statusPedido'
> & {
  razaoSocial: string;
  fantasia: string;
  /** Neither this nor `valorIpi` is part of `valorTotal`. */
  valorSuperOferta: number;
  valorIpi: number;
  /** Of its OL baskets, what was not sent. */
  valorNaCesta: number;
  /** Asked for at a better price, and not granted yet. */
  itensEmNegociacao: number;
  /** Bonuses and exchanges that lack a sale to go with. */
  itensSemVenda: number;
};

/** A product as it is exported: its `id` and `descricao`, `nome` of the supplier. */
export interface ProdutoExportado {
  id: number;
  quantidadeComprada: number;
  descricao: string;
  nome: string;
  codigoBarra: string;
  principioAtivo: string;
}

/** What is exported of a line as it is stored. */
const DA_LINHA = [
  'tabelaPrecoNomeStr',
  'percDescontoAplicado',
  'valor',
  'valorLiquidoItem',
  'valorSt',
  'valorProdutoRessarcimento',
  'pedidoTempMultiempresaId',
  'codLocal',
] as const satisfies (keyof LinhaDe<'item_pedido_temp'>)[];

/** A line as it is exported. */
export type ItemExportado = ProdutoExportado &
  Pick<LinhaDe<'item_pedido_temp'>, (typeof DA_LINHA)[number]> & {
    despAcessoriasItem?: number;
    /** Those that the price is for, where the account is paid by volume. */
    unidades: number | null;
    /** With ST and accessory expenses. */
    total: number;
    /** Of the whole line, which no total contains. */
    ipi: number;
  };

/** Days are yyyy-mm-dd; what is not given does not narrow the list. */
export interface FiltroPedidos {
  vendedorId?: number;
  /** The device's id of the order, or the server's. */
  codigoPedido?: number;
  inicio?: string;
  fim?: string;
  statusPedido?: number;
}

/** `dataPedido` begins with dd/mm/yyyy, which does not sort. */
const DIA = `substr(ped.dataPedido, 7, 4) || '-' || substr(ped.dataPedido, 4, 2) || '-' || substr(ped.dataPedido, 1, 2)`;

/** What the headers of the orders and of their sub-orders have in common. */
export class RepositorioCabecalho<T extends TabelaDeCabecalhos> extends GenericRepository<T> {
  protected readonly cargaInicialUtil = inject(CargaInicialUtil);
  protected readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly dateUtil = inject(DateUtil);

  constructor(
    tabela: T,
    protected readonly cabecalho: Cabecalho,
  ) {
    super(tabela);
  }

  /** The orders of these sellers in every state; none before the first download. */
  async findAllPedidoTempParaEnvio(vendedoresIds: readonly number[]): Promise<PedidoParaEnvio[]> {
    if (!(await this.sqliteProvider.jaSincronizado())) return [];
    const pedidoId = fixo(this.cabecalho.pedidoId);
    // LEFT: an order must be sent even when its client is gone from the last download.
    return this.findGeneric(
      sql`SELECT ped.id, ped.retornoPedidoId, ${fixo(this.ipiDoPedido)} AS valorIpi,
                 ped.clienteId, COALESCE(cli.razaoSocial, ped.clienteRazaoSocialStr, '') AS razaoSocial,
                 COALESCE(cli.fantasia, '') AS fantasia,
                 ped.valorTotal, ped.valorSt, ped.dataPedido, ped.quantidadeItens, ped.statusPedido,
                 COALESCE(oferta.total, 0) AS valorSuperOferta, COALESCE(cesta.porEnviar, 0) AS valorNaCesta,
                 ${fixo(itensEmNegociacao(`ped.${this.cabecalho.pedidoId}`))} AS itensEmNegociacao,
                 ${fixo(itensSemVenda(`ped.${this.cabecalho.pedidoId}`))} AS itensSemVenda
            FROM ${this.tabela} ped LEFT JOIN CLIENTE cli ON cli.id = ped.clienteId
            LEFT JOIN (SELECT pedidoTempId, SUM(valorTotal) AS total FROM pedido_super_oferta_temp GROUP BY pedidoTempId) oferta
                   ON oferta.pedidoTempId = ped.${pedidoId}
            LEFT JOIN (${fixo(VALOR_DAS_CESTAS)}) cesta ON cesta.pedidoTempId = ped.${pedidoId}
           WHERE ${emLista('ped.vendedorId', vendedoresIds)}`,
    );
  }

  /** The order list: open orders first, then the finished ones, each group with its newest first. */
  findAllPedidos(): Promise<PedidoDaLista<T>[]> {
    return this.pedidosEmOrdem('', '');
  }

  /** With further columns, of joined tables. */
  protected pedidosEmOrdem<L extends PedidoDaLista<T>>(
    colunas: string,
    juncoes: string,
    quais?: Opcional,
  ): Promise<L[]> {
    const { cabecalho, externoUtil } = this;
    const separa = cabecalho.separaVendedores && externoUtil.instanceDbServerName === 'sqlServer';
    const completos = onde([
      // Without a state or a client it is an order that was never completed.
      sql`ped.statusPedido IS NOT NULL AND ped.clienteIdStr <> ''`,
      separa && emLista('ped.vendedorId', this.cargaInicialUtil.listaVendedoresIds),
      quais,
    ]);
    return this.findGeneric(
      sql`SELECT ped.*, CASE ped.statusPedido WHEN 2 THEN 1 WHEN 0 THEN 2 ELSE 3 END AS ORDEM,
                 (SELECT parte.pedidoZeltUUID FROM pedido_temp_multiempresa parte
                   WHERE parte.pedidoTempId = ped.${fixo(cabecalho.pedidoId)} ORDER BY parte.id LIMIT 1) AS uuid${fixo(colunas)}
            FROM ${this.tabela} ped ${fixo(juncoes)}${completos}
           ORDER BY ORDEM, ${fixo(DIA)} DESC, ped.dataPedido DESC, ped.id DESC`,
    );
  }

  /** What the client was sent today, in one of these states. */
  findAllPedidosEnviadosHoje(
    clienteIdStr: string,
    statusPedidosComplemento: readonly number[] = [EnumStatusPedido.ENVIADO],
  ): Promise<
    (Pick<
      LinhaDe<'pedido_temp'>,
      'id' | 'vendedorId' | 'retornoPedidoId' | 'dataPedido' | 'dataEnvioPedido' | 'valorTotal'
    > &
      Pick<PedidoParaEnvio, 'valorSuperOferta' | 'valorIpi'>)[]
  > {
    const deHoje = onde([
      condicaoDe('clienteIdStr', clienteIdStr),
      condicaoDe('substr(dataEnvioPedido, 1, 10)', this.dateUtil.hoje()),
      emLista('statusPedido', statusPedidosComplemento),
    ]);
    return this.findGeneric(
      sql`SELECT ped.id, vendedorId, retornoPedidoId, dataPedido, dataEnvioPedido, valorTotal, ${fixo(this.ipiDoPedido)} AS valorIpi,
                 COALESCE((SELECT SUM(oferta.valorTotal) FROM pedido_super_oferta_temp oferta
                            WHERE oferta.pedidoTempId = ped.${fixo(this.cabecalho.pedidoId)}), 0) AS valorSuperOferta
            FROM ${this.tabela} ped${deHoje}`,
    );
  }

  /** Company parts with budget that may be released. */
  findAllVerbaPedidosParaExclusao(listaStatusRetencao: readonly number[]): Promise<PedidoTempMultiEmpresaModel[]> {
    return this.findGeneric(sql`SELECT parte.* ${partesComVerbaLiberada(listaStatusRetencao)}`);
  }

  /** The lines of an order for its PDF and its spreadsheet. */
  findItensPedidosPDF(pedidoId: number, _integracao?: Pick<Integracao, 'exportaDespesas'>): Promise<ItemExportado[]> {
    return this.itensParaExportar(pedidoId);
  }

  protected itensParaExportar(
    pedidoId: number,
    { descricao, exportaDespesas = false }: { descricao?: string; exportaDespesas?: boolean } = {},
  ): Promise<ItemExportado[]> {
    const { utilizaRegraZonaFranca } = this.validaFlagsUtil;
    const despesas = 'COALESCE(it.despAcessoriasItem, 0)';
    return this.produtosParaExportar(
      this.cabecalho.itens,
      pedidoId,
      `, ${DA_LINHA.map((coluna) => `it.${coluna}`).join(', ')},
       ${this.unidadesNoPapel} AS unidades,
       ${this.totalDaLinha}${utilizaRegraZonaFranca ? ` + ${despesas}` : ''} AS total,
       COALESCE(${this.ipiDaLinha}, 0) AS ipi
       ${exportaDespesas || utilizaRegraZonaFranca ? `, ${despesas} AS despAcessoriasItem` : ''}`,
      descricao,
    );
  }

  /** Of a line `it`: null where its quantity says them. */
  protected get unidadesNoPapel(): string {
    return this.validaFlagsUtil.usaRegraVolumeSankhya ? colunaUnidades(this.validaFlagsUtil) : 'NULL';
  }

  /** Of a line `it`, as the order's own total counts it. */
  protected get totalDaLinha(): string {
    return `${colunaUnidades(this.validaFlagsUtil)} * (it.valorLiquidoItem + COALESCE(it.valorSt, 0))`;
  }

  /** Of an order `ped`. */
  protected get ipiDoPedido(): string {
    const { itens, pedidoId } = this.cabecalho;
    return `COALESCE((SELECT SUM(${this.ipiDaLinha}) FROM ${itens} it WHERE it.pedidoTempId = ped.${pedidoId}), 0)`;
  }

  private get ipiDaLinha(): string {
    const { calculaStIpiPesoProduto } = this.validaFlagsUtil;
    return calculaStIpiPesoProduto ? `${colunaUnidades(this.validaFlagsUtil)} * it.valorRepasse` : '0';
  }

  /** Of a table or a subquery with `pedidoTempId`, `produtoId`, `quantidadeComprada` and the name that the line kept. */
  protected produtosParaExportar<L extends ProdutoExportado>(
    linhas: string,
    pedidoId: number,
    colunas: string,
    descricao = 'prod.nome',
  ): Promise<L[]> {
    const nome = `COALESCE(NULLIF(${descricao}, ''), it.produtoNomeStr, '')`;
    // LEFT: a line stays in the export when its product is gone from the last download.
    return this.findGeneric(
      `SELECT it.produtoId AS id, it.quantidadeComprada, ${nome} AS descricao, COALESCE(fab.nome, '') AS nome,
              COALESCE(prod.codigoBarra, '') AS codigoBarra,
              COALESCE(prod.principioAtivo, '') AS principioAtivo${colunas}
         FROM ${linhas} it
         LEFT JOIN PRODUTO prod ON prod.id = it.produtoId
         LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
        WHERE it.pedidoTempId = ? ORDER BY ${semAcento(nome)}, it.id`,
      [pedidoId],
    );
  }

  // For integrations: the app itself calls none of these

  findAllPedidosFiltro(filtro: FiltroPedidos): Promise<LinhaDe<T>[]> {
    const { vendedorId, codigoPedido, inicio, fim, statusPedido } = filtro;
    const codigo = codigoPedido !== undefined && valor(codigoPedido);
    const escolhidos = onde([
      (inicio || fim) && periodo(DIA, inicio ?? '', fim ?? ''),
      vendedorId !== undefined && sql`ped.vendedorId = ${valor(vendedorId)}`,
      codigo && sql`ped.id = ${codigo} OR ped.retornoPedidoId = ${codigo}`,
      statusPedido !== undefined && comoTrecho(this.cabecalho.comStatus, [statusPedido]),
    ]);
    return this.findGeneric(sql`SELECT ped.* FROM ${this.tabela} ped${escolhidos} ORDER BY ${fixo(DIA)}, ped.id`);
  }

  /** Orders with budget that may be released. */
  findAllVerbaPedidoParaExclusaoByStatusPedido(listaStatusRetencao: readonly number[]): Promise<LinhaDe<T>[]> {
    const pedidos = sql`SELECT parte.pedidoTempId ${partesComVerbaLiberada(listaStatusRetencao)}`;
    return this.findGeneric(
      sql`SELECT ped.* FROM ${this.tabela} ped WHERE ped.${fixo(this.cabecalho.pedidoId)} IN (${pedidos})`,
    );
  }

  findAllVerbaPedidoParaExclusaoVorlan(): Promise<LinhaDe<T>[]> {
    return this.findAllVerbaPedidoParaExclusaoByStatusPedido(STATUS_RETENCAO);
  }
}

function partesComVerbaLiberada(listaStatusRetencao: readonly number[]): Trecho {
  const liberada = verbaLiberada(listaStatusRetencao);
  return sql`FROM pedido_temp_multiempresa parte
            WHERE parte.id IN (SELECT verba.pedidoTempMultiempresaId FROM verba_retida verba WHERE ${liberada})`;
}
