/*
 * Drives the item page with a fake server and a test database, and checks that only a completed
 * removal of a recommended product leaves an event.
 */
import { TestBed } from '@angular/core/testing';
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { ItensSankhyaPage } from './itens-sankhya.page';
import { NcEventoRepository } from './repositories/repositorios-simples';

it('reports a recommended product that the seller removes, once he has removed it', async () => {
  TestBed.configureTestingModule({ providers: [new ServidorFalso({}).provedores] });
  const { aba, celular, pedidoUtil } = await abreAbaDoPedido(ItensSankhyaPage, {
    emTipoIntegracao: 'SANKHYA',
    flags: { exibeAbaCheckRecomendacao: true },
  });
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5 }, [{ empresaId: 1 }]);
  await insere('NC_RECOMENDACAO', { id: 1, clienteId: 5, vendedorId: 57, argumentoId: 8, produtoId: 21 });
  const linha = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, quantidadeComprada: 2, promocaoId: null };
  // '8' leads to the recommendation with argument 8 inserted above. The second line has no
  // argument and must not show up among the events.
  await insere(
    'item_pedido_temp',
    { ...linha, produtoId: 21, codLocal: '8', valorLiquidoItem: 9.5 },
    { ...linha, produtoId: 22, codLocal: '' },
  );
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const [recomendado, outro] = aba.itens();

  await aba.touchDeletarProdutoSelecionado(recomendado);
  // No tap on 'Excluir' has been set up yet, so the line stays and nothing may be reported.
  expect(await TestBed.inject(NcEventoRepository).findAll()).toEqual([]);
  celular.toques = ['Excluir'];
  await aba.touchDeletarProdutoSelecionado(recomendado);
  await aba.touchDeletarProdutoSelecionado(outro);
  expect(aba.itens()).toEqual([]);
  // The event can still be read here because stored events are deleted only after a successful
  // sending.
  expect(await TestBed.inject(NcEventoRepository).findAll()).toMatchObject([
    { type: 'click', action: 'del-item', argumentoId: 8, produtoId: 21, valorLiquidoItem: 9.5 },
  ]);
});
