import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/* Tables that need no query of their own. A class with queries stands in a file of its own name. */

// Orders on the device
@Service()
export class ParcelaPedidoTempRepository extends repositorioDe('parcela_pedido_temp') {}
@Service()
export class PedidoTempAuditoriaRepository extends repositorioDe('PEDIDO_TEMP_AUDITORIA') {}
@Service()
@Service()
export class RastreamentoPedidoTempRepository extends repositorioDe('rastreamento_pedido_temp') {}

// Sub-orders
@Service()
export class ComboPedidoTempRepository extends repositorioDe('COMBO_PEDIDO_TEMP') {}
@Service()
export class KitPedidoTempRepository extends repositorioDe('KIT_PEDIDO_TEMP') {}
@Service()
export class ItemKitPedidoTempRepository extends repositorioDe('ITEM_KIT_PEDIDO_TEMP') {}
@Service()
export class BrindeItemKitPedidoTempRepository extends repositorioDe('brinde_item_kit_pedido_temp') {}

// Logistics-operator basket
@Service()
export class PrazosOlTempRepository extends repositorioDe('PRAZOS_OL_TEMP') {}
@Service()
export class CondOlRepository extends repositorioDe('COND_OL') {}
@Service()
export class PrazoOlRepository extends repositorioDe('PRAZO_OL') {}
@Service()
export class CmvOlRepository extends repositorioDe('CMV_OL') {}
@Service()
export class ClienteFabricanteOlRepository extends repositorioDe('CLIENTE_FABRICANTE_OL') {}
@Service()
export class CondLabFilialOlRepository extends repositorioDe('COND_LAB_FILIAL_OL') {}

// Field records
@Service()
export class CadastroClienteTempRepository extends repositorioDe('CADASTRO_CLIENTE_TEMP') {}
@Service()
export class CheckoutRepository extends repositorioDe('CHECKOUT') {}
@Service()
export class CheckoutTempRepository extends repositorioDe('CHECKOUT_TEMP') {}
@Service()
export class CheckoutPassoRepository extends repositorioDe('CHEKOUT_PASSO') {}
@Service()
export class CheckoutPassoTempRepository extends repositorioDe('CHECKOUT_PASSO_TEMP') {}
@Service()
export class PassoRepository extends repositorioDe('PASSO') {}

// Clients
@Service()
export class ClienteContatoRepository extends repositorioDe('cliente_contato') {}
@Service()
export class ClienteEnderecoRepository extends repositorioDe('cliente_endereco') {}
@Service()
export class ClienteEmpresaRepository extends repositorioDe('cliente_empresa') {}
@Service()
export class ClienteTabelaPrecoRepository extends repositorioDe('CLIENTE_TABELA_PRECO') {}
@Service()
export class ClienteVendedorRepository extends repositorioDe('CLIENTE_VENDEDOR') {}
@Service()
export class ClienteTipoVendaRepository extends repositorioDe('CLIENTE_TIPO_VENDA') {}
@Service()
export class ClienteBandeiraRepository extends repositorioDe('CLIENTE_BANDEIRA') {}
@Service()
export class VerbaClienteRepository extends repositorioDe('CLIENTE_VERBA') {}
@Service()
export class ClienteContagemEstoqueRepository extends repositorioDe('CLIENTE_CONTAGEM_ESTOQUE') {}
@Service()
export class ClienteVendaRessarcimentoRepository extends repositorioDe('CLIENTE_VENDA_RESSARCIMENTO') {}
@Service()
export class DocumentoObrigatorioRepository extends repositorioDe('documento_obrigatorio') {}
@Service()
export class DiaVisitaNovoClienteRepository extends repositorioDe('DIA_VISITA_NOVO_CLIENTE') {}
@Service()
export class TipoNovoClienteRepository extends repositorioDe('TIPO_NOVO_CLIENTE') {}
@Service()
export class MsgAtributosRepository extends repositorioDe('MSG_ATRIBUTOS') {}

// Bills
@Service()
export class BoletosRepository extends repositorioDe('BOLETOS') {}

// Sellers, companies, budgets
@Service()
export class EstabelecimentoRepository extends repositorioDe('ESTABELECIMENTO') {}
@Service()
export class ValorPedidoVendedorRepository extends repositorioDe('VALOR_PEDIDO_VENDEDOR') {}
@Service()
export class VerbaRepository extends repositorioDe('VERBA') {}

// Products and stock
@Service()
export class ProdutoBonificacaoRepository extends repositorioDe('PRODUTO_BONIFICACAO') {}
@Service()
export class ProdutoContagemRepository extends repositorioDe('PRODUTO_CONTAGEM') {}
@Service()
export class ProdutoDescontoRepository extends repositorioDe('PRODUTO_DESCONTO') {}
@Service()
export class ProdutoPorCidadeRepository extends repositorioDe('PRODUTO_POR_CIDADE') {}
@Service()
export class ProdutoTrocaRepository extends repositorioDe('PRODUTO_TROCA') {}
@Service()
export class ProdutoUrlImgRepository extends repositorioDe('PRODUTO_URL_IMAGEM') {}
@Service()
export class ProdutoVerbaRepository extends repositorioDe('PRODUTO_VERBA') {}
@Service()
export class ProdutoClassificacaoFiscalRepository extends repositorioDe('PRODUTO_CLASSIFICACAO_FISCAL') {}

