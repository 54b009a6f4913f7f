/*
 * Checks which objections a client raises, and in what order, by crossing two opposite sets of
 * facts with a strict and a lenient account.
 */
import { type FatosDoCliente, type Objecao, objecoesAoCliente } from './objecoes-ao-cliente';

/**
 * The smallest credit that raises no objection; at 0, as in `CONTRA`, it counts as spent.
 */
const LIVRE: FatosDoCliente = {
  statusAtivo: 0,
  limiteDisponivel: 0.01,
  temContato: true,
  temTituloVencido: false,
  temTituloAntigo: false,
};
const CONTRA: FatosDoCliente = {
  statusAtivo: 1,
  limiteDisponivel: 0,
  temContato: false,
  temTituloVencido: true,
  temTituloAntigo: true,
};
const NENHUMA = { valStatusCliente: false, obrigaClienteContatoNoPedido: false, bloqueiaClienteSemLimite: false };
const TODAS = { valStatusCliente: true, obrigaClienteContatoNoPedido: true, bloqueiaClienteSemLimite: true };

// In the lenient case `temTituloAntigo` is off because no flag governs it: it would refuse the
// client there too, and hide the milder 'titulosVencidos'.
it.each<{ caso: string; fatos: FatosDoCliente; flags: typeof TODAS; objecoes: Objecao[] }>([
  { caso: 'nothing against him', fatos: LIVRE, flags: TODAS, objecoes: [] },
  { caso: 'no limit at all', fatos: { ...LIVRE, limiteDisponivel: null }, flags: TODAS, objecoes: [] },
  {
    caso: 'everything, in a strict account',
    fatos: CONTRA,
    flags: TODAS,
    objecoes: ['bloqueado', 'semContato', 'semLimite', 'titulosAntigos'],
  },
  {
    caso: 'everything, in an account that leaves it to the seller',
    fatos: { ...CONTRA, temTituloAntigo: false },
    flags: NENHUMA,
    objecoes: ['limiteGasto', 'titulosVencidos'],
  },
])('objections to a client: $caso', ({ fatos, flags, objecoes }) => {
  expect(objecoesAoCliente(fatos, flags)).toEqual(objecoes);
});
