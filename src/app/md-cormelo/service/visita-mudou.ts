import { FalhaExplicada } from '../../public/lib/zumel/falha-explicada';
import { getStatusLabel } from '../enum/status-visita.enum';
import type { AgendamentoVisitasModel } from '../model/visitas.model';

/** Somebody else has taken a visit further. From now on the device shows it as the server has it. */
export class VisitaMudou extends FalhaExplicada {
  constructor({ razaoSocial, status }: AgendamentoVisitasModel, consequencia = '') {
    super(
      `A visita a ${razaoSocial} mudou enquanto isso. Agora ela está ${getStatusLabel(status)}. ${consequencia}`.trim(),
    );
  }
}
