/*
 * Checks which actions a visit offers, and in which order, for combinations of its status, whose
 * visit it is and `doServidor`. The handlers do nothing, since only the labels are compared.
 */
import { EnumStatusVisita } from '../../enum/status-visita.enum';
import type { AgendamentoDaLista } from '../../repositories/agendamento-visitas.repository';
import { acoesDaVisita } from './acoes-da-visita';

const { AGENDADO, INICIADO, PENDENTE, ENVIAR } = EnumStatusVisita;
const nada = () => undefined;

// A case without `doServidor` counts as 0. That value alone separates the two cases of his own
// visit in ENVIAR: with 0 it offers Corrigir, with 1 it does not.
it.each([
  { caso: 'his own', status: AGENDADO, minha: true, acoes: 'Visitar, Exportar, Cancelar visita' },
  { caso: 'begun', status: INICIADO, minha: true, acoes: 'Visitar, Desfazer início, Exportar, Cancelar visita' },
  { caso: 'begun by another', status: INICIADO, minha: false, acoes: 'Abrir, Exportar, Cancelar visita' },
  { caso: 'waiting here', status: ENVIAR, minha: true, acoes: 'Abrir, Corrigir, Exportar' },
  { caso: 'waiting on his other phone', status: ENVIAR, minha: true, doServidor: 1, acoes: 'Abrir, Exportar' },
  { caso: "waiting on another's phone", status: ENVIAR, minha: false, acoes: 'Abrir, Exportar, Cancelar visita' },
  { caso: 'at the server', status: PENDENTE, minha: true, acoes: 'Abrir, Exportar' },
])('what a visit allows: $caso', ({ status, minha, doServidor = 0, acoes }) => {
  const toques = { abre: nada, desfaz: nada, corrige: nada, exporta: nada, cancela: nada };
  const acoesDe = acoesDaVisita(() => minha, toques);
  // The cast lets a case pass just the two fields that `acoesDaVisita` reads itself.
  const textos = acoesDe({ status, doServidor } as AgendamentoDaLista).map(({ texto }) => texto);
  expect(textos.join(', ')).toBe(acoes);
});
