/** State of an appointment and of its visit. */
export const EnumStatusVisita = {
  AGENDADO: 0,
  INICIADO: 1,
  PENDENTE: 2,
  APROVADO: 3,
  REPROVADO: 4,
  CANCELADO: 5,
  ENVIAR: 6,
  VENDA: 7,
} as const;

const { AGENDADO, INICIADO, CANCELADO, ENVIAR } = EnumStatusVisita;
/** In any other state the server has all of a visit. */
export const ANTES_DE_CHEGAR: readonly number[] = [AGENDADO, INICIADO, CANCELADO, ENVIAR];

/** The comparison is strict: a text has no label. */
export function getStatusLabel(status: unknown): string {
  return Object.entries(EnumStatusVisita).find(([, valor]) => valor === status)?.[0] ?? 'DESCONHECIDO';
}
