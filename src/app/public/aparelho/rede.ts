import { Service, signal } from '@angular/core';
import { type ConnectionStatus, Network } from '@capacitor/network';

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
}

/** Android calls a network that lets only some addresses through not connected. The server may be one of them. */
function temRede({ connectionType }: ConnectionStatus): boolean {
  return connectionType !== 'none';
}
