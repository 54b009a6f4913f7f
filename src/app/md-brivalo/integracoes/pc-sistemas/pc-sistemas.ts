import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const PC_SISTEMAS: Integracao = {
  ...GENERICO,
  notasCurtas: true,
  enviaAoFinalizar: true,
  reducaoDoVendedor: false,
  opcoesDeBusca: ['Desc. Marca'],
  titulosComEncargos: true,
};
