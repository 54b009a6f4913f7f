/*
 * Takes over the record of NEXILO and changes what is named after it; `assistente` is a new
 * object, so `ASSISTENTES` holds it separately.
 */
import type { Integracao } from '../../contrato/integracao';
import { NEXILO } from '../nexilo/nexilo';

export const HADREL_MULTI_EMPRESAS: Integracao = {
  ...NEXILO,
  assistente: { ...NEXILO.assistente, sigla: 'hadrel-multi-empresas' },
  tipoOperacaoParteUm: false,
  integracaoDoBonus: NEXILO,
  avisoMinimo: 'politica',
  rentabilidadePorParte: true,
  marcaTotaisECheck: false,
  faixasRentabilidade: 'linha',
  saldoDeVerba: [],
};
