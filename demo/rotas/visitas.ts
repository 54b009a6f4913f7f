/*
 * Answers the routes for appointments, the visits reported on them and the files of those visits,
 * beside lists of users, towns, products, clients and technical sheets. Appointments, visits and
 * file entries are documents in the account's database, linked by number: a file names its visit
 * and a visit names its appointment. Only the appointment names a user, so rights to a file or
 * visit are settled by following those links up to it. Both lists start from the appointments the
 * login may see and narrow them by the query. The product photo stands apart, in a table of routes
 * without the account.
 */
import { randomUUID } from 'node:crypto';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import type { Anexo } from '../../http/corpo.ts';
import { exige } from '../servidor/exige.ts';
import { pdf } from '../servidor/pdf.ts';
import { Arquivo, Recusa } from '../../http/resposta.ts';
import type { Rotas } from '../servidor/rotas.ts';
import { type ChamadaDaConta, confereUsuario, type RotasDaConta, usuariosDe } from '../servidor/sessao.ts';
import { embalagem } from './imagens.ts';

interface Agendamento {
  /**
   * Key of the stored record, so sending the same uuid again changes that appointment instead of
   * adding one.
   */
  uuid: string;
  status: number;
  cnpj: string;
  usuarioId: number;
  /** yyyy-mm-ddThh:mm:ss */
  dataAgendamento: string;
  /**
   * Set by the server at each save, over whatever the request carried.
   */
  nomeUsuario?: string;
}

/**
 * At most one exists per appointment, because the appointment's number is its key.
 */
interface Visita {
  /** The appointment that it reports. */
  codigoAgendamento: number;
  /**
   * Has to start with yyyy-mm-dd, since the period filter compares its first ten characters as
   * text.
   */
  dataVisita: string;
}

/**
 * Only the description; the bytes lie in the file table under a path made from this record's id.
 */
interface ArquivoDaVisita {
  /** The visit. */
  codigo: number;
  nome: string;
  tipo: string;
  isEvidencia: boolean;
}

const FICHAS = [
  { id: 1, nome: 'Detergente neutro concentrado', url: 'detergente-neutro.pdf' },
  { id: 2, nome: 'Desinfetante hospitalar', url: 'desinfetante-hospitalar.pdf' },
  { id: 3, nome: 'Sabonete líquido antisséptico', url: 'sabonete-antisseptico.pdf' },
];

/**
 * The client list passes its sellers as one JSON text, which json_each unfolds, because a single
 * placeholder cannot hold a list.
 */
