import { abreAbaDoPedido } from '../../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../../testes/abre-banco-de-teste';
import { DetalhePedidoPage, ItensPage } from './paginas';

/** Baskets of three suppliers under two policies, of which only the first has a term of 60 days. One was sent. */
async function abre() {
  const { aba, banco, celular, pedidoUtil } = await abreAbaDoPedido(ItensPage, {
    host: DetalhePedidoPage,
    flags: { usaOl: true },
    toques: ['Excluir'],
  });
  await pedidoUtil.salvarPedidoTemp({ clienteId: 7, empresaId: 1 }, [{ empresaId: 1 }]);
  await insere('COND_OL', { id: 1, valorMinimoPedido: 150, valorMinimoParcela: 60 }, { id: 2 });
  const prazo = { empresaId: 1, tabelaPrecoId: 1, quantidadeParcela: 1 };
  await insere(
    'PRAZO_OL',
    { ...prazo, codigoPrazo: 28, descricao: '28 dias' },
    { ...prazo, codigoPrazo: 60, descricao: '30/60 dias', quantidadeParcela: 2 },
    { ...prazo, codigoPrazo: 28, descricao: '28 dias fora o mês', tabelaPrecoId: 2 },
  );
  const cesta = { pedidoTempId: 1, statusPedido: 2, codigoPrazo: 0, tabelaPrecoId: 1 };
  await insere(
    'pedido_temp_ol',
    { ...cesta, id: 10, fabricanteNome: 'Alfa' },
    { ...cesta, id: 11, fabricanteNome: 'Beta', tabelaPrecoId: 2 },
    { ...cesta, id: 12, fabricanteNome: 'Gama', statusPedido: 1, codigoPrazo: 7 },
  );
  const linha = { pedidoTempId: 1, produtoId: 5, quantidadeComprada: 4, valorLiquidoItem: 9, valorSt: 1 };
  await insere(
    'item_pedido_temp_ol',
    { ...linha, pedidoTempOlId: 11, tabelaPrecoId: 2 },
    { ...linha, pedidoTempOlId: 12, tabelaPrecoId: 1 },
    { ...linha, pedidoTempOlId: 10, tabelaPrecoId: 1 },
  );
  await aba.ionViewWillEnter();
  const prazos = () => banco.findGeneric('SELECT codigoPrazo, descricaoPrazo FROM pedido_temp_ol ORDER BY id');
  return { cesta: aba.cesta, celular, prazos };
}

describe('CestaOl', () => {
  it('offers the terms that the value of the basket reaches', async () => {
    const { cesta } = await abre();
    expect(cesta.prazosOl().map(({ codigoPrazo }) => codigoPrazo)).toEqual([60]);
  });

  it('gives each open basket the term of its own policy, and tells where there is none', async () => {
    const { cesta, celular, prazos } = await abre();
    await cesta.touchAtualizarPrazo(28);
    expect(await prazos()).toMatchObject([
      { codigoPrazo: 28, descricaoPrazo: '28 dias' },
      { codigoPrazo: 28, descricaoPrazo: '28 dias fora o mês' },
      { codigoPrazo: 7 },
    ]);
    await cesta.touchAtualizarPrazo(60);
    expect(await prazos()).toMatchObject([{ codigoPrazo: 60 }, { codigoPrazo: 28 }, { codigoPrazo: 7 }]);
    expect(celular.avisos).toEqual([expect.stringContaining('<b>Beta</b>')]);
  });

  it('deletes a product from every basket that was not sent', async () => {
    const { cesta } = await abre();
    await cesta.deleteProductOl(cesta.produtosOlInseridosPedido()[0]);
    expect(cesta.produtosOlInseridosPedido().map(({ pedidoTempOlId }) => pedidoTempOlId)).toEqual([12]);
    expect(cesta.pedidosOlEnviados()).toBe(true);
  });
});
