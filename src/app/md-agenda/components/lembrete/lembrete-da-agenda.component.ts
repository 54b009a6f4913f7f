/*
 * Reminds the seller of the daily synchronisation and starts it at a touch. The day of the last
 * one decides both whether the card shows and what the question says. A touch first checks, for
 * accounts that also sell, whether something stands in the way, and only then asks through
 * `AgendaUtil`.
 */
import { Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { soAgenda } from '../../../public/conta/edicao';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { html } from '../../../public/lib/zumel/html';
import { toque } from '../../../public/lib/zumel/toque';
import { DateUtil } from '../../../public/util/date.util';
import { AgendaUtil } from '../../util/agenda.util';

/** On the home screen, on days on which the agenda was not synchronised yet. */
@Component({
  selector: 'app-lembrete-da-agenda',
  template: `
    @if (pendente()) {
      <section class="cartao">
        <div>
          <small>Agenda de</small>
          <div class="valor">{{ ultima() || 'nenhum dia ainda' }}</div>
        </div>
        <ion-button class="secundario" fill="outline" (click)="touchFazerSyncDiaria()">Sincronizar</ion-button>
      </section>
    }
  `,
  styles: `
    section {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
    }
  `,
  imports: [IonButton],
})
export class LembreteDaAgendaComponent {
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);
  private readonly flags = inject(ValidaFlagsUtil);

  /** How often the screen was entered: the agenda may be another one since. */
  readonly entradas = input.required<number>();

  /**
   * Reading `entradas` ties this value to the screen's entries; without it the day read first
   * could stay cached after a synchronisation.
   */
  protected readonly ultima = computed(() => {
    this.entradas();
    return this.dateUtil.verificaDataUltimaSyncAgenda()?.dataUltimaSync ?? '';
  });

  protected pendente(): boolean {
    // Both days are compared as text, so they must have the same format. With no synchronisation
    // yet the empty text differs from today, and the card shows. Accounts with the online agenda
    // have nothing to fetch.
    return !this.flags.usaAgendaOnline && this.ultima() !== this.dateUtil.hoje();
  }

  /** Whoever has only the agenda has no orders to send first. */
  protected readonly touchFazerSyncDiaria = toque('sincronizar a agenda!', async () => {
    const semVendas = soAgenda(this.cargaInicialUtil.dadosGerais);
    // A true answer means stop here: the question is not asked.
    if (!semVendas && (await this.agendaUtil.validaAgendaParaSincronizar())) return;
    const quando = this.ultima() ? html`A última foi no dia <b>${this.ultima()}</b>.` : 'Ainda não houve nenhuma.';
    await this.agendaUtil.alertaSync(
      html`<b>Sincronização diária da <text>AGENDA</text></b> <br /><br />
        ${quando} <br /><br />
        Você deseja fazer isso agora?`,
    );
  });
}
