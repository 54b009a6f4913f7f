import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const QUARVO: Integracao = {
  ...GENERICO,
  combos: true,
  abreComDescontoDaFaixa: true,
  precoMinimo: 'tabela',
  saldoDeVerba: ['utilizaCalculoVerba', 'utilizaRegraPadraoQuarvo'],
};
