import type { Integracao } from '../integracao';
import { VORLAN } from '../vorlan/vorlan';

export const TEMBRA: Integracao = { ...VORLAN, maisVendidosPorEmpresa: false, parcelaPeloTipoDoPrazo: false };
