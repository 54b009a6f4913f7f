/**
 * The switches of an account, with the value of one that the account does not set. A list is one text with ":" between
 * its entries and "," between the fields of an entry; colours are six hexadecimal digits. Accounts also set switches that
 * nothing here reads: those say so.
 */
export const FLAGS_PADRAO = {
  /** Read by nothing: the price table's negociaDesconto decides whether discount and price may be typed */
  alteraDesconto: false,
  /** PcSistemas window: the starting discount is the maximum discount even with usaRegraEspecificaDentroDaPcSistemas on */
  aplicaDescontoPoliticaNegociacao: false,
  /** A client without credit limit gets no order; off: the seller is asked whether to go on */
  bloqueiaClienteSemLimite: false,
  /** For accounts that block orders of clients with expired permits: the header then shows no notice of them for a new order */
  bloqueiaPedidoConsiderandoAlvara: false,
  /** An order with a negative budget cannot be finished; with usaRegraPadraoZendara only when the seller's available budget is overdrawn as well */
  bloqueiaPedidoVerbaNegativa: false,
  /** Order totals add ipiTotal and pesoTotal */
  calculaStIpiPesoProduto: false,
  /** Decimal places of prices and money values; the unit-price column shows exactly that many (digits format "1.N-N") */
  casasDecimais: 2,
  /** Exact number of decimals of the unit ST shown */
  casasDecimaisTributacao: 2,
  /** Codes of the order types, paired by position with nomeTipoPedido; a list of types is offered only when both hold the same number of entries, and an entry with an empty name is skipped */
  codTipoPedido: '',
  /** Name (nomeCondicao) of the price condition whose profitability button always shows; for any other condition it shows only while the profitability is not 0 */
  codigoCondicaoCalculaRentabilidade: '',
  /** The client's permits are checked for expiry */
  consideraAlvara: false,
  /** Quarvo: the available promotions of a product are filtered by the order's payment term */
  consideraPrazoPromocaoProduto: false,
  /** Choosing the operation type that a company part has already stores the header all the same */
  consideraTipoCobrancaCliente: false,
  /** One colour per threshold of faixasCalculoCMV, six hexadecimal digits without "#" */
  coresCalculoCMV: '',
  /** Colours of the profitability bands 1 to 5 ("c1:c2:..."); bands above 5 take the fifth */
  coresRentabilidade: '',
  /** A negative stock is shown as 0 */
  defineZeroEmEstoqueNegativo: false,
  /** Radius within which a seller counts as being at the client (getPositionVendedorClienteAgenda) */
  distanciaVendedorClienteAgenda: 0,
  /** The client's own order number travels with the order: two notes of 50 characters and the order number (numPedCli) of 15 on the totals tab */
  enviaNumPedCliNoPedido: false,
  /** Discount and sale price are always open to typing, except under the SAP lock (conta_corrente 'N') */
  enviaPrecoLiquidoNoPedido: false,
  /** Sankhya: the recommendations segment of the suggestions tab, its opening on each entry of the tab, and the event sent when a recommended item is removed */
  exibeAbaCheckRecomendacao: false,
  /** Average commission line in the sales reports and in the order views opened from them */
  exibeComissaoMediaRelatoriosDeVendas: false,
  /** Product rows of the shelf count show the colour of a near expiry */
  exibeCorVencimentoEstoque: false,
  /** Average discount line, in the same places */
  exibeDescontoMedioRelatoriosDeVendas: false,
  /** The search filters of the client pickers are offered in clone mode too */
  exibeFiltroClienteClonePedido: false,
  /** Product pictures are looked up and shown; only the value true counts */
  exibeImgProd: false,
  /** Campaigns menu; the promotional images of an order come from the company image configuration */
  exibeMenuCampanhas: false,
  /** Agenda rows show the client's trade name */
  exibeNomeFantasiaAgenda: false,
  /** Average term line, in the places of exibeComissaoMediaRelatoriosDeVendas */
  exibePrazoMedioRelatoriosDeVendas: false,
  /** The product search of an order shows prices */
  exibePrecoListaProduto: false,
  /** On: the goal report shows product goals; off: the goal surplus list */
  exibeRelatoriosMetas: false,
  /** The defaulting clients report asks only for the chosen seller's clients */
  exibeTitulosSomenteDoVendedor: false,
  /** Commission totals in the sales reports; sales per seller add valor_comissao */
  exibeTotalComissaoRelatorio: false,
  /** Profitability percentages are shown beside the word "Rentabilidade"; where the ERP asks the seller's right instead, that is visualizaPerformance of the order's seller */
  exibeValorRentabilidade: false,
  /** CMV thresholds in percentage points, decimal point */
  faixasCalculoCMV: '',
  /** Thresholds of the profitability colours ("t1:t2:...") */
  faixasRentabilidade: '',
  /** Sellers see only whether there is stock ("Com Estoque", "Sem Estoque"), unless usaEstoqueAmb shows its level */
  hideEstoque: false,
  /** Companies that sell without stock check */
  idsEmpresasVendaSemEstoque: '',
  /** Step between the day options of installments */
  intervaloParcelas: 12,
  /** Legends of the client goal report */
  legendasMetasCliente: '',
  /** Lines whose products may be given as bonus; when set, the bonus tabs show their add button and the product search in bonus mode offers only these lines */
  linhaDeProdutosParaBonificacao: '',
  /** Item goals per supplier shown on the items tabs */
  metaPorQutFornecedor: '',
  /** Read by nothing but `metasPorProduto`, which is for integrations: item goals per product */
  metaPorQutProdutos: '',
  /** Kaldor, Sankhya, PcSistemas: no ST is worked out; elsewhere only the discount bands show their prices without it */
  naoCalculaSt: false,
  /** Kaldor, Sankhya, PcSistemas: no ST is worked out */
  naoUsaCalculoSt: false,
  /** Quarvo: the price table's discount is not proposed when the negotiation opens */
  naoUsaDecontoDeTabelaNaInicializacao: false,
  /** Order lines cannot be marked for a joint deletion; taps on the selection box do nothing */
  naoUsaMultiplaSelecao: false,
  /** An order clone skips the price-table check */
  naoValidaClonePedidoPorTabelaPreco: false,
  /** Stock and the quantities held by other drafts are counted per company */
  negociaEstoqueDistinto: false,
  /** Names of the order types */
  nomeTipoPedido: '',
  /** Label of the kits segment of the product search */
  nomeclaturaListaKits: '',
  /** A new order needs a client with at least one contact; the header offers to register one */
  obrigaClienteContatoNoPedido: false,
  /** Daily-sync gate before order entry */
  obrigaConexaoDiariaPedido: false,
  /** Read by nothing: no totals tab has check boxes for the second company */
  ocultaCheckboxTotais: false,
  /** Hides the factory-price discount column of the negotiation cards */
  ocultaDescontoPrecoFabricaVorlan: false,
  /** Hides the stock line of the product card in the negotiation windows */
  ocultaEstoqueDetalheProduto: false,
  /** No stock in the product search */
  ocultaEstoqueGeral: false,
  /** Percentage points taken off the order's profitability in the "MARGEM" label */
  percentualRentabilidadeSete: 0,
  /** From this share of an open box on, the negotiation offers to complete the box */
  percentualSugestaoCaixaFechada: 0,
  /** An agenda entry may be cancelled while another is in progress */
  permiteCancelarComAgendaEmAndamento: false,
  /** An agenda entry may be deleted while another is in progress */
  permiteExcluirAgendaEmAndamento: false,
  /** Several clients may be marked as targets of an order clone */
  permiteSelecaoMultiplaClienteClone: false,
  /** Policies without profitability */
  politicaSemRentabilidade: '',
  /** Tables whose items the margin window lists */
  politicasParaRentabilidadeSete: '',
  /** Longest installment term offered as a day option */
  prazoMaximo: 0,
  /** Lowest sale price at which any product may be negotiated */
  precoMinimoMercadoria: 0,
  /** Length limit of the observation on the reason page of a visit; a value of 100 counts as 101 there */
  qtdCaracteresObservacaoAgenda: 0,
  /** Length limit of the order's note in the ERPs that follow it (limiteDasNotas 'pelaFlag'); 0 and the other ERPs: 100 */
  qtdCaracteresObservacaoTotais: 0,
  /** Cap of displayed stock: a larger stock is shown as this number */
  quantidadeMaximaParaExibicaoDeEstoque: 0,
  /** Earlier purchases listed by the QuemboProtheus window, which lists one more than the number */
  quantidadeUltimaCompraProduto: 0,
  /** Above 0: the client list leaves clients with bills overdue for longer out of an order clone, and the order header refuses them */
  qutDiasBloqueioTituloVencido: 0,
  /** The goods inflow report opens on the last so many days */
  qutDiasRelatorioEntrada: 0,
  /** Maximum of unsent orders on the device, tested before a new order (validaAberturaPedido) */
  qutMaximaPedidosNaoEnviados: 0,
  /** Minimum number of lines of an order, shown on the items tabs as "Qnt. Min. itens pedido:"; an order below it cannot be finished */
  qutMinimaItemPedido: 0,
  /** Line of business; "AUTOMOTIVO" changes the search options and labels the generic name "Referência" instead of "Nome Genérico" */
  ramoAtuacao: '',
  /** The stock shown is net of the quantities held by other draft orders without a server answer */
  retemEstoquePedidosTemporarios: false,
  /** Client lists mark clients with expired permits */
  sinalizaDocumentacaoVencidaListaCliente: false,
  /** Total-weight band of the sales report */
  sinalizaPesoPedidoRelatorio: false,
  /** Expiry status 3 is signalled as expiring in the shelf count */
  sinalizaVencimentoMenorUmAno: false,
  /** Screens and rules use the product's total stock (estoqueTotal) instead of the first batch's quantity; the product query adds the summed stock */
  somaEstoqueLoteTotal: false,
  /** Statuses in which a sent order of today can be completed by another one */
  statusPedidosComplementares: '',
  /** Title of the seller commission report */
  textoTituloRelatorioComissaoVendedor: '',
  /** Base address of the account's Protheus server, without a trailing "/" */
  urlProtheus: '',
  /** The visit agenda is kept on the server alone: its screens need a connection */
  usaAgendaOnline: false,
  /** Orders have a bonus tab, where the ERP knows one, and earn combos; the Pireth window gives a bonus with the line, and a Kaldor bonus opens at the full price */
  usaBonificacao: false,
  /** PcSistemas window: ST by the Winthor tables instead of the PcSistemas ones */
  usaCalculoSbtWinthor: false,
  /** The registration lookup also returns the client's banner (descricaoBandeira) and branch of activity (descricaoRamoAtividade); not for the account rosquen */
  usaCardContatosCadastroCliente: false,
  /** The replenishment suggestions speak of and cover 180 days instead of 90 */
  usaCheckSenteOitentaDias: false,
  /** Products of a price table with percentage kits have no largest quantity */
  usaComboAZ: false,
  /** Quarvo header: a single company is taken without asking for a reopened order too */
  usaCondicaoTabelaPreco: false,
  /** With usaFaixa, at least one band and the integration QUARVO, a negotiation that opens without discount starts at the maximum discount after all */
  usaDescontoMaxTabelaPreco: false,
  /** The export lines of an order show the product's descricaoComercial instead of its nome */
  usaDescricaoComercialPdfPedido: false,
  /** Stock is shown as a named, coloured level (tipoEstoqueAmb, estoqueColorAmb) instead of a number of units */
  usaEstoqueAmb: false,
  /** Colours of the stock levels, hexadecimal without "#", one more than the thresholds */
  usaEstoqueAmbColor: '',
  /** Names of the stock levels, one more than the thresholds */
  usaEstoqueAmbName: '',
  /** Thresholds of the stock levels */
  usaEstoqueAmbValues: '',
  /** Stock and batches follow the company of the chosen price-table row */
  usaEstoqueDistintoMultiempresa: false,
  /** Discount bands by quantity: the maximum discount comes from the bands, and a quantity below the row's quantidade1 is refused */
  usaFaixa: false,
  /** Several search options of the product search may be checked at once; off: one at a time */
  usaFiltroProdutosDinamico: false,
  /** Item lists can be imported from a spreadsheet */
  usaImportacaoExcelCsvPedido: false,
  /** Vorlan: product search and items tab have the kits of the price tables */
  usaKitVorlan: false,
  /** With usaKitVorlan: whoever deletes lines is asked about the kits that hold their products */
  usaKitVorlanComPedido: false,
  /** The supervisor's indicators come by month from kpi_indicadores_periodo, and the seller choice lists only the sellers of that table */
  usaKpiIndicadoresPeriodo: false,
  /** The sales reports group by brand instead of supplier */
  usaMarcaRelatorioVendas: false,
  /** Quotation links in the quotation menu of the items tabs */
  usaModuloCotacao: false,
  /** Supervisor module: whoever isUsuarioSupervisor chooses the seller in order headers, agenda and reports, downloads the data of all, and sees one term per description */
  usaModuloSupervisor: false,
  /** The logistics-operator (OL) basket is in use: items tabs load, show and send it */
  usaOl: false,
  /** PcSistemas: intuitive installments instead of typed ones */
  usaParcelamentoPedidoIntuitivo: false,
  /** An order may have a part of a second company */
  usaPedidoMultiempresa: false,
  /** An order is split into per-location sub-orders (Ruvena); the first company unit is taken at once; the product query adds the summed stock */
  usaPedidoNEmpresas: false,
  /** TOTVS RM discount gate of Ivra orders */
  usaPedidoTotvsRm: false,
  /** Kit items get a price with the client's reimbursement percentage */
  usaProdutoRessarcimento: false,
  /** Stock figures carry the product's presentation (apresentacao) instead of "UN" */
  usaRegraApresentacaoProduto: false,
  /** Special rules read by nearly every variant: percentualgordura of the price row as maximum discount; starting discount 0; due dates typed also for terms of the type ID_TIPO_PRAZO_OUTROS or named "FLEXIVEL", 7 days from today at the earliest; 180 days in the suggestions; no ST for the listed price tables of the PcSistemas window */
  usaRegraEspecificaDentroDaPcSistemas: false,
  /** Sankhya: the information card takes the stock of the selected price-table row while an order is open */
  usaRegraEstoquePorLocal: false,
  /** Stock-batch lists leave out empty batches; product lists may follow the client's product profile; the operation type comes from the price table's valorPacote; softer finishing checks */
  usaRegraPadraoZendara: false,
  /** Order totals multiply each line by its fatorConversao */
  usaRegraVolumeSankhya: false,
  /** Profitability is computed; with valorMinimoRentabilidade a minimum for the order */
  usaRentabilidade: false,
  /** The operation type of company part 1 comes from the table UFXES by company and the client's state */
  usaRepasseKaldor: false,
  /** Delivery-client routine of QuemboProtheus orders: exchange and bonus lists, NF-e key, progressive discount, no payment term offered on the totals tab */
  usaRotinaPedidosClienteEntrega: false,
  /** The product's display (VBD) discount is read when a negotiation opens and becomes the starting discount */
  usaVBDisplay: false,
  /** The seller's minimum order value is read from VALOR_PEDIDO_VENDEDOR when that table exists */
  usaValorMinimoPedidoPorTabela: false,
  /** Sankhya: the item's budget effect is computed; off: 0 */
  usaVerbaSankhya: false,
  /** A seller has one budget for all companies */
  usaVerbaUnicaMultiempresa: false,
  /** Order cards show the total without ST */
  usaVlrPrdListaPedidoTemp: false,
  /** The client signs on the Ruvena totals tab */
  utilizaAssinaturaDigitalPedido: false,
  /** Ivra: sellers have a budget balance; Quarvo: together with utilizaRegraPadraoQuarvo */
  utilizaCalculoVerba: false,
  /** The company units offered, and the stock counted, are those of the companies linked to the client */
  utilizaClienteEmpresa: false,
  /** Sankhya: the "Negociar" button above the price-table list (with isProdutoNegociacao of the window) */
  utilizaModuloNegociacao: false,
  /** The campaign pictures are called news */
  utilizaNovidadesNoLugarDeCampanhas: false,
  /** Read by nothing: each of the two notes is saved in its own column */
  utilizaObservacaoPedidoDois: false,
  /** Kaldor: a cash order opens with the price row's cash-sale discount */
  utilizaPercentualDescontoAvista: false,
  /** PcSistemas header: offers the terms of the client's price-table links (prazoId of CLIENTE_TABELA_PRECO) and reloads them each time the tab is shown; a term picked on the totals tab changes the prices */
  utilizaPercentualDescontoPrazo: false,
  /** Ruvena: the order carries a payment carrier, chosen on the header */
  utilizaPortadorPedido: false,
  /** PcSistemas: the totals tab numbers the companies of an order ("EMPRESA 2") */
  utilizaPrazoDistintoMultiempresa: false,
  /** The minimum price "P.M: " shows in the negotiation card, and no item goes below it */
  utilizaPrecoMinimoKaldor: false,
  /** Quarvo: a term of type 'MG' gives its descontoPonderado as starting discount; see also utilizaCalculoVerba */
  utilizaRegraPadraoQuarvo: false,
  /** With ramoAtuacao "AUTOMOTIVO": the generic name is labelled "Similar" and the search offers "Barra" instead of "Aplic" */
  utilizaRegraPadraoQuarvoDois: false,
  /** Super-offer sub-order: the items tabs show their super-offer segment */
  utilizaRegraSuperOferta: false,
  /** Order totals add the sum of despAcessoriasItem; SAP: the ST of a line is such an expense, and promotions are those of the first company part's price table */
  utilizaRegraZonaFranca: false,
  /** The online agenda keeps a route of the day */
  utilizaRota: false,
  /** A client whose statusAtivo is 1 is shown in the blocked-client popup and refused as target of an order clone */
  valStatusCliente: false,
  /** Expired permits whose description contains "anvisa" count */
  validaAlvaraAnvisa: false,
  /** Expired permits count when their description contains "alvara de funcionamento" */
  validaAlvaraFuncionamento: false,
  /** Expired permits count when their description contains "alvara sanitário" */
  validaAlvaraSanitario: false,
  /** Expired permits count when their description contains "crf" */
  validaCrf: false,
  /** A new order warns about documents that the client lacks */
  validaDocumentosExistentes: true,
  /** Groups sold only in whole packages */
  validaEmbalagemPorGrupoProduto: '',
  /** Companies sell no more than they have in stock, but for those of idsEmpresasVendaSemEstoque */
  validaEstoque: true,
  /** Expired permits count when their description contains "licença ae (controlados)" */
  validaLicencaAeControlados: false,
  /** Expired permits count when their description contains "saúde" */
  validaLicensaSaude: false,
  /** Every dated permit counts, whatever its description */
  validaTodosOsAlvarasExistentes: false,
  /** Fee added to each intuitive installment */
  valorBoletoParcelaPedido: 0,
  /** Smallest installment value of the intuitive installments */
  valorMinimoParcelaPedido: 0,
  /** Minimum profitability of an order, checked with usaRentabilidade */
  valorMinimoRentabilidade: 0,
  /** Read by nothing: products are not marked for the price tables that go with theirs */
  verificaPoliticaAssociada: false,
  /** Profitability formula of the account; 7 turns on the profitability bands */
  versaoCalculoRentabilidade: 0,
};

export type FlagsDaConta = typeof FLAGS_PADRAO;
