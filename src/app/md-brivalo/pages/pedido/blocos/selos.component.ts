/*
 * Draws short verdicts as coloured pills and builds them from the profitability of an order. The
 * two functions take the payment page object and return the badges that the component receives as
 * input. Both give an empty list when the account does not use profitability or nothing has been
 * read.
 */
import { Component, input } from '@angular/core';
import { fonteSobre } from '../../../../public/util/fonte-sobre';
import type { PagamentoPedidoBase } from '../base/totais-pagamento.base';

export interface Selo {
  texto: string;
  /**
   * Undefined leaves the pill without a background of its own.
   */
  cor: string | undefined;
}

/**
 * The percent style multiplies by 100, so the figures below are divided by 100 first: 12.5 is
 * written as "12,5%".
 */
const PERCENTUAL = new Intl.NumberFormat('pt-BR', { style: 'percent', maximumFractionDigits: 2 });

/** Verdicts on an order, each on its colour. */
@Component({
  selector: 'selos-do-pedido',
  template: `
    @for (selo of selos(); track $index) {
      <span [style.background]="selo.cor" [style.color]="fonteSobre(selo.cor)">{{ selo.texto }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
      margin-bottom: 12px;
    }

    span {
      padding: 4px 12px;
      border-radius: 99px;
      font-size: 0.875rem;
      font-weight: 600;
    }
  `,
})
export class SelosComponent {
  readonly selos = input.required<readonly Selo[]>();

  /**
   * A template reaches just the members of its class, so the imported function is exposed as one.
   */
  protected readonly fonteSobre = fonteSobre;
}

/** One for the order, or one for each of its parts. */
export function selosDaRentabilidade({ flags, lidos, pedidoUtil }: PagamentoPedidoBase): Selo[] {
  const rentabilidades = (flags.usaRentabilidade && lidos()?.rentabilidades) || [];
  return rentabilidades.map(({ valor, cor }) => {
    // The figure is added where the seller may see it; otherwise the word and its colour must do.
    const percentual = pedidoUtil.exibeValorRentabilidade() ? ` ${PERCENTUAL.format(valor / 100)}` : '';
    return { texto: `Rentabilidade${percentual}`, cor };
  });
}

/** What the profitability leaves over the account's `percentualRentabilidadeSete`. */
export function selosDaMargem({ flags, lidos, pedidoUtil }: PagamentoPedidoBase): Selo[] {
  // The first entry is taken as that of the order, and further ones are ignored.
  const [doPedido] = (flags.usaRentabilidade && lidos()?.rentabilidades) || [];
  if (!doPedido) return [];
  const { valor, cor } = doPedido;
  const margem = PERCENTUAL.format((valor - flags.percentualRentabilidadeSete) / 100);
  // With a profitability of 15 and an account figure of 7 the text is "MARGEM: 8%". A
  // profitability of 0, or one that may not be shown, leaves the bare word, still in its colour.
  return [{ texto: pedidoUtil.exibeValorRentabilidade() && valor ? `MARGEM: ${margem}` : 'MARGEM', cor }];
}
