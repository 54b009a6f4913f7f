import { ESPERA_MS } from '../lib/zumel/api.service';
import { PedidoDireto, type RespostaDireta } from './pedido-direto';

export class PedidoDiretoNavegador extends PedidoDireto {
  async post(url: string, corpo: object, headers: Record<string, string>): Promise<RespostaDireta> {
    const signal = AbortSignal.timeout(ESPERA_MS);
    const resposta = await fetch(url, { method: 'POST', headers, body: JSON.stringify(corpo), signal });
    const { ok, status } = resposta;
    return { status, corpo: ok ? undefined : await resposta.json().catch(() => undefined) };
  }
}
