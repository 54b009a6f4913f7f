import { Service } from '@angular/core';
import { Geolocation } from '@capacitor/geolocation';
import { falhaDe } from '../falha-aparelho';

export interface Posicao {
  /** Decimal degrees; `accuracy` in metres. */
  coords: { latitude: number; longitude: number; accuracy: number };
}

export interface ComoMedir {
  /** False: the coarse place that the network knows, which is there indoors too. */
  exata?: boolean;
  /** True: measured now. Else a place of the last minute will do. */
  nova?: boolean;
}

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
  async atual({ exata = true, nova = false }: ComoMedir = {}): Promise<Posicao> {
    try {
      return await Geolocation.getCurrentPosition({
        timeout: 30_000,
        enableHighAccuracy: exata,
        maximumAge: nova ? 0 : 60_000,
      });
    } catch (erro) {
      throw falhaDe(erro, CAUSAS, 'gpsSemSinal');
    }
  }
}
