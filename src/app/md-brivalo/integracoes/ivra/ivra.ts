/*
 * Sets the Ivra record over the standard one. The wizard, the price rules and the customer
 * conditions are functions with a dynamic import, so their code loads only when they are called.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const IVRA: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'ivra', rotas: () => import('./pedido-ivra') },
  regras: () => import('./regras-ivra'),
  condicoes: () => import('./condicoes-ivra'),
  tipoOperacao: 'pacote',
  abaBonificacoes: false,
  marcaTotaisECheck: false,
  parcelasPorDias: true,
  limiteDasNotas: 'pelaFlag',
  promocoes: ['cmv'],
  gruposSemNegociacao: 'nenhum',
  saldoDeVerba: ['utilizaCalculoVerba'],
  exportaSoPdf: true,
};
