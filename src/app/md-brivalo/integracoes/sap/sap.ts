import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const SAP: Integracao = {
  ...GENERICO,
  promocoesAvulsas: true,
  promocoesDoClone: 'cliente',
  importaComMenorPreco: true,
  travaPelaContaCorrente: true,
  precoMinimo: 'produto',
  opcoesDeBusca: ['Prom'],
};
