/*
 * Answers for the agenda out of the device's own repositories. Visits that are read pass through
 * `comCliente`, which joins client data and order counts to the rows, while the report takes its
 * own way through `quemAtende` and `clientes`. Changes and new visits are stamped with the
 * device's time as `version`. `FonteOnline` extends the same base class `FonteAgenda`, so what a
 * method returns here has to keep the meaning it has there.
 */
import { inject, Service } from '@angular/core';
import { ClienteRepository } from '../../md-brivalo/repositories/cliente.repository';
import { ClienteVendedorRepository } from '../../md-brivalo/repositories/repositorios-simples';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { paramIn } from '../../public/providers/banco/condicao';
import { DateUtil } from '../../public/util/date.util';
import { noPeriodo, type Periodo } from '../../public/util/periodo';
import { type AgendaDto, EnumStatusAgendamento } from '../model/agenda.model';
import { type AgendaComEndereco, AgendaRepository } from '../repositories/agenda.repository';
import { PedidosDaVisitaRepository } from '../repositories/pedidos-da-visita.repository';
import { RelatorioAgendaRepository } from '../repositories/relatorio-agenda.repository';
import { JustificativaRepository } from '../repositories/repositorios-da-agenda';
import { PontoDoCliente } from '../util/ponto-do-cliente';
import {
  colunasDe,
  FonteAgenda,
  type Mudanca,
  type NovaVisita,
  SEM_INICIO,
  type UsuarioDaAgenda,
} from './fonte-agenda';

const { CADASTRADO, EM_ANDAMENTO } = EnumStatusAgendamento;

/** What a visit shows of its client: a month has thousands. */
const DO_CLIENTE = ['id', 'razaoSocial', 'fantasia', 'cpfCnpj'] as const;

/** The agenda that each synchronisation brings; what is done here goes to the server with the next one. */
@Service()
export class FonteDoAparelho extends FonteAgenda {
  private readonly agendaRepository = inject(AgendaRepository);
  private readonly relatorioAgendaRepository = inject(RelatorioAgendaRepository);
  private readonly justificativaRepository = inject(JustificativaRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly clienteVendedorRepository = inject(ClienteVendedorRepository);
  private readonly pedidosDaVisita = inject(PedidosDaVisitaRepository);
  private readonly ponto = inject(PontoDoCliente);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);

  readonly online = false;

  /** A visit under way is today's, whatever day it was planned for. */
  async doPeriodo(dias: Periodo, usuarioId: UsuarioDaAgenda): Promise<AgendaDto[]> {
    // True only when today lies within the period asked for, so a visit under way does not turn up
    // in a list of other weeks.
    const comHoje = noPeriodo(this.dateUtil.hoje(), dias);
    const agendas = await this.agendaRepository.findAllWhereAgendasDate(dias.inicio, dias.fim, comHoje);
    // The user is filtered here, after the query. Without a `usuarioId` the visits of every user
    // stay in.
    return this.comCliente(usuarioId ? agendas.filter(({ usuario_id }) => usuario_id === usuarioId) : agendas);
  }

  async uma(agendaId: number): Promise<AgendaDto | undefined> {
    const agenda = await this.agendaRepository.findComEndereco(agendaId);
    // An unknown id gives undefined before `comCliente` is reached.
    return agenda && (await this.comCliente([agenda]))[0];
  }

  async muda({ id }: Pick<AgendaDto, 'id'>, mudanca: Mudanca): Promise<void> {
    const agenda = await this.agendaRepository.findByAgendaId(id);
    // `colunas` is undefined when the entry does not exist or when `colunasDe` finds nothing to
    // change for it. Nothing is written then, and `version` keeps its old value.
    const colunas = agenda && colunasDe(mudanca, agenda);
    if (!colunas) return;
    await this.agendaRepository.muda(id, { ...colunas, version: this.dateUtil.getDataHoraFormatadaUSA() });
  }

  async desfazInicio({ id }: AgendaDto): Promise<void> {
    // The undo is an ordinary change first, with its own `version`. The row is then read again, so
    // that `esqueceMudancas` gets it as it stands after the change and not as the caller still
    // holds it.
    await this.muda({ id }, SEM_INICIO);
    const agenda = await this.agendaRepository.findByAgendaId(id);
    if (agenda) await this.agendaRepository.esqueceMudancas(agenda);
  }

  async cria(novas: readonly NovaVisita[]): Promise<readonly NovaVisita[]> {
    // Days are written yyyy-mm-dd, so sorting them as text sorts them by date, and the first and
    // last bound the query.
    const dias = novas.map(({ dataAgenda }) => dataAgenda).sort();
    const abertos = [CADASTRADO, EM_ANDAMENTO];
    const ocupados = await this.agendaRepository.findClientesComAgenda(dias[0], dias.at(-1)!, abertos);
    // The key must be built just as `findClientesComAgenda` builds it: client, a space, day, as in
    // `1001 2026-03-10`. Days between the bounds that nobody asked for do no harm, since the whole
    // key is compared.
    const ocupada = ({ cliente_id, dataAgenda }: NovaVisita) => ocupados.has(`${cliente_id} ${dataAgenda}`);
    const version = this.dateUtil.getDataHoraFormatadaUSA();
    const usuarioCadastro_id = this.cargaInicialUtil.dadosGerais.loginId;
    // Spread after the visit below, so these values win over fields of the same name in it. One
    // reading of the clock serves both `dataCadastro` and `version`.
    const resto = { emStatusAgendamento: CADASTRADO, status: 1, dataCadastro: version, version, usuarioCadastro_id };
    await this.agendaRepository.insereNovas(
      novas.filter((nova) => !ocupada(nova)).map((nova) => ({ ...nova, ...resto })),
    );
    // Exactly those that were not inserted: the same test decides both, on a set read before the
    // insertion.
    return novas.filter(ocupada);
  }

