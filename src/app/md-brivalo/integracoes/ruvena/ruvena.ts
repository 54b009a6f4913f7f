import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const RUVENA: Integracao = { ...GENERICO, saldoDeVerba: false };
