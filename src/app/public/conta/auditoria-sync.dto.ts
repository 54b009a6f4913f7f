/** Outcome of a download, as the server records it. */
export const EnumStatusAuditoria = {
  TETSTE: 0,
  CONCLUIDO: 1,
  FALHA_INSERT: 2,
  FALHA_TABELA: 3,
  FALHA_GERAR_DADOS: 4,
  DESCONHECIDO: 5,
} as const;

export type EnumStatusAuditoria = (typeof EnumStatusAuditoria)[keyof typeof EnumStatusAuditoria];

export interface AuditoriaSyncDTO {
  status?: EnumStatusAuditoria;
  banco?: string;
  tabela?: string;
  mensagem?: string;
}
