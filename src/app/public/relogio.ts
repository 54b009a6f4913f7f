import { DOCUMENT, inject, Service, signal } from '@angular/core';

/** The only source of "now". What a screen makes of it follows when the app comes back to the front on another day. */
@Service()
export class Relogio {
  private readonly dia = signal(new Date().toDateString());

  constructor() {
    const documento = inject(DOCUMENT);
    const confere = () => this.dia.set(new Date().toDateString());
    documento.addEventListener('visibilitychange', confere);
    documento.defaultView?.addEventListener('focus', confere);
  }

  agora(): Date {
    this.dia();
    return new Date();
  }
}
