/*
 * Runs the finishing of an order against a test database, once for each set of negotiated
 * requests. A case lists its requests and the texts that the question must contain; an empty list
 * means that no question may come up. The order itself stays the same: product 1, four pieces at
 * 9, for client 5.
 */
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import type { ClienteModel } from '../../model/cliente.model';
import { TotaisSankhyaPage } from './totais-sankhya.page';

const CONCEDIDA = { statusPedido: 1, dataEnvioPedido: '25/12/2026 10:00:00' };
const RECUSADA = { statusPedido: 2, dataEnvioPedido: '', mensagemDeErro: 'Abaixo do custo' };
/**
 * Without a date and without a message the request counts as open, which sets it apart from the
 * refused one above.
 */
const NUNCA_ENVIADA = { statusPedido: 2, dataEnvioPedido: '' };

/** The order has the first product at 9, and what was asked for is at the prices given, one request each. */
it.each([
  {
    caso: 'granted, not in the order',
    pedidos: [{ produtoId: 2, preco: 8, ...CONCEDIDA }],
    fora: ['8,00 · Concedida'],
  },
  { caso: 'never sent', pedidos: [{ produtoId: 1, preco: 8, ...NUNCA_ENVIADA }], fora: ['8,00 · Aberta'] },
  { caso: 'in the order at a lower price', pedidos: [{ produtoId: 1, preco: 9.5, ...CONCEDIDA }], fora: [] },
  { caso: 'refused', pedidos: [{ produtoId: 2, preco: 8, ...RECUSADA }], fora: [] },
  { caso: 'for a former client', pedidos: [{ produtoId: 2, preco: 8, clienteId: 6, ...CONCEDIDA }], fora: [] },
  {
    caso: 'twice: the newest counts, but not a refused one',
    pedidos: [
      { produtoId: 1, preco: 7, ...CONCEDIDA },
      { produtoId: 1, preco: 9, ...CONCEDIDA },
      { produtoId: 2, preco: 6, ...CONCEDIDA },
      { produtoId: 2, preco: 5, ...RECUSADA },
    ],
    fora: ['6,00 · Concedida'],
  },
])('finishing names what was negotiated: $caso', async ({ pedidos, fora }) => {
  // The question is answered with "Voltar", so an order that is asked about must stay unfinished.
  const { aba, celular, pedidoUtil } = await abreAbaDoPedido(TotaisSankhyaPage, {
    emTipoIntegracao: 'SANKHYA',
    flags: { utilizaModuloNegociacao: true },
    toques: ['Voltar'],
  });
  pedidoUtil.cliente.set({ id: 5, razaoSocial: 'Farmácia São João' } as ClienteModel);
  await insere('PRODUTO', { id: 1, nome: 'Xarope' });
  await insere('prazo', { id: 31, codigoPrazo: 3, descricao: '30 dias', empresaId: 1, tabelaPrecoId: 10 });
  // The part refers to the term by its row id 31, not by its codigoPrazo 3.
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5', empresaId: 1, tabelaPrecoId: 10 }, [
    { empresaId: 1, tabelaPrecoId: 10, codigoPrazo: 31, codigoPrazoStr: '31', prazoDescricaoStr: '30 dias' },
  ]);
  const [{ id: pedidoTempMultiempresaId }] = pedidoUtil.pedidosTempMultiempresa();
  const linha = { pedidoTempId: 1, empresaId: 1, valorSt: 0, quantidadeComprada: 4 };
  await insere('item_pedido_temp', { ...linha, pedidoTempMultiempresaId, produtoId: 1, valorLiquidoItem: 9 });
  // Ids rise with the position in the list, so the last request of a product is its newest.
  for (const [i, { produtoId, preco, ...pedido }] of pedidos.entries()) {
    // The case's own fields are spread last, so clienteId 6 can replace the 5 in the case of the
    // former client.
    await insere('pedido_negociacao_temp', { id: i + 1, pedidoTempId: 1, clienteId: 5, ...pedido });
    const item = { ...linha, pedidoNegociacaoTempId: i + 1, produtoId, valorLiquidoItem: preco };
    await insere('item_pedido_negociacao_temp', item);
  }
  await aba.ionViewWillEnter();
  await aba.touchFinalizarPedido();
  // Status 2 means that the order is still open after "Voltar"; 0 shows that it went through
  // without a question.
  expect(pedidoUtil.pedidoTemp()?.statusPedido).toBe(fora.length ? 2 : 0);
  const perguntas = celular.avisos.filter((aviso) => aviso.includes('negociado'));
  expect(perguntas).toHaveLength(fora.length ? 1 : 0);
  // The template breaks the line between price and state, so runs of white space are reduced to
  // one blank before comparing.
  for (const preco of fora) expect(perguntas[0].replace(/\s+/g, ' ')).toContain(preco);
});
