/*
 * Describes SAP as the default integration with its own values on top. The spread must come first,
 * or the defaults would override them.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const SAP: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'sap', rotas: () => import('./pedido-sap') },
  // Loaded on demand like the rules and the window below, each module by its default export.
  condicoes: () => import('./condicoes-sap'),
  regras: () => import('./regras-sap'),
  janela: () => import('./negociacao-sap'),
  variosItens: false,
  importaComMenorPreco: true,
  excluiNosTotais: false,
  limiteDasNotas: 'ambas',
  promocoes: ['cmv'],
  gruposSemNegociacao: 'nenhum',
  atacadoSeparado: false,
  faixasNoCartao: 'todas',
  opcoesDeBusca: ['Prom'],
};
