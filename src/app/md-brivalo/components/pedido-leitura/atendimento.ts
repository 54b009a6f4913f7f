import { alertCircle, checkmarkCircle, closeCircle } from 'ionicons/icons';
import type { Estado } from '../../../public/lista/estado.component';

const NAO_ATENDIDO = { texto: 'Não atendido', cor: 'var(--ion-color-danger)', icone: closeCircle };
const PARCIAL = { texto: 'Parcialmente atendido', cor: '#b45309', icone: alertCircle };
const ATENDIDO = { texto: 'Atendido', cor: 'var(--ion-color-success)', icone: checkmarkCircle };

/** How much of a line the ERP has invoiced. It may have invoiced more than was ordered, which has no name. */
export function atendimentoDe(item: {
  quantidadeFaturada: number | null;
  quantidadeComprada: number;
}): Estado | undefined {
  const { quantidadeFaturada, quantidadeComprada } = item;
  if (quantidadeFaturada === null || quantidadeFaturada > quantidadeComprada) return undefined;
  if (quantidadeFaturada === 0) return NAO_ATENDIDO;
  return quantidadeFaturada < quantidadeComprada ? PARCIAL : ATENDIDO;
}
