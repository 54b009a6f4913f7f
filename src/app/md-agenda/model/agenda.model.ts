/** `emStatusAgendamento` of a visit. */
export const EnumStatusAgendamento = {
  CADASTRADO: 0,
  EM_ANDAMENTO: 1,
  PEDIDO_EFETUADO: 2,
  NAO_VISITA: 3,
  NAO_VENDA: 4,
  EXCLUIDO: 5,
  PEDIDO_NAO_ENVIADO: 8,
} as const;
