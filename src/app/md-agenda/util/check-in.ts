import { inject, Service } from '@angular/core';
import type { ComoMedir } from '../../public/aparelho/posicao/posicao';
import { type PosicaoVendedorClienteModel, TrackServiceMap } from '../../public/aparelho/posicao/track-service-map';
import { AgendaDaConta } from '../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento } from '../model/agenda.model';
import { AgendaUtil } from './agenda.util';

const { CADASTRADO } = EnumStatusAgendamento;

/** Records on a visit where its seller stood. */
@Service()
export class CheckIn {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly trackServiceMap = inject(TrackServiceMap);

  /** Nothing when the device does not know where it is; `falha` of the position service then says why. */
  async vendedorNoLocal(agenda: AgendaDto, medida?: ComoMedir): Promise<PosicaoVendedorClienteModel | undefined> {
    const cliente = await this.agendaDaConta.fonte.pontoDoCliente(agenda.clienteId);
    return this.trackServiceMap.registraPosicao({
      cliente,
      medida,
      guarda: async (posicao) => {
        if (this.agendaUtil.propria(agenda)) await this.savePositionVendedorNaAgenda(agenda, posicao);
      },
    });
  }

  /**
   * Each check-in replaces the one before, until one finds the seller at the client. The start may have been undone while
   * the position was on its way.
   */
  private savePositionVendedorNaAgenda(agenda: AgendaDto, posicao: PosicaoVendedorClienteModel): Promise<void> {
    return this.agendaDaConta.fonte.muda(agenda, ({ visitaNoLocal, emStatusAgendamento }) =>
      visitaNoLocal || emStatusAgendamento === CADASTRADO
        ? undefined
        : {
            latitude: posicao.latitudeUsuario ?? 0,
            longitude: posicao.longitudeUsuario ?? 0,
            visitaNoLocal: Number(posicao.estaNoLocal),
          },
    );
  }
}
