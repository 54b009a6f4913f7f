import { type Integracao, INTEGRACAO_PADRAO } from '../integracao';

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
