/*
 * Shows the sale price as a discount off the factory price, and hands what is typed to the window,
 * which turns it into a price. On leaving, the field reports 'precoVenda', since the price is what
 * the item keeps.
 */
import { Component, computed, inject } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { CampoNumeroComponent } from '../../../../public/formulario/campo-numero/campo-numero.component';
import { arredonda } from '../../../../public/util/arredonda';
import { divide } from '../../../regras/numero';
import { NegociacaoBase } from '../negociacao-base';

/** The sale price as a percentage off the factory price. */
@Component({
  selector: 'app-campo-desconto-fabrica',
  template: `
    @if (p.negociacao()?.linha?.valorFabrica && !flags.ocultaDescontoPrecoFabricaVorlan) {
      <app-campo-numero
        nome="inputDescontoFabrica"
        rotulo="Desconto de fábrica %"
        [mantem]="true"
        [valor]="desconto()"
        [bloqueado]="p.travado()"
        (digita)="p.touchDigitarDescontoFabrica($event)"
        (deixa)="p.touchDeixar('precoVenda', $event)"
      />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  imports: [CampoNumeroComponent],
})
export class CampoDescontoFabricaComponent {
  protected readonly flags = inject(ValidaFlagsUtil);

  protected readonly p = inject(NegociacaoBase);

  protected readonly desconto = computed(() => {
    const { linha, item } = this.p.negociacao()!;
    const desconto = divide((linha.valorFabrica - (item.precoVenda ?? 0)) * 100, linha.valorFabrica);
    return arredonda(Math.max(desconto, 0), 2);
  });
}
