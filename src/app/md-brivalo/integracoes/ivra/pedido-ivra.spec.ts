/*
 * Tests the totals page against a database with two operation types, of which only one has terms
 * in the company of the order. It first reads the hint shown for each type, then finishes an order
 * that has no valid term, once without and once with the confirmation.
 */
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import type { ClienteModel } from '../../model/cliente.model';
import { TotaisIvraPage } from './pedido-ivra';

it('names the operation types that have terms where that of the order has none, and asks before it is finished so', async () => {
  const { aba, celular, pedidoUtil } = await abreAbaDoPedido(TotaisIvraPage, { emTipoIntegracao: 'IVRA' });
  const politica = { empresaId: 1, tabelaPrecoId: 10 };
  await insere('TABELA_PRECO', { id: 10, empresaId: 1, valorMinimoPedido: 100 });
  await insere(
    'tipo_operacao',
    { id: 21, codigo: '1', descricao: 'VENDA' },
    { id: 22, codigo: '2', descricao: 'VENDA FUTURA' },
  );
  const prazo = { codigoPrazo: 3, descricao: '28 DIAS', quantidadeParcela: 1 };
  // The term of type 21 belongs to company 2, so in company 1 only type 22 has one.
  await insere(
    'prazo',
    { ...prazo, ...politica, tipoOperacao: 22 },
    { ...prazo, ...politica, empresaId: 2, tipoOperacao: 21 },
  );
  const saida = async (tipoOperacaoIdStr: string) => {
    await pedidoUtil.salvarPedidoTemp({ clienteId: 5, ...politica }, [{ ...politica, tipoOperacaoIdStr }]);
    await aba.carregar();
    return aba.partesComPrazo()[0].saidaSemPrazo;
  };
  expect(await saida('1')).toContain('Em “Dados”, escolha VENDA FUTURA.');
  // Type 22 does have a term, but the order is still empty and the price table asks for at least
  // 100, so the hint speaks of a value instead.
  expect(await saida('2')).toContain('a partir de R$');
  await saida('1');
  pedidoUtil.cliente.set({ id: 5 } as ClienteModel);
  const linha = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, ...politica, produtoId: 1, quantidadeComprada: 1 };
  await insere('PRODUTO', { id: 1, nome: 'Soro' });
  // 150 is above the minimum of 100, so from here on only the type stands in the way of a term.
  await insere('item_pedido_temp', { ...linha, valorLiquidoItem: 150, valorSt: 0 });
  // Chosen when the order had the other type.
  await pedidoUtil.salvarPedidoTemp({}, [{ codigoPrazo: 1, prazoDescricaoStr: '28 DIAS' }]);
  await aba.carregar();
  const estados = [];
  // The loop assigns straight to `celular.toques`: first no button is touched and the status stays
  // 2, then the confirmation is and it becomes 0.
  for (celular.toques of [[], ['Finalizar sem prazo']]) {
    await aba.touchFinalizarPedido();
    estados.push(pedidoUtil.pedidoTemp()?.statusPedido);
  }
  expect([celular.avisos[0], estados]).toEqual([expect.stringContaining('Finalizar sem prazo?'), [2, 0]]);
});
