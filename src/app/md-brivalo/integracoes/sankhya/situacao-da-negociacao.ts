/*
 * Reduces three fields of a negotiation request to one state and gives that state its label,
 * colour and icon. situacaoDe yields the key with which callers look up ESTADOS.
 */
import { addIcons } from 'ionicons';
import { alertCircleOutline, checkmarkCircleOutline, closeCircleOutline, createOutline } from 'ionicons/icons';
import type { Estado } from '../../../public/lista/estado.component';
import { EnumStatusPedido } from '../../model/pedido.model';
import type { PedidoNegociacaoTempModel } from './negociacao.model';

addIcons({ createOutline });

export type Situacao = 'aberta' | 'recusada' | 'semResposta' | 'respondida';

/**
 * The Record type makes the compiler ask for an entry here as soon as Situacao gains a state.
 */
export const ESTADOS: Record<Situacao, Estado> = {
  aberta: { texto: 'Aberta', cor: 'var(--ion-color-medium)', icone: createOutline },
  recusada: { texto: 'Recusada', cor: 'var(--ion-color-danger)', icone: closeCircleOutline },
  semResposta: { texto: 'Sem resposta', cor: 'var(--ion-color-warning)', icone: alertCircleOutline },
  respondida: { texto: 'Concedida', cor: 'var(--ion-color-success)', icone: checkmarkCircleOutline },
};

/** What became of a request for better prices. */
export function situacaoDe({
  statusPedido,
  dataEnvioPedido,
  mensagemDeErro,
}: Pick<PedidoNegociacaoTempModel, 'statusPedido' | 'dataEnvioPedido' | 'mensagemDeErro'>): Situacao {
  // The order of the checks matters: the sent status outranks a date, and a date outranks an error
  // message. So a message counts as a refusal only while no sending date is stored.
  if (statusPedido === EnumStatusPedido.ENVIADO) return 'respondida';
  if (dataEnvioPedido) return 'semResposta';
  return mensagemDeErro ? 'recusada' : 'aberta';
}
