/*
 * Checks which column feeds the total of bills under several integrations, and when interest and
 * fine join a balance.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { saldoDoTitulo, totalDosTitulos } from './titulos';

// By face value the bills come to 100 + 50 = 150, by balance to 20 + 50 = 70; the bill of nulls
// adds 0.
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

const COM_ENCARGOS = { titulosComEncargos: true };

it('adds interest and fine to a balance, and invents none', () => {
  expect(saldoDoTitulo({ saldo: 100, jurosDescontos: 1.5, valorMulta: 2 }, COM_ENCARGOS)).toBe(103.5);
  expect(saldoDoTitulo({ saldo: 0, jurosDescontos: 1.5, valorMulta: null }, COM_ENCARGOS)).toBe(1.5);
  // An unknown balance stays null, whereas a balance of 0 above still takes the 1.5 of interest.
  expect(saldoDoTitulo({ saldo: null, jurosDescontos: 1.5, valorMulta: 2 }, COM_ENCARGOS)).toBeNull();
});
