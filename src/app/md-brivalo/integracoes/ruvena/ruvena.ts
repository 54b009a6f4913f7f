/*
 * Describes this integration as the default one with its own values on top. The default is spread
 * first, so the entries below it win. Pages and rules sit behind import() and load when first
 * asked for.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const RUVENA: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { sigla: 'ruvena', rotas: () => import('./pedido-ruvena') },
  regras: () => import('./regras-ruvena'),
  condicoes: () => import('./condicoes-ruvena'),
  janela: () => import('./negociacao-ruvena'),
  escolhePrazoNoCabecalho: false,
  documentos: true,
  tipoOperacao: 'estado',
  botaoBonusPorLinha: true,
  marcaTotaisECheck: false,
  rentabilidadePorVendedor: true,
  indicadores: ['cmv'],
  limiteDasNotas: 'pelaFlag',
  promocoes: ['padrao'],
  descontosDaPcSistemas: false,
  gruposSemNegociacao: 'nenhum',
  faixasRentabilidade: 'pedido',
  faixasNoCartao: 'todas',
  saldoDeVerba: false,
};
