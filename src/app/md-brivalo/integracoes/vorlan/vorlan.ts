import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const VORLAN: Integracao = {
  ...GENERICO,
  kitsNaBusca: false,
  maisVendidosPorEmpresa: true,
  parcelaPeloTipoDoPrazo: true,
  somaTitulosPeloValor: true,
  retornaItens: false,
};
