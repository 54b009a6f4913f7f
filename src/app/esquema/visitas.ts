/** Tables of the visits database, all created by the app. */
export const VISITAS_TRABALHO = {
  AGENDAMENTO_VISITAS: {
    id: 'INTEGER PRIMARY KEY', // appointment id, given by the server
    uuid: 'TEXT', // unique id, first part of the file names
    status: 'INTEGER', // 0=AGENDADO, 1=INICIADO, 2=PENDENTE, 3=APROVADO, 4=REPROVADO, 5=CANCELADO, 6=ENVIAR, 7=VENDA
    razaoSocial: 'TEXT', // client's company name
    cnpj: 'TEXT', // client's CNPJ
    endereco: 'TEXT', // street address
    cidade: 'TEXT', // city (MUNICIPIOS_VISITA.municipio)
    uf: 'TEXT', // state
    usuarioId: 'INTEGER', // technical user assigned
    nomeUsuario: 'TEXT', // name of that user; removed before posting
    dataAgendamento: 'TEXT', // planned day and time yyyy-mm-ddThh:mm:ss
  },
  VISITAS: {
    id: 'INTEGER PRIMARY KEY', // visit id, given by the server
    codigoAgendamento: 'INTEGER', // appointment (AGENDAMENTO_VISITAS.id), one visit each
    status: 'INTEGER', // as in AGENDAMENTO_VISITAS
    razaoSocial: 'TEXT', // client's company name
    dataVisita: 'TEXT', // start yyyy-mm-ddThh:mm:ss, local time
    latitude: 'TEXT', // start latitude as text
    longitude: 'TEXT', // start longitude as text
    nomeContatoUm: 'TEXT', // contact's name
    telefoneContatoUm: 'TEXT', // contact's telephone
    emailContatoUm: 'TEXT', // contact's e-mail
    cargoContatoUm: 'TEXT', // contact's position
    departamentoContatoUm: 'TEXT', // contact's department
    segmento: 'TEXT', // client's segment
    distribuidor: 'TEXT', // client's distributor
    quantidadeFuncionarios: 'INTEGER', // number of employees
    quantidadeUsuarios: 'INTEGER', // number of users
    produtos: 'TEXT', // JSON list of products with quantity and analysis
    arquivos: 'TEXT NULL', // JSON list of the files, or null
    doServidor: 'INTEGER NULL', // 1 = a copy of what the server knows, and not work of this device
  },
  PRODUTOS_VISITA: {
    id: 'INTEGER PRIMARY KEY', // product id
    nome: 'TEXT', // product name
    codigoBarra: 'TEXT', // barcode, key of the picture
  },
  FICHA_TECNICA: {
    id: 'INTEGER PRIMARY KEY', // technical sheet id
    nome: 'TEXT', // sheet name, key of the stored file
    url: 'TEXT', // file path on the server
  },
  MUNICIPIOS_VISITA: {
    id: 'INTEGER PRIMARY KEY', // row key
    uf: 'TEXT', // state
    municipio: 'TEXT', // city name
  },
  CLIENTES_VISITA: {
    id: 'INTEGER PRIMARY KEY', // client company id
    razaoSocial: 'TEXT', // company name
    cnpj: 'TEXT', // CNPJ
    nomeContatoUm: 'TEXT', // first contact's name
    telefoneContatoUm: 'TEXT', // first contact's telephone
    emailContatoUm: 'TEXT', // first contact's e-mail
    endereco: 'TEXT', // street address
    cidade: 'TEXT', // city
    uf: 'TEXT', // state
  },
  ARQUIVOS_VISITAS: {
    id: 'INTEGER PRIMARY KEY', // row key
    codigo: 'INTEGER NULL', // visit (VISITAS.id), for bytes that stand in the row
    nome: 'TEXT', // file name: appointment uuid, underscore, moment added
    tipo: 'TEXT', // MIME type
    arquivo: 'TEXT', // name under which the device keeps the bytes, or the bytes as a JSON list of numbers
  },
} as const;
