import { recusaDaCesta } from './checagens-da-cesta';

const CESTA = {
  nomeFabricante: 'Alfa',
  total: 300,
  quantidadeComprada: 10,
  valorMinimoPedido: 300,
  quantidadeMinimaUnidade: 10,
  prazos: [{}],
  descricaoPrazo: '30 dias',
};

it.each([
  { caso: 'at its minimums', mudanca: {}, recusa: undefined },
  { caso: 'a cent short', mudanca: { total: 299.99 }, recusa: 'valor mínimo' },
  { caso: 'a unit short', mudanca: { quantidadeComprada: 9 }, recusa: 'no mínimo <b>10 unidades' },
  { caso: 'without a term', mudanca: { descricaoPrazo: undefined }, recusa: 'Escolha um prazo' },
  { caso: 'without a term to choose', mudanca: { descricaoPrazo: undefined, prazos: [] }, recusa: undefined },
])('a basket $caso', ({ mudanca, recusa }) => {
  const texto = recusaDaCesta([CESTA, { ...CESTA, ...mudanca }])?.texto;
  if (recusa) expect(texto).toContain(recusa);
  else expect(texto).toBeUndefined();
});

it('asks for a marked supplier', () => expect(recusaDaCesta([])?.texto).toContain('Marque os fornecedores'));
