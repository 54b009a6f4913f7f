/*
 * Describes one integration as data: it starts from the default settings and overrides what
 * differs. The order pages, conditions, rules and window are dynamic imports, so their code loads
 * only when these functions are called.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const PIRETH: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'pireth', rotas: () => import('./pedido-pireth') },
  condicoes: () => import('./condicoes-pireth'),
  regras: () => import('./regras-pireth'),
  janela: () => import('./negociacao-pireth'),
  umaPromocaoPorLinha: true,
  promocaoFechadaTrava: true,
  variosItens: false,
  digitaTermos: true,
  seteDiasEntreParcelas: true,
  limiteDasNotas: 'ambas',
  promocoes: ['padrao'],
  gruposSemNegociacao: 'nenhum',
  atacadoSeparado: false,
  descontosDaPcSistemas: false,
  limiteDaVerba: 'bonus',
  opcoesDeBusca: ['Prom'],
};
