import { CapacitorHttp } from '@capacitor/core';
import { ESPERA_MS } from '../lib/zumel/api.service';
import { PedidoDireto, type RespostaDireta } from './pedido-direto';

/** Through the phone itself: the web view reaches only servers that allow it. */
export class PedidoDiretoCelular extends PedidoDireto {
  async post(url: string, corpo: object, headers: Record<string, string>): Promise<RespostaDireta> {
    const esperas = { connectTimeout: ESPERA_MS, readTimeout: ESPERA_MS };
    const { status, data } = await CapacitorHttp.post({ url, headers, data: corpo, ...esperas });
    return { status, corpo: data as unknown };
  }
}
