import { Service, signal } from '@angular/core';
import { Network } from '@capacitor/network';

/** Whether the device has a network. The plugin brings a form for the browser. */
@Service()
export class Rede {
  readonly conectada = signal(true);

  constructor() {
    void Network.addListener('networkStatusChange', ({ connected }) => this.conectada.set(connected));
  }

  async confere(): Promise<boolean> {
    this.conectada.set((await Network.getStatus()).connected);
    return this.conectada();
  }
}
