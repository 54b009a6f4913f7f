/*
 * Fills the calendar of the demonstration with visits around today, derived from the clients and
 * their orders. Recent orders become visits that sold something, and `semPedido` adds others for
 * clients without an order on that day. All are then grouped by day, because the number of a visit
 * comes from its day and its place in it. `AGENDA` and `relatorio_agenda` are filled from the same
 * list, so their ids agree.
 */
import type { Cliente } from './clientes.ts';
import { MARINA, SUPERVISORA } from './contas.ts';
import { comoDescricao } from './escolhas.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import type { Pedido } from './pedidos.ts';

const DIAS_ATRAS = 20;
const DIAS_ADIANTE = 14;
/** Visits of a day that sold nothing, of one to come, of Marina's today, and those of yesterday that nobody made. */
const POR_DIA = { passado: 2, futuro: 6, cheio: 25, atrasadas: 2 };
/** AGENDA.emStatusAgendamento */
const [CADASTRADO, PEDIDO_EFETUADO, NAO_VISITA, NAO_VENDA] = [0, 2, 3, 4];
const JUSTIFICATIVAS = ['CLIENTE AUSENTE', 'ESTOQUE ALTO', 'LOJA FECHADA', 'SEM VERBA NO MÊS', 'PREFERIU OUTRO DIA'];

type Visita = Partial<LinhaDe<'AGENDA'>> & { cliente: Cliente; dataAgenda: string; emStatusAgendamento: number };

export function geraAgenda(gerador: Gerador, clientes: readonly Cliente[], pedidos: readonly Pedido[]): void {
  gerador.insere('JUSTIFICATIVA', comoDescricao(JUSTIFICATIVAS));
  gerador.insere('OBJETIVO_VISITA', comoDescricao(['VENDA', 'COBRANÇA', 'MERCHANDISING', 'PROSPECÇÃO']));
  gerador.insere('VEICULO', [
    { placa: 'ABC1D23', modelo: 'HATCH 1.0' },
    { placa: 'RIO2A18', modelo: 'SEDÃ 1.6' },
  ]);
  gerador.insere(
    'AGENDA_CLIENTE_ENDERECO',
    clientes.map((cliente) => ({ cliente_id: cliente.id, ...cliente.endereco, ...pontoDe(cliente) })),
  );

  // Visits with an order come first in each day, so they take its lowest numbers.
  const porDia = Map.groupBy(
    [...comPedido(gerador, pedidos), ...semPedido(gerador, clientes, pedidos)],
    ({ dataAgenda }) => dataAgenda,
  );
  const visitas = [...porDia].flatMap(([dia, doDia]) =>
    doDia.map((visita, i) => ({ id: idDaVisita(dia, i), retornoAgenda_id: idDaVisita(dia, i), ...visita })),
  );
  gerador.insere('AGENDA', visitas);
  gerador.insere(
    'relatorio_agenda',
    visitas.map(({ id, cliente, emStatusAgendamento, dataAgenda }) => ({
      id,
      emStatusAgendamento,
      dataAgenda,
      clienteId: cliente.id,
      clienteRazaoSocial: cliente.razaoSocial,
      cidade: cliente.cidade.nome,
    })),
  );
}

/** A visit keeps its number on the days that follow, when it is one of yesterday. */
function idDaVisita(dia: string, vez: number): number {
  // Day 20001 since 1970 leaves 1 after the remainder, so its visits are 1001, 1002 and so on.
  // This leaves room for 1000 visits a day, and the numbers start again after 4000 days. The date
  // must have no time, or the division would not be whole.
  return ((Date.parse(dia) / 86_400_000) % 4000) * 1000 + vez + 1;
}

function comPedido(gerador: Gerador, pedidos: readonly Pedido[]): Visita[] {
  return pedidos
    .filter(({ diasAtras }) => diasAtras <= DIAS_ATRAS)
    .map(({ id, cliente, diasAtras }) => ({
      ...visitaA(cliente, gerador.dia(-diasAtras), PEDIDO_EFETUADO),
      ...pontoDe(cliente),
      visitaNoLocal: 1,
      pedidoTemp_id: id,
    }));
}

/** On past days the visits that sold nothing, from today on those still to be made. */
function semPedido(gerador: Gerador, clientes: readonly Cliente[], pedidos: readonly Pedido[]): Visita[] {
  // An order of client 12 from three days ago gives `12 -3`, the form in which the loop below
  // asks. For today the negated zero is still written as `0`.
  const comPedido = new Set(pedidos.map(({ cliente, diasAtras }) => `${cliente.id} ${-diasAtras}`));
  const visitas: Visita[] = [];
  for (const [vendedor, daCarteira] of Map.groupBy(clientes, (cliente) => cliente.vendedor)) {
    // Runs on across the days, so that the visits move through the clients of the seller instead
    // of starting with the same ones each day.
    let vez = 0;
    for (let dia = -DIAS_ATRAS; dia <= DIAS_ADIANTE; dia++) {
      const estados = estadosDoDia(dia, vendedor === MARINA);
      const livres = daCarteira.filter(({ id }) => !comPedido.has(`${id} ${dia}`));
      // Cut to the number of free clients, so nobody is visited twice on a day, and with none free
      // the remainder by zero below is not reached.
      for (const status of estados.slice(0, livres.length)) {
        const cliente = livres[vez++ % livres.length];
        // `vez` has already moved on here. With five reasons the value runs from 1 to 5: 2 for the
        // first visit, 1 when `vez` is 5. A visit still to be made has 0.
        const justificativa_id = status === CADASTRADO ? 0 : 1 + (vez % JUSTIFICATIVAS.length);
        visitas.push({ ...visitaA(cliente, gerador.dia(dia), status), justificativa_id });
      }
    }
  }
  return visitas;
}

/**
 * One status for each visit of the day: `[3, 4]` on a past day, `[3, 4, 0, 0]` yesterday, and from
 * today on just zeros.
 */
function estadosDoDia(dia: number, comDiaCheio: boolean): number[] {
  if (dia >= 0) return Array(comDiaCheio && !dia ? POR_DIA.cheio : POR_DIA.futuro).fill(CADASTRADO);
  const semVenda = Array.from({ length: POR_DIA.passado }, (_, i) => (i ? NAO_VENDA : NAO_VISITA));
  return dia === -1 ? [...semVenda, ...Array(POR_DIA.atrasadas).fill(CADASTRADO)] : semVenda;
}

function visitaA(cliente: Cliente, dataAgenda: string, emStatusAgendamento: number): Visita {
  return {
    cliente,
    cliente_id: cliente.id,
    dataAgenda,
    dataCadastro: `${dataAgenda} 07:00:00`,
    emStatusAgendamento,
    status: 1,
    objetivoVisita_id: 1,
    usuario_id: cliente.vendedor.usuarioId,
    usuarioCadastro_id: SUPERVISORA.usuarioId,
    version: `${dataAgenda} 07:00:00`,
  };
}

/** Somewhere within 5 km of the middle of the client's city. */
function pontoDe({ id, cidade }: Cliente): { latitude: number; longitude: number } {
  // Depends on the id alone, so the address of a client and the visits with an order share one
  // point. Client 1 is moved by (37 - 45) / 1000 = -0.008 degrees of latitude and 0.008 of
  // longitude. The two steps share no factor with 90, so 90 consecutive ids get different offsets.
  const desvio = (passo: number) => (((id * passo) % 90) - 45) / 1000;
  return { latitude: cidade.latitude + desvio(37), longitude: cidade.longitude + desvio(53) };
}
