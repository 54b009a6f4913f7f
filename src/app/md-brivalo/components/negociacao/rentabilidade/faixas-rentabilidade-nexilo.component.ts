/*
 * Draws one button for each band, edged in the band's own colour, with its description and, where
 * `exibeValorRentabilidade` allows it, its percentage range. The bands arrive through the input
 * and are shown in the order given; tapping one closes the window with that whole row as the
 * result.
 */
import { DecimalPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import type { LinhaDe } from '../../../model/linha';
import { PedidoUtil } from '../../../util/pedido.util';

type Faixa = LinhaDe<'RENTABILIDADE_FAIXAS'>;

/** What the colours of a company's profitability stand for; the band tapped is the answer. */
@Component({
  selector: 'app-faixas-rentabilidade-nexilo',
  template: `
    @for (faixa of faixasRentabilidade(); track faixa.id) {
      <button type="button" [style.borderInlineStartColor]="faixa.cor" (click)="touchSelecionarFaixa(faixa)">
        <span>
          {{ faixa.descricao }}
          @if (exibeValorRentabilidade()) {
            <small>De {{ faixa.valorInicial | number }} % até {{ faixa.valorFinal | number }} %</small>
          }
        </span>
      </button>
    }
  `,
  styleUrl: './faixas-rentabilidade.component.css',
  imports: [DecimalPipe],
})
export class FaixasRentabilidadeNexiloComponent {
  readonly janela = inject<Janela<Faixa>>(Janela);
  protected readonly exibeValorRentabilidade = inject(PedidoUtil).exibeValorRentabilidade;

  readonly faixasRentabilidade = input<readonly Faixa[]>([]);

  protected touchSelecionarFaixa(faixa?: Faixa): Promise<void> {
    // Called without a band, it still closes the window, so whoever waits for the answer has to
    // accept undefined.
    return this.janela.fecha(faixa);
  }
}
