import { integracaoDe } from '../integracoes/integracoes';
import { saldoComEncargos, totalDosTitulos } from './titulos';

it.each([
  { emTipoIntegracao: 'VORLAN', total: 150 },
  { emTipoIntegracao: 'TEMBRA', total: 150 },
  { emTipoIntegracao: 'PC_SISTEMAS', total: 70 },
])('the total of a partly paid bill under $emTipoIntegracao', ({ emTipoIntegracao, total }) => {
  const titulos = [
    { valorTitulo: 100, saldo: 20 },
    { valorTitulo: 50, saldo: 50 },
    { valorTitulo: null, saldo: null },
  ];
  expect(totalDosTitulos(titulos, integracaoDe(emTipoIntegracao, ''))).toBe(total);
});

it('adds interest and fine to a balance, and invents none', () => {
  expect(saldoComEncargos({ saldo: 100, jurosDescontos: 1.5, valorMulta: 2 })).toBe(103.5);
  expect(saldoComEncargos({ saldo: 0, jurosDescontos: 1.5, valorMulta: null })).toBe(1.5);
  expect(saldoComEncargos({ saldo: null, jurosDescontos: 1.5, valorMulta: 2 })).toBeNull();
});