// Prices and discounts
@Service()
export class TabelaPrecoVendedorRepository extends repositorioDe('TABELA_PRECO_VENDEDOR') {}
@Service()
export class TabelaPrecoVerbaRepository extends repositorioDe('TABELA_PRECO_VERBA') {}
@Service()
export class PrecoRepository extends repositorioDe('PRECO') {}
@Service()
export class DescontoRepository extends repositorioDe('DESCONTOS') {}
@Service()
export class TabelaDescontoRepository extends repositorioDe('TABELA_DESCONTO') {}

// Terms and order choices
@Service()
export class FormaPagamentoRepository extends repositorioDe('FORMA_PAGAMENTO') {}
@Service()
export class TipoOperacaoRepository extends repositorioDe('tipo_operacao') {}
@Service()
export class MotivoTrocaRepository extends repositorioDe('MOTIVO_TROCA') {}
@Service()
export class JustificativasRepository extends repositorioDe('JUSTIFICATIVAS') {}
@Service()
export class ParametrosRepository extends repositorioDe('parametros') {}
@Service()
export class CidadeValorPedidoRepository extends repositorioDe('CIDADE_VALOR_PEDIDO') {}

// Permissions and blocks
@Service()
export class PermissaoVendaGeralRepository extends repositorioDe('PERMISSAO_VENDA_GERAL') {}
@Service()
export class RestricaoVendaRepository extends repositorioDe('RESTRICAO_VENDA') {}
@Service()
export class BloqueioForncedorRepository extends repositorioDe('BLOQUEIO_FORNECEDOR') {}
@Service()
export class ObstaculoVendaRepository extends repositorioDe('OBSTACULO_VENDA') {}
@Service()
export class ObstaculoVendaGrupoRepository extends repositorioDe('OBSTACULO_VENDA_GRUPO') {}

// Promotions, kits, combos, pictures
@Service()
export class KitRepository extends repositorioDe('KIT') {}
@Service()
export class KitClienteRepository extends repositorioDe('KIT_CLIENTE') {}
@Service()
export class CondKitRepository extends repositorioDe('cond_kit') {}
@Service()
export class CondKitProdRepository extends repositorioDe('cond_kit_prod') {}
@Service()
export class CondKitBrindeRepository extends repositorioDe('cond_kit_brinde') {}
@Service()
export class CondKitProdFixoRepository extends repositorioDe('cond_kit_prod_fixo') {}
@Service()
export class ComboCabRepository extends repositorioDe('COMBOCAB') {}
@Service()
export class ComboDeTvDaRepository extends repositorioDe('COMBODETVDA') {}
@Service()
export class CondImgRepository extends repositorioDe('COND_IMG') {}
@Service()
export class FeiraDivisaoValorRepository extends repositorioDe('FEIRA_DIVISAO_VALOR') {}
@Service()
export class TolvexImgRepository extends repositorioDe('TOLVEX_IMG') {}

// Returned orders
@Service()
export class ItensPedidosStatusRepository extends repositorioDe('itens_pedidos_status') {}
@Service()
export class PedidoEletronicoRepository extends repositorioDe('PEDIDO_ELETRONICO') {}
@Service()
export class ItemOrcamentoRepository extends repositorioDe('ITEM_ORCAMENTO') {}

// Tax
@Service()
export class AliquotaIcmsRepository extends repositorioDe('ALIQUOTA_ICMS') {}
@Service()
export class AliquotaRepository extends repositorioDe('ALIQUOTA') {}
@Service()
export class DadosRetencaoRepository extends repositorioDe('DADOS_RETENCAO') {}
@Service()
export class DadosRetencaoMtRepository extends repositorioDe('DADOS_RETENCAO_MT') {}
@Service()
export class DadosRetencaoMt2Repository extends repositorioDe('DADOS_RETENCAO_MT_2') {}
@Service()
export class SbtVorlanRepository extends repositorioDe('SBT_VORLAN_TRIBUTACAO') {}
@Service()
export class SbtVorlanTributacaoPrecoBaseRepository extends repositorioDe('SBT_VORLAN_TRIBUTACAO_PRECO_BASE') {}
@Service()
export class SbtVorlanProdutoPrecoVendaRepository extends repositorioDe('SBT_VORLAN_PRODUTO_PRECO_VENDA') {}

// Profitability, goals, commissions
@Service()
export class DadosRentabilidadeRepository extends repositorioDe('DADOS_RENTABILIDADE') {}
@Service()
export class DadosComissaoRepository extends repositorioDe('DADOS_COMISSAO') {}
@Service()
export class RentabilidadeFaixasRepository extends repositorioDe('RENTABILIDADE_FAIXAS') {}
@Service()
export class FabricanteIndicadoresRepository extends repositorioDe('FABRICANTE_INDICADORES') {}
@Service()
export class MapaDoSucessoFornecedorRepository extends repositorioDe('MAPA_SUCESSO_FORNECEDOR') {}

// Dashboards
@Service()
export class CockpitRepository extends repositorioDe('COCKPIT') {}
@Service()
export class CockpitFinanceiroRepository extends repositorioDe('COCKPIT_FINANCEIRO') {}
@Service()
export class CockpitVendaCanalRepository extends repositorioDe('COCKPIT_VENDA_CANAL') {}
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
@Service()
export class KpiInadimplenciaConsolidadoRepository extends repositorioDe('KPI_INADIMPLENCIA_CONSOLIDADO') {}

// News, recommendations, suggestions
@Service()
export class NoticiaRepository extends repositorioDe('NOTICIA') {}
@Service()
export class ImagemNoticiaRepository extends repositorioDe('IMAGEM_NOTICIA') {}
