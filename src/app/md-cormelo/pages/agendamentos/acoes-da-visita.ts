/*
 * Decides which actions an appointment offers. `acoesDaVisita` takes the handlers once and builds
 * five fixed lists; the function it returns picks one of them for each appointment. The order of
 * the tests in that function carries the rule, since the later ones rely on what the earlier ones
 * have sorted out.
 */
import type { AcaoDaLinha } from '../../../public/lista/linha.component';
import { EnumStatusVisita } from '../../enum/status-visita.enum';
import type { AgendamentoDaLista } from '../../repositories/agendamento-visitas.repository';

type Toque = (agendamento: AgendamentoDaLista) => unknown;
type Acoes = readonly AcaoDaLinha<AgendamentoDaLista>[];

/** What a visit allows, which its state and `faz`, whether the seller makes it himself, decide. */
export function acoesDaVisita(
  faz: (agendamento: AgendamentoDaLista) => boolean,
  toques: Record<'abre' | 'desfaz' | 'corrige' | 'exporta' | 'cancela', Toque>,
): (agendamento: AgendamentoDaLista) => Acoes {
  const visitar = { texto: 'Visitar', faz: toques.abre };
  const abrir = { texto: 'Abrir', faz: toques.abre };
  const desfazer = { texto: 'Desfazer início', faz: toques.desfaz };
  const corrigir = { texto: 'Corrigir', faz: toques.corrige };
  const exportar = { texto: 'Exportar', faz: toques.exporta };
  const cancelar = { texto: 'Cancelar visita', faz: toques.cancela, perigo: true } as const;

  const meu = [visitar, exportar, cancelar];
  const iniciado = [visitar, desfazer, exportar, cancelar];
  const espera = [abrir, corrigir, exportar];
  const deOutro = [abrir, exportar, cancelar];
  const fechado = [abrir, exportar];

  return (agendamento) => {
    const { status, doServidor } = agendamento;
    const [minha, esperando] = [faz(agendamento), status === EnumStatusVisita.ENVIAR];
    // With `doServidor` set, his own waiting visit falls through to the next test and ends as
    // `fechado`, without Corrigir.
    if (esperando && minha && !doServidor) return espera;
    // The phone that it waits on may be lost.
    if (status > EnumStatusVisita.INICIADO && !(esperando && !minha)) return fechado;
    // What gets this far is at most INICIADO, or another's visit in ENVIAR; both may still be
    // cancelled.
    if (!minha) return deOutro;
    return status === EnumStatusVisita.INICIADO ? iniciado : meu;
  };
}
