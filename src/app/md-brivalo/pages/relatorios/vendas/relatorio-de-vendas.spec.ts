/*
 * Checks that the height reserved for a row of the sales list grows with the facts the row shows.
 * A case builds one sale with the fact and one without it, then compares the texts and the heights
 * of the two.
 */
import type { Venda } from '../../../repositories/vendas.repository';
import { LISTA_DE_VENDAS } from './relatorio-de-vendas';

const venda = (dados: Partial<Venda>): Venda => ({
  ...{ agrupa: 'grupo', chave: 'SIMILARES', rotulo: 'SIMILARES', detalhe: null, dataPedido: '2026-12-07' },
  ...{ valor: 100, pedidos: 286, quantidade: 5817, pesoBruto: null, comissao: 5439.5 },
  ...{ prazoMedidoTotal: null, descontoMedioTotal: null, comissaoMediaTotal: null },
  ...dados,
});

it.each([
  { caso: 'the commission has a line of its own', dados: {}, fato: 'Comissão: R$ 5.439,50' },
  {
    caso: "a supplier's part names the whole order",
    dados: { agrupa: 'pedido', valorDoPedido: 3850.22 } as const,
    fato: 'Parte do pedido de R$ 3.850,22',
  },
])('$caso, for which the row grows', ({ dados, fato }) => {
  // A currency format may put a no-break space after R$, so white space is made plain before
  // comparing.
  const fatos = (linha: Venda) => LISTA_DE_VENDAS.linha(linha).fatos.map((f) => String(f).replace(/\s/g, ' '));
  const inteira = venda({ ...dados, valorDoPedido: undefined, comissao: null });
  expect(fatos(venda(dados))).toContain(fato);
  expect(fatos(inteira)).not.toContain(fato);
  expect(LISTA_DE_VENDAS.altura(venda(dados))).toBeGreaterThan(LISTA_DE_VENDAS.altura(inteira));
});
