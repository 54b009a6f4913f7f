import { type Integracao, INTEGRACAO_PADRAO } from '../integracao';

export const NEXILO: Integracao = {
  ...INTEGRACAO_PADRAO,
  botaoBonusPorLinha: true,
  rentabilidadePorVendedor: true,
  faixasRentabilidade: 'pedido',
  faixasNoCartao: 'todas',
  rotuloOl: 'porcento',
  saldoDeVerba: false,
};
