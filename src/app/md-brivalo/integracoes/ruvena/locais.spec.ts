/*
 * Checks the two rules for stock locations: which one a line is taken from, and what a split order
 * still lacks before it can be finished.
 */
import { localDaLinha, locaisDoEstoque, recusaDosLocais } from './locais';

/**
 * Place 9 has 5 + 15 = 20 units over two batches. It comes before 10 because codes are sorted as
 * numbers; as text, '10' would be first.
 */
const LOTES = [
  { codLocal: '10', quantidade: 40 },
  { codLocal: '9', quantidade: 5 },
  { codLocal: '9', quantidade: 15 },
  { codLocal: '11', quantidade: 90 },
];

// With 1 unit held by other orders, place 9 is left with 19, so a line of 20 moves on to place 10.
it.each([
  { caso: 'from the first place that has them all', unidades: 20, codLocal: '9' },
  { caso: 'from the next one', unidades: 21, codLocal: '10' },
  { caso: 'from none alone: where most are', unidades: 200, codLocal: '11' },
  { caso: 'not from what other orders hold', unidades: 20, retidos: [{ codLocal: '9', unidades: 1 }], codLocal: '10' },
])('$unidades units come $caso', ({ unidades, retidos = [], codLocal }) => {
  expect(localDaLinha(locaisDoEstoque(LOTES, retidos), unidades)).toBe(codLocal);
});

const LOCAL = { nomeLocal: 'CURITIBA', codigoPrazo: 3, condicaoPagamentoIdStr: '10', prazos: [{ codigoPrazo: 3 }] };
const VAZIO = { ...LOCAL, nomeLocal: 'LONDRINA', codigoPrazo: 0, condicaoPagamentoIdStr: '' };

// In the last case both places lack something, and the message names the one that comes first in
// the list.
it.each([
  { caso: 'nothing', locais: [LOCAL], texto: undefined },
  { caso: 'a term', locais: [LOCAL, VAZIO], texto: 'um prazo para o local <br><br><b>LONDRINA' },
  { caso: 'a term that is still offered', locais: [{ ...LOCAL, prazos: [{ codigoPrazo: 4 }] }], texto: 'um prazo' },
  { caso: 'nothing where no term is offered', locais: [{ ...LOCAL, prazos: [] }], texto: undefined },
  {
    caso: 'a carrier, of the first place alone',
    locais: [{ ...LOCAL, condicaoPagamentoIdStr: '' }, VAZIO],
    texto: 'uma forma de pagamento para o local <br><br><b>CURITIBA',
  },
])('an order by location asks for $caso', ({ locais, texto }) => {
  const recusa = recusaDosLocais(locais)?.texto;
  if (texto) expect(recusa).toContain(texto);
  else expect(recusa).toBeUndefined();
});
