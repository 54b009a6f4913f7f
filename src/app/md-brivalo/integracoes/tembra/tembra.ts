/*
 * Derives Tembra's settings from Vorlan's, so an entry that is not named here follows any change
 * made there.
 */
import type { Integracao } from '../../contrato/integracao';
import { VORLAN } from '../vorlan/vorlan';

/** Sells as Vorlan does, but for what stands here. */
export const TEMBRA: Integracao = {
  ...VORLAN,
  assistente: { sigla: 'tembra', rotas: () => import('./pedido-tembra') },
  // Tools and cells differ from Vorlan's window, hence a module of its own.
  janela: () => import('./negociacao-tembra'),
  tipoOperacao: 'estado',
  abaBonificacoes: false,
  maisVendidosPorEmpresa: false,
  indicadores: ['margem', 'cmv', 'mix', 'brindes', 'ganhos'],
  segundaNota: true,
  parcelaPeloTipoDoPrazo: false,
  promocoes: ['cmv', 'padrao'],
};
