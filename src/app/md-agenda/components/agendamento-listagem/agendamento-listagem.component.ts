/*
 * Shows one visit as a row and tells beforehand how tall that row will be. The component takes the
 * entry as an input and derives state, delay and place from it, so a new entry renews all three.
 * The height is worked out apart from the component, from the same optional fields, so a list can
 * know it without drawing the row.
 */
import { Component, computed, inject, input } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { EstadoComponent } from '../../../public/lista/estado.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { DateUtil } from '../../../public/util/date.util';
import { dataDoBanco } from '../../../public/util/dia';
import { Relogio } from '../../../public/relogio';
import { type AgendaDto, emAtraso, estadoMostrado } from '../../model/agenda.model';
import { EstadosDaAgenda } from '../../util/estados-da-agenda';

/** What the report knows of an entry; the agenda itself knows the rest. */
export type AgendaDaLista = Pick<
  AgendaDto,
  'id' | 'emStatusAgendamento' | 'dataAgenda' | 'clienteId' | 'clienteRazaoSocial' | 'cidade'
> &
  Partial<AgendaDto>;

/**
 * The body is there in any row; a line is added for each optional field that is filled.
 */
const ALTURAS = { corpo: 104, linha: 20 };

/** In pixels, as the style sheet has them. */
export function alturaDoAgendamento(agenda: Partial<AgendaDto>, comFantasia: boolean): number {
  const { fantasia, vendedorNome, qutPedidos, obsAntecipacao, obsCancelamento } = agenda;
  // Drops what is undefined, empty or zero, so a visit with 0 orders gets no line for them. With a
  // trade name that is to be shown, a seller and 0 orders, two lines remain: 104 + 2 * 20 = 144.
  const linhas = [comFantasia && fantasia, vendedorNome, qutPedidos, obsAntecipacao, obsCancelamento].filter(Boolean);
  return ALTURAS.corpo + linhas.length * ALTURAS.linha;
}

/** An entry as the agenda and its report list it. */
@Component({
  selector: 'app-agendamento-listagem',
  templateUrl: './agendamento-listagem.component.html',
  styleUrl: './agendamento-listagem.component.css',
  imports: [ContaPipe, EstadoComponent],
})
export class AgendamentoListagemComponent {
  private readonly estadosDaAgenda = inject(EstadosDaAgenda);
  private readonly relogio = inject(Relogio);
  protected readonly dateUtil = inject(DateUtil);
  protected readonly flags = inject(ValidaFlagsUtil);

  readonly agendamento = input.required<AgendaDaLista>();

  protected readonly estado = computed(() => this.estadosDaAgenda.de(estadoMostrado(this.agendamento())));
  protected readonly atrasada = computed(() => emAtraso(this.agendamento(), dataDoBanco(this.relogio.agora())));
  /**
   * `uf` may be absent from a report's entry. Filtering before joining leaves no loose dash:
   * 'Curitiba' and 'PR' give 'Curitiba - PR', the city alone gives 'Curitiba', and neither gives
   * an empty text.
   */
  protected readonly lugar = computed(() => {
    const { cidade, uf } = this.agendamento();
    return [cidade, uf].filter(Boolean).join(' - ');
  });
}
