import type { BancoDaConta, Linha } from '../servidor/banco-da-conta.ts';
import { exige } from '../servidor/exige.ts';
import { Recusa } from '../../http/resposta.ts';
import { atende, type ChamadaDaConta, confereUsuario, type RotasDaConta, usuariosDe } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';

interface Agenda {
  id: number;
  cliente_id: number;
  dataAgenda: string;
  usuario_id: number;
  /** Last change, a text that sorts in time order. */
  version: string;
  /** Only on rows made on a device. */
  uuid?: string;
}

interface Delta {
  registrosASeremAtualizados: Agenda[];
}

interface Endereco {
  clienteId: number;
  latitude: number;
  longitude: number;
}

interface VisitaDoPedido {
  agendaId: number;
  clienteId: number;
  pedidoId: number;
}

/** An entry with its client, and with the columns of its row so that it can be sent back. */
const ENTRADA = `
  SELECT a.*, c.id AS clienteId, c.razaoSocial AS clienteRazaoSocial, c.cpfCnpj,
         e.logradouro, e.numero, e.bairro, e.cidade, e.uf, e.cep,
         coalesce(e.latitude, 0) <> 0 AS existeCoordenadas, coalesce(a.pedidoTemp_id, 0) > 0 AS qutPedidos
    FROM AGENDA a LEFT JOIN CLIENTE c ON c.id = a.cliente_id
    LEFT JOIN AGENDA_CLIENTE_ENDERECO e ON e.cliente_id = a.cliente_id`;
/** Registered, under way, not visited, order not sent. */
const EM_ABERTO = 'status = 1 AND emStatusAgendamento IN (0, 1, 3, 8)';

export const AGENDA: RotasDaConta = {
  'POST api/agenda/sync/AGENDA': recebeMudancas,
  // The device deletes its marks once they are here.
  'POST api/agenda/sync/MARCACAO_AVULSA': ({ banco, corpo }) => {
    const { registrosASeremAtualizados: marcas } = exige<Delta>(corpo, 'registrosASeremAtualizados');
    for (const marca of marcas) banco.guarda('marcacao', marca, { chave: marca.uuid });
    return { idsASeremExcluidos: marcas.map(({ id }) => id), registros: [] };
  },
  'GET api/agenda/online/findAll': ({ banco, login, query }) => {
    const { dataInicial, dataFinal, usuarioId } = exige<typeof query>(query, 'dataInicial', 'dataFinal', 'usuarioId');
    const pedidos = usuarioId.split(',').map(Number);
    return banco.linhas(
      `${ENTRADA} WHERE a.dataAgenda BETWEEN ? AND ? AND a.usuario_id IN (SELECT value FROM json_each(?))
        ORDER BY a.dataAgenda, a.id`,
      dataInicial,
      dataFinal,
      JSON.stringify(pedidos.filter((id) => usuariosDe(login).includes(id))),
    );
  },
  'GET api/agenda/online/findOne': (chamada) => {
    const { id } = agendaDe(chamada, Number(exige<typeof chamada.query>(chamada.query, 'agendaId').agendaId));
    return entrada(chamada.banco, id);
  },
  'GET api/agenda/online/justificativa/findAll': ({ banco }) => banco.linhas('SELECT * FROM JUSTIFICATIVA ORDER BY id'),
  'GET api/agenda/online/enderecoCliente': ({ banco, query }) =>
    banco.linha(
      'SELECT latitude, longitude FROM AGENDA_CLIENTE_ENDERECO WHERE cliente_id = ? AND coalesce(latitude, 0) <> 0',
      Number(exige<typeof query>(query, 'clienteId').clienteId),
    ) ?? null,
  'POST api/agenda/online/enderecoCliente': ({ banco, corpo }) => {
    const { clienteId, latitude, longitude } = exige<Endereco>(corpo, 'clienteId', 'latitude', 'longitude');
    const sql = 'SELECT * FROM AGENDA_CLIENTE_ENDERECO WHERE cliente_id = ?';
    const endereco = banco.linha(sql, clienteId) ?? { cliente_id: clienteId };
    banco.insere('AGENDA_CLIENTE_ENDERECO', { ...endereco, latitude, longitude });
  },
  'POST api/agenda/online/salvar': (chamada) => {
    const agenda = chamada.corpo as Partial<Agenda>;
    return agenda.id ? entrada(chamada.banco, altera(chamada, agenda as Agenda)) : criaUmaVez(chamada);
  },
};

const criaUmaVez = umaVez((chamada) => {
  const { banco, corpo } = chamada;
  const nova = exige<Agenda>(corpo, 'cliente_id', 'dataAgenda', 'usuario_id');
  const aberta = `SELECT id FROM AGENDA WHERE cliente_id = ? AND dataAgenda = ? AND ${EM_ABERTO}`;
  if (banco.linha(aberta, nova.cliente_id, nova.dataAgenda))
    throw new Recusa(422, 'O cliente já tem um agendamento em aberto neste dia.');
  return entrada(banco, cria(chamada, nova));
});

