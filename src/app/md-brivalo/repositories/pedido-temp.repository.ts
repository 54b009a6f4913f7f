import { inject, Service } from '@angular/core';
import { emLista, sql, valor } from '../../public/providers/banco/trecho';
import type { Integracao } from '../contrato/integracao';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { LinhaDe } from '../model/linha';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';
import { VENDA } from '../regras/tipo-de-venda';
import { contaTemSaldoDeVerba } from '../regras/verba';
import { VALOR_DAS_CESTAS } from './item-pedido-temp-ol.repository';
import { itensEmNegociacao, itensSemVenda, NAO_ENVIADO, POR_ENVIAR } from './por-enviar';
import {
  type ItemExportado,
  type PedidoDaLista,
  type ProdutoExportado,
  RepositorioCabecalho,
} from './repositorio-cabecalho';
import { type ParteRetornada, RetornosDosPedidos } from './retornos-dos-pedidos';
import { type Falta, SubpedidosRepository } from './subpedidos.repository';

/** The header of an order as its PDF and its spreadsheet show it, once for each of its company parts. */
export type DadosDoPedido = PedidoTempModel & {
  razaoSocial: string;
  fantasia: string;
  cpfCnpj: string;
  nomeVendedor: string;
  /** Another client who gets the delivery. */
  clienteDaEntrega: string | null;
  /** The sale type of an order that gives its goods away. */
  bonificacao: string | null;
  empresaDescricao: string | null;
  tabelaPrecoNome: string | null;
  prazoDescricao: string | null;
  /** Null in an order without parts. */
  parteId: number | null;
  valorDaParte: number | null;
};

/** Given or exchanged with the order. Without a part it comes from a combo or a kit. */
export type BonusExportado = ProdutoExportado &
  Partial<Pick<ItemExportado, 'unidades'>> & { pedidoTempMultiempresaId: number | null };

/** A line of a kit, whose value counts beside that of the company parts. */
export type ItemDeKitExportado = ProdutoExportado &
  Pick<
    LinhaDe<'ITEM_KIT_PEDIDO_TEMP'>,
    'cod_cond' | 'percDescontoAplicado' | 'valor' | 'valorLiquidoItem' | 'valorSt'
  > & {
    kitDescricao: string;
    empresaDescricao: string | null;
    prazoDescricao: string | null;
    valorDoKit: number;
    total: number;
  };

/** What the order list shows of an order beside its own columns. Null where there is no such row. */
export type PedidoDoCartao = PedidoDaLista & {
  /** 1: he is no longer one of the seller's clients. */
  semCliente: number;
  clienteRazaoSocial: string | null;
  clienteNomeFantasia: string | null;
  clienteCpfCnpj: string | null;
  vendedorNome: string | null;
  empresaDescricaoStr: string | null;
  /** What the ERP has made of it; empty until it has answered. */
  retornos: readonly ParteRetornada[];
  /** What a sent order still owes the server. */
  devidos: readonly Falta[];
  /** The sale type of an order that gives its goods away. */
  bonificacao: string | null;
  valorKitVorlanPedido: number | null;
  valorSuperOferta: number;
  valorIpi: number;
  /** What the seller's balance moves by; nothing where the ERP keeps none. */
  verbas: { gerada: number; consumida: number } | undefined;
  /** Of the baskets that the seller has not sent yet. */
  valorCestaOl: number | null;
  valorCestaOlEnviada: number | null;
  /** Asked for at a better price, and not granted yet. */
  itensEmNegociacao: number;
  /** Bonuses and exchanges that lack a sale to go with. */
  itensSemVenda: number;
};

/** Where the goods of an order are given away, what its client's agreement calls that; else null. */
const BONIFICACAO = `CASE WHEN ped.tipoVendaId <> ${VENDA} THEN
         COALESCE((SELECT MIN(tipoVendaDescricao) FROM CLIENTE_TIPO_VENDA
                    WHERE clienteId = ped.clienteId AND tipoVendaId = ped.tipoVendaId), 'BONIFICAÇÃO') END`;

