import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, output } from '@angular/core';
import { IonButton, IonIcon, IonItem, IonItemOption, IonItemOptions, IonItemSliding } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { barcodeOutline, cashOutline } from 'ionicons/icons';
import { textoDe } from '../../../../public/arquivos/documento';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { type Estado, EstadoComponent } from '../../../../public/lista/estado.component';
import { DateUtil } from '../../../../public/util/date.util';
import type { TituloModel } from '../../../model/cliente.model';
import { saldoComEncargos } from '../../../regras/titulos';

addIcons({ barcodeOutline, cashOutline });

/** A bill in two sizes; a tap changes them, a swipe uncovers what can be done with it. */
@Component({
  selector: 'app-titulo',
  templateUrl: './titulo.component.html',
  styleUrl: './titulo.component.css',
  imports: [CurrencyPipe, EstadoComponent, IonButton, IonIcon, IonItem, IonItemOption, IonItemOptions, IonItemSliding],
})
export class TituloComponent {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);

  readonly titulo = input.required<TituloModel>();
  readonly vencido = input.required<boolean>();
  readonly completo = input.required<boolean>();
  /** Of the payment that the seller took for it. */
  readonly recebimento = input<Estado>();
  readonly tocado = output();
  readonly boleto = output();
  readonly receber = output();

  protected readonly vencimento = computed(() => {
    const dia = this.dateUtil.padronizeDate(this.titulo().dataVencimento);
    return dia && `${this.vencido() ? 'Venceu' : 'Vence'} ${dia}`;
  });

  protected readonly valores = computed(() => {
    const titulo = this.titulo();
    const comEncargos = this.cargaInicialUtil.dadosGerais.emTipoIntegracao === 'PC_SISTEMAS';
    return [
      ['Tipo', titulo.tipoTitulo],
      ['Parcela', titulo.parcela],
      ['Banco', titulo.codigoBanco],
      ['Multa', comEncargos ? textoDe(titulo.valorMulta, 'reais') : textoDe(titulo.valorMulta && 0)],
      ['Valor', textoDe(titulo.valorTitulo, 'reais')],
      ['Saldo', textoDe(comEncargos ? saldoComEncargos(titulo) : titulo.saldo, 'reais')],
    ];
  });
}
