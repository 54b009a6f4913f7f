/** Agenda tables that each download replaces. */
export const AGENDA_SERVIDOR = {
  AGENDA: {
    id: 'INTEGER PRIMARY KEY', // entry id on the device
    cliente_id: 'INTEGER', // client (CLIENTE.id of the sales database)
    dataAgenda: 'TEXT', // day of the visit yyyy-mm-dd
    dataCadastro: 'TEXT', // registration date as sent by the server
    emStatusAgendamento: 'INTEGER', // 0=CADASTRADO, 1=EM_ANDAMENTO, 2=PEDIDO_EFETUADO, 3=NAO_VISITA, 4=NAO_VENDA, 5=EXCLUIDO, 6 and 7 errors, 8=PEDIDO_NAO_ENVIADO
    status: 'INTEGER', // 1 live, 0 removed on the device
    pedidoTemp_id: 'INTEGER', // SERVER's id of the visit's order (pedido_temp.retornoPedidoId)
    retornoAgenda_id: 'INTEGER', // server's id of the entry (pedido_temp.agendaId)
    objetivoVisita_id: 'INTEGER', // OBJETIVO_VISITA.id
    justificativa_id: 'INTEGER', // JUSTIFICATIVA.id of a missed visit or sale
    latitude: 'REAL', // seller's check-in latitude, 0 without GPS
    longitude: 'REAL', // seller's check-in longitude, 0 without GPS
    visitaNoLocal: 'INTEGER', // 1 seller was at the client
    obsCancelamento: 'TEXT', // cancellation, removal or reason note
    obsAntecipacao: 'TEXT', // note on a visit brought forward
    usuario_id: 'INTEGER', // user who owns the entry
    usuarioCadastro_id: 'INTEGER', // user who registered it
    version: 'TEXT', // last change, date-time text that sorts in time order
  },
  relatorio_agenda: {
    id: 'INTEGER PRIMARY KEY', // entry (AGENDA.id)
    emStatusAgendamento: 'INTEGER', // state, as in AGENDA
    dataAgenda: 'TEXT', // day of the entry yyyy-mm-dd
    clienteId: 'INTEGER', // client
    clienteRazaoSocial: 'TEXT', // client's legal name
    cidade: 'TEXT', // client's city
  },
  JUSTIFICATIVA: {
    id: 'INTEGER PRIMARY KEY', // reason id
    descricao: 'TEXT', // reason
  },
  OBJETIVO_VISITA: {
    id: 'INTEGER PRIMARY KEY', // visit objective id
    descricao: 'TEXT', // objective
  },
  AGENDA_CLIENTE_ENDERECO: {
    id: 'INTEGER PRIMARY KEY', // row key
    cliente_id: 'INTEGER', // client
    logradouro: 'TEXT', // street
    numero: 'TEXT', // house number
    bairro: 'TEXT', // district
    cidade: 'TEXT', // city
    uf: 'TEXT', // state
    cep: 'TEXT', // postcode
    latitude: 'REAL', // client's registered point
    longitude: 'REAL', // client's registered point
  },
  VEICULO: {
    id: 'INTEGER PRIMARY KEY', // vehicle id
    placa: 'TEXT', // plate
    modelo: 'TEXT', // model
  },
} as const;

/** Agenda tables created by the app: records that wait to be sent. A late answer may name one that is gone, so no id comes twice. */
export const AGENDA_TRABALHO = {
  MARCACAO_AVULSA: {
    id: 'INTEGER PRIMARY KEY AUTOINCREMENT', // position mark id
    latitude: 'TEXT', // latitude as text
    longitude: 'TEXT', // longitude as text
    precisao: 'REAL', // accuracy in metres
    dataHora: 'TEXT', // moment of the save
    observacao: 'TEXT', // seller's observation
    version: 'TEXT', // last change, date-time text that sorts in time order
    uuid: 'TEXT', // key under which the row is sent
    cliente_id: 'INTEGER', // client whose point this is; null for a mark of its own
  },
  ABASTECIMENTO: {
    id: 'INTEGER PRIMARY KEY AUTOINCREMENT', // refuelling id
    placa: 'TEXT', // plate (VEICULO.placa, or typed for a private vehicle)
    isParticular: 'INTEGER', // 1 seller's private vehicle
    kmAtual: 'INTEGER', // odometer reading
    tipoCombustivel: 'INTEGER', // 0 GASOLINA, 1 ETANOL, 2 DIESEL
    latitude: 'TEXT', // latitude as text, 0 without position
    longitude: 'TEXT', // longitude as text, 0 without position
    dataHora: 'TEXT', // moment of the record
    uuid: 'TEXT', // key under which the row is sent
    enviado: 'INTEGER', // 1 once the server has taken it
    naoSaiu: 'INTEGER NULL', // 1 until its first way to the server, and can be taken back; null in rows from before the column
  },
  AGENDA_ENVIO: {
    id: 'INTEGER PRIMARY KEY AUTOINCREMENT', // row key
    agendaId: 'INTEGER', // changed entry (AGENDA.id)
    uuid: 'TEXT', // key of a new entry
    estadoAntes: 'INTEGER', // emStatusAgendamento that the change found
  },
} as const;
