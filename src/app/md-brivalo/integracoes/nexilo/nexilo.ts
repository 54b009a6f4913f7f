/*
 * Defines an integration as the standard one with some settings replaced; assistente is spread by
 * itself so that its other settings survive.
 */
import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

export const NEXILO: Integracao = {
  ...INTEGRACAO_PADRAO,
  assistente: { ...INTEGRACAO_PADRAO.assistente, sigla: 'nexilo' },
  botaoBonusPorLinha: true,
  rentabilidadePorVendedor: true,
  faixasRentabilidade: 'pedido',
  faixasNoCartao: 'todas',
  rotuloOl: 'porcento',
  saldoDeVerba: false,
};
