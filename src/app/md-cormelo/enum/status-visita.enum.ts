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

const { AGENDADO, INICIADO, APROVADO, REPROVADO, CANCELADO, ENVIAR, VENDA } = EnumStatusVisita;
/** In any other state the server has all of a visit. */
export const ANTES_DE_CHEGAR: readonly number[] = [AGENDADO, INICIADO, CANCELADO, ENVIAR];

/** Until then every product of a visit stands as approved. */
export function foiAnalisada(status: number | undefined): boolean {
  return ([APROVADO, REPROVADO, VENDA] as unknown[]).includes(status);
}

/** The comparison is strict: a text has no label. */
export function getStatusLabel(status: unknown): string {
  return Object.entries(EnumStatusVisita).find(([, valor]) => valor === status)?.[0] ?? 'DESCONHECIDO';
}
