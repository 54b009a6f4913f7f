/*
 * Lets the user choose states, days and technicians for a list of visits and closes its window
 * with the choice. The fields start from the filter in force, and what the user changes stays
 * local until it is applied. Applying first validates the days, then builds the result together
 * with a readable description. The technicians are loaded on start, and only for users who may see
 * all visits.
 */
import { Component, inject, input, linkedSignal, type OnInit, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { Relogio } from '../../../public/relogio';
import { dataDoBanco } from '../../../public/util/dia';
import { DateUtil } from '../../../public/util/date.util';
import type { Periodo } from '../../../public/util/periodo';
import { EnumStatusVisita, getStatusLabel } from '../../enum/status-visita.enum';
import type { UsuarioDeVisitas } from '../../model/visitas.model';
import { VisitasUtil } from '../../util/visitas.util';

export interface FiltroEscolhido {
  dias: Periodo;
  /** None stands for all. */
  status: readonly number[];
  usuarios: readonly UsuarioDeVisitas[];
  /** As in "01/12/2026 até 31/12/2026 · PENDENTE". */
  descricao: string;
}

const RECUSA = 'A data final não pode ser anterior à inicial.';

/** Narrows visits by state, days and technicians. */
@Component({
  selector: 'app-calendario-visitas',
  templateUrl: './calendario-visitas.component.html',
  styleUrl: './calendario-visitas.component.css',
  imports: [FormsModule, IonButton, IonInput, IonSelect, IonSelectOption],
})
export class CalendarioVisitasComponent implements OnInit {
  private readonly dateUtil = inject(DateUtil);
  private readonly messageService = inject(MessageService);
  private readonly visitasUtil = inject(VisitasUtil);
  private readonly hoje = dataDoBanco(inject(Relogio).agora());
  readonly janela = inject<Janela<FiltroEscolhido>>(Janela);

  /** The choice in force. */
  readonly filtro = input<FiltroEscolhido>();
  /** The days on show without one. */
  readonly dias = input<Periodo>();

  protected readonly statusVisita = Object.values(EnumStatusVisita).map((id) => ({
    id,
    descricao: getStatusLabel(id),
  }));
  protected readonly status = linkedSignal<readonly number[]>(() => this.filtro()?.status ?? []);
  /**
   * The days come from the filter in force, else from the days on show, else from today. As linked
   * signals they can be edited, yet start over when those inputs change.
   */
  protected readonly firstDate = linkedSignal(() => (this.filtro()?.dias ?? this.dias())?.inicio ?? this.hoje);
  protected readonly secondDate = linkedSignal(() => (this.filtro()?.dias ?? this.dias())?.fim ?? this.hoje);
  protected readonly usuarios = signal<readonly UsuarioDeVisitas[]>([]);
  protected readonly selectedUsuarios = linkedSignal<readonly UsuarioDeVisitas[]>(() => this.filtro()?.usuarios ?? []);
  /**
   * Compares by id, since a user in the stored filter and the same one in the freshly loaded list
   * may be different objects.
   */
  protected readonly mesmoUsuario = (a?: UsuarioDeVisitas, b?: UsuarioDeVisitas): boolean => a?.id === b?.id;

  async ngOnInit(): Promise<void> {
    if (!this.visitasUtil.veTodos) return;
    // A failed load leaves the list empty, and the other filters go on working.
    const usuarios = await this.visitasUtil.getTecnicos().catch((erro: unknown) => console.warn('Sem usuários', erro));
    this.usuarios.set(usuarios ?? []);
  }

  protected touchStatus(id: number): void {
    // Toggles one state: with [0, 1] chosen, touching 0 leaves [1], and touching 2 then gives [1,
    // 2].
    this.status.update((ids) => (ids.includes(id) ? ids.filter((outro) => outro !== id) : [...ids, id]));
  }

  protected async touchAplicar(): Promise<void> {
    if (!(await this.validationFilter())) return;
    const dias = { inicio: this.firstDate(), fim: this.secondDate() };
    const [status, usuarios] = [this.status(), this.selectedUsuarios()];
    const partes = [
      `${this.dateUtil.padronizeDate(dias.inicio)} até ${this.dateUtil.padronizeDate(dias.fim)}`,
      status.map(getStatusLabel).join(', '),
      usuarios.map(({ nome }) => nome).join(', '),
    ];
    // Empty parts are dropped, so a choice without states or technicians is described by its days
    // alone, with no stray separator.
    await this.janela.fecha({ dias, status, usuarios, descricao: partes.filter(Boolean).join(' · ') });
  }

  protected async validationFilter(): Promise<boolean> {
    const [inicio, fim] = [this.firstDate(), this.secondDate()];
    // Dates written as 2026-12-01 sort as text just as they do in time. The same day twice is a
    // valid range; an emptied field is refused with the same message.
    if (inicio && fim && inicio <= fim) return true;
    await this.messageService.usaToast(RECUSA, 'danger', 'top', 5000);
    return false;
  }
}
