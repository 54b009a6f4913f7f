import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const PIRETH: Integracao = {
  ...GENERICO,
  promocoesAvulsas: true,
  promocoesDoClone: 'listas',
  umaPromocaoPorLinha: true,
  digitaTermos: true,
  opcoesDeBusca: ['Prom'],
};
