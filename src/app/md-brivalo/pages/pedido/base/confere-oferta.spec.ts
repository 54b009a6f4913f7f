/*
 * Runs ConfereOferta against a test database holding one order of five units, and checks the
 * refusal text for four combinations of integration, flags and terms. Each case first opens an
 * order, then gives its price table a smallest instalment and two terms, stores the part's own
 * term, and only then sells the product. The refusal is read last, since it depends on all of
 * these.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../../testes/abre-pedido-com-produto';
import { TabelaPrecoRepository } from '../../../repositories/tabela-preco.repository';
import { ConfereOferta } from './confere-oferta';

/** The terms of the order's price table, of which the header has the first and the client's next one asks for more. */
const PRAZOS = [
  { id: 31, codigoPrazo: 3, descricao: '28 DIAS', valorMinimoPrazo: 100, quantidadeParcela: 1 },
  { id: 35, codigoPrazo: 5, descricao: '28/42/56 DIAS', valorMinimoPrazo: 1500, quantidadeParcela: 3 },
];

// The header names a term by its codigoPrazo (3 or 5), a company part by the row id (35), so both
// 5 and 35 mean 28/42/56 DIAS here.
it.each([
  { caso: "the header's term takes the order", emTipoIntegracao: 'DEMONSTRACAO', recusa: undefined },
  {
    caso: 'the term of Totais asks for more',
    emTipoIntegracao: 'DEMONSTRACAO',
    codigoPrazo: 35,
    recusa: '28/42/56 DIAS pede R$\u00a01.500,00. Escolha outro prazo ou venda mais.',
  },
  {
    caso: 'its instalments would be too small',
    emTipoIntegracao: 'QUEMBO_PROTHEUS',
    codigoPrazo: 35,
    recusa: '28/42/56 DIAS não vale para este pedido. Escolha outro prazo em Totais.',
  },
  {
    caso: "the header's term, at which goods for another client are paid, asks for more",
    emTipoIntegracao: 'QUEMBO_PROTHEUS',
    flags: { usaRotinaPedidosClienteEntrega: true },
    doCabecalho: 5,
    recusa: '28/42/56 DIAS pede R$\u00a01.500,00. Escolha outro prazo ou venda mais.',
  },
])('says what an offer lacks to become an order at $emTipoIntegracao: $caso', async (situacao) => {
  // Without a value of its own a case gets the 28 DIAS term in the header and 0 in the part, which
  // leaves the header's term in force.
  const { emTipoIntegracao, flags, doCabecalho = 3, codigoPrazo = 0, recusa } = situacao;
  const pedido = { codigoPrazo: doCabecalho };
  const { janela, pedidoUtil } = await abrePedidoComProduto({ emTipoIntegracao, flags, pedido });
  // With 200 as the smallest instalment, the three instalments of 28/42/56 DIAS need 600 in total.
  await TestBed.inject(TabelaPrecoRepository).update({ id: 10, valorMinimoParcela: 200 });
  await insere('prazo', ...PRAZOS.map((prazo) => ({ ...prazo, empresaId: 1, tabelaPrecoId: 10 })));
  await pedidoUtil.salvarPedidoTemp({}, [{ codigoPrazo, prazoDescricaoStr: codigoPrazo ? '28/42/56 DIAS' : '' }]);
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 5);
  await p.touchSalvarItemPedidoTemp();
  // An accepted order gives no refusal object, so the optional chaining yields the undefined that
  // the first case expects.
  expect((await TestBed.inject(ConfereOferta).recusa())?.texto).toBe(recusa);
});
