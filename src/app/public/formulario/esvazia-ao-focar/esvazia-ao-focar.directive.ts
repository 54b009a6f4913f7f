import { booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';

/** A tap into the field is enough to type a new value. The old one comes back when nothing was typed. */
@Directive({ selector: 'ion-input[esvaziaAoFocar]' })
export class EsvaziaAoFocarDirective {
  readonly esvaziaAoFocar = input(true, { transform: booleanAttribute });
  /** Off: the old value is gone at once. */
  readonly devolve = input(true);
  private readonly campo = inject<ElementRef<HTMLIonInputElement>>(ElementRef).nativeElement;
  private antes = '';

  constructor() {
    // On their way down, before ion-input compares the value with the one at the last focus.
    this.campo.addEventListener('focus', (evento) => this.esvazia(evento.target as HTMLInputElement), true);
    this.campo.addEventListener('blur', (evento) => this.restaura(evento.target as HTMLInputElement), true);
  }

  private esvazia(digitado: HTMLInputElement): void {
    if (!this.esvaziaAoFocar() || digitado.readOnly) return;
    this.antes = digitado.value;
    digitado.value = '';
    if (!this.devolve()) avisa(digitado);
  }

  private restaura(digitado: HTMLInputElement): void {
    if (!this.esvaziaAoFocar() || !this.devolve() || digitado.value || !this.antes) return;
    digitado.value = this.antes;
    // Something was typed and deleted again.
    if (String(this.campo.value) !== this.antes) avisa(digitado);
  }
}

function avisa(campo: HTMLInputElement): void {
  campo.dispatchEvent(new Event('input', { bubbles: true }));
}