export const VISITAS: RotasDaConta = {
  'GET api/visitas-agendamentos': (chamada) => ({
    content: agendamentosDe(chamada)
      .filter(({ dataAgendamento }) => noPeriodo(chamada, dataAgendamento))
      .map((agendamento) => ({ ...agendamento, visita: visitaDe(chamada.banco, agendamento.id) })),
  }),
  'POST api/visitas-agendamentos': recebeAgendamento,
  'GET api/visitas': (chamada) => ({
    content: agendamentosDe(chamada).flatMap(({ id, cnpj }) => {
      const visita = visitaDe(chamada.banco, id);
      // The period applies to the day of the visit, not to that of the appointment. The client
      // test comes last, so its query runs only for visits that passed the rest.
      return visita && noPeriodo(chamada, visita.dataVisita) && doCliente(chamada, cnpj) ? [visita] : [];
    }),
  }),
  'POST api/visitas': (chamada) => {
    const visita = exige<Visita>(chamada.corpo, 'codigoAgendamento');
    confereAgendamento(chamada, visita.codigoAgendamento);
    // A second report on the same appointment replaces the first and keeps its id, so files
    // already attached still belong to it.
    chamada.banco.guarda('visita', visita, { chave: visita.codigoAgendamento });
    // Read back so that the answer also holds the id and the files.
    return visitaDe(chamada.banco, visita.codigoAgendamento);
  },
  'POST api/visitas-arquivos': recebeArquivos,
  'GET api/visitas-arquivos/{id}': (chamada) => {
    const { banco, partes } = chamada;
    // The path part is text; one that is no number becomes NaN, equals no id and ends in the 404
    // below.
    const registro = banco.documentos<ArquivoDaVisita>('arquivoDaVisita').find(({ id }) => id === Number(partes.id));
    if (!registro) throw new Recusa(404, 'Arquivo não encontrado.');
    confereVisita(chamada, registro.codigo);
    return banco.arquivo(`visitas-arquivos/${registro.id}`);
  },
  'GET api/visitas-fichas-tecnicas': () => ({ content: FICHAS }),
  'GET api/visitas-fichas-tecnicas/{url}': ({ partes }) => {
    const ficha = FICHAS.find(({ url }) => url === partes.url);
    if (!ficha) throw new Recusa(404, 'Ficha técnica não encontrada.');
    const linhas = ['Ficha técnica do produto', '', 'Uso profissional.', 'Diluir conforme a orientação do rótulo.'];
    return new Arquivo('application/pdf', pdf(ficha.nome, linhas));
  },
  'GET api/visitas-usuarios': ({ conta, login, query }) =>
    conta.logins
      .filter(({ usuarioVisitaAcesso }) => !query.acessos || usuarioVisitaAcesso === query.acessos)
      .map(({ loginId, usuarioNome }) => ({ id: loginId, nome: usuarioNome }))
      .filter(({ id }) => usuariosDe(login).includes(id)),
  'GET api/visitas-municipios': ({ banco }) =>
    banco.linhas('SELECT uf, nomeMun AS municipio FROM MUNICIPIOS ORDER BY uf, nomeMun'),
  'GET api/visitas-produtos': ({ banco }) =>
    banco.linhas('SELECT id, nome, codigoBarra FROM PRODUTO ORDER BY id LIMIT 200'),
  'GET api/visitas-clientes': ({ banco, vendedores }) =>
    banco.linhas(
      `SELECT c.id, c.razaoSocial, c.cpfCnpj AS cnpj, c.nomeContatoUm, c.telefoneContatoUm, c.emailContatoUm,
              trim(e.logradouro || ', ' || e.numero, ', ') AS endereco, e.cidade, e.uf
         FROM CLIENTE c LEFT JOIN cliente_endereco e ON e.clienteId = c.id
        WHERE c.id IN (SELECT clienteId FROM CLIENTE_VENDEDOR WHERE vendedorId IN (SELECT value FROM json_each(?)))
        GROUP BY c.id`,
      JSON.stringify(vendedores),
    ),
};

/** Stands in an image element, which sends no login. */
export const FOTO_DO_PRODUTO: Rotas = {
  'GET open/visitas-produtos/{codigoBarra}': ({ partes }) =>
    new Arquivo('image/png', embalagem(Number(partes.codigoBarra.slice(-6)) || 0)),
};

/**
 * Adds an appointment or changes the one with the same id or uuid. A save may move it to another
 * user, so the check runs on the present user as well as on the one in the request.
 */
function recebeAgendamento(chamada: ChamadaDaConta) {
  const { banco, conta } = chamada;
  // The id is split off because it is the number of the row, not part of the stored content;
  // reading adds it again.
  const { id, ...dados } = exige<Agendamento & { id?: number }>(chamada.corpo, 'usuarioId', 'dataAgendamento');
  if (id) confereAgendamento(chamada, id);
  // Without a key the lookup would return every appointment, and the first would pass for the
  // known one.
  const [conhecido] = dados.uuid ? banco.documentos<Agendamento>('agendamento', dados.uuid) : [];
  if (conhecido) confereUsuario(chamada.login, conhecido.usuarioId);
  confereUsuario(chamada.login, dados.usuarioId);
  // An empty uuid also gets a new one, which ?? would let through.
  const uuid = dados.uuid || randomUUID();
  const nomeUsuario = conta.logins.find((l) => l.vendedores[0].usuarioId === dados.usuarioId)?.usuarioNome ?? '';
  const agendamento = { ...dados, uuid, nomeUsuario };
  // The id comes from the database, so a repeated uuid is answered with the id of the existing
  // record.
  return { ...agendamento, id: banco.guarda('agendamento', agendamento, { chave: uuid, id }) };
}

