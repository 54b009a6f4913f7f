/*
 * Checks how much of a product the dialog offers for an order, and which company's stock it shows.
 * Each test opens an order with one product, adds 900 units in a second company, renders the
 * component and looks at the question asked or the text shown.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { EstoqueReguladorComponent } from './estoque-regulador.component';

// With 40 units in stock and boxes of 12, 40 / 12 is 3.33, so only 3 whole boxes can be offered.
// An undefined oferece means that no question may appear.
it.each<{ caso: string; situacao: Situacao; oferece: string | undefined }>([
  { caso: 'units', situacao: {}, oferece: 'Quantidade, de 1 a 40:' },
  {
    caso: 'whole boxes',
    situacao: { flags: { usaRegraVolumeSankhya: true }, produto: { fatorConversao: 12 } },
    oferece: 'Quantidade, em caixas de 12 un., de 1 a 3:',
  },
  {
    caso: 'what the company sells without having it',
    situacao: { flags: { validaEstoque: false } },
    oferece: 'Quantidade:',
  },
  { caso: 'nothing of a product that only another company has', situacao: { estoque: 0 }, oferece: undefined },
])('offers what the order can take: $caso', async ({ situacao, oferece }) => {
  // The case is spread last, so its own estoque, such as 0, replaces the 40.
  const { avisos, responde } = await abrePedidoComProduto({ estoque: 40, ...situacao });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 2, quantidade: 900, lote: 'B1' });
  const tela = TestBed.createComponent(EstoqueReguladorComponent);
  tela.componentRef.setInput('produto', DIPIRONA);
  tela.componentRef.setInput('destino', 'venda');
  await tela.whenStable();
  // The answer is lined up before the tap, so the question doesn't leave the test waiting.
  responde('Voltar');
  const linha = (tela.nativeElement as HTMLElement).querySelector<HTMLElement>('produto-listagem');
  // The row may be missing when nothing can be sold, hence the optional call.
  linha?.click();
  await tela.whenStable();
  expect(avisos).toEqual(oferece ? [expect.stringContaining(oferece)] : []);
});

it('shows the stock of the company whose price it names, in an order of two', async () => {
  const { pedidoUtil } = await abrePedidoComProduto({ estoque: 40 });
  await insere('empresa', { id: 2, razaoSocial: 'Filial', fantasia: 'Filial' });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 2, quantidade: 900, lote: 'B1' });
  const [parte] = pedidoUtil.pedidosTempMultiempresa();
  await pedidoUtil.salvarPedidoTemp({}, [parte, { empresaId: 2, tabelaPrecoId: 20 }]);
  const tela = TestBed.createComponent(EstoqueReguladorComponent);
  tela.componentRef.setInput('produto', DIPIRONA);
  tela.componentRef.setInput('destino', 'venda');
  await tela.whenStable();
  // The word boundary keeps a number such as 400 from passing as 40.
  expect((tela.nativeElement as HTMLElement).textContent).toMatch(/Estoque\s+40\b/);
});
