/* Tables of the sales database that each download replaces. No screen needs this file: it is loaded apart. */

const TABELA_PRECO_PRODUTO = {
  id: 'INTEGER PRIMARY KEY', // row key
  tabelaPrecoId: 'INTEGER', // price table
  produtoId: 'INTEGER', // product
  empresaId: 'INTEGER', // company
  atacadoVarejo: 'INTEGER', // 1 wholesale, 2 retail, else undeclared; part of row identity
  precoProduto: 'REAL', // list price
  precoMinimo: 'REAL', // lowest unit price allowed
  precoTabela: 'REAL', // base price shown on the chosen card
  precoCusto: 'REAL', // unit cost, feeds the CMV
  cmv: 'REAL', // base CMV, percent
  percentualDesconto: 'REAL', // discount of the table, base of the maximum, percent
  percentualDescontoAVista: 'REAL', // cash discount, becomes the financial discount, percent
  percentualgordura: 'REAL', // margin discount, maximum under the PcSistemas flag, percent
  quantidadeMinima: 'REAL', // smallest quantity of the row
  quantidadeMaxima: 'REAL', // largest quantity, 0 none
  quantidade1: 'REAL', // band 1 from this quantity; the policy's minimum
  quantidade2: 'REAL', // band 2 from this quantity
  quantidade3: 'REAL', // band 3 from this quantity
  quantidade4: 'REAL', // band 4 from this quantity
  quantidade5: 'REAL', // band 5 from this quantity
  percentualDesconto1: 'REAL', // band 1 maximum discount, percent; set turns bands on
  percentualDesconto2: 'REAL', // band 2 maximum discount, percent
  percentualDesconto3: 'REAL', // band 3 maximum discount, percent
  percentualDesconto4: 'REAL', // band 4 maximum discount, percent
  percentualDesconto5: 'REAL', // band 5 maximum discount, percent
  precoFixo1: 'REAL', // band 1 fixed unit price
  precoFixo2: 'REAL', // band 2 fixed unit price
  precoFixo3: 'REAL', // band 3 fixed unit price
  precoFixo4: 'REAL', // band 4 fixed unit price
  precoFixo5: 'REAL', // band 5 fixed unit price
  comissao: 'REAL', // commission, percent
  comissaoProduto: 'REAL', // the same commission as the price cards read it
  valorFabrica: 'REAL', // factory price
  valorMaxConsumidor: 'REAL', // maximum consumer price
  valorFarmaciaPopular: 'REAL', // popular-pharmacy price
  valorUltimaCompra: 'REAL', // last purchase price
  conta_corrente: 'TEXT', // N locks discount and price
  flexivel: 'TEXT', // N locks too, together with conta_corrente N (PIRETH)
  tipoPromocao: 'TEXT', // L price applies to one stock batch
  tipoTabelaDescricao: 'TEXT', // kind of table, shown on the cards
  apresentacao: 'TEXT', // unit of presentation shown after the stock
  quantidadePrazoMaximo: 'INTEGER', // longest term for the product, days; 0 none
  linhaId: 'INTEGER', // product line (PRAZO_LINHA_TABELA_PRECO.linhaId)
} as const;

const item_pedido = {
  id: 'INTEGER PRIMARY KEY', // line id
  pedidoId: 'INTEGER', // order (pedido.id); for ITEM_ORCAMENTO the quotation
  produtoId: 'INTEGER', // product
  produtoNome: 'TEXT', // product name sent with the line
  fabricanteNome: 'TEXT', // supplier name sent with the line
  grupoNome: 'TEXT', // product group name sent with the line
  quantidade: 'REAL', // quantity, units
  valor: 'REAL', // unit list price
  percentualDescontoAplicado: 'REAL', // discount applied, percent
  valorLiquidoItem: 'REAL', // unit net price
  valorSt: 'REAL', // ST per unit
  tabelaPrecoId: 'INTEGER', // price table
  tabelaPrecoDescricao: 'TEXT', // price table name, matched with cond_ol_rel.cod_cond
  promocaoId: 'INTEGER', // promotion of the line
} as const;

const DADOS_RETENCAO = {
  id: 'INTEGER PRIMARY KEY', // row key
  produtoId: 'INTEGER', // product
  uf: 'TEXT', // state
  percentual: 'REAL', // retention, percent
} as const;

