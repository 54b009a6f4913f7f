/*
 * Posts JSON with `fetch` and returns the status with the body, parsed where it is JSON and as
 * plain text otherwise.
 */
import { ESPERA_MS } from '../lib/zumel/api.service';
import { PedidoDireto, type RespostaDireta } from './pedido-direto';

export class PedidoDiretoNavegador extends PedidoDireto {
  async post(url: string, corpo: object, headers: Record<string, string>): Promise<RespostaDireta> {
    // Also covers reading the body: if time runs out there, the status that has already come is
    // still returned.
    const signal = AbortSignal.timeout(ESPERA_MS);
    const resposta = await fetch(url, { method: 'POST', headers, body: JSON.stringify(corpo), signal });
    // The status alone tells whether the server has taken it.
    const texto = await resposta.text().catch(() => '');
    return { status: resposta.status, corpo: comoJson(texto) };
  }
}

function comoJson(texto: string): unknown {
  try {
    return JSON.parse(texto);
  } catch {
    return texto;
  }
}
