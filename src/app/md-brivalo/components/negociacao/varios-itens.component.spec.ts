/*
 * Checks what the window for several products tells about quantities that the order already holds,
 * before and after an insertion. Each test seeds its lines before it opens the window, passes that
 * window to the component as `p`, and reads the text only after `whenStable`, because the
 * quantities load asynchronously.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA } from '../../../../testes/abre-pedido-com-produto';
import { VariosItensComponent } from './varios-itens.component';

it('names what the order already has of a product, whose quantity is replaced', async () => {
  const { janela, pedidoUtil } = await abrePedidoComProduto();
  const doPedido = { pedidoTempId: pedidoUtil.pedidoTemp()!.id, empresaId: 1, tabelaPrecoId: 10 };
  // The second line belongs to a kit, so its 6 units stay out of the message: 24 is expected, not
  // 30.
  await insere(
    'item_pedido_temp',
    { id: 1, ...doPedido, produtoId: 1, quantidadeComprada: 24 },
    { id: 2, ...doPedido, produtoId: 1, quantidadeComprada: 6, kitId: 503 },
  );
  const p = await janela({ multiProdutos: [DIPIRONA, { id: 2, nome: 'GAZE' }], validaMultiItensDetalhes: true });
  const tela = TestBed.createComponent(VariosItensComponent);
  tela.componentRef.setInput('p', p);
  await tela.whenStable();
  const linhas = [...(tela.nativeElement as HTMLElement).querySelectorAll('.produtos button')];
  expect(linhas.map(({ textContent }) => textContent.replace(/\s+/g, ' ').trim())).toEqual([
    'DIPIRONA No pedido: 24. A quantidade será trocada.',
    'GAZE',
  ]);
});

it('says that a refused product stays in the order with its former quantity', async () => {
  const { janela, pedidoUtil } = await abrePedidoComProduto({ flags: { validaEstoque: true } });
  await insere('item_pedido_temp', {
    ...{ id: 1, pedidoTempId: pedidoUtil.pedidoTemp()!.id, empresaId: 1, tabelaPrecoId: 10 },
    ...{ produtoId: 1, quantidadeComprada: 24 },
  });
  // With `validaEstoque` on, a stock of -50 can't cover the 30 units asked for below, which is
  // what gets the product refused.
  await insere('estoque_lote', { id: 9, produtoId: 1, empresaId: 1, quantidade: -50 });
  const p = await janela({ multiProdutos: [DIPIRONA], validaMultiItensDetalhes: true });
  // Inserted before the component exists, so the first render already has the outcome.
  await p.touchInserirVarios(30);
  const tela = TestBed.createComponent(VariosItensComponent);
  tela.componentRef.setInput('p', p);
  await tela.whenStable();
  expect((tela.nativeElement as HTMLElement).textContent).toContain('No pedido, como antes: 24.');
});
