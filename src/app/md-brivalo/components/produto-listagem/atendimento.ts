import { alertCircle, checkmarkCircle, closeCircle } from 'ionicons/icons';
import type { Estado } from '../../../public/lista/estado.component';
import type { Numero } from '../../regras/numero';

const NAO_ATENDIDO = { texto: 'Não atendido', cor: 'var(--ion-color-danger)', icone: closeCircle };
const PARCIAL = { texto: 'Parcialmente atendido', cor: '#b45309', icone: alertCircle };
const ATENDIDO = { texto: 'Atendido', cor: 'var(--ion-color-success)', icone: checkmarkCircle };

/** How much of a line the ERP has invoiced. Without its answer, or when it is more than was ordered, there is no name. */
export function atendimentoDe(quantidadeFaturada: Numero, quantidadeComprada = 0): Estado | undefined {
  if (quantidadeFaturada == null || quantidadeFaturada > quantidadeComprada) return undefined;
  if (quantidadeFaturada === 0) return NAO_ATENDIDO;
  return quantidadeFaturada < quantidadeComprada ? PARCIAL : ATENDIDO;
}
