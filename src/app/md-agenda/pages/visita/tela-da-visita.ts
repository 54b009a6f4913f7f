/*
 * Loads the one visit that a screen shows, as the base class of such screens. Each time Ionic is
 * about to enter the page, the visit is read afresh by the id from the input and put in a signal,
 * and then a hook lets the subclass load what belongs to it. A visit that is not found sends the
 * user back to the agenda, while a thrown error is logged and raises a flag.
 */
import { Directive, inject, input, numberAttribute, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { NavController } from '@ionic/angular/nav-controller';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { soAgenda } from '../../../public/conta/edicao';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import type { AgendaDto } from '../../model/agenda.model';

/** A screen about one visit. */
@Directive()
export abstract class TelaDaVisita implements ViewWillEnter {
  protected readonly agendaDaConta = inject(AgendaDaConta);
  protected readonly nav = inject(NavController);

  readonly agendaId = input(0, { transform: numberAttribute });

  protected readonly agendaDto = signal<AgendaDto | undefined>(undefined);
  protected readonly falhou = signal(false);
  protected readonly comVendas = !soAgenda(inject(CargaInicialUtil).dadosGerais);

  ionViewWillEnter(): void {
    void this.carregar();
  }

  protected async carregar(): Promise<void> {
    this.falhou.set(false);
    try {
      const agenda = await this.agendaDaConta.fonte.uma(this.agendaId());
      // It may have got another id, or gone, with a synchronisation.
      if (!agenda) return void (await this.nav.navigateBack('/agenda'));
      this.agendaDto.set(agenda);
      // The visit is set before this, so a failure here raises falhou while agendaDto already
      // holds the visit.
      await this.carregaODemais(agenda);
    } catch (erro) {
      console.error(erro);
      this.falhou.set(true);
    }
  }

  /** What else the screen shows of it. */
  protected async carregaODemais(_agenda: AgendaDto): Promise<void> {
    // The visit alone is enough.
  }
}
