import { Service } from '@angular/core';
import { Geolocation } from '@capacitor/geolocation';
import { falhaDe } from '../falha-aparelho';

export interface Posicao {
  /** Decimal degrees; `accuracy` in metres. */
  coords: { latitude: number; longitude: number; accuracy: number };
}

const OPCOES = { timeout: 30_000, enableHighAccuracy: true, maximumAge: 60_000 };

/** The numbers are those of a browser, the others those of a phone. */
const CAUSAS = {
  1: 'gpsNegado',
  'OS-PLUG-GLOC-0003': 'gpsNegado',
  'OS-PLUG-GLOC-0008': 'gpsNegado',
  'OS-PLUG-GLOC-0007': 'gpsDesligado',
  'OS-PLUG-GLOC-0009': 'gpsDesligado',
  'OS-PLUG-GLOC-0017': 'gpsDesligado',
} as const;

/** Where the device is. The plugin brings a form for the browser. */
@Service()
export class PosicaoService {
  /** Asks for the permission when it has to. Fails with `FalhaAparelho`. */
  async atual(): Promise<Posicao> {
    try {
      return await Geolocation.getCurrentPosition(OPCOES);
    } catch (erro) {
      throw falhaDe(erro, CAUSAS, 'gpsSemSinal');
    }
  }
}
