import { checkmarkCircle, closeCircle, time } from 'ionicons/icons';
import type { Estado } from '../../../../public/lista/estado.component';
import { EnumEnvioRecebimento } from '../../../repositories/recebimento-titulos-cliente.repository';

/** By `enviado` of the receipt. */
export const ESTADO_DO_RECEBIMENTO: Readonly<Record<number, Estado>> = {
  [EnumEnvioRecebimento.GUARDADO]: { texto: 'Recebimento a enviar', cor: '#b45309', icone: time },
  [EnumEnvioRecebimento.ENVIADO]: { texto: 'Recebimento enviado', cor: '#1b7f4b', icone: checkmarkCircle },
  [EnumEnvioRecebimento.RECUSADO]: { texto: 'Recebimento recusado', cor: '#c22032', icone: closeCircle },
};
