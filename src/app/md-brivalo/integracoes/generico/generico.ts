import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

/** For every value that no ERP of the list has, and what an ERP without a wizard of its own builds on. */
export const GENERICO: Integracao = {
  ...INTEGRACAO_PADRAO,
  documentos: true,
  tipoOperacao: 'estado',
  rentabilidadePorVendedor: true,
  cmvDoPedidoSemQuantidade: true,
};
