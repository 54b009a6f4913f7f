/*
 * Fills in the integration contract for PC_SISTEMAS: the shared defaults are spread first, so each
 * entry below them overrides its default, and the wizard routes, rules, conditions and negotiation
 * window load on demand.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const PC_SISTEMAS: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'pc-sistemas', rotas: () => import('./pedido-pc-sistemas') },
  regras: () => import('./regras-pc-sistemas'),
  condicoes: () => import('./condicoes-pc-sistemas'),
  janela: () => import('./negociacao-pc-sistemas'),
  escolhePrazoEtico: true,
  botaoBonusPorLinha: true,
  prazoOlPorFornecedor: 'daEmpresa',
  saidaDaCesta: ['arquivos'],
  seteDiasEntreParcelas: true,
  gruposSemNegociacao: 'nenhum',
  atacadoSeparado: false,
  opcoesDeBusca: ['Desc. Marca'],
  titulosComEncargos: true,
};