/** What a device has changed and made since its last sync. */
function recebeMudancas(chamada: ChamadaDaConta) {
  const { banco, corpo } = chamada;
  const { registrosASeremAtualizados } = exige<Delta>(corpo, 'registrosASeremAtualizados');
  const idsASeremExcluidos: number[] = [];
  const registros: Linha[] = [];
  banco.transacao(() => {
    for (const registro of registrosASeremAtualizados) {
      const { uuid } = registro;
      const id = uuid ? idDaNova(chamada, registro, uuid) : registro.id;
      const sql = 'SELECT id FROM AGENDA WHERE id = ? AND usuario_id IN (SELECT value FROM json_each(?))';
      const guardada = banco.linha(sql, id, JSON.stringify(usuariosDe(chamada.login)));
      // A new entry gets an id of the server's; one that the server no longer has for this login goes.
      if (uuid || !guardada) idsASeremExcluidos.push(registro.id);
      if (!guardada) continue;
      altera(chamada, { ...registro, id });
      registros.push({ ...banco.linha('SELECT * FROM AGENDA WHERE id = ?', id), ...(uuid && { uuid }) });
    }
  });
  return { idsASeremExcluidos, registros };
}

/** The same new entry may come again when its answer was lost. */
function idDaNova(chamada: ChamadaDaConta, registro: Agenda, uuid: string): number {
  const [conhecida] = chamada.banco.documentos<{ agendaId: number }>('agendaNova', uuid);
  if (conhecida) return conhecida.agendaId;
  // A visit to a client of somebody else is none: it goes from the device like any that the server does not have.
  if (!atende(chamada.banco, chamada.vendedores, registro.cliente_id)) return 0;
  const agendaId = cria(chamada, registro);
  chamada.banco.guarda('agendaNova', { agendaId }, { chave: uuid });
  return agendaId;
}

function cria({ demo, banco, login }: ChamadaDaConta, { id: _doAparelho, ...nova }: Agenda): number {
  confereUsuario(login, nova.usuario_id);
  const agora = demo.agora();
  const padrao = { emStatusAgendamento: 0, status: 1, usuarioCadastro_id: usuariosDe(login)[0], version: agora };
  const id = banco.insere('AGENDA', { ...padrao, ...nova, dataCadastro: agora });
  banco.executa('UPDATE AGENDA SET retornoAgenda_id = id WHERE id = ?', id);
  registra(banco, id);
  return id;
}

/** Of two changes the later one stands. */
function altera(chamada: ChamadaDaConta, mudada: Agenda): number {
  const guardada = agendaDe(chamada, mudada.id);
  const nova = { ...guardada, ...mudada, cliente_id: guardada.cliente_id, retornoAgenda_id: guardada.id };
  confereUsuario(chamada.login, nova.usuario_id);
  if (nova.version >= guardada.version) chamada.banco.insere('AGENDA', nova);
  registra(chamada.banco, guardada.id);
  return guardada.id;
}

/** An order that was made at a visit has arrived. A reason for no sale no longer holds. */
export function recebePedidoDaVisita({ demo, banco, login }: ChamadaDaConta, visita: VisitaDoPedido): void {
  const { agendaId, clienteId, pedidoId } = visita;
  banco.executa(
    `UPDATE AGENDA SET pedidoTemp_id = ?, emStatusAgendamento = 2, justificativa_id = 0, obsCancelamento = '', version = ?
      WHERE id = ? AND cliente_id = ? AND usuario_id IN (SELECT value FROM json_each(?))`,
    pedidoId,
    demo.agora(),
    agendaId,
    clienteId,
    JSON.stringify(usuariosDe(login)),
  );
  registra(banco, agendaId);
}

/** The report has every entry in its present state. */
function registra(banco: BancoDaConta, id: number): void {
  banco.executa(
    `INSERT OR REPLACE INTO relatorio_agenda (id, emStatusAgendamento, dataAgenda, clienteId, clienteRazaoSocial, cidade)
     SELECT a.id, a.emStatusAgendamento, a.dataAgenda, a.cliente_id, coalesce(c.razaoSocial, ''), coalesce(e.cidade, '')
       FROM AGENDA a LEFT JOIN CLIENTE c ON c.id = a.cliente_id
       LEFT JOIN AGENDA_CLIENTE_ENDERECO e ON e.cliente_id = a.cliente_id
      WHERE a.id = ?`,
    id,
  );
}

function agendaDe({ banco, login }: ChamadaDaConta, id: number): Agenda {
  const agenda = banco.linha<Agenda>('SELECT * FROM AGENDA WHERE id = ?', id);
  if (!agenda) throw new Recusa(404, 'Agendamento não encontrado.');
  confereUsuario(login, agenda.usuario_id);
  return agenda;
}

function entrada(banco: BancoDaConta, id: number): Linha {
  return banco.linha(`${ENTRADA} WHERE a.id = ?`, id)!;
}
