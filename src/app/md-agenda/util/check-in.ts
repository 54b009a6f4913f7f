import { inject, Service } from '@angular/core';
import { type PosicaoVendedorClienteModel, TrackServiceMap } from '../../public/aparelho/posicao/track-service-map';
import { AgendaDaConta } from '../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento } from '../model/agenda.model';

/** Records on a visit where the seller stood. */
@Service()
export class CheckIn {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly trackServiceMap = inject(TrackServiceMap);

  /** Nothing when the device does not know where it is; `falha` of the position service then says why. */
  async vendedorNoLocal({ id, clienteId }: AgendaDto): Promise<PosicaoVendedorClienteModel | undefined> {
    const cliente = await this.agendaDaConta.fonte.pontoDoCliente(clienteId);
    return this.trackServiceMap.registraPosicao({
      cliente,
      guarda: (posicao) => this.savePositionVendedorNaAgenda(id, posicao),
    });
  }

  /** Each check-in replaces the one before, until one finds the seller at the client. */
  private async savePositionVendedorNaAgenda(agendaId: number, posicao: PosicaoVendedorClienteModel): Promise<void> {
    const { fonte } = this.agendaDaConta;
    const agenda = await fonte.uma(agendaId);
    // The start may have been undone while the position was on its way.
    if (!agenda || agenda.visitaNoLocal || agenda.emStatusAgendamento === EnumStatusAgendamento.CADASTRADO) return;
    await fonte.muda(agenda, {
      latitude: posicao.latitudeUsuario ?? 0,
      longitude: posicao.longitudeUsuario ?? 0,
      visitaNoLocal: Number(posicao.estaNoLocal),
    });
  }
}
