import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const KALDOR: Integracao = { ...GENERICO, bonusNoPrecoCheio: true, limiteDaVerba: 'comBonificacao' };

export const KALDOR_MULTI_EMPRESAS: Integracao = { ...KALDOR, limiteDaVerba: 'sempre' };
