/*
 * Makes one injectable class for each table that the generic operations are enough for.
 * `repositorioDe` receives the table name and returns the base class, and the subclass gives it a
 * distinct type to inject. The classes hold no logic and don't call each other, so rules that span
 * several tables, such as those of a kit and its lines, have to be kept by whoever uses them. Some
 * names are in capitals and some in small letters; SQLite takes both as the same table.
 */
import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/* Tables that need no query of their own. A class with queries stands in a file of its own name. */

// Orders on the device
@Service()
export class ParcelaPedidoTempRepository extends repositorioDe('parcela_pedido_temp') {}
@Service()
export class RastreamentoPedidoTempRepository extends repositorioDe('rastreamento_pedido_temp') {}

// Sub-orders
@Service()
export class ComboPedidoTempRepository extends repositorioDe('COMBO_PEDIDO_TEMP') {}
/**
 * One row for each kit of an order, known by `pedidoTempId` and `cod_cond`. Its lines stand in the
 * next two tables under the same pair, so removing a row here alone would leave them behind;
 * `SubpedidosRepository.excluir` deletes from all three in one batch.
 */
@Service()
export class KitPedidoTempRepository extends repositorioDe('KIT_PEDIDO_TEMP') {}
/**
 * Lines decide whether a kit is sent: `SubpedidosRepository.porEnviar` passes over a kit that has
 * a row neither here nor in `brinde_item_kit_pedido_temp`.
 */
@Service()
export class ItemKitPedidoTempRepository extends repositorioDe('ITEM_KIT_PEDIDO_TEMP') {}
/**
 * Read together with the table above as lines of the same kit. A kit with product 11 there and 12
 * here is sent with both, provided that `cod_cond` agrees.
 */
@Service()
export class BrindeItemKitPedidoTempRepository extends repositorioDe('brinde_item_kit_pedido_temp') {}

// Logistics-operator basket
@Service()
export class PrazosOlTempRepository extends repositorioDe('PRAZOS_OL_TEMP') {}
@Service()
export class CondOlRepository extends repositorioDe('COND_OL') {}
@Service()
export class PrazoOlRepository extends repositorioDe('PRAZO_OL') {}

// Field records
@Service()
export class CheckoutRepository extends repositorioDe('CHECKOUT') {}
/**
 * The table is spelled CHEKOUT_PASSO, unlike the class and unlike the temporary table below.
 * Queries use the string, so a search for the class's spelling won't find it.
 */
@Service()
export class CheckoutPassoRepository extends repositorioDe('CHEKOUT_PASSO') {}
/**
 * Separate from the table above: a row stored here does not show up there by itself.
 */
@Service()
export class CheckoutPassoTempRepository extends repositorioDe('CHECKOUT_PASSO_TEMP') {}

// Clients
@Service()
export class ClienteVendedorRepository extends repositorioDe('CLIENTE_VENDEDOR') {}
/**
 * In small letters, unlike CLIENTE_VENDEDOR before it. SQLite ignores the case of table names, but
 * a plain text search of the code does not.
 */
@Service()
export class ClienteContatoRepository extends repositorioDe('cliente_contato') {}
@Service()
export class ClienteEnderecoRepository extends repositorioDe('cliente_endereco') {}
@Service()
export class ClienteEmpresaRepository extends repositorioDe('cliente_empresa') {}
/** For integrations: the app itself does not use it. */
@Service()
export class ClienteTabelaPrecoRepository extends repositorioDe('CLIENTE_TABELA_PRECO') {}
@Service()
export class ClienteTipoVendaRepository extends repositorioDe('CLIENTE_TIPO_VENDA') {}
@Service()
export class ClienteBandeiraRepository extends repositorioDe('CLIENTE_BANDEIRA') {}
@Service()
export class ClienteVendaRessarcimentoRepository extends repositorioDe('CLIENTE_VENDA_RESSARCIMENTO') {}
@Service()
export class DocumentoObrigatorioRepository extends repositorioDe('documento_obrigatorio') {}
@Service()
export class TipoNovoClienteRepository extends repositorioDe('TIPO_NOVO_CLIENTE') {}

// Sellers, companies, budgets
@Service()
export class ValorPedidoVendedorRepository extends repositorioDe('VALOR_PEDIDO_VENDEDOR') {}

// Products and stock
@Service()
export class ProdutoClassificacaoFiscalRepository extends repositorioDe('PRODUTO_CLASSIFICACAO_FISCAL') {}
@Service()
export class ProdutoDescontoRepository extends repositorioDe('PRODUTO_DESCONTO') {}

// Prices and discounts
@Service()
export class TabelaPrecoVerbaRepository extends repositorioDe('TABELA_PRECO_VERBA') {}
/**
 * Holds PRECO itself. TABELA_PRECO_VERBA and CLIENTE_TABELA_PRECO are other tables, reached
 * through their own classes.
 */
@Service()
export class PrecoRepository extends repositorioDe('PRECO') {}

