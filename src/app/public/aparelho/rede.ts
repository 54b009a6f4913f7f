import { Service, signal } from '@angular/core';
import { type ConnectionStatus, Network } from '@capacitor/network';

/** A server that is there says something long before. */
const ESPERA_MS = 15_000;

/** Whether the device has a network. The plugin brings a form for the browser. */
@Service()
export class Rede {
  readonly conectada = signal(true);

  constructor() {
    void Network.addListener('networkStatusChange', (estado) => this.conectada.set(temRede(estado)));
  }

  async confere(): Promise<boolean> {
    this.conectada.set(temRede(await Network.getStatus()));
    return this.conectada();
  }

  /** Whether a server answers, whatever it says. */
  async alcanca(url: string): Promise<boolean> {
    if (!(await this.confere())) return false;
    const pergunta = fetch(url, { mode: 'no-cors', cache: 'no-store', signal: AbortSignal.timeout(ESPERA_MS) });
    return pergunta.then(
      () => true,
      () => false,
    );
  }
}

/** Android calls a network that lets only some addresses through not connected. The server may be one of them. */
function temRede({ connectionType }: ConnectionStatus): boolean {
  return connectionType !== 'none';
}
