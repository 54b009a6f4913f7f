/*
 * Gives a visit's status number its label, colour and icon; the number is the index into the
 * table, so the order of the rows must follow the enum.
 */
import {
  banOutline,
  calendarOutline,
  checkmarkCircleOutline,
  closeCircleOutline,
  cropOutline,
  helpOutline,
  peopleCircleOutline,
  sendOutline,
  timeOutline,
} from 'ionicons/icons';
import type { Estado } from '../../public/lista/estado.component';
import { getStatusLabel } from '../enum/status-visita.enum';

/** By `EnumStatusVisita`. */
const APARENCIA: readonly (readonly [cor: string, icone: string])[] = [
  ['#ffc107', calendarOutline],
  ['var(--laranjaintenso)', peopleCircleOutline],
  ['#5c6675', timeOutline],
  ['#2e7d32', checkmarkCircleOutline],
  ['#f44336', closeCircleOutline],
  ['#222428', banOutline],
  ['var(--roxoprofundo)', sendOutline],
  ['#4f332f', cropOutline],
];

export function estadoDaVisita(status: number): Estado {
  // Status 3 gets the green check mark; 8 lies past the last row and gets the question mark.
  const [cor, icone] = APARENCIA[status] ?? ['#222428', helpOutline];
  return { texto: getStatusLabel(status), cor, icone };
}