/** The files and their entries come in the same order. */
function recebeArquivos(chamada: ChamadaDaConta): void {
  const { banco, corpo } = chamada;
  const { arquivos, arquivosVisitas } = exige<Record<string, Anexo[]>>(corpo, 'arquivos', 'arquivosVisitas');
  // The descriptions arrive as an attachment too, holding a JSON list.
  const entradas = JSON.parse(new TextDecoder().decode(arquivosVisitas[0].conteudo)) as ArquivoDaVisita[];
  // Pairs are made by position, so three files with two descriptions are refused before anything
  // is stored.
  if (entradas.length !== arquivos.length) throw new Recusa(400, 'Cada arquivo precisa da sua descrição.');
  // If the third entry fails, the rows and bytes of the first two are undone as well.
  banco.transacao(() =>
    entradas.forEach((entrada, i) => {
      confereVisita(chamada, entrada.codigo);
      // Sending "frente.png" for visit 7 twice gives the key "7 frente.png" both times, so the id
      // stays and the new bytes replace the old.
      const id = banco.guarda('arquivoDaVisita', entrada, { chave: `${entrada.codigo} ${entrada.nome}` });
      banco.guardaArquivo(`visitas-arquivos/${id}`, { tipo: entrada.tipo, conteudo: arquivos[i].conteudo });
    }),
  );
}

/**
 * Gives undefined while nothing has been reported on the appointment.
 */
function visitaDe(banco: BancoDaConta, codigoAgendamento: number) {
  const [visita] = banco.documentos<Visita>('visita', codigoAgendamento);
  if (!visita) return undefined;
  // The key of a file also contains its name, so the visit's number alone cannot look it up and
  // the entries are filtered.
  const arquivos = banco
    .documentos<ArquivoDaVisita>('arquivoDaVisita')
    .filter(({ codigo }) => codigo === visita.id)
    .map((arquivo) => ({ ...arquivo, url: `visitas-arquivos/${arquivo.id}` }));
  return { ...visita, arquivos };
}

function agendamentosDe({ banco, login, query }: ChamadaDaConta) {
  // "3,5" becomes [3, 5]. This can only narrow the login's users; without it all of them count.
  const pedidos = query.usuarioIds?.split(',').map(Number);
  return banco
    .documentos<Agendamento>('agendamento')
    .filter(({ usuarioId }) => usuariosDe(login).includes(usuarioId) && (pedidos?.includes(usuarioId) ?? true));
}

function noPeriodo({ query: { dataInicio, dataFim } }: ChamadaDaConta, dataHora: string): boolean {
  // Both ends are included: 2027-03-01T09:30:00 is cut to 2027-03-01 and passes an end of
  // 2027-03-01, while uncut it would sort after it.
  const dia = dataHora.slice(0, 10);
  return (!dataInicio || dia >= dataInicio) && (!dataFim || dia <= dataFim);
}

/**
 * Passes everything when no client is asked for; otherwise id and cnpj must meet in one row.
 */
function doCliente({ banco, query: { clienteId } }: ChamadaDaConta, cnpj: string): boolean {
  return (
    !clienteId || banco.linha('SELECT 1 FROM CLIENTE WHERE id = ? AND cpfCnpj = ?', Number(clienteId), cnpj) != null
  );
}

/**
 * Has no user to check by itself, so it hands on to the appointment.
 */
function confereVisita(chamada: ChamadaDaConta, id: number): void {
  const visita = chamada.banco.documentos<Visita>('visita').find((v) => v.id === id);
  if (!visita) throw new Recusa(404, 'Visita não encontrada.');
  confereAgendamento(chamada, visita.codigoAgendamento);
}

function confereAgendamento(chamada: ChamadaDaConta, id: number): void {
  const agendamento = chamada.banco.documentos<Agendamento>('agendamento').find((a) => a.id === id);
  if (!agendamento) throw new Recusa(404, 'Agendamento não encontrado.');
  confereUsuario(chamada.login, agendamento.usuarioId);
}