// Terms and order choices
@Service()
export class TipoOperacaoRepository extends repositorioDe('tipo_operacao') {}
@Service()
export class MotivoTrocaRepository extends repositorioDe('MOTIVO_TROCA') {}
@Service()
export class ParametrosRepository extends repositorioDe('parametros') {}
@Service()
export class TipoFaturamentoRepository extends repositorioDe('TIPO_FATURAMENTO') {}
@Service()
export class TipoFreteRepository extends repositorioDe('TIPO_FRETE') {}
@Service()
export class TipoTransporteRepository extends repositorioDe('TIPO_TRANSPORTE') {}

// Permissions and blocks
@Service()
export class RestricaoVendaRepository extends repositorioDe('RESTRICAO_VENDA') {}

// Promotions, kits, combos, pictures
@Service()
export class CondKitRepository extends repositorioDe('cond_kit') {}
@Service()
export class CondKitProdRepository extends repositorioDe('cond_kit_prod') {}
@Service()
export class CondKitBrindeRepository extends repositorioDe('cond_kit_brinde') {}
/**
 * Not a view of `cond_kit_prod`: the two tables are read and written apart, so code that needs
 * both kinds of rows has to ask both repositories.
 */
@Service()
export class CondKitProdFixoRepository extends repositorioDe('cond_kit_prod_fixo') {}
@Service()
export class ComboCabRepository extends repositorioDe('COMBOCAB') {}
/**
 * COMBOCAB and this table are written without underscores, so their names can't be had by
 * splitting the class name into words.
 */
@Service()
export class ComboDeTvDaRepository extends repositorioDe('COMBODETVDA') {}
@Service()
export class CondImgRepository extends repositorioDe('COND_IMG') {}

// Returned orders
@Service()
export class ItensPedidosStatusRepository extends repositorioDe('itens_pedidos_status') {}

// Tax
@Service()
export class AliquotaIcmsRepository extends repositorioDe('ALIQUOTA_ICMS') {}
/**
 * Differs from SBT_VORLAN_TRIBUTACAO, whose repository has a query of its own, by the ending
 * `_PRECO_BASE`. Take care to inject the right one.
 */
@Service()
export class SbtVorlanTributacaoPrecoBaseRepository extends repositorioDe('SBT_VORLAN_TRIBUTACAO_PRECO_BASE') {}

// Profitability, goals, commissions
@Service()
export class DadosRentabilidadeRepository extends repositorioDe('DADOS_RENTABILIDADE') {}
@Service()
export class DadosComissaoRepository extends repositorioDe('DADOS_COMISSAO') {}
@Service()
export class RentabilidadeFaixasRepository extends repositorioDe('RENTABILIDADE_FAIXAS') {}
@Service()
export class FabricanteIndicadoresRepository extends repositorioDe('FABRICANTE_INDICADORES') {}
/**
 * The table name leaves out the `Do` of the class.
 */
@Service()
export class MapaDoSucessoFornecedorRepository extends repositorioDe('MAPA_SUCESSO_FORNECEDOR') {}

// Dashboards
@Service()
export class CockpitRepository extends repositorioDe('COCKPIT') {}
@Service()
export class CockpitFinanceiroRepository extends repositorioDe('COCKPIT_FINANCEIRO') {}
@Service()
export class CockpitVendaCanalRepository extends repositorioDe('COCKPIT_VENDA_CANAL') {}
/**
 * COCKPIT, COCKPIT_FINANCEIRO, COCKPIT_VENDA_CANAL and this one are four tables, and none of these
 * classes reads another's rows.
 */
@Service()
export class CockpitVendaPainelRepository extends repositorioDe('COCKPIT_VENDA_PAINEL') {}
@Service()
export class CardBeneficioRepository extends repositorioDe('CARD_BENEFICIO') {}
@Service()
export class CardCategoriaVendaRepository extends repositorioDe('CARD_CATEGORIA_VENDA') {}
@Service()
export class KpiAnaliticoVendaRepository extends repositorioDe('KPI_ANALITICO_VENDA') {}
@Service()
export class KpiAnaliticoPositivacaoRepository extends repositorioDe('KPI_ANALITICO_POSITIVACAO') {}
@Service()
export class KpiAnaliticoInadRepository extends repositorioDe('KPI_ANALITICO_INAD') {}
@Service()
export class KpiTotalDiaRepository extends repositorioDe('KPI_TOTAL_DIA') {}
/**
 * Each KPI table has its own class, even where the names are close: KPI_ANALITICO_INAD is not this
 * one.
 */
@Service()
export class KpiInadimplenciaConsolidadoRepository extends repositorioDe('KPI_INADIMPLENCIA_CONSOLIDADO') {}

// News, recommendations, suggestions
@Service()
export class NoticiaRepository extends repositorioDe('NOTICIA') {}
@Service()
export class ImagemNoticiaRepository extends repositorioDe('IMAGEM_NOTICIA') {}
