/*
 * Defines two records that differ only in how the budget is limited. The second spreads the first,
 * so a change to KALDOR reaches both unless it concerns `limiteDaVerba`.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const KALDOR: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'kaldor', rotas: () => import('./pedido-kaldor') },
  regras: () => import('./regras-kaldor'),
  janela: () => import('./negociacao-kaldor'),
  escolhePrazoNoCabecalho: false,
  documentos: true,
  combos: true,
  botaoBonusPorLinha: true,
  prazoOlPorFornecedor: 'todos',
  saidaDaCesta: ['arquivos'],
  avisoMinimo: 'dialogo',
  prazosPelosMinimos: 'daTabela',
  semTetoSemLinha: true,
  promocoes: ['padrao'],
  rotuloOl: 'porcento',
  limiteDaVerba: 'comBonificacao',
};

/**
 * The copy is shallow and keeps the same `assistente` object, so the set `ASSISTENTES` holds that
 * wizard once.
 */
export const KALDOR_MULTI_EMPRESAS: Integracao = { ...KALDOR, limiteDaVerba: 'sempre' };
