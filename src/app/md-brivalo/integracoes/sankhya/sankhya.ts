import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const SANKHYA: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'sankhya', rotas: () => import('./pedido-sankhya') },
  regras: () => import('./regras-sankhya'),
  janela: () => import('./negociacao-sankhya'),
  escolhePrazoNoCabecalho: false,
  tipoOperacao: 'pacote',
  combos: true,
  botaoBonusPorLinha: true,
  limiteDasNotas: 'pelaFlag',
  gruposSemNegociacao: 'nenhum',
};

/** By these rules the seller asks for a better price than the order gives. */
export const PEDIDO_DE_NEGOCIACAO: Integracao = {
  ...SANKHYA,
  regras: () => import('./regras-do-pedido-de-negociacao'),
  janela: () => import('./modulo-negociacao'),
};