const VERBAS_DOS_SUBPEDIDOS = `SELECT pedidoTempId, SUM(valorVerbaGerado) AS gerada, SUM(valorVerbaConsumido) AS consumida
         FROM (${['ITEM_PEDIDO_BONIFICACAO_TEMP', 'item_troca_pedido_temp', 'item_pedido_super_oferta_temp']
           .map((tabela) => `SELECT pedidoTempId, valorVerbaGerado, valorVerbaConsumido FROM ${tabela}`)
           .join(' UNION ALL ')}) linha
        GROUP BY pedidoTempId`;

@Service()
export class PedidoTempRepository extends RepositorioCabecalho<'pedido_temp'> {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);
  private readonly subpedidosRepository = inject(SubpedidosRepository);

  constructor() {
    super('pedido_temp', {
      pedidoId: 'id',
      itens: 'item_pedido_temp',
      comStatus: 'ped.retornoPedidoId IN (SELECT pedidoTempId FROM retorno_status_pedido WHERE status = ?)',
      separaVendedores: true,
    });
  }

  /** The rows of `findAllPedidos`, or those of these visits; none before the first download. */
  async findAllPedidosDoCartao(visitas?: readonly number[]): Promise<PedidoDoCartao[]> {
    if (!(await this.sqliteProvider.jaSincronizado())) return [];
    const pedidos = await this.pedidosEmOrdem<
      Omit<PedidoDoCartao, 'retornos' | 'devidos' | 'verbas'> &
        Record<'outrasGeradas' | 'outrasConsumidas', number | null>
    >(
      `, CASE WHEN cli.id IS NULL THEN 1 ELSE 0 END AS semCliente,
       COALESCE(cli.razaoSocial, ped.clienteRazaoSocialStr) AS clienteRazaoSocial, cli.fantasia AS clienteNomeFantasia, cli.cpfCnpj AS clienteCpfCnpj,
       ven.nome AS vendedorNome, emp.fantasia AS empresaDescricaoStr,
       ${BONIFICACAO} AS bonificacao, kit.total AS valorKitVorlanPedido, COALESCE(oferta.total, 0) AS valorSuperOferta,
       ${this.ipiDoPedido} AS valorIpi, outras.gerada AS outrasGeradas, outras.consumida AS outrasConsumidas,
       cesta.porEnviar AS valorCestaOl, cesta.enviado AS valorCestaOlEnviada,
       ${itensEmNegociacao('ped.id')} AS itensEmNegociacao, ${itensSemVenda('ped.id')} AS itensSemVenda`,
      `LEFT JOIN CLIENTE cli ON cli.id = ped.clienteId
       LEFT JOIN VENDEDOR ven ON ven.id = ped.vendedorId
       LEFT JOIN empresa emp ON emp.id = ped.empresaId
       LEFT JOIN (SELECT pedidoTempId, SUM(valorTotalBruto) AS total FROM KIT_PEDIDO_TEMP GROUP BY pedidoTempId) kit
              ON kit.pedidoTempId = ped.id
       LEFT JOIN (SELECT pedidoTempId, SUM(valorTotal) AS total FROM pedido_super_oferta_temp GROUP BY pedidoTempId) oferta
              ON oferta.pedidoTempId = ped.id
       LEFT JOIN (${VERBAS_DOS_SUBPEDIDOS}) outras ON outras.pedidoTempId = ped.id
       LEFT JOIN (${VALOR_DAS_CESTAS}) cesta ON cesta.pedidoTempId = ped.id`,
      visitas && emLista('ped.agendaId', visitas),
    );
    const [retornos, ...devidos] = await Promise.all([
      this.retornosDosPedidos.partesRetornadas(),
      this.subpedidosRepository.locaisRecusados(),
      this.subpedidosRepository.porEnviar(),
    ]);
    const retornosDe = Map.groupBy(retornos, ({ pedidoTempId }) => pedidoTempId);
    const devidosDe = Map.groupBy(devidos.flat(), ({ pedidoTempId }) => pedidoTempId);
    const comSaldo = contaTemSaldoDeVerba(this.integracaoDaConta.atual, this.validaFlagsUtil);
    return pedidos.map((pedido) => {
      const { verbaGerada, verbaConsumida, outrasGeradas, outrasConsumidas } = pedido;
      return {
        ...pedido,
        verbas: comSaldo
          ? { gerada: verbaGerada + (outrasGeradas ?? 0), consumida: verbaConsumida + (outrasConsumidas ?? 0) }
          : undefined,
        retornos: retornosDe.get(pedido.id) ?? [],
        devidos: devidosDe.get(pedido.id) ?? [],
      };
    });
  }

  override findItensPedidosPDF(
    pedidoId: number,
    { exportaDespesas }: Pick<Integracao, 'exportaDespesas'>,
  ): Promise<ItemExportado[]> {
    return this.itensParaExportar(pedidoId, { descricao: this.descricaoNoPapel, exportaDespesas });
  }

  /** Bonus lines, bonus units of sold lines, and the gifts of combos and kits. */
  findBonificacoesPDF(pedidoId: number): Promise<BonusExportado[]> {
    return this.produtosParaExportar(
      `(SELECT id, pedidoTempId, pedidoTempMultiempresaId, produtoId, produtoNomeStr, quantidadeComprada, fatorConversao
          FROM ITEM_PEDIDO_BONIFICACAO_TEMP
         UNION ALL
        SELECT id, pedidoTempId, pedidoTempMultiempresaId, produtoId, produtoNomeStr, quantidadeBonificada, fatorConversao
          FROM item_pedido_temp WHERE quantidadeBonificada > 0
         UNION ALL
        SELECT id, pedidoTempId,
               (SELECT parte.id FROM pedido_temp_multiempresa parte
                 WHERE parte.pedidoTempId = combo.pedidoTempId ORDER BY parte.quantidadeItens = 0, parte.id LIMIT 1),
               produtoId, '', quantidadeComprada, 1 FROM ITENS_COMBO_PEDIDO_TEMP combo
         UNION ALL
        SELECT id, pedidoTempId,
               (SELECT parte.id FROM pedido_temp_multiempresa parte
                  JOIN KIT_PEDIDO_TEMP kit ON kit.pedidoTempId = parte.pedidoTempId AND kit.empresaId = parte.empresaId
                 WHERE kit.pedidoTempId = brinde.pedidoTempId AND kit.cod_cond = brinde.cod_cond),
               produtoId, '', quantidadeBrinde, 1 FROM brinde_item_kit_pedido_temp brinde)`,
      pedidoId,
      `, it.pedidoTempMultiempresaId, ${this.unidadesNoPapel} AS unidades`,
      this.descricaoNoPapel,
    );
  }

  /** What the client gives back, and gets anew without paying. */
  findTrocasPDF(pedidoId: number): Promise<BonusExportado[]> {
    return this.produtosParaExportar(
      'item_troca_pedido_temp',
      pedidoId,
      `, it.pedidoTempMultiempresaId, ${this.unidadesNoPapel} AS unidades`,
      this.descricaoNoPapel,
    );
  }

  findItensDeKitPDF(pedidoId: number): Promise<ItemDeKitExportado[]> {
    return this.produtosParaExportar(
      `(SELECT item.*, 1 AS fatorConversao, '' AS produtoNomeStr, kit.empresaId, kit.prazoDescricaoStr, kit.valorTotalBruto
          FROM ITEM_KIT_PEDIDO_TEMP item
          JOIN KIT_PEDIDO_TEMP kit ON kit.pedidoTempId = item.pedidoTempId AND kit.cod_cond = item.cod_cond)`,
      pedidoId,
      `, it.cod_cond, it.percDescontoAplicado, it.valor, it.valorLiquidoItem, it.valorSt, ${this.totalDaLinha} AS total,
       COALESCE((SELECT NULLIF(MIN(descricao), '') FROM cond_kit WHERE cod_cond = it.cod_cond AND empresaID = it.empresaId),
                it.cod_cond) AS kitDescricao,
       (SELECT fantasia FROM empresa WHERE id = it.empresaId) AS empresaDescricao,
       it.prazoDescricaoStr AS prazoDescricao, it.valorTotalBruto AS valorDoKit`,
      this.descricaoNoPapel,
    );
  }

  /** The sale type of an order that gives its goods away. */
  async findBonificacao(pedidoId: number): Promise<string | null> {
    const pedido = await this.findGenericSingle<{ bonificacao: string | null }>(
      `SELECT ${BONIFICACAO} AS bonificacao FROM pedido_temp ped WHERE ped.id = ?`,
      [pedidoId],
    );
    return pedido?.bonificacao ?? null;
  }

  /** One that has sold baskets alone waits for nothing once these have left. */
  findNaoEnviados(): Promise<PedidoTempModel[]> {
    return this.findAllWithWhere(NAO_ENVIADO, []);
  }

  /** Without those that got no line and ask for no price. */
  findVendidosPorEnviar(): Promise<PedidoTempModel[]> {
    return this.findAllWithWhere(POR_ENVIAR, []);
  }

  /** As if each had been sent at that moment, and its answer got lost. */
  async duvidaDosNaoEnviados(dataEnvioPedido: string): Promise<void> {
    await this.sqliteProvider.executeSql(
      sql`UPDATE pedido_temp SET dataEnvioPedido = ${valor(dataEnvioPedido)}
           WHERE statusPedido <> ${valor(EnumStatusPedido.ENVIADO)} AND COALESCE(dataEnvioPedido, '') = ''`,
    );
  }

  findDadosPedidosPDF(pedidoId: number): Promise<DadosDoPedido[]> {
    return this.dadosParaExportar(pedidoId, 'parte.prazoDescricaoStr');
  }

  findDadosPedidosPlanilha(pedidoId: number): Promise<DadosDoPedido[]> {
    return this.findDadosPedidosPDF(pedidoId);
  }

  /** These accounts keep the term in the header, as an id of their own terms. */
  findDadosPedidosPlanilhaWENDRO(pedidoId: number): Promise<DadosDoPedido[]> {
    return this.dadosParaExportar(pedidoId, '(SELECT descricao FROM PRAZO_PAGAMENTO WHERE id = ped.codigoPrazo)');
  }

  private get descricaoNoPapel(): string {
    return this.validaFlagsUtil.usaDescricaoComercialPdfPedido ? 'prod.descricaoComercial' : 'prod.nome';
  }

  private dadosParaExportar(pedidoId: number, prazo: string): Promise<DadosDoPedido[]> {
    return this.findGeneric(
      `SELECT ped.*, COALESCE(cli.razaoSocial, ped.clienteRazaoSocialStr, '') AS razaoSocial,
              COALESCE(cli.fantasia, '') AS fantasia,
              COALESCE(cli.cpfCnpj, '') AS cpfCnpj, COALESCE(ven.nome, '') AS nomeVendedor,
              (SELECT id || ' - ' || razaoSocial FROM CLIENTE
                WHERE id = ped.clienteEntregaId AND id <> ped.clienteId) AS clienteDaEntrega, ${BONIFICACAO} AS bonificacao,
              parte.id AS parteId, parte.valorTotal AS valorDaParte,
              parte.empresaDescricaoStr AS empresaDescricao, parte.tabelaPrecoNomeStr AS tabelaPrecoNome,
              ${prazo} AS prazoDescricao
         FROM pedido_temp ped
         LEFT JOIN pedido_temp_multiempresa parte ON parte.pedidoTempId = ped.id
         LEFT JOIN CLIENTE cli ON cli.id = ped.clienteId
         LEFT JOIN VENDEDOR ven ON ven.id = ped.vendedorId
        WHERE ped.id = ? ORDER BY parte.id`,
      [pedidoId],
    );
  }
}
