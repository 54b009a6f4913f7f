/*
 * Checks how a stock becomes a named, coloured level, how a cap limits the number shown, and when
 * a product counts as run out. The cases that need flags spread the account defaults first and
 * then override what they test, so the order of the spreads matters. No case changes the shared
 * flags; each builds its own copy.
 */
import { FLAGS_PADRAO } from '../../public/conta/flags-da-conta';
import { esgotado, estoqueExibido, nivelDoEstoque } from './estoque';

/**
 * Two limits make three bands: below 10, from 10 to below 50, and from 50 on.
 */
const FLAGS = {
  ...FLAGS_PADRAO,
  usaEstoqueAmbValues: '10:50',
  usaEstoqueAmbColor: 'ff0000:ffff00:00ff00',
  usaEstoqueAmbName: 'A:B:C',
};

it.each([
  { estoque: 0, cor: '#ff0000', nome: 'A' },
  { estoque: 5, cor: '#ff0000', nome: 'A' },
  { estoque: 10, cor: '#ffff00', nome: 'B' },
  { estoque: 75, cor: '#00ff00', nome: 'C' },
  { estoque: null, cor: '#ff0000', nome: 'A' },
])('a stock of $estoque is level $nome', ({ estoque, cor, nome }) => {
  // The total of 999 would be level C, so the rows also prove that `estoque` is the one measured.
  const produto = { estoque, estoqueTotal: 999 };
  expect(nivelDoEstoque(produto, FLAGS)).toEqual({ estoqueColorAmb: cor, tipoEstoqueAmb: nome });
  expect(nivelDoEstoque(produto, { ...FLAGS, usaEstoqueAmbName: '' })).toBeUndefined();
});

// The blank between two colons keeps its place, otherwise 75 would find no third name of its own.
it.each([
  { nomes: 'A::C', niveis: ['A', '', 'C'] },
  { nomes: 'A:B', niveis: ['A', 'B', 'B'] },
])('names the levels $nomes in their places', ({ nomes, niveis }) => {
  const flags = { ...FLAGS, usaEstoqueAmbName: nomes };
  const nomesDe = [5, 10, 75].map((estoque) => nivelDoEstoque({ estoque, estoqueTotal: 0 }, flags)?.tipoEstoqueAmb);
  expect(nomesDe).toEqual(niveis);
});

// 5 alone would be level A; 60 passes both limits.
it('measures the total stock where batches are summed over companies', () => {
  const flags = { ...FLAGS, usaPedidoMultiempresa: true, somaEstoqueLoteTotal: true };
  expect(nivelDoEstoque({ estoque: 5, estoqueTotal: 60 }, flags)?.tipoEstoqueAmb).toBe('C');
});

it.each([
  [800, 500, 500],
  [800, 0, 800],
  [null, 500, 0],
])('shows a stock of %s under the cap %s as %s', (estoque, maximo, exibido) => {
  expect(estoqueExibido(estoque, maximo)).toBe(exibido);
});

// One company that sells without stock is enough: -3 is below 1, yet company 2 is listed.
it.each([
  { caso: 'the last one is left', estoque: 1, falta: false },
  { caso: 'there is none', estoque: null, falta: true },
  { caso: 'it does not fill a box', estoque: 11, porVez: 12, falta: true },
  { caso: 'the second company sells without stock', estoque: -3, empresas: [1, 2], falta: false },
  { caso: 'the account never looks', estoque: 0, flags: { validaEstoque: false }, falta: false },
])('a product has run out where $caso: $falta', ({ estoque, porVez = 1, empresas = [1], flags, falta }) => {
  const daConta = { ...FLAGS_PADRAO, validaEstoque: true, idsEmpresasVendaSemEstoque: '2', ...flags };
  expect(esgotado(estoque, porVez, empresas, daConta)).toBe(falta);
});
