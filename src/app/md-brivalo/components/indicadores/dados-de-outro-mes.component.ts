import { Component, computed, inject, input } from '@angular/core';
import { DateUtil } from '../../../public/util/date.util';

/** What the ERP calls this month is the month of the download. Says so where that is over. */
@Component({
  selector: 'app-dados-de-outro-mes',
  template: `
    @if (outroMes()) {
      <p class="secundario-texto">Indicadores com os dados de {{ dataUltimaSync() }}.</p>
    }
  `,
})
export class DadosDeOutroMesComponent {
  private readonly dateUtil = inject(DateUtil);

  /** dd/mm/yyyy; empty where nobody knows. */
  readonly dataUltimaSync = input.required<string>();

  protected readonly outroMes = computed(
    () => !!this.dataUltimaSync() && this.dataUltimaSync().slice(3) !== this.dateUtil.hoje().slice(3),
  );
}
