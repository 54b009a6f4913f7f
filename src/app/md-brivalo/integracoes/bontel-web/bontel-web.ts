/*
 * Lays three settings over the generic record and leaves the rest as there.
 */
import { GENERICO } from '../generico/generico';
import type { Integracao } from '../../contrato/integracao';

export const BONTEL_WEB: Integracao = {
  ...GENERICO,
  unidadesComVendedor: true,
  escolheAvista: true,
  opcoesDeBusca: ['G. Prod'],
};
