/*
 * Checks that the bands shown in the product panel agree with the prices that the negotiation
 * reaches when each quantity is typed. Window and panel work on the same object, with the cmv
 * promotion chosen.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { PainelDoProdutoComponent } from './painel-do-produto.component';

// 96 less 12% is 84.48 and less 15% is 81.60. A promotion price of 0 leaves the table's 100 in
// force, which gives 88.00 and 85.00.
it.each([
  { caso: 'the promotion with a price of its own', precoProduto: 96, precos: ['84,48', '81,60'] },
  { caso: 'the table, where the promotion only takes a discount off it', precoProduto: 0, precos: ['88,00', '85,00'] },
])('shows for each quantity what the line costs then, from $caso', async ({ precoProduto, precos }) => {
  const { janela } = await abrePedidoComProduto();
  // These rows must be stored before the window is opened, since promotions are read while the
  // product loads.
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'LEVE MAIS', tipoPromocao: 'A' });
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  const doProduto = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto };
  await insere(
    'promocao_produto',
    { ...doProduto, id: 1, percentualDesconto: 12, quantidadeCombo: 5 },
    { ...doProduto, id: 2, percentualDesconto: 15, quantidadeCombo: 20 },
  );
  const p = await janela();
  p.touchPromocao(
    'cmv',
    p.dados()!.promocoes.find(({ tipo }) => tipo === 'cmv'),
  );
  const tela = TestBed.createComponent(PainelDoProdutoComponent);
  tela.componentRef.setInput('p', p);
  tela.componentRef.setInput('dados', p.dados());
  await tela.whenStable();
  const texto = (tela.nativeElement as HTMLElement).textContent;
  const daLinha = [5, 20].map((quantidade) => {
    p.touchDigitar('quantidadeInserida', quantidade);
    return p.negociacao()?.item.precoVenda?.toLocaleString('pt-BR', { minimumFractionDigits: 2 });
  });
  // The filter drops a price that the panel does not show, so a missing one makes the lists
  // differ.
  expect([daLinha, precos.filter((preco) => texto.includes(preco))]).toEqual([precos, precos]);
});
