import { Service, signal } from '@angular/core';
import { aoVoltarAoApp } from './aparelho/ao-voltar-ao-app';

/** The only source of "now". What a screen makes of it follows when the app comes back to the front on another day. */
@Service()
export class Relogio {
  private readonly dia = signal(new Date().toDateString());

  constructor() {
    aoVoltarAoApp(() => this.dia.set(new Date().toDateString()));
  }

  agora(): Date {
    this.dia();
    return new Date();
  }
}
