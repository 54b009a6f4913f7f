import { computed, inject, signal } from '@angular/core';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import type { Escolhas, SecaoDeFiltro } from '../../../public/lista/secoes.component';
import type { AgendaDaLista } from '../../components/agendamento-listagem/agendamento-listagem.component';
import { ESTADOS_DA_AGENDA, estadoMostrado } from '../../model/agenda.model';

/** The greatest first. */
const ORDENS: Readonly<Record<string, (a: AgendaDaLista, b: AgendaDaLista) => number>> = {
  Cidade: (a, b) => (b.cidade ?? '').localeCompare(a.cidade ?? '', 'pt-BR'),
  'Código Cliente': (a, b) => b.clienteId - a.clienteId,
};

/** The order that the seller has chosen for a list. Nothing is hidden: the chosen state only stands first. */
export class OrdemDosAgendamentos {
  private readonly janelaService = inject(JanelaService);
  private readonly escolhas = signal<Escolhas>({});

  readonly descricao = computed(() => descricaoDaOrdem(this.escolhas()));

  constructor(private readonly agendas: () => readonly AgendaDaLista[]) {}

  ordena<A extends AgendaDaLista>(agendas: readonly A[]): readonly A[] {
    return ordenarAgendamentos(agendas, this.escolhas());
  }

  limpa(): void {
    this.escolhas.set({});
  }

  readonly touchOpcoesFiltro = toque('ordenar os agendamentos!', async () => {
    const entradas = { titulo: 'Ordenar', secoes: secoesDaOrdem(this.agendas()), escolhas: this.escolhas() };
    const escolhas = await this.janelaService.abreJanela(FiltroComponent, entradas);
    if (escolhas) this.escolhas.set(escolhas);
  });
}

/** The ways to order a list, and the states that it holds. */
function secoesDaOrdem(agendas: readonly AgendaDaLista[]): SecaoDeFiltro[] {
  const estados = [...new Set(agendas.map(estadoMostrado))].sort((a, b) => a - b);
  const opcoes = estados.map((estado) => ({ valor: String(estado), texto: ESTADOS_DA_AGENDA[estado].texto }));
  return [
    {
      chave: 'ordem',
      titulo: 'Ordenar por',
      opcoes: Object.keys(ORDENS).map((ordem) => ({ valor: ordem, texto: ordem })),
    },
    { chave: 'estado', titulo: 'Status Agendamento', opcoes },
  ];
}

function ordenarAgendamentos<A extends AgendaDaLista>(agendas: readonly A[], escolhas: Escolhas): readonly A[] {
  const [ordem, estado] = [escolhas['ordem']?.[0], escolhas['estado']?.[0]];
  const ordenadas = ordem ? [...agendas].sort(ORDENS[ordem]) : agendas;
  if (!estado) return ordenadas;
  const primeira = (agenda: A) => Number(estadoMostrado(agenda) === Number(estado));
  return [...ordenadas].sort((a, b) => primeira(b) - primeira(a));
}

function descricaoDaOrdem(escolhas: Escolhas): string {
  const estado = escolhas['estado']?.[0];
  return [escolhas['ordem']?.[0], estado && ESTADOS_DA_AGENDA[Number(estado)].texto].filter(Boolean).join(', ');
}
