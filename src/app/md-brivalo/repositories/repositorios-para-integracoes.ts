/*
 * Gives each of these tables an injectable class of its own, so that a caller gets at a table by
 * asking for its class. The classes add no members: what they can do comes from the base class
 * that `repositorioDe` builds for the table name passed to it. That string decides which table is
 * read or written, and the class name has no part in it. Several pairs differ, so look at the
 * string before searching for a table or renaming a class.
 */
import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/* For integrations: tables that some accounts have and the app itself does not read. */

// Orders on the device
@Service()
export class PedidoTempAuditoriaRepository extends repositorioDe('PEDIDO_TEMP_AUDITORIA') {}

// Logistics-operator basket
@Service()
export class CmvOlRepository extends repositorioDe('CMV_OL') {}
@Service()
export class ClienteFabricanteOlRepository extends repositorioDe('CLIENTE_FABRICANTE_OL') {}
@Service()
export class CondLabFilialOlRepository extends repositorioDe('COND_LAB_FILIAL_OL') {}

// Field records
@Service()
export class PassoRepository extends repositorioDe('PASSO') {}

// Clients
@Service()
export class VerbaClienteRepository extends repositorioDe('CLIENTE_VERBA') {}
@Service()
export class MsgAtributosRepository extends repositorioDe('MSG_ATRIBUTOS') {}

// Bills
@Service()
export class BoletosRepository extends repositorioDe('BOLETOS') {}

// Sellers, companies, budgets
@Service()
export class EstabelecimentoRepository extends repositorioDe('ESTABELECIMENTO') {}
/**
 * Stands for VERBA alone. CLIENTE_VERBA and PRODUTO_VERBA are tables of their own, each with its
 * class in this file.
 */
@Service()
export class VerbaRepository extends repositorioDe('VERBA') {}

// Products and stock
@Service()
export class ProdutoBonificacaoRepository extends repositorioDe('PRODUTO_BONIFICACAO') {}
@Service()
export class ProdutoContagemRepository extends repositorioDe('PRODUTO_CONTAGEM') {}
@Service()
export class ProdutoPorCidadeRepository extends repositorioDe('PRODUTO_POR_CIDADE') {}
@Service()
export class ProdutoTrocaRepository extends repositorioDe('PRODUTO_TROCA') {}
/**
 * The class shortens the last word, the table does not: PRODUTO_URL_IMAGEM.
 */
@Service()
export class ProdutoUrlImgRepository extends repositorioDe('PRODUTO_URL_IMAGEM') {}
@Service()
export class ProdutoVerbaRepository extends repositorioDe('PRODUTO_VERBA') {}

// Prices and discounts
@Service()
export class TabelaPrecoVendedorRepository extends repositorioDe('TABELA_PRECO_VENDEDOR') {}
/**
 * Singular in the class, plural in the table.
 */
@Service()
export class DescontoRepository extends repositorioDe('DESCONTOS') {}
@Service()
export class TabelaDescontoRepository extends repositorioDe('TABELA_DESCONTO') {}

// Terms and order choices
@Service()
export class FormaPagamentoRepository extends repositorioDe('FORMA_PAGAMENTO') {}
@Service()
export class JustificativasRepository extends repositorioDe('JUSTIFICATIVAS') {}
@Service()
export class CidadeValorPedidoRepository extends repositorioDe('CIDADE_VALOR_PEDIDO') {}

// Permissions and blocks
@Service()
export class PermissaoVendaGeralRepository extends repositorioDe('PERMISSAO_VENDA_GERAL') {}
/**
 * Class and table spell the last word differently. Injection goes by the class, SQL by the string,
 * so neither can be derived from the other.
 */
@Service()
export class BloqueioForncedorRepository extends repositorioDe('BLOQUEIO_FORNECEDOR') {}
@Service()
export class ObstaculoVendaRepository extends repositorioDe('OBSTACULO_VENDA') {}
@Service()
export class ObstaculoVendaGrupoRepository extends repositorioDe('OBSTACULO_VENDA_GRUPO') {}

// Promotions, kits, combos, pictures
@Service()
export class KitClienteRepository extends repositorioDe('KIT_CLIENTE') {}
@Service()
export class FeiraDivisaoValorRepository extends repositorioDe('FEIRA_DIVISAO_VALOR') {}
@Service()
export class TolvexImgRepository extends repositorioDe('TOLVEX_IMG') {}

// Returned orders
@Service()
export class PedidoEletronicoRepository extends repositorioDe('PEDIDO_ELETRONICO') {}
@Service()
export class ItemOrcamentoRepository extends repositorioDe('ITEM_ORCAMENTO') {}

// Tax
@Service()
export class AliquotaRepository extends repositorioDe('ALIQUOTA') {}
@Service()
export class DadosRetencaoRepository extends repositorioDe('DADOS_RETENCAO') {}
@Service()
export class DadosRetencaoMtRepository extends repositorioDe('DADOS_RETENCAO_MT') {}
/**
 * Three tables differ here by suffix alone: DADOS_RETENCAO, DADOS_RETENCAO_MT and
 * DADOS_RETENCAO_MT_2. A row stored through one class is not seen through the others.
 */
@Service()
export class DadosRetencaoMt2Repository extends repositorioDe('DADOS_RETENCAO_MT_2') {}
/**
 * Works on SBT_VORLAN_TRIBUTACAO, the same table as `SbtVorlanTributacaoRepository`, which adds a
 * lookup by branch and tax groups. What is written through one is seen by the other.
 */
@Service()
export class SbtVorlanRepository extends repositorioDe('SBT_VORLAN_TRIBUTACAO') {}
/**
 * A table apart from the one above, despite the shared prefix.
 */
@Service()
export class SbtVorlanProdutoPrecoVendaRepository extends repositorioDe('SBT_VORLAN_PRODUTO_PRECO_VENDA') {}
