/*
 * Checks when the numbers in a term's name count as its days: 2027 is one number against three
 * instalments, so it gives none.
 */
import { diasDoPrazo } from './dias-do-prazo';

it.each([
  { descricao: '28/35/42 DIAS', quantidadeDias: 42, quantidadeParcela: 3, dias: [28, 35, 42] },
  { descricao: 'ESPECIAL 40/60/80 DIAS', quantidadeDias: 80, quantidadeParcela: 3, dias: [40, 60, 80] },
  { descricao: 'PROMOÇÃO 2027', quantidadeDias: 90, quantidadeParcela: 3, dias: [] },
  { descricao: 'FLEXIVEL', quantidadeDias: 60, quantidadeParcela: 1, dias: [60] },
  { descricao: 'À VISTA', quantidadeDias: 0, quantidadeParcela: 1, dias: [] },
])('$descricao falls due after $dias days', ({ dias, ...prazo }) => expect(diasDoPrazo(prazo)).toEqual(dias));
