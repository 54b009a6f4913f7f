/*
 * Describes an integration as the standard one with its own settings laid over it. The spread has
 * to come first, or the standard values would win. Rules, conditions, window and routes are
 * imported when their functions are called.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const WENDRO: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'wendro', rotas: () => import('./pedido-wendro') },
  regras: () => import('./regras-wendro'),
  condicoes: () => import('./condicoes-wendro'),
  janela: () => import('./negociacao-wendro'),
  abaBonificacoes: false,
  indicadores: ['cmv'],
  parcelasPorDias: true,
  limiteDasNotas: 'pelaFlag',
  saldoDeVerba: false,
  usaPrazoPagamento: true,
  escolhePrazoEtico: true,
};
