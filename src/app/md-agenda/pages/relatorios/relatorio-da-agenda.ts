/*
 * Gives report pages a common period, seller and list of entries. The effect reloads the list when
 * either signal changes, and the loader reads the same two signals when it runs, so a page that
 * extends this class only has to read agendamentos.
 */
import { Directive, effect, inject, signal, untracked } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import type { VendedorModel } from '../../../md-brivalo/model/cliente.model';
import { Lista } from '../../../public/lista/lista';
import { Relogio } from '../../../public/relogio';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { AgendaUtil } from '../../util/agenda.util';
import { PERIODOS } from '../../util/periodos';

/** The entries of a period in whatever state, removed ones too; read anew when the period or the seller changes. */
@Directive()
export abstract class RelatorioDaAgenda implements ViewWillEnter {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly agendaUtil = inject(AgendaUtil);

  protected readonly periodo = signal(PERIODOS['Dia Atual'](inject(Relogio).agora()));
  protected readonly vendedor = signal<VendedorModel | undefined>(undefined);
  protected readonly agendamentos = new Lista(() =>
    this.agendaDaConta.fonte.doRelatorio(this.periodo(), this.agendaUtil.usuarioDe(this.vendedor())),
  );

  constructor() {
    effect(() => {
      // These two reads only tell the effect what to watch. The load runs untracked, so that
      // signals read inside it do not become further triggers of the effect.
      this.periodo();
      this.vendedor();
      untracked(() => void this.agendamentos.carrega());
    });
  }

  ionViewWillEnter(): void {
    // The effect does not run again when the user returns to a page that Ionic has kept alive, so
    // the entries are read anew here.
    void this.agendamentos.carrega();
  }
}
