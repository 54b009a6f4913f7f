import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const WENDRO: Integracao = { ...GENERICO, saldoDeVerba: false, prazoDoCabecalho: true };
