import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { TotaisIvraPage } from './pedido-ivra';

it('names the operation types that have terms where that of the order has none', async () => {
  const { aba, pedidoUtil } = await abreAbaDoPedido(TotaisIvraPage, { emTipoIntegracao: 'IVRA' });
  const politica = { empresaId: 1, tabelaPrecoId: 10 };
  await insere('TABELA_PRECO', { id: 10, empresaId: 1, valorMinimoPedido: 100 });
  await insere(
    'tipo_operacao',
    { id: 21, codigo: '1', descricao: 'VENDA' },
    { id: 22, codigo: '2', descricao: 'VENDA FUTURA' },
  );
  const prazo = { codigoPrazo: 3, descricao: '28 DIAS', quantidadeParcela: 1 };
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
  expect(await saida('2')).toContain('a partir de R$');
});