  justificativas() {
    return this.justificativaRepository.findAllOrderingBy(['descricao']);
  }

  async pontoDoCliente(clienteId: number) {
    // A point taken on this device comes before the registered one, which is looked up only when
    // there is none.
    return (await this.ponto.tomadoAqui(clienteId)) ?? this.ponto.registrado(clienteId);
  }

  /** Those made since the last synchronisation get their names here. */
  async doRelatorio({ inicio, fim }: Periodo, usuarioId: UsuarioDaAgenda) {
    const todas = await this.relatorioAgendaRepository.findAllRelatorioAgendasDate(inicio, fim, usuarioId);
    const atende = await this.quemAtende(usuarioId);
    // A row that names its user is kept as the query gave it. One without a user is judged by its
    // client.
    const linhas = todas.filter(({ usuario_id, clienteId }) => usuario_id !== null || atende(clienteId));
    // Only rows without a name cost a look at the clients. A client that is not found leaves the
    // name empty, never null.
    const semNome = linhas.filter(({ clienteRazaoSocial }) => !clienteRazaoSocial);
    const clientes = await this.clientes(semNome.map(({ clienteId }) => clienteId));
    return linhas.map((linha) => ({
      ...linha,
      clienteRazaoSocial: linha.clienteRazaoSocial || (clientes.get(linha.clienteId)?.razaoSocial ?? ''),
    }));
  }

  /** Tells by the client whose an entry was. A login with one seller has only his. */
  private async quemAtende(usuarioId: UsuarioDaAgenda): Promise<(clienteId: number) => boolean> {
    const { usuarioVendedores } = this.cargaInicialUtil.dadosGerais;
    const vendedor = usuarioVendedores.find((outro) => outro.usuarioId === usuarioId);
    // Every client passes in three cases: no seller belongs to this user, the login has a single
    // seller, or the table of clients by seller is not on the device. The table is asked about
    // last, when the other two have not decided.
    if (!vendedor || usuarioVendedores.length === 1 || !(await this.clienteVendedorRepository.tableExists()))
      return () => true;
    const clientes = await this.clienteVendedorRepository.findAllBy({ vendedorId: vendedor.vendedorId });
    const dele = new Set(clientes.map(({ clienteId }) => clienteId));
    return (clienteId) => dele.has(clienteId);
  }

  private async comCliente(agendas: readonly AgendaComEndereco[]): Promise<AgendaDto[]> {
    // An order may hang on the visit or on the one it returns to, so both ids are counted. Visit 7
    // without a return and visit 8 returning to 7 give 7, 0, 8, 7, which becomes 7 and 8: the zero
    // only stands for no return.
    const visitas = agendas.flatMap(({ id, retornoAgenda_id }) => [id, retornoAgenda_id ?? 0]);
    const [clientes, pedidos] = await Promise.all([
      this.clientes(agendas.map(({ clienteId }) => clienteId)),
      this.pedidosDaVisita.countPorVisita([...new Set(visitas)].filter(Boolean)),
    ]);
    // The name is null only when the client itself is missing, because `estadoMostrado` turns a
    // missing name into `ERRO_SYNC_CLIENTE`. A client with neither name therefore gets a text.
    return agendas.map((agenda) => {
      const cliente = clientes.get(agenda.clienteId);
      const { fantasia = null, cpfCnpj = null } = cliente ?? {};
      // One without a legal name is visited like any other.
      const clienteRazaoSocial = cliente ? cliente.razaoSocial || fantasia || 'NÃO DECLARADO' : null;
      // The visit's own count goes first, then that of the visit it returns to. With neither, a
      // `pedidoTemp_id` counts as one order.
      const qutPedidos =
        pedidos.get(agenda.id) ?? pedidos.get(agenda.retornoAgenda_id) ?? (agenda.pedidoTemp_id ? 1 : 0);
      return { ...agenda, clienteRazaoSocial, fantasia, cpfCnpj, qutPedidos };
    });
  }

  private async clientes(ids: readonly number[]) {
    // Without the table the map is empty and the callers go on without names. Ids are made unique
    // first, as many visits share a client.
    const clientes = (await this.clienteRepository.tableExists())
      ? await this.clienteRepository.findAllDistinctSelectingBy(DO_CLIENTE, { id: paramIn([...new Set(ids)]) })
      : [];
    return new Map(clientes.map((cliente) => [cliente.id, cliente]));
  }
}
