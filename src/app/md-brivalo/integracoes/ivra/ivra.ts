import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const IVRA: Integracao = { ...GENERICO, saldoDeVerba: ['utilizaCalculoVerba'], exportaSoPdf: true };
