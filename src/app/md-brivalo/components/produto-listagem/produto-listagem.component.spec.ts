/*
 * Gives a product row two order lines with the same product and price table, the kit line first,
 * so that merely taking the first match would fail.
 */
import { TestBed } from '@angular/core/testing';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { ProdutoListagemComponent } from './produto-listagem.component';

it('shows of a product the line that a tap opens, not the one that a kit has brought', async () => {
  await abrePedidoComProduto();
  const doProduto = { id: 1, tabelaPrecoId: 1 };
  const tela = TestBed.createComponent(ProdutoListagemComponent);
  tela.componentRef.setInput('produto', { id: 1, nome: 'Captopril' });
  tela.componentRef.setInput('pedidoTempId', 1);
  tela.componentRef.setInput('linhas', [
    { ...doProduto, quantidadeComprada: 2, valorLiquidoItem: 13.83, kitId: 503 },
    { ...doProduto, quantidadeComprada: 5, valorLiquidoItem: 16.46, kitId: 0 },
  ]);
  await tela.whenStable();
  // Brazilian currency format puts a no-break space after R$; a plain space would not match.
  expect((tela.nativeElement as HTMLElement).textContent).toContain('5 × R$\u00a016,46');
});
