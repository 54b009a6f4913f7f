/*
 * Prepares one bill for its template: the line about the due date and the pairs of label and
 * value. It keeps no state of its own; whether the bill is overdue or shown large comes from the
 * parent, which learns of a tap through `tocado`. The amounts depend on the integration of the
 * account as well as on the bill.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { textoDe } from '../../../../public/arquivos/documento';
import { type Estado, EstadoComponent } from '../../../../public/lista/estado.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../../public/lista/linha.component';
import { DateUtil } from '../../../../public/util/date.util';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import type { TituloModel } from '../../../model/cliente.model';
import { saldoDoTitulo } from '../../../regras/titulos';

/** A bill in two sizes; a tap changes them. What can be done with it stands in the large one; of the small one a swipe uncovers it. */
@Component({
  selector: 'app-titulo',
  templateUrl: './titulo.component.html',
  styleUrl: './titulo.component.css',
  imports: [CurrencyPipe, EstadoComponent, IonButton, LinhaComponent],
})
export class TituloComponent {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly dateUtil = inject(DateUtil);

  readonly titulo = input.required<TituloModel>();
  readonly vencido = input.required<boolean>();
  readonly completo = input.required<boolean>();
  /** Of the payment that the seller took for it. */
  readonly recebimento = input<Estado>();
  readonly acoes = input.required<readonly AcaoDaLinha<TituloModel>[]>();
  readonly tocado = output();

  protected readonly vencimento = computed(() => {
    const dia = this.dateUtil.padronizeDate(this.titulo().dataVencimento);
    // Without a date there is no label either. `vencido` is given, so no clock is read here and
    // the wording agrees with the parent's view.
    return dia && `${this.vencido() ? 'Venceu' : 'Vence'} ${dia}`;
  });

  protected readonly valores = computed(() => {
    const titulo = this.titulo();
    // Decides about the charges: without `titulosComEncargos` a fine of 12.50 is shown as 0, while
    // a missing one stays missing. The balance is computed with the same settings.
    const integracao = this.integracaoDaConta.atual;
    return [
      ['Tipo', titulo.tipoTitulo],
      ['Parcela', titulo.parcela],
      ['Banco', titulo.codigoBanco],
      ['Multa', integracao.titulosComEncargos ? textoDe(titulo.valorMulta, 'reais') : textoDe(titulo.valorMulta && 0)],
      ['Valor original', textoDe(titulo.valorTitulo, 'reais')],
      ['Saldo', textoDe(saldoDoTitulo(titulo, integracao), 'reais')],
    ];
  });
}