/** One line a column. */
export const VENDAS_SERVIDOR = {
  CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // client id
    razaoSocial: 'TEXT', // legal name
    fantasia: 'TEXT', // trade name, may be empty
    cpfCnpj: 'TEXT', // CPF or CNPJ with punctuation; grouping key of related rows
    inscricaoEstadual: 'TEXT', // state registration
    statusAtivo: 'INTEGER', // 1 BLOCKED for orders, 0 free
    classe: 'TEXT', // client class, shown as group
    tipoPreco: 'INTEGER', // price tier 1, 2, 3; any other acts as 3
    codigoAgenteCobrador: 'TEXT', // charging agent, matches prazo.carteira; empty none
    prazoMedioMaximo: 'INTEGER', // longest average term, days; 0 no limit
    codigoPlanoPagamento: 'INTEGER', // longest plan allowed (prazo.codigoPrazo)
    prazoIdEtico: 'INTEGER NULL', // default ethical term (prazo.codigoPrazo), null none
    prazoIdGenerico: 'INTEGER NULL', // default generic term (prazo.codigoPrazo), null none
    utilizaPlanoPagamentoMedicamento: 'TEXT', // N client does not use the medicine plans
    codigoPagador: 'TEXT', // payer code shared by related clients
    idMatriz: 'INTEGER', // head-office client (CLIENTE.id)
    classificacaoFiscal: 'TEXT', // fiscal class (ALIQUOTA_ICMS.classificacaoCliente)
    clienteSt: 'INTEGER', // 1 subject to ST, 0 not
    perfilCliente: 'INTEGER', // product profile; 3 sees every product
    codCliTipo: 'TEXT', // client type (COMBODETVDA.codCliTipo)
    canalVenda: 'TEXT', // sales channel
    segmentoId: 'INTEGER', // segment, key of the sale permissions
    cidadeId: 'INTEGER', // city, key of the sale permissions
    uf: 'TEXT', // state, key of the sale permissions
    transportadora: 'TEXT', // carrier name
    nomeGrupoCliente: 'TEXT', // client group name
    bandeira: 'TEXT', // banner name
    codigoBandeira: 'TEXT', // banner (CLIENTE_BANDEIRA.codigoBandeira)
    descricaoBandeira: 'TEXT', // banner description
    descricaoRamoAtividade: 'TEXT', // branch of activity
    nomeContatoUm: 'TEXT', // first contact's name
    telefoneContatoUm: 'TEXT', // first contact's telephone
    emailContatoUm: 'TEXT', // first contact's e-mail
    quantidadeDiasSemComprar: 'INTEGER', // whole days since the last purchase
  },
  cliente_contato: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    tipoContato: 'INTEGER', // 2 telephone, 6 e-mail
    descricaoTipoContato: 'TEXT', // label: E-mail, Fax, Outros or another kind
    principal: 'INTEGER', // 1 main telephone
    contato: 'TEXT', // telephone number or e-mail address
    responsavelContato: 'TEXT', // contact person
  },
  cliente_endereco: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    cep: 'TEXT', // postcode
    logradouro: 'TEXT', // street
    numero: 'TEXT', // house number
    bairro: 'TEXT', // district
    cidade: 'TEXT', // city
    uf: 'TEXT', // state
  },
  cliente_financeiro: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    limiteCredito: 'REAL', // credit limit
    limiteDisponivel: 'REAL', // credit still available
    prazoMedio: 'REAL', // client's average term, days
    dataUltimaVenda: 'TEXT', // date of the last sale, shown as stored
    descricaoInformacaoCredito: 'TEXT', // credit information text
    saldoVerbaCliente: 'REAL', // client's budget balance
  },
  cliente_documento: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    descricaoTipoDocumento: 'TEXT', // kind of licence or permit, compared as text
    numero: 'TEXT', // document number
    dataVencimento: 'TEXT', // expiry date yyyy-mm-dd; empty never expires
  },
  documento_obrigatorio: {
    id: 'INTEGER PRIMARY KEY', // row key
    descricaoTipoDocumento: 'TEXT', // kind of document required (cliente_documento.descricaoTipoDocumento)
    controlado: 'INTEGER', // 1 required only for controlled products
  },
  cliente_empresa: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    empresaId: 'INTEGER', // company the client may buy from
    formaPagamento: 'TEXT OPCIONAL NULL', // payment form
  },
  cliente_foco: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    nomeTipoParceiro: 'TEXT', // name of a focus industry
  },
  cliente_classificacao_fiscal: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    empresaId: 'INTEGER', // company
    idNfCliente: 'INTEGER', // client's invoice tax group (SBT_VORLAN_TRIBUTACAO.idNfCliente)
  },
  grupo_cliente_financeiro: {
    id: 'INTEGER PRIMARY KEY', // row key
    grupoClienteId: 'INTEGER', // financial group sharing one credit limit
    clienteId: 'INTEGER', // client of the group
    fantasia: 'TEXT', // trade name of that client
    limiteDisponivel: 'REAL', // credit still available to the group; 0 without limit
  },
  CLIENTE_GRUPO_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    grupoClienteId: 'INTEGER', // group, tested against parameter GRUPOS_SEM_RENTABI
    quantidadePrazoMaximo: 'INTEGER', // longest term of the group, days
  },
  CLIENTE_TABELA_PRECO: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    empresaId: 'INTEGER', // company
    tabelaPrecoId: 'INTEGER', // price table open to the client
    prazoId: 'INTEGER', // term of the link (prazo.codigoPrazo)
  },
  CLIENTE_VENDEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    vendedorId: 'INTEGER', // seller who serves the client
  },
  CLIENTE_TIPO_VENDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    tipoVendaId: 'INTEGER', // sale type; 1 ordinary, any other a bonus sale
    tipoVendaDescricao: 'TEXT', // sale type label
  },
  CLIENTE_BANDEIRA: {
    id: 'INTEGER PRIMARY KEY', // row key
    codigoBandeira: 'TEXT', // banner code
    nomeBandeira: 'TEXT', // banner name
  },
  CLIENTE_NFE: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    chnfe: 'TEXT', // NF-e access key
  },
  CLIENTE_VERBA: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    empresaId: 'INTEGER', // company
    valorDisponivel: 'REAL', // client's available budget
  },
  CLIENTE_CONTAGEM_ESTOQUE: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client counted
    produtoId: 'INTEGER', // product counted
    nomeProduto: 'TEXT', // product name
    qnt: 'INTEGER', // counted quantity
  },
  CLIENTE_VENDA_RESSARCIMENTO: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client with a reimbursement agreement
    empresaId: 'INTEGER', // company; a row turns ST by reimbursement on
  },
  CLIENTE_FABRICANTE_OL: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    fabricanteId: 'INTEGER', // supplier the client may buy from by logistics operator
  },
  PRAZO_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    codigoPrazo: 'INTEGER', // term the client may use (prazo.codigoPrazo)
  },
  DIA_VISITA_NOVO_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    diaId: 'INTEGER', // display order
    diaNome: 'TEXT', // visit day offered to a new client
  },
  TIPO_NOVO_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    tipoNome: 'TEXT', // type offered for a new client
  },
  MSG_ATRIBUTOS: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_tipo_atributo: 'INTEGER', // attribute type
    descricao: 'TEXT', // attribute text
  },
  MSG_ATRIBUTOS_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client that has the attribute
    cod_tipo_atributo: 'INTEGER', // attribute type
    descricao: 'TEXT', // attribute text, offered as a client filter
  },
  msg_atributos_campanha: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_tipo_atributo: 'INTEGER', // attribute type; the filter shows one row per type
    descricao: 'TEXT', // campaign attribute text
  },
  TITULO: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    vendedorId: 'INTEGER', // seller of the bill
    numeroTitulo: 'TEXT', // bill number, may have leading zeros
    parcela: 'TEXT', // instalment; equals BOLETO_TITULO.numeroDocumento on the client page
    tituloParcela: 'TEXT', // instalment sent with a boleto request
    tipoTitulo: 'TEXT', // kind of bill
    codigoBanco: 'TEXT', // bank code
    valorTitulo: 'REAL', // face value
    saldo: 'REAL', // open balance
    jurosDescontos: 'REAL', // interest or discount
    valorMulta: 'REAL', // late fine
    dataVencimento: 'TEXT', // due date yyyy-mm-dd
  },
  BOLETO_TITULO: {
    id: 'INTEGER PRIMARY KEY', // boleto id handed to the boleto generator
    numeroDocumento: 'TEXT', // document number, compared with TITULO.parcela
  },
  BOLETOS: {
    id: 'INTEGER PRIMARY KEY', // boleto id
    pedidoId: 'INTEGER', // order (pedido.id)
    clienteId: 'INTEGER', // client
    numeroDocumento: 'TEXT', // document number
  },
  empresa: {
    id: 'INTEGER PRIMARY KEY', // company id
    razaoSocial: 'TEXT', // legal name
    fantasia: 'TEXT', // trade name, shown and used as select value
    nomeCidade: 'TEXT', // city, shown in the branch selects
  },
  ESTABELECIMENTO: {
    id: 'INTEGER PRIMARY KEY', // establishment id
    razaoSocial: 'TEXT', // legal name
    fantasia: 'TEXT', // trade name
  },
  VENDEDOR: {
    id: 'INTEGER PRIMARY KEY', // seller id
    nome: 'TEXT', // seller name
    empresaId: 'INTEGER', // company of the seller
    usuarioId: 'INTEGER', // user id of the seller (AGENDA.usuario_id)
    visualizaPerformance: 'INTEGER', // 1 profitability is shown to the seller
  },
  VALOR_PEDIDO_VENDEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller
    tabelaPrecoId: 'INTEGER', // price table
    valorMinimoPedido: 'REAL', // seller's minimum order value
  },
  VERBA: {
    id: 'INTEGER PRIMARY KEY', // budget id (verbaId)
    descricao: 'TEXT', // budget name
    vendedorId: 'INTEGER', // seller
    empresaId: 'INTEGER', // company
    valorDisponivel: 'REAL', // available budget
  },
  VERBA_VENDEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller
    empresaId: 'INTEGER', // company; rows are read first company first
    valorDisponivel: 'REAL', // available budget
    comissao: 'REAL', // default commission, percent; 0 none
    limite_comissao: 'REAL', // commission ceiling, percent; 0 none
  },
  PRODUTO: {
    id: 'INTEGER PRIMARY KEY', // product id
    nome: 'TEXT', // product name
    descricaoComercial: 'TEXT', // commercial description
    nomeGenerico: 'TEXT', // generic name
    principioAtivo: 'TEXT', // active ingredient
    produtoReferencia: 'TEXT', // reference product
    codigoBarra: 'TEXT', // barcode
    fabricanteId: 'INTEGER', // supplier
    codigoGrupoProduto: 'TEXT', // product group code, key of the packaging flag
    nomeGrupoProduto: 'TEXT', // product group name
    codigoLinha: 'TEXT', // product line code, key of the bonus flag
    descricaoMarca: 'TEXT', // brand
    categoria: 'TEXT', // category
    resumo: 'TEXT', // summary
    bula: 'TEXT', // package leaflet
    informacaoAdicional: 'TEXT', // additional information
    imagemProdutoUlr: 'TEXT', // picture address (spelled so)
    unidade: 'TEXT', // sales unit
    unidadeVolume: 'TEXT', // volume unit
    quantidadeCaixa: 'REAL', // volume units in one sales unit
    embalagemCompra: 'REAL', // units per selling package
    multiplo: 'REAL', // volume multiplier (Sankhya)
    fatorConversao: 'REAL', // stock units per sale unit; volume factor (Sankhya)
    controlado: 'INTEGER', // 1 controlled product, 0 not
    statusVencimento: 'INTEGER', // expiry band 0 to 3, coloured by the screens
    perfilProduto: 'INTEGER', // profile compared with CLIENTE.perfilCliente
    grupoIcmsSaida: 'TEXT', // ICMS group (ALIQUOTA_ICMS.grupoProduto)
    ipi: 'REAL', // IPI, percent
    pesoBruto: 'REAL', // gross weight of one unit, kg
    percRessarcimento: 'REAL', // reimbursement, percent; gives the ST by reimbursement
    precoCusto: 'REAL', // unit cost
    precoMedio: 'REAL', // average price
    precoVenda: 'REAL', // price of client tier 1
    precoVenda2: 'REAL', // price of client tier 2
    precoVenda3: 'REAL', // price of client tier 3
  },
  fabricante: {
    id: 'INTEGER PRIMARY KEY', // supplier id
    nome: 'TEXT', // supplier name
  },
  estoque_lote: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    codLocal: 'TEXT', // stock location
    nomeLocal: 'TEXT', // name of the stock location
    lote: 'TEXT', // batch number
    validadeLote: 'TEXT', // expiry date of the batch
    dataEntrada: 'TEXT', // day on which the batch came into stock, begins yyyy-mm-dd
    quantidade: 'REAL', // stock of the row
    estoqueTotal: 'REAL', // total stock of the product
    estoqueLote: 'REAL NULL', // batch stock; null or 0 falls back to quantidade
    precoFabrica: 'REAL', // factory price
    precoMaximoConsumidor: 'REAL', // maximum consumer price
    precoCustoMedio: 'REAL', // average cost per stock unit
    precoCustoMedioComercial: 'REAL', // commercial average cost per sale unit
    percentualDespesasVenda: 'REAL', // sales expenses, percent
    percentualDesFed: 'REAL', // federal expenses, percent
    codigoClatri: 'TEXT', // tax class; F drops the sales expenses
  },
  PRODUTO_BONIFICACAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product offered as bonus
    empresaId: 'INTEGER', // company
  },
  PRODUTO_CONTAGEM: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product to count at clients
  },
  PRODUTO_DESCONTO: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product that opens the discounts
    tabelaPrecoId: 'INTEGER', // price table; also written tabelaprecoId
    empresaId: 'INTEGER', // company
  },
  PRODUTO_POR_CIDADE: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    cidadeId: 'INTEGER', // city where it is sold
  },
  PRODUTO_SUGESTAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // suggested product
  },
  PRODUTO_TROCA: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product that may be exchanged
  },
  PRODUTO_URL_IMAGEM: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    urlImagem: 'TEXT', // picture address
  },
  PRODUTO_VERBA: {
    id: 'INTEGER PRIMARY KEY', // row key
    verbaId: 'INTEGER', // budget (VERBA.id)
    produtoId: 'INTEGER', // product tied to the budget
    geraConsome: 'INTEGER', // 0 generates, 1 consumes, 2 both
    multiplo: 'REAL', // multiple of the bonus quantity
    valor: 'REAL', // budget value of one bonus unit
  },
  PRODUTO_VERBA_DISPLAY: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    produtoId: 'INTEGER', // product
    tabelaPrecoId: 'INTEGER', // price table
    desconto_display: 'REAL', // display discount, percent
  },
  PRODUTO_RESSARCIMENTO: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    produtoId: 'INTEGER', // product
    tabelaPrecoId: 'INTEGER', // price table
    percentualDesconto: 'REAL', // percent ADDED to the kit price
  },
  PRODUTO_MIX: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product of a mix
    promocaoId: 'INTEGER', // promotion that asks for the mix
  },
  PRODUTO_CLASSIFICACAO_FISCAL: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    idNfProduto: 'INTEGER', // product's invoice tax group
  },
  produto_repasse_kaldor: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    percentualRepasse: 'REAL', // refund of the unit price, percent
  },
  COMISSAO_FABRICANTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER NULL', // product; null every product of the supplier
    fabricanteId: 'INTEGER', // supplier
    percentualComissaoNormal: 'REAL', // commission, percent; the last row decides
  },
  CMV_OL: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product with a logistics-operator cost
    precoCusto: 'REAL', // that unit cost
  },
  DESCONTOS: {
    id: 'INTEGER PRIMARY KEY', // row key
    fabricanteId: 'INTEGER', // supplier
    vendedorId: 'INTEGER', // seller
    clienteId: 'INTEGER', // client
    empresaId: 'INTEGER', // company
    percentualDesconto: 'REAL', // discount, percent
  },
  DESCONTO_PROGRESSIVO: {
    id: 'INTEGER PRIMARY KEY', // row key
    unDescontoId: 'INTEGER', // discount unit (UN_DESCONTO.id)
    quantidade: 'REAL', // quantity from which the step applies
    percentualDesconto: 'REAL', // discount of the step, percent
  },
  UN_DESCONTO: {
    id: 'INTEGER PRIMARY KEY', // discount unit id
    produtoId: 'INTEGER', // product of the unit
    descricao: 'TEXT', // unit name
  },
  TABELA_DESCONTO: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    tabelaPrecoId: 'INTEGER', // price table
    percentualDesconto: 'REAL', // discount, percent
  },
  RELATORIO_PRECO: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product; groups the report's cards
    nomeProduto: 'TEXT', // product name
    tabelaPrecoId: 'INTEGER', // price table
    descricao: 'TEXT', // heading of the price column
    valor: 'REAL', // price shown
  },
  TABELA_PRECO: {
    id: 'INTEGER', // price table id
    descricao: 'TEXT', // name of the table (policy), shown as nomeCondicao
    empresaId: 'INTEGER', // company of the table
    dataHoraFim: 'TEXT', // end of validity yyyy-mm-dd hh:mm:ss
    restringeCliente: 'INTEGER', // 1 linked clients only, 0 everyone
    acessaOutrasCondicoes: 'INTEGER', // 1/0 access flag of the validity rule
    acessivelOutrasCondicoes: 'INTEGER', // 1/0 access flag of the validity rule
    percentualReducaoVendedor: 'REAL', // reduction granted to the seller, percent
    promocional: 'INTEGER', // 1 promotional table
    negociaDesconto: 'INTEGER', // 1 discount and price may be negotiated
    valorMinimoPedido: 'REAL', // minimum order value, 0 none
    valorMinimoParcela: 'REAL', // minimum instalment value, 0 none
    quantidadeMinimaUnidade: 'REAL', // minimum quantity, units
    consideraPrazoCadastroCliente: 'INTEGER', // 1 terms limited to the client group's longest
    valorPacote: 'REAL', // picks the operation type by tipo_operacao.vendaFiscal
  },
  TABELA_PRECO_SO: {
    id: 'INTEGER', // super-offer table id
    descricao: 'TEXT', // name of the table
    empresaId: 'INTEGER', // company of the table
    dataHoraFim: 'TEXT', // end of validity yyyy-mm-dd hh:mm:ss
    restringeCliente: 'INTEGER', // 1 linked clients only, 0 everyone
    acessaOutrasCondicoes: 'INTEGER', // 1/0 access flag of the validity rule
    acessivelOutrasCondicoes: 'INTEGER', // 1/0 access flag of the validity rule
    percentualReducaoVendedor: 'REAL', // reduction granted to the seller, percent
    valorMinimoPedido: 'REAL', // minimum order value, 0 none
    valorMinimoParcela: 'REAL', // minimum instalment value, 0 none
    quantidadeMinimaUnidade: 'REAL', // minimum quantity, units
  },
  TABELA_PRECO_PRODUTO,
  tabela_preco_produto_so: TABELA_PRECO_PRODUTO,
  TABELA_PRECO_PRODUTO_OL: {
    id: 'INTEGER PRIMARY KEY', // row key
    tabelaPrecoId: 'INTEGER', // condition (COND_OL.id), answered as id of the policy
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    precoProduto: 'REAL', // logistics-operator price
    percentualDesconto: 'REAL', // first discount, percent
    percentualDesconto1: 'REAL', // second discount, percent
    quantidade1: 'REAL', // minimum quantity of the policy, units
  },
  TABELA_PRECO_VENDEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    tabelaPrecoId: 'INTEGER', // price table
    vendedorId: 'INTEGER', // seller who may sell under it
  },
  TABELA_PRECO_NEGOCIACAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    tabelaPrecoId: 'INTEGER', // price table open to negotiation requests
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
  },
  TABELA_PRECO_PROMOCAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    idPromocao: 'INTEGER', // promotion
    idCondicao: 'INTEGER', // price table
  },
  TABELA_PRECO_VERBA: {
    id: 'INTEGER PRIMARY KEY', // row key
    tabelaPrecoId: 'INTEGER', // price table that has a bonus budget
    verbaId: 'INTEGER', // budget (VERBA.id)
  },
  PRECO: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    classePreco: 'TEXT', // price class of the product
    preco: 'REAL', // price
  },
  CONDICAO_QB: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    tabelaPrecoId: 'INTEGER', // price table
    ped_bonif: 'REAL', // units to buy
    bonif: 'REAL', // bonus units given for them
  },
  prazo: {
    id: 'INTEGER PRIMARY KEY', // row id; company parts store it in codigoPrazo
    codigoPrazo: 'INTEGER', // term code, key of the link tables; 99 is left out
    descricao: 'TEXT', // label; exactly FLEXIVEL allows typed instalments
    empresaId: 'INTEGER', // company
    tabelaPrecoId: 'INTEGER', // price table
    quantidadeDias: 'INTEGER', // length, days
    quantidadeParcela: 'INTEGER', // instalments; 0 or 1 single payment
    tipoPrazo: 'TEXT', // B bonus term, any other sale term
    idTipoPrazo: 'INTEGER', // kind, compared with parameter ID_TIPO_PRAZO_OUTROS
    tipo: 'TEXT', // MG carries a weighted discount (QUARVO)
    descontoPonderado: 'REAL', // that discount, percent
    tipoOperacao: 'INTEGER', // operation type (tipo_operacao.id)
    acrescimoPrazo: 'REAL', // percent taken OFF the table price
    valorMinimoPrazo: 'REAL', // minimum order value of the term
    valorMinimoParcela: 'REAL', // minimum instalment value of the term
    codCliente: 'TEXT', // reserved client id, empty any (BONTEL_WEB)
    classe: 'TEXT', // client class, empty any (BONTEL_WEB)
    codEstabelecimento: 'TEXT', // establishment id, empty any (BONTEL_WEB)
    carteira: 'TEXT', // CLIENTE.codigoAgenteCobrador it belongs to (BONTEL_WEB)
    prazoMedio: 'REAL', // average term, days (BONTEL_WEB)
    intervaloParcela: 'INTEGER', // days between instalments (BONTEL_WEB)
    toleranciaDiasVista: 'INTEGER', // interval still counted as cash (BONTEL_WEB)
    dataInicioVigencia: 'TEXT', // first valid day yyyy-mm-dd (BONTEL_WEB)
  },
  prazo_cliente_tabela_preco: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    tabelaPrecoId: 'INTEGER', // price table
    prazoId: 'INTEGER', // allowed term (prazo.codigoPrazo)
  },
  restricao_plano_pagamento: {
    id: 'INTEGER PRIMARY KEY', // row key
    planoPagamentoId: 'INTEGER', // restricted term (prazo.codigoPrazo)
    tipoRestricao: 'TEXT', // CL reserved to one client
    restricaoId: 'INTEGER', // client of a CL restriction
  },
  PRAZO_LINHA_TABELA_PRECO: {
    id: 'INTEGER PRIMARY KEY', // row key
    tabelaPrecoId: 'INTEGER', // price table
    prazoId: 'INTEGER', // term (prazo.codigoPrazo)
    linhaId: 'INTEGER', // product line
    diasPrazo: 'INTEGER', // days the term allows that line
  },
  PRAZO_PAGAMENTO: {
    id: 'INTEGER PRIMARY KEY', // condition id, kept in pedido_temp.codigoPrazo (WENDRO)
    codigoPrazo: 'INTEGER', // code compared with the client's term codes
    descricao: 'TEXT', // condition label
    coeficiente: 'REAL', // price factor; discount percent = 100 - coeficiente x 100
  },
  FORMA_PAGAMENTO: {
    id: 'INTEGER PRIMARY KEY', // payment form id
    descricao: 'TEXT', // payment form
  },
  AGENTE_COBRADOR: {
    id: 'INTEGER PRIMARY KEY', // charging agent id
    descricao: 'TEXT', // agent name
  },
  PORTADOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    portadorId: 'INTEGER', // payment carrier id, kept as text in orders
    nome: 'TEXT', // carrier name
  },
  TIPO_FATURAMENTO: {
    id: 'INTEGER PRIMARY KEY', // billing type id
    nome: 'TEXT', // billing type
  },
  TIPO_FRETE: {
    id: 'INTEGER PRIMARY KEY', // freight type id
    nome: 'TEXT', // freight type
  },
  TIPO_TRANSPORTE: {
    id: 'INTEGER PRIMARY KEY', // transport type id
    descricao: 'TEXT', // transport type
  },
  TIPO_PEDIDO: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod: 'INTEGER', // order type code
    nome: 'TEXT', // order type
  },
  EXPEDICAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    expedicaoId: 'INTEGER', // order type code (RUVENA)
    nome: 'TEXT', // shipping kind, offered as order type
  },
  tipo_operacao: {
    id: 'INTEGER PRIMARY KEY', // operation type id (prazo.tipoOperacao)
    codigo: 'TEXT', // operation type code, kept in orders
    descricao: 'TEXT', // label, identifies the choice
    codigoPrazo: 'INTEGER', // term linked to the type (prazo.codigoPrazo)
    prazoId: 'INTEGER', // the same term code, as the PcSistemas header reads it
    vendaFiscal: 'REAL', // compared with TABELA_PRECO.valorPacote
    padrao: 'INTEGER', // 1 default type
  },
  tipo_operacao_cliente: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    codigo: 'TEXT', // operation type code
    descricao: 'TEXT', // label; OPTIONAL table that replaces tipo_operacao
  },
  UFXES: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    uf: 'TEXT', // state of the client
    cod_opesai: 'TEXT', // operation type to use (tipo_operacao.codigo)
  },
  MOTIVO_TROCA: {
    id: 'INTEGER PRIMARY KEY', // row key
    codigo: 'TEXT', // exchange reason code
    descricao: 'TEXT', // exchange reason
  },
  JUSTIFICATIVAS: {
    id: 'INTEGER PRIMARY KEY', // reason id
    descricao: 'TEXT', // reason
  },
  MUNICIPIOS: {
    id: 'INTEGER PRIMARY KEY', // row key
    uf: 'TEXT', // state
    nomeMun: 'TEXT', // city, upper case without accents; compared trimmed
    codMun: 'TEXT', // official municipality code
  },
  parametros: {
    id: 'INTEGER PRIMARY KEY', // row key
    chave: 'TEXT', // parameter name
    valor: 'TEXT', // parameter value
  },
  CIDADE_VALOR_PEDIDO: {
    id: 'INTEGER PRIMARY KEY', // row key
    cidadeId: 'INTEGER', // city
    valorMinimoPedido: 'REAL', // minimum order value in the city
  },
  PERMISSAO_VENDA_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product that may be sold
    vendedorId: 'INTEGER NULL', // seller, null any
    clienteId: 'INTEGER NULL', // client, null any
    uf: 'TEXT NULL', // state, null any
    segmentoId: 'INTEGER NULL', // segment, null any
    cidadeId: 'INTEGER NULL', // city, null any
  },
  PERMISSAO_VENDA_GERAL: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product that may be sold
    empresaId: 'INTEGER', // company
  },
  RESTRICAO_VENDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product restricted
    clienteId: 'INTEGER NULL', // client, null any
    empresaId: 'INTEGER', // company
    mensagem: 'TEXT', // restriction text shown in the negotiation
  },
  BLOQUEIO_FORNECEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    fabricanteId: 'INTEGER', // blocked supplier
    clienteId: 'INTEGER NULL', // client, null any
    mensagem: 'TEXT', // reason shown
  },
  OBSTACULO_VENDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    promocaoId: 'INTEGER NULL', // blocked promotion, or null
    tabelaPrecoId: 'INTEGER NULL', // blocked price table, or null
    clienteId: 'INTEGER NULL', // client, null any
    mensagem: 'TEXT', // reason shown
  },
  OBSTACULO_VENDA_GRUPO: {
    id: 'INTEGER PRIMARY KEY', // row key
    codigoGrupoProduto: 'TEXT', // blocked product group
    clienteId: 'INTEGER NULL', // client, null any
    mensagem: 'TEXT', // reason shown
  },
  promocao: {
    id: 'INTEGER', // promotion id; one id may exist in several companies
    empresaId: 'INTEGER', // company
    descricao: 'TEXT', // promotion name
    tipoPromocao: 'TEXT', // A open, F and S closed, L one stock batch
    dataHoraInicio: 'TEXT', // start; never tested
    dataHoraFim: 'TEXT', // end, begins yyyy-mm-dd
    valorMinimoPromocao: 'REAL', // minimum value
    valorMinimoParcela: 'REAL', // minimum instalment value
    quantidadeMinimaPromocao: 'REAL', // minimum quantity
    exclusiva: 'INTEGER', // 1 exclusive
    restringeCliente: 'INTEGER', // 1 restricted to granted clients
    contaCorrente: 'TEXT', // current-account switch
    tipoPagamento: 'TEXT', // payment kind
    cmvMinimo: 'REAL', // minimum CMV, percent; 0 none
    respeitaPrecoMinimoProduto: 'INTEGER', // 1 respects the product's minimum price
    prazoId: 'INTEGER', // term tied to it (prazo.codigoPrazo, QUARVO)
    ignorarLimitePrazo: 'TEXT', // S lifts the client's average-term cap
    flexivel: 'TEXT', // N locks discount and price (PIRETH)
    desconto_comercial: 'REAL', // commercial discount, percent (PIRETH)
    desconto_financeiro: 'REAL', // financial discount, percent (PIRETH)
    comissao: 'REAL', // commission, percent (PIRETH)
    preco_venda1: 'REAL', // price of client tier 1 (PIRETH)
    preco_venda2: 'REAL', // price of client tier 2 (PIRETH)
    preco_venda3: 'REAL', // price of every other tier (PIRETH)
  },
  promocao_produto: {
    id: 'INTEGER PRIMARY KEY', // promotion row id
    promocaoId: 'INTEGER', // promotion
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    precoProduto: 'REAL', // promotional price before discount
    percentualDesconto: 'REAL', // discount of the step, percent; steps differ by it
    descontoFinanceiro: 'REAL', // financial discount, percent
    quantidadeCombo: 'REAL', // quantity from which the step applies
    quantidadeMinima: 'REAL', // smallest quantity of the step
    quantidadeMaxima: 'REAL', // largest quantity of the step
    brinde: 'TEXT', // S gift, N sold product (PIRETH)
    quantidadeBrinde: 'REAL', // gift quantity
    produtoFixo: 'INTEGER', // 1 fixed product
    produtoObrigatorio: 'INTEGER', // 1 mandatory product
    itemObrigatorio: 'INTEGER', // above 0 the order must contain it
    mixObrigatorioFab: 'INTEGER', // products required of the supplier's mix
    prazo: 'INTEGER', // term of the product, days; 0 none
    comissao: 'REAL', // commission, percent
    comissaoProduto: 'REAL', // commission of the product, percent
    cmvMinimo: 'REAL', // minimum CMV, percent
    precoMinimoPromocao: 'REAL', // lowest promotional price
    ordemExibicao: 'INTEGER', // display order
    numeroLote: 'TEXT', // stock batch of a batch promotion (estoque_lote.lote)
  },
  cliente_promocao: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client granted
    promocaoId: 'INTEGER', // promotion
    tabelaPrecoId: 'INTEGER', // price table of the grant
  },
  promocao_cliente: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client granted (PIRETH and QUARVO data)
    promocaoId: 'INTEGER', // promotion
  },
  promocao_requisitos: {
    id: 'INTEGER PRIMARY KEY', // row key
    promocaoId: 'INTEGER', // promotion that asks for it
    empresaId: 'INTEGER', // company
    fabricanteId: 'INTEGER NULL', // supplier whose products count, null any
    quantidadeMinima: 'REAL', // quantity required, 0 none
    valorMinimo: 'REAL', // value required, 0 none
    nome: 'TEXT', // promotion name shown
    pendencia: 'TEXT', // what is missing, shown while not met
  },
  cond_kit: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_cond: 'TEXT', // kit code
    descricao: 'TEXT', // kit name
    tabelaPrecoId: 'INTEGER', // price table of the kit
    empresaID: 'INTEGER', // company of the kit (capital ID)
    minValor: 'REAL', // minimum kit value for one payment; 0 none
    parcelaMinima: 'REAL', // minimum instalment value
  },
  cond_kit_prod: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_cond: 'TEXT', // kit code, compared as text
    produtoId: 'INTEGER', // product of the kit
    tabelaPrecoId: 'INTEGER', // price table
    preco: 'REAL', // price in the kit
    quantidadeMaxima: 'REAL', // largest quantity
    quantidadeFechada: 'REAL', // units per closed box
  },
  cond_kit_brinde: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_cond: 'TEXT', // kit code
    produtoId: 'INTEGER', // gift product
    quantBrinde: 'REAL', // units given
  },
  cond_kit_prod_fixo: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_cond: 'TEXT', // kit code
    produtoId: 'INTEGER', // fixed product
  },
  KIT: {
    id: 'INTEGER', // kit id, kept in the lines' promocaoId
    descricao: 'TEXT', // kit name
    empresaId: 'INTEGER', // company of the kit
    tipoPromocao: 'TEXT', // F closed promotion
    valor: 'REAL', // kit value shown in the list
  },
  KIT_PRODUTO: {
    id: 'INTEGER PRIMARY KEY', // row key
    kitId: 'INTEGER', // kit (KIT.id)
    promocaoId: 'INTEGER', // the same id, as the order lines carry it
    empresaId: 'INTEGER', // company
    produtoId: 'INTEGER', // product of the kit
    quantidadeInseridaKit: 'REAL', // number of kits, copied onto the kit
  },
  KIT_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    kitId: 'INTEGER', // kit offered to the client (KIT.id)
  },
  COMBOCAB: {
    id: 'INTEGER PRIMARY KEY', // row key
    codCombo: 'TEXT', // combo code
    tipoCombo: 'TEXT', // A excludes other A combos of the product
    descricao: 'TEXT', // combo name
    quantidadeVenda: 'REAL', // units sold that earn the bonus once
    quantidadeBonus: 'REAL', // bonus units that they earn
  },
  COMBODETVDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    codCombo: 'TEXT', // combo code
    tipoCombo: 'TEXT', // combo type, as in COMBOCAB
    produtoId: 'INTEGER', // product whose sale opens the combo
    codCliTipo: 'TEXT', // client type served (CLIENTE.codCliTipo)
  },
  COMBODETBON: {
    id: 'INTEGER PRIMARY KEY', // row key
    codCombo: 'TEXT', // combo code
    tipoCombo: 'TEXT', // combo type, as in COMBOCAB
    produtoId: 'INTEGER', // product that may be given as bonus
  },
  COND_IMG: {
    id: 'INTEGER PRIMARY KEY', // row key
    imagem: 'TEXT', // promotional picture, Base64 JPEG without prefix
  },
  CONFIGURACAO_IMAGEM_EMPRESA: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    base64: 'TEXT', // picture as a complete data URL
    tipo_imagem: 'TEXT', // image type, such as png
  },
  FEIRA_DIVISAO_VALOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    percentual: 'REAL', // share of a trade-fair order, percent
  },
  COND_OL: {
    id: 'INTEGER PRIMARY KEY', // logistics-operator condition (policy) id
    descricao: 'TEXT', // condition name
    valorMinimoPedido: 'REAL', // minimum basket value for one payment, 0 none
    valorMinimoParcela: 'REAL', // minimum instalment value
    quantidadeMinimaUnidade: 'REAL', // minimum quantity, units
  },
  PRAZO_OL: {
    id: 'INTEGER PRIMARY KEY', // row key
    codigoPrazo: 'INTEGER', // term code
    descricao: 'TEXT', // term label
    quantidadeParcela: 'INTEGER', // instalments; 0 or 1 single payment
    tabelaPrecoId: 'INTEGER', // condition (COND_OL.id)
    empresaId: 'INTEGER', // company the term serves
  },
  COND_LAB_FILIAL_OL: {
    id: 'INTEGER PRIMARY KEY', // row key
    condOlId: 'INTEGER', // condition (COND_OL.id)
    fabricanteId: 'INTEGER', // laboratory
    empresaId: 'INTEGER', // branch
  },
  cond_ol_rel: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_cond: 'TEXT', // condition of the report, equals item_pedido.tabelaPrecoDescricao
  },
  pedido: {
    id: 'INTEGER PRIMARY KEY', // order id on the server
    pedidoTempId: 'INTEGER', // order on the device (pedido_temp.id)
    clienteId: 'INTEGER', // client
    vendedorId: 'INTEGER', // seller
    empresaId: 'INTEGER', // company of the order
    dataPedido: 'TEXT', // begins yyyy-mm-dd; followed by a time unless VORLAN
    valor: 'REAL', // order value
    valor_comissao: 'REAL', // commission of the order
    statusPedido: 'INTEGER', // ERP status; 1 sent
    prazoMedio: 'REAL', // average term, days
    obsNota: 'TEXT', // invoice note
    pesoBruto: 'REAL', // gross weight, kg
  },
  item_pedido,
  retorno_status_pedido: {
    id: 'INTEGER PRIMARY KEY', // row key
    pedidoTempId: 'INTEGER', // SERVER's order id, not pedido_temp.id
    status: 'INTEGER', // ERP status; 1 releases the retained budget
    descricaoStatus: 'TEXT', // status text of the order card
    corStatus: 'TEXT', // colour of that status
    quantidadeCortada: 'REAL', // quantity cut by the ERP
    pedidoIdRetorno: 'TEXT', // order id stated by the ERP
  },
  retorno_status_item_pedido: {
    id: 'INTEGER PRIMARY KEY', // row key
    pedidoId: 'INTEGER', // order (pedido.id)
    produtoId: 'INTEGER', // product
    quantidadeFaturada: 'REAL', // invoiced quantity
    valorUnitario: 'REAL', // invoiced unit value
    status: 'TEXT', // ERP status of the line
    observacao: 'TEXT', // ERP note on the line
  },
  pedidos_status: {
    id: 'INTEGER PRIMARY KEY', // row key
    cod_pedido: 'TEXT', // order code of the ERP report
    cod_vendedor: 'INTEGER', // seller
    data_digitacao: 'TEXT', // typing day yyyy-mm-dd
    valor_total: 'REAL', // order value
    situacao: 'TEXT', // status text
  },
  itens_pedidos_status: {
    id: 'INTEGER PRIMARY KEY', // row key
    COD_PEDIDO: 'TEXT', // order code (pedidos_status.cod_pedido), compared as text
    produtoId: 'INTEGER', // product
    nomeProduto: 'TEXT', // product name
    quantidade: 'REAL', // quantity
    valor: 'REAL', // unit value
    situacao: 'TEXT', // status text of the line
  },
  PEDIDO_ELETRONICO: {
    id: 'INTEGER PRIMARY KEY', // electronic order id
    clienteId: 'INTEGER', // client
    dataPedido: 'TEXT', // order date yyyy-mm-dd
    valor: 'REAL', // order value
  },
  ORCAMENTO: {
    id: 'INTEGER PRIMARY KEY', // quotation number of the ERP
    clienteId: 'INTEGER', // client
    vendedorId: 'INTEGER', // seller
    nomeVendedor: 'TEXT', // seller name
    empresaId: 'INTEGER', // company
    dataPedido: 'TEXT', // quotation date yyyy-mm-dd
    valor: 'REAL', // quotation value
    pesoBruto: 'REAL', // gross weight, kg
    prazoMedidoTotal: 'REAL', // average term, days
    observacao: 'TEXT', // ERP note on the quotation
    promocaoId: 'INTEGER', // promotion of the quotation
  },
  ITEM_ORCAMENTO: item_pedido,
  NFE: {
    id: 'INTEGER PRIMARY KEY', // invoice id
    clienteId: 'INTEGER', // client
    pedidoId: 'INTEGER', // order (pedido.id)
    numeroNfe: 'TEXT', // invoice number
    chnfe: 'TEXT', // NF-e access key
    dataEmissao: 'TEXT', // issue date yyyy-mm-dd
    valor: 'REAL', // invoice value
  },
  ALIQUOTA_ICMS: {
    id: 'INTEGER PRIMARY KEY', // row key
    classificacaoCliente: 'TEXT', // client's fiscal class, compared as text
    grupoProduto: 'TEXT', // product's ICMS group, compared as text
    mva: 'REAL', // MVA, percent
    aliquotaNormal: 'REAL', // rate on the substitution base, percent
    aliquotaRetencao: 'REAL', // rate on the price, deducted, percent
  },
  ALIQUOTA: {
    id: 'INTEGER PRIMARY KEY', // row key
    uf: 'TEXT', // state
    aliquota: 'REAL', // tax rate, percent
  },
  DADOS_RETENCAO,
  DADOS_RETENCAO_MT: DADOS_RETENCAO,
  DADOS_RETENCAO_MT_2: DADOS_RETENCAO,
  SBT_VORLAN_TRIBUTACAO: {
    id: 'INTEGER PRIMARY KEY', // rule id
    codFilial: 'INTEGER', // branch code
    empresaId: 'INTEGER', // company
    idNfCliente: 'INTEGER', // client's invoice tax group
    idNfProduto: 'INTEGER', // product's invoice tax group
    precoNf: 'REAL', // invoice price
    repasseIcms: 'REAL', // ICMS pass-through
    utilizaIpi: 'INTEGER', // 1 IPI applies
    cmdCalculoCmv: 'TEXT', // expression of the CMV calculation
    gravaIcmsRetidoNoAreter: 'INTEGER', // 1 retained ICMS goes into the amount to retain
    utilizaServicoIcmsRetido: 'INTEGER', // 1 services enter the retained-ICMS base
    utilizaIpiIcmsRetido: 'INTEGER', // 1 IPI enters the retained-ICMS base
    baseRetDesc: 'REAL', // retained base with discount
    baseRetRep: 'REAL', // retained base with pass-through
    baseIcmsRet: 'REAL', // retained-ICMS base
    aliquotaIcmsRet: 'REAL', // retained-ICMS rate
    utilizaServicoIcms: 'INTEGER', // 1 services enter the ICMS base
    utilizaIpiIcms: 'INTEGER', // 1 IPI enters the ICMS base
    perredBaseIcms: 'REAL', // reduction of the ICMS base, percent
    perredValorIcms: 'REAL', // reduction of the ICMS value, percent
    aliquotaIcms: 'REAL', // ICMS rate
    recolhimento: 'REAL', // collection
    redutorBaseIcmsRet: 'REAL', // reducer of the retained-ICMS base
    aplicaDescontoPrecoBaseIcms: 'INTEGER', // 1 discount applies to the ICMS base price
    utilizaBonificacaoIcms: 'INTEGER', // 1 bonus items bear ICMS
    aplicaDescontoPrecoBaseIcmsRetido: 'INTEGER', // 1 discount applies to the retained-ICMS base price
    utilizaBonificacaoIcmsRetido: 'INTEGER', // 1 bonus items bear retained ICMS
    naoSubtraiIcms: 'INTEGER', // 1 own ICMS is not subtracted from the ST
    gravaIcmsRetidoNoPreco: 'INTEGER', // 1 retained ICMS goes into the price
    percFcpIcms: 'REAL', // FCP on ICMS, percent
    percFcpIcmsRetido: 'REAL', // FCP on retained ICMS, percent
    utiliza_calculo_cat: 'INTEGER', // 1 CAT calculation applies
    desconto_cat: 'REAL', // CAT discount
    trava_cat: 'INTEGER', // CAT lock
  },
  SBT_VORLAN_TRIBUTACAO_PRECO_BASE: {
    id: 'INTEGER PRIMARY KEY', // row key
    codFilial: 'INTEGER', // branch code
    empresaId: 'INTEGER', // company
    idNfCliente: 'INTEGER', // client's invoice tax group
    idNfProduto: 'INTEGER', // product's invoice tax group
    codigoProduto: 'INTEGER', // product
    precoBaseIcms: 'REAL', // base price of ICMS
    precoBaseIcmsRetido: 'REAL', // base price of retained ICMS
    formulaDespesaAcessoria: 'TEXT', // formula of the accessory expenses
    precoBaseDespesaAcessoria: 'REAL', // base price of the accessory expenses
    preco_base_icms_icms_retido_cat: 'REAL', // base price under the CAT rules
  },
  SBT_VORLAN_PRODUTO_PRECO_VENDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    precoVenda: 'REAL', // sale price that enters the ST
  },
  SBT_KALDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    idNfCliente: 'INTEGER', // client's invoice tax group
    idNfProduto: 'INTEGER', // product's invoice tax group
    mva: 'REAL', // MVA, percent
    aliquotaNormal: 'REAL', // rate on the substitution base, percent
    aliquotaRetencao: 'REAL', // rate on the price, deducted, percent
  },
  SBT_PMC: {
    id: 'INTEGER PRIMARY KEY', // row key
    idNfProduto: 'INTEGER', // product's invoice tax group
    uf: 'TEXT', // state
    redutorPmc: 'REAL', // reducer of the maximum consumer price, percent
  },
  TPMPF: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    uf: 'TEXT', // state
    pmpf: 'REAL', // weighted average consumer price, used as ST base
  },
  SBT_PC_SISTEMAS: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    uf: 'TEXT', // state of the client
    mva: 'REAL', // MVA, percent
    aliquotaNormal: 'REAL', // rate on the substitution base, percent
    aliquotaRetencao: 'REAL', // rate on the price, deducted, percent
  },
  SBT_WINTHOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    uf: 'TEXT', // state of the client
    codSt: 'INTEGER', // tax rule (SBT_TRIB_WINTHOR.codSt)
  },
  SBT_TRIB_WINTHOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    codSt: 'INTEGER', // tax rule code
    mva: 'REAL', // MVA, percent
    aliquotaNormal: 'REAL', // rate on the substitution base, percent
    aliquotaRetencao: 'REAL', // rate on the price, deducted, percent
  },
  SBT_SANKHYA: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    empresaId: 'INTEGER', // company
    classificacaoCliente: 'TEXT', // client's fiscal class
    mva: 'REAL', // MVA, percent
    aliquotaNormal: 'REAL', // rate on the substitution base, percent
    aliquotaRetencao: 'REAL', // rate on the price, deducted, percent
  },
  DADOS_RENTABILIDADE: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    produtoId: 'INTEGER', // product
    uf: 'TEXT', // client's state
    custoFinanceiro: 'REAL', // financial cost, amount per unit
    icms: 'REAL', // ICMS as a fraction of the price
    pis: 'REAL', // PIS as a fraction of the price
    confins: 'REAL', // COFINS as a fraction of the price (spelled so)
    frete: 'REAL', // freight as a fraction of the price
  },
  DADOS_COMISSAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    tabelaPrecoId: 'INTEGER', // price table; also written tabelaprecoId
    perComissao: 'REAL', // commission as a fraction of the price
  },
  RENTABILIDADE_FAIXAS: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company of the bands
    descricao: 'TEXT', // band name
    valorInicial: 'REAL', // lower limit, percent
    valorFinal: 'REAL', // upper limit, percent
    cor: 'TEXT', // colour of the band
  },
  rentabilidade_acumulada: {
    id: 'INTEGER PRIMARY KEY', // row key; one row
    vlrLiqItemTotal: 'REAL', // accumulated net value
    prcCusMedComTotal: 'REAL', // accumulated commercial cost
  },
  margem_faixas: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoid: 'INTEGER', // product (lower-case i)
    f1: 'REAL', // limit of version-7 band 1
    f2: 'REAL', // limit of version-7 band 2
    f3: 'REAL', // limit of version-7 band 3
    f4: 'REAL', // limit of version-7 band 4
    qt_max: 'REAL', // largest quantity
  },
  margem_venda: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    cmv: 'REAL', // CMV
    cmv_gerencial: 'REAL', // managerial CMV
    cmv_gerencial_novo: 'REAL', // new managerial CMV
    pis_cofins: 'REAL', // PIS and COFINS value
    perc_pis_cofins: 'REAL', // PIS and COFINS, percent
    perc_comis: 'REAL', // commission, percent
    aliq_icms: 'REAL', // ICMS rate, percent
    perc_frete: 'REAL', // freight, percent
    icms_del: 'REAL', // ICMS figure of the margin
    mpm: 'REAL', // MPM figure shown in the VORLAN negotiation
  },
  margem_venda_frete: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    perc_frete: 'REAL', // freight, percent
  },
  margem_venda_comis: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    perc_comissao: 'REAL', // commission, percent
  },
  MARGEM_RENTABILIDADE: {
    id: 'INTEGER PRIMARY KEY', // row key
    produtoId: 'INTEGER', // product
    margem: 'REAL', // profitability margin, percent
  },
  CARD_BENEFICIO: {
    id: 'INTEGER PRIMARY KEY', // row key
    titulo: 'TEXT', // benefit title
    valor: 'TEXT', // benefit value text
  },
  CARD_CATEGORIA_VENDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    categoria: 'TEXT', // product category
    valor: 'REAL', // sales of the category
  },
  COCKPIT: {
    id: 'INTEGER PRIMARY KEY', // display order
    status: 'TEXT', // line title
    descricao: 'TEXT', // value, optionally followed by a slash and a percentage with %
  },
  COCKPIT_FINANCEIRO: {
    id: 'INTEGER PRIMARY KEY', // display order
    status: 'TEXT', // line title
    descricao: 'TEXT', // value, optionally followed by a slash and a percentage with %
  },
  COCKPIT_VENDA_CANAL: {
    id: 'INTEGER PRIMARY KEY', // row key
    canaldescricao: 'TEXT', // sales channel
    vendacanal: 'REAL', // sales of the channel
    vendatotal: 'REAL', // total sales, the same on every row
  },
  COCKPIT_VENDA_PAINEL: {
    id: 'INTEGER PRIMARY KEY', // row key
    canaldescricao: 'TEXT', // panel
    vendacanal: 'REAL', // sales of the panel
    vendatotal: 'REAL', // total sales, the same on every row
  },
  KPI_INDICADORES: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller; -1 all sellers together
    status: 'TEXT', // line title
    descricao: 'TEXT', // value, optionally followed by a slash and a percentage with %
  },
  kpi_indicadores_periodo: {
    id: 'INTEGER PRIMARY KEY', // display order
    vendedorId: 'INTEGER', // seller; -1 all sellers together
    ano_mes: 'INTEGER', // month as yyyymm
    ano_mes_string: 'TEXT', // month label
    status: 'TEXT', // line title
    descricao: 'TEXT', // value, optionally followed by a slash and a percentage with %
  },
  KPI_ANALITICO_VENDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller; -1 all sellers together
    titulo: 'TEXT', // line title
    valor: 'TEXT', // value text on the bar
    perc: 'REAL', // fill of the bar, percent
  },
  KPI_ANALITICO_POSITIVACAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller; -1 all sellers together
    titulo: 'TEXT', // line title
    valor: 'TEXT', // value text on the bar
    perc: 'REAL', // fill of the bar, percent
  },
  KPI_ANALITICO_INAD: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller; -1 all sellers together
    descritivo: 'TEXT', // line description
    perInad: 'REAL', // overdue share, percent
    inad: 'REAL', // overdue amount
  },
  KPI_TOTAL_DIA: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller; -1 all sellers together
    data: 'TEXT', // day yyyy-mm-dd
    valor: 'REAL', // sales of the day
  },
  KPI_INADIMPLENCIA_CONSOLIDADO: {
    id: 'INTEGER PRIMARY KEY', // period entry
    descricao: 'TEXT', // chip label
    inicio: 'INTEGER', // lower limit, days overdue
    fim: 'INTEGER', // upper limit, days overdue
    isChecked: 'INTEGER', // 1 chosen chip
  },
  META_VENDEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller
    valorMeta: 'REAL', // sales goal; above 0 counts
  },
  META_CLIENTE: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller whose goal it is
    emQuantidade: 'INTEGER', // 1 when the goal counts units, else money
    cliente: 'TEXT', // client name
    clienteId: 'INTEGER', // client
    objetivo: 'REAL', // goal
    venda: 'REAL', // sold so far
    falta: 'REAL', // still missing; negative once exceeded
  },
  META_FORNECEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller whose goal it is
    emQuantidade: 'INTEGER', // 1 when the goal counts units, else money
    fornecedor: 'TEXT', // supplier name, groups the goals
    objetivo: 'REAL', // goal, money or quantity
    venda: 'REAL', // sold so far
    falta: 'REAL', // still missing; negative once exceeded
  },
  META_PRODUTO: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller whose goal it is
    emQuantidade: 'INTEGER', // 1 when the goal counts units, else money
    produto: 'TEXT', // product name, groups the goals
    objetivo: 'REAL', // goal, money or quantity
    venda: 'REAL', // sold so far
    falta: 'REAL', // still missing; negative once exceeded
  },
  FABRICANTE_INDICADORES: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller; -1 all sellers together
    nomeFabricante: 'TEXT', // supplier name, groups the rows
    descricao: 'TEXT', // indicator name
    valor: 'TEXT', // indicator value text
  },
  MAPA_SUCESSO_METAS: {
    id: 'INTEGER PRIMARY KEY', // row key
    classe: 'TEXT', // class that groups the map
    objetivo: 'REAL', // goal
    venda: 'REAL', // sold so far
    premio: 'REAL', // premium
  },
  MAPA_SUCESSO_FORNECEDOR: {
    id: 'INTEGER PRIMARY KEY', // row key
    classe: 'TEXT', // class that groups the map
    fornecedor: 'TEXT', // supplier name
    objetivo: 'REAL', // goal
    venda: 'REAL', // sold so far
    premio: 'REAL', // premium
  },
  mapa_sucesso_promovend_2023: {
    id: 'INTEGER PRIMARY KEY', // row key
    nome_promo: 'TEXT', // promoter name
    valor_mercadoria: 'REAL', // goods sold by the promoter
  },
  VENDEDOR_COMISSAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller
    mes_ano_int: 'INTEGER', // month as yyyymm
    valor_comissao: 'REAL', // commission of the month
  },
  VENDEDOR_COMISSAO_DETALHE: {
    id: 'INTEGER PRIMARY KEY', // row key
    vendedorId: 'INTEGER', // seller
    data: 'TEXT', // line date yyyy-mm-dd
    descricao: 'TEXT', // what the line is for
    valor_comissao: 'REAL', // commission of the line
  },
  NOTICIA: {
    id: 'INTEGER PRIMARY KEY', // news item id
    titulo: 'TEXT', // headline
    descricao: 'TEXT', // news text
    isLida: 'INTEGER', // 1 read; marked on the device
    isExcluida: 'INTEGER', // 1 deleted by the seller; marked on the device
  },
  IMAGEM_NOTICIA: {
    id: 'INTEGER PRIMARY KEY', // row key
    noticiaId: 'INTEGER', // news item (NOTICIA.id)
    urlImage: 'TEXT', // picture, Base64 JPEG
  },
  TOLVEX_IMG: {
    id: 'INTEGER PRIMARY KEY', // row key
    imagem: 'TEXT', // picture, Base64
  },
  NC_ARGUMENTOS: {
    id: 'INTEGER PRIMARY KEY', // sales argument id; colour is id modulo 36
    descricao: 'TEXT', // argument text
  },
  NC_RECOMENDACAO: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    vendedorId: 'INTEGER', // seller
    argumentoId: 'INTEGER', // argument (NC_ARGUMENTOS.id)
    produtoId: 'INTEGER', // recommended product
  },
  CHECK_REPOSICAO_GARANTIDA_2: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    produtoId: 'INTEGER', // product to replenish
    qtdOrdem: 'INTEGER OPCIONAL NULL', // display order
  },
  CHECK_REPOSICAO_GARANTIDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    produtoId: 'INTEGER', // product to replenish
  },
  REPOSICAO_GARANTIDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    clienteId: 'INTEGER', // client
    produtoId: 'INTEGER', // product the client bought recently
  },
  CHECK_VENDA_GARANTIDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    produtoId: 'INTEGER', // best seller
    quantidade: 'REAL OPCIONAL NULL', // quantity sold
  },
  VENDA_GARANTIDA: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    produtoId: 'INTEGER', // best seller
  },
  CHECK_FOCO: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    produtoId: 'INTEGER', // featured product
  },
  GANHE_MAIS: {
    id: 'INTEGER PRIMARY KEY', // row key
    empresaId: 'INTEGER', // company
    produtoId: 'INTEGER', // featured product
  },
  CHECKOUT: {
    id: 'INTEGER PRIMARY KEY', // check-out form id
    descricao: 'TEXT', // form description
    status: 'INTEGER', // form status, copied as stored
  },
  CHEKOUT_PASSO: {
    id: 'INTEGER PRIMARY KEY', // step id (table spelled so)
    checkoutId: 'INTEGER', // form (CHECKOUT.id)
    descricao: 'TEXT', // step description
    ordem: 'INTEGER', // display order
  },
  PASSO: {
    id: 'INTEGER PRIMARY KEY', // step id
    descricao: 'TEXT', // step description
  },
} as const;
