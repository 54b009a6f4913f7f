import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const SANKHYA: Integracao = GENERICO;
