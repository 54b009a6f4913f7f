/*
 * Extends the standard integration with the rules, conditions and windows of one account type,
 * imported only when asked for.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

const SEM_JANELA: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'quarvo', rotas: () => import('./pedido-quarvo') },
  regras: () => import('./regras-quarvo'),
  condicoes: () => import('./condicoes-quarvo'),
  combos: true,
  saldoDeVerba: ['utilizaCalculoVerba', 'utilizaRegraPadraoQuarvo'],
};

/**
 * Bonus orders get `SEM_JANELA`, which has no `negociacao-quarvo` window.
 */
export const QUARVO: Integracao = {
  ...SEM_JANELA,
  janela: () => import('./negociacao-quarvo'),
  integracaoDoBonus: SEM_JANELA,
};
