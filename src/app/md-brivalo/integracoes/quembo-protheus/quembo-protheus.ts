import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const QUEMBO_PROTHEUS: Integracao = {
  ...GENERICO,
  segmentos: ['troca'],
  saldoDeVerba: false,
  cadastroDeCliente: '/cadastro-cliente-quembo-protheus',
};
