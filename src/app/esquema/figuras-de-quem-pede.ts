/** Tables that name no seller: the server works them out for whom they are asked. */
export const FIGURAS_DE_QUEM_PEDE = /^(COCKPIT|CARD_|MAPA_SUCESSO_(FORNECEDOR|METAS)$)/i;
