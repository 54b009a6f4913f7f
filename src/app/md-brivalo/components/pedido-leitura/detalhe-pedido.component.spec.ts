/*
 * Reads the order screen's lines and summary out of a test database, as the order goes from the
 * device to the server. The helper seeds one order and hands back a reader, so that a test can add
 * server rows first, or between two readings, and see the source change. Each reading comes back
 * as plain pairs: name and quantity for the lines, company and total for the summary.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { DetalhePedidoComponent } from './detalhe-pedido.component';

/** Order 7 of the device, which the server calls 900, buys from two companies. */
async function abre(pedidoSelecionado: { id: number; retornoPedidoId?: number }) {
  // This has to come before the first `TestBed.inject`, after which the providers can't be
  // configured any more.
  TestBed.configureTestingModule({
    providers: [
      { provide: Janela, useValue: new Janela(async () => undefined) },
      { provide: JanelaService, useValue: {} },
    ],
  });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'SAP' } as DadosGerais;
  await insere('fabricante', { id: 9, nome: 'ALFA' });
  await insere('PRODUTO', { id: 1, nome: 'SORO', fabricanteId: 9 });
  await insere('pedido_temp', { id: 7, retornoPedidoId: 900, statusPedido: 1, valorTotal: 50 });
  // Both companies sell the same product at 10 from a price list with the same id, so only the
  // company tells the lines apart. The totals are 3 × 10 = 30 and 2 × 10 = 20.
  for (const [empresaId, quantidadeComprada] of [
    [1, 3],
    [2, 2],
  ]) {
    const parte = { pedidoTempId: 7, empresaId };
    await insere('TABELA_PRECO', { id: 10, empresaId, descricao: 'GERAL' });
    await insere('pedido_temp_multiempresa', { ...parte, empresaDescricaoStr: `Empresa ${empresaId}` });
    await insere('item_pedido_temp', {
      ...parte,
      produtoId: 1,
      tabelaPrecoId: 10,
      quantidadeComprada,
      valorLiquidoItem: 10,
    });
  }
  return async () => {
    // A new component for each reading, so that no signal keeps what an earlier one loaded.
    const tela = TestBed.createComponent(DetalhePedidoComponent);
    tela.componentRef.setInput('pedidoSelecionado', pedidoSelecionado);
    const { produtosInseridosPedido, resumo } = tela.componentInstance;
    // The lines go first: their loading decides between device and server and sets the numbers
    // that the summary then asks for.
    await produtosInseridosPedido.carrega();
    await resumo.touchVerbaPedido();
    return [
      produtosInseridosPedido.linhas().map(({ nome, quantidadeComprada }) => [nome, quantidadeComprada]),
      resumo.lista.linhas().map(({ empresa, valorTotalItens }) => [empresa, valorTotalItens]),
    ];
  };
}

it('shows an order just sent as the device has it, until the server has returned it', async () => {
  const le = await abre({ id: 7, retornoPedidoId: 900 });
  expect(await le()).toEqual([
    [
      ['SORO', 3],
      ['SORO', 2],
    ],
    [
      ['Empresa 1', 30],
      ['Empresa 2', 20],
    ],
  ]);
  // One line under number 900 is enough to turn the screen to the server. The total becomes 4 × 9
  // = 36, and the device's two lines are gone.
  await insere('item_pedido', { pedidoId: 900, produtoId: 1, produtoNome: 'SORO 500ML', quantidade: 4, valor: 9 });
  expect(await le()).toEqual([[['SORO 500ML', 4]], [[undefined, 36]]]);
});

it('calls an order that the server has lost by its number on the device', async () => {
  await abre({ id: 7 });
  const tela = TestBed.createComponent(DetalhePedidoComponent);
  // The key is there, so this is an order of the device, though its server number is 0. The title
  // has to say 7, not 0.
  tela.componentRef.setInput('pedidoSelecionado', { id: 7, retornoPedidoId: 0 });
  await tela.whenStable();
  expect((tela.nativeElement as HTMLElement).querySelector('ion-title')?.textContent).toContain('#7');
});

it('shows all that the order has become on the server', async () => {
  const le = await abre({ id: 7, retornoPedidoId: 900 });
  await insere(
    'pedido_n_empresa_temp',
    { pedidoTempId: 7, retornoPedidoId: 900 },
    { pedidoTempId: 7, retornoPedidoId: 901 },
  );
  // Each of the two orders gets 4 × 9 = 36, and the summary adds them up to 72.
  const item = { produtoId: 1, quantidade: 4, valor: 9 };
  await insere(
    'item_pedido',
    { ...item, pedidoId: 900, produtoNome: 'SORO' },
    { ...item, pedidoId: 901, produtoNome: 'GAZE' },
  );
  expect(await le()).toEqual([
    [
      ['SORO', 4],
      ['GAZE', 4],
    ],
    [[undefined, 72]],
  ]);
});

it('takes the number of a returned order for no order of the device', async () => {
  // Without the `retornoPedidoId` key, 7 is a number of the server, which has no such order here.
  // That the device has an order 7 must not matter.
  expect(await (await abre({ id: 7 }))()).toEqual([[], []]);
});
