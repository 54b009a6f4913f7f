import { inject, Service } from '@angular/core';
import { TrackServiceMap } from '../../../public/aparelho/posicao/track-service-map';

const ESPERA_MS = 5000;

/** Where a visit begins. */
@Service()
export class PosicaoInicial {
  private readonly trackServiceMap = inject(TrackServiceMap);

  /** Tries until a position is found, or until it is given up. `semPosicao` hears of each try that found none. */
  async procura(
    sinal: AbortSignal,
    semPosicao: () => void,
  ): Promise<{ latitude: string; longitude: string } | undefined> {
    while (!sinal.aborted) {
      const lida = await this.trackServiceMap.registraPosicao({});
      if (sinal.aborted) return undefined;
      if (lida) return { latitude: String(lida.latitudeUsuario), longitude: String(lida.longitudeUsuario) };
      semPosicao();
      await new Promise((pronto) => setTimeout(pronto, ESPERA_MS));
    }
    return undefined;
  }
}
