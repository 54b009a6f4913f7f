import type { Integracao } from '../../contrato/integracao';
import { INTEGRACAO_PADRAO } from '../padrao';

/** For every value that no ERP of the list has. A new ERP builds on `INTEGRACAO_PADRAO`, unless it is one of these by another name. */
export const GENERICO: Integracao = {
  ...INTEGRACAO_PADRAO,
  documentos: true,
  tipoOperacao: 'estado',
  rentabilidadePorVendedor: true,
  cmvDoPedidoSemQuantidade: true,
};
