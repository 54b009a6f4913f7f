import { Component, computed, inject, input, model } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { calendarOutline } from 'ionicons/icons';
import { JanelaService } from '../../lib/zumel/janela.service';
import { Relogio } from '../../relogio';
import { DateUtil } from '../../util/date.util';
import { esteMes, type Periodo } from '../../util/periodo';
import { FichaComponent } from '../ficha.component';
import { EscolhePeriodoComponent } from './escolhe-periodo.component';

addIcons({ calendarOutline });

/** The days that a list covers: a button to choose them, and a chip that takes the choice back. */
@Component({
  selector: 'app-periodo',
  templateUrl: './periodo.component.html',
  styleUrl: './periodo.component.css',
  imports: [FichaComponent, IonIcon],
})
export class PeriodoComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly dateUtil = inject(DateUtil);
  private readonly relogio = inject(Relogio);

  /** Nothing for all days. */
  readonly periodo = model<Periodo>();
  /** Holds again once a choice is taken back. */
  readonly inicial = input<Periodo>();
  /** The earliest day that can be chosen, yyyy-mm-dd. */
  readonly minimo = input('');

  protected readonly texto = computed(() => {
    const { inicio, fim } = this.periodo() ?? {};
    return inicio && `${this.dateUtil.padronizeDate(inicio)} até ${this.dateUtil.padronizeDate(fim)}`;
  });
  protected readonly escolhido = computed(() => {
    const [atual, inicial] = [this.periodo(), this.inicial()];
    return atual?.inicio !== inicial?.inicio || atual?.fim !== inicial?.fim;
  });

  protected async touchEscolher(): Promise<void> {
    const periodo = this.periodo() ?? esteMes(this.relogio.agora());
    const entradas = { periodo, minimo: this.minimo() };
    const escolhido = await this.janelaService.abreJanela(EscolhePeriodoComponent, entradas, {
      estilo: 'modalInternoCentro',
    });
    if (escolhido) this.periodo.set(escolhido);
  }
}
