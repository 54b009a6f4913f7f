/*
 * Describes this integration as a set of switches laid over GENERICO: keys named here win, and the
 * others keep the generic value.
 */
import { GENERICO } from '../generico/generico';
import type { Integracao } from '../integracao';

export const VORLAN: Integracao = {
  ...GENERICO,
  segmentos: ['superOferta'],
  kitsNaBusca: false,
  maisVendidosPorEmpresa: true,
  filtroPorGrupo: true,
  avisoMinimo: 'valorOuPolitica',
  prazosPelosMinimos: true,
  splashDeVenda: true,
  indicadores: ['margem', 'cmv'],
  parcelaPeloTipoDoPrazo: true,
  somaTitulosPeloValor: true,
  retornaItens: false,
};
