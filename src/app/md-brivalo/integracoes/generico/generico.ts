import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

/** For every value that no ERP of the list has. A new ERP builds on `INTEGRACAO_PADRAO`; on this only one that was served by it before. */
export const GENERICO: Integracao = {
  ...INTEGRACAO_PADRAO,
  documentos: true,
  tipoOperacao: 'estado',
  rentabilidadePorVendedor: true,
  cmvDoPedidoSemQuantidade: true,
};
