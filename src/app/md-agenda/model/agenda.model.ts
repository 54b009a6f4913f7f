import {
  alertCircleOutline,
  bagCheckOutline,
  calendarOutline,
  closeCircleOutline,
  cloudOfflineOutline,
  personRemoveOutline,
  storefrontOutline,
  trashOutline,
  walkOutline,
} from 'ionicons/icons';
import type { Estado } from '../../public/lista/estado.component';
import type { LinhaDaAgenda } from '../repositories/generic-agenda.repository';

/** `emStatusAgendamento` of a visit. */
export const EnumStatusAgendamento = {
  CADASTRADO: 0,
  EM_ANDAMENTO: 1,
  PEDIDO_EFETUADO: 2,
  NAO_VISITA: 3,
  NAO_VENDA: 4,
  EXCLUIDO: 5,
  /** Shown while the client is missing, never stored. */
  ERRO_SYNC_CLIENTE: 6,
  ERRO_SYNC_NAO_IDENTIFICADO: 7,
  PEDIDO_NAO_ENVIADO: 8,
} as const;

export type AgendaModel = LinhaDaAgenda<'AGENDA'>;

/** An entry with its client. */
export type AgendaDto = AgendaModel & {
  clienteId: number;
  /** Null while the client is not on the device. */
  clienteRazaoSocial: string | null;
  fantasia: string | null;
  cpfCnpj: string | null;
  logradouro: string | null;
  numero: string | null;
  bairro: string | null;
  cidade: string | null;
  uf: string | null;
  cep: string | null;
  /** The client has a registered point. */
  existeCoordenadas: number | boolean;
  qutPedidos: number;
  /** Where a list holds the visits of several sellers. */
  vendedorNome?: string;
};

const { CADASTRADO, EM_ANDAMENTO, PEDIDO_EFETUADO, NAO_VISITA, NAO_VENDA, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;

/** By `emStatusAgendamento`. */
export const ESTADOS_DA_AGENDA: readonly Estado[] = [
  { texto: 'Cadastrado', cor: 'var(--ion-color-medium)', icone: calendarOutline },
  { texto: 'Em andamento', cor: 'var(--laranjaintenso)', icone: walkOutline },
  { texto: 'Pedido efetuado', cor: 'var(--ion-color-success)', icone: bagCheckOutline },
  { texto: 'Não visita', cor: 'var(--ion-color-danger)', icone: closeCircleOutline },
  { texto: 'Não venda', cor: 'var(--roxoprofundo)', icone: storefrontOutline },
  { texto: 'Excluído', cor: 'var(--ion-color-medium)', icone: trashOutline },
  { texto: 'Cliente não encontrado', cor: 'var(--ion-color-danger)', icone: personRemoveOutline },
  { texto: 'Erro de sincronização', cor: 'var(--ion-color-danger)', icone: alertCircleOutline },
  { texto: 'Pedido não enviado', cor: 'var(--laranjaintenso)', icone: cloudOfflineOutline },
];

type Situacao = Pick<AgendaModel, 'emStatusAgendamento'>;

/** A visit whose client has not arrived on the device says so, whatever its own state. One that nobody knows is an error. */
export function estadoMostrado(agenda: Situacao & Pick<AgendaDto, 'clienteRazaoSocial'>): number {
  const { EXCLUIDO, ERRO_SYNC_CLIENTE, ERRO_SYNC_NAO_IDENTIFICADO } = EnumStatusAgendamento;
  const { emStatusAgendamento: estado, clienteRazaoSocial } = agenda;
  if (!clienteRazaoSocial && estado !== EXCLUIDO) return ERRO_SYNC_CLIENTE;
  return ESTADOS_DA_AGENDA[estado] ? estado : ERRO_SYNC_NAO_IDENTIFICADO;
}

/** Such a visit is read, until something is added to it. */
export function finalizada({ emStatusAgendamento: estado }: Situacao): boolean {
  return ([PEDIDO_EFETUADO, NAO_VISITA, NAO_VENDA, PEDIDO_NAO_ENVIADO] as number[]).includes(estado);
}

/** Such a visit ends in no other way. */
export function vendeu({ emStatusAgendamento, qutPedidos }: Situacao & Partial<AgendaDto>): boolean {
  return emStatusAgendamento === PEDIDO_EFETUADO || Boolean(qutPedidos);
}

/** `hoje`: yyyy-mm-dd. */
export function emAtraso({ emStatusAgendamento: estado, dataAgenda }: Situacao & { dataAgenda: string }, hoje: string) {
  return (estado === CADASTRADO || estado === EM_ANDAMENTO) && dataAgenda.slice(0, 10) < hoje;
}

/** Started by mistake, perhaps: nothing was recorded since. */
export function podeDesfazer({ emStatusAgendamento, qutPedidos, justificativa_id }: AgendaDto): boolean {
  return emStatusAgendamento === EM_ANDAMENTO && !qutPedidos && !justificativa_id;
}

/** What is under way, then by day, and within a day what is still to do first. */
export function porFazerPrimeiro<A extends Situacao & { dataAgenda: string }>(agendas: readonly A[]): A[] {
  const chave = (agenda: A) =>
    agenda.emStatusAgendamento === EM_ANDAMENTO ? '' : agenda.dataAgenda.slice(0, 10) + Number(finalizada(agenda));
  return [...agendas].sort((a, b) => chave(a).localeCompare(chave(b)));
}
