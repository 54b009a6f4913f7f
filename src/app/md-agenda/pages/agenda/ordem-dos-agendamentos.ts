/*
 * Holds the seller's choice of order and state for a list, lets him change it in a filter window,
 * and applies it to the rows given to ordena. The choice lives in one signal, so a computed that
 * calls ordena runs again when it changes. The list's own rows are read through the function given
 * to the constructor, to offer just the states that occur there.
 */
import { computed, inject, signal } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import type { Escolhas, SecaoDeFiltro } from '../../../public/lista/secoes.component';
import type { AgendaDaLista } from '../../components/agendamento-listagem/agendamento-listagem.component';
import { estadoMostrado } from '../../model/agenda.model';
import { EstadosDaAgenda } from '../../util/estados-da-agenda';

/** The greatest first. */
const ORDENS: Readonly<Record<string, (a: AgendaDaLista, b: AgendaDaLista) => number>> = {
  // The arguments are swapped to sort downwards: Santos comes before Campinas, and a missing city
  // counts as empty and goes last. The keys serve both as the stored value and as the text shown,
  // so renaming one changes both.
  Cidade: (a, b) => (b.cidade ?? '').localeCompare(a.cidade ?? '', 'pt-BR'),
  'Código Cliente': (a, b) => b.clienteId - a.clienteId,
};

/** The order that the seller has chosen for a list. Nothing is hidden: the chosen state only stands first. */
export class OrdemDosAgendamentos {
  private readonly estadosDaAgenda = inject(EstadosDaAgenda);
  private readonly janelaService = inject(JanelaService);
  private readonly escolhas = signal<Escolhas>({});

  readonly descricao = computed(() => {
    const { ordem, estado } = this.escolhas();
    // Parts not chosen are filtered out, so there is no stray comma: an order alone gives
    // "Cidade".
    return [ordem?.[0], estado?.[0] && this.texto(Number(estado[0]))].filter(Boolean).join(', ');
  });

  constructor(private readonly agendas: () => readonly AgendaDaLista[]) {}

  ordena<A extends AgendaDaLista>(agendas: readonly A[]): readonly A[] {
    return ordenarAgendamentos(agendas, this.escolhas());
  }

  limpa(): void {
    this.escolhas.set({});
  }

  readonly touchOpcoesFiltro = toque('ordenar os agendamentos!', async () => {
    const entradas = { titulo: 'Ordenar', secoes: this.secoes(), escolhas: this.escolhas() };
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, entradas);
    // A window left without a result keeps the earlier choice.
    if (escolhas) this.escolhas.set(escolhas);
  });

  /** The ways to order a list, and the states that it holds. */
  private secoes(): SecaoDeFiltro[] {
    // The Set leaves one of each state. The comparison is needed because sort without it would
    // compare numbers as text and put 10 before 2.
    const estados = [...new Set(this.agendas().map(estadoMostrado))].sort((a, b) => a - b);
    return [
      {
        chave: 'ordem',
        titulo: 'Ordenar por',
        opcoes: Object.keys(ORDENS).map((ordem) => ({ valor: ordem, texto: ordem })),
      },
      {
        chave: 'estado',
        titulo: 'Status Agendamento',
        opcoes: estados.map((estado) => ({ valor: String(estado), texto: this.texto(estado) })),
      },
    ];
  }

  private texto(estado: number): string {
    return this.estadosDaAgenda.de(estado).texto;
  }
}

function ordenarAgendamentos<A extends AgendaDaLista>(agendas: readonly A[], escolhas: Escolhas): readonly A[] {
  // The first value of each section counts. The state is a text, so "0" is still a choice and
  // passes the test below.
  const [ordem, estado] = [escolhas['ordem']?.[0], escolhas['estado']?.[0]];
  // sort changes its array in place, so a copy is sorted and the caller's rows stay as they are.
  const ordenadas = ordem ? [...agendas].sort(ORDENS[ordem]) : agendas;
  if (!estado) return ordenadas;
  // Gives 1 for the chosen state and 0 for the rest. As sort is stable, the order made above
  // survives within both groups: with 3 chosen, the states 1, 3, 2, 3 become 3, 3, 1, 2.
  const primeira = (agenda: A) => Number(estadoMostrado(agenda) === Number(estado));
  return [...ordenadas].sort((a, b) => primeira(b) - primeira(a));
}
