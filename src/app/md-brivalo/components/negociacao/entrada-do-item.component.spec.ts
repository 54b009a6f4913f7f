/*
 * Checks the text of the promotion box against a test database, through the rendered component.
 * One order with a fixed price and a promotion of two tiers is opened, then the quantity is typed
 * again and again, before and after the promotion is chosen.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { JanelaNegociacaoComponent } from './janela-negociacao.component';

it('names a promotion at the price that the quantity has in it, chosen or not', async () => {
  const { janela } = await abrePedidoComProduto({
    emTipoIntegracao: 'IVRA',
    preco: { quantidade1: 40, precoFixo1: 87 },
  });
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'LEVE MAIS', tipoPromocao: 'A' });
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  // Two tiers of one promotion on a price of 100: 12% off from 5 units and 15% off from 20.
  const doProduto = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 100 };
  await insere(
    'promocao_produto',
    { ...doProduto, id: 1, percentualDesconto: 12, quantidadeCombo: 5, quantidadeMinima: 5 },
    { ...doProduto, id: 2, percentualDesconto: 15, quantidadeCombo: 20, quantidadeMinima: 20 },
  );
  const p = await janela();
  const tela = TestBed.createComponent(JanelaNegociacaoComponent);
  tela.componentRef.setInput('p', p);
  const caixa = async (quantidade: number) => {
    // The text is computed from signals, so the view has to settle before it is read.
    p.touchDigitar('quantidadeInserida', quantidade);
    await tela.whenStable();
    return (tela.nativeElement as HTMLElement).querySelector('.escolha span')!.textContent;
  };
  // 2 units, still below the first tier, already show its 88; 20 units show 85; at 40 the fixed
  // price of 87 replaces the 85 of the discount.
  expect([await caixa(2), await caixa(20), await caixa(40)]).toEqual([
    '1 oferta: R$\u00a088,00',
    '1 oferta: R$\u00a085,00',
    '1 oferta: R$\u00a087,00',
  ]);
  p.touchPromocao('cmv', p.dados()!.promocoes[0]);
  expect([await caixa(5), await caixa(20), await caixa(40)]).toEqual([
    '501 - LEVE MAIS - Preço: R$\u00a088,00',
    '501 - LEVE MAIS - Preço: R$\u00a085,00',
    '501 - LEVE MAIS - Preço: R$\u00a087,00',
  ]);
});
