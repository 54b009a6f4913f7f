import { inject, Service } from '@angular/core';
import { TrackServiceMap } from '../../../public/aparelho/posicao/track-service-map';
import type { Marcador } from '../../../public/mapa/mapa.component';
import { emParalelo } from '../../../public/util/em-paralelo';
import type { AgendamentoDaLista } from '../../repositories/agendamento-visitas.repository';
import { estadoDaVisita } from '../../util/estados-da-visita';
import { FormatDateTimePipe } from '../../util/formatos.pipe';

export interface MarcadorDaVisita extends Marcador {
  id: number;
}

/** Where appointments stand on the map: at the start of the visit, else at their address. */
@Service()
export class LocaisDasVisitas {
  private readonly trackServiceMap = inject(TrackServiceMap);
  /** By address, for as long as the app runs. */
  private readonly enderecos = new Map<string, { latitude: number; longitude: number }>();

  /** What is known without asking. */
  conhecidos(agendamentos: readonly AgendamentoDaLista[]): MarcadorDaVisita[] {
    return agendamentos.flatMap((agendamento) => {
      const { id, latitude, longitude, razaoSocial, dataAgendamento, status } = agendamento;
      const inicio = Number(latitude) ? { latitude: Number(latitude), longitude: Number(longitude) } : undefined;
      const ponto = inicio ?? this.enderecos.get(enderecoDe(agendamento));
      if (!ponto) return [];
      const { texto, cor } = estadoDaVisita(status);
      const quando = new FormatDateTimePipe().transform(dataAgendamento, 'dd/MM HH:mm');
      return [{ ...ponto, id, cor, titulo: `${razaoSocial} · ${quando} · ${texto}` }];
    });
  }

  /** Asks the map for the other addresses. Those that it does not find stay out. */
  async procura(agendamentos: readonly AgendamentoDaLista[]): Promise<void> {
    const faltam = new Set(agendamentos.filter(({ latitude }) => !Number(latitude)).map(enderecoDe));
    const novos = [...faltam].filter((endereco) => !this.enderecos.has(endereco));
    await emParalelo(4, novos, async (endereco) => {
      const ponto = await this.trackServiceMap.coordenadasDoEndereco(endereco);
      if (ponto) this.enderecos.set(endereco, ponto);
    }).catch((erro: unknown) => console.warn('O mapa não respondeu', erro));
  }
}

function enderecoDe({ endereco, cidade, uf }: AgendamentoDaLista): string {
  return `${endereco}, ${cidade}-${uf}`;
}
