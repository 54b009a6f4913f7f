/*
 * Drives the import window from pasted text to the list it hands back, with a database filled anew
 * for each case. One helper builds the order, the products and the component. The cases then feed
 * text to it, read the lists of available, unavailable and unknown rows, press buttons, and check
 * what the window closes with or what the order saves. Answers to questions and to further windows
 * are queued beforehand, so a case must set them before the step that asks. Flags of the company
 * are likewise set before the list is read.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import type { PedidoTempModel } from '../../model/pedido.model';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { PedidoUtil } from '../../util/pedido.util';
import type { EntradaImportada } from './confere-itens';
import { ImportExcelCsvComponent } from './import-excel-csv.component';
import type { LinhaDeBusca } from './le-folha';

// The test's browser has no scrolling.
HTMLElement.prototype.scrollTo = () => undefined;

/** An open order; its price table sells products 1 and 2, of which 2 is out of stock. */
async function abre(emTipoIntegracao = 'DEMO', doCabecalho: Partial<PedidoTempModel> = {}) {
  // One entry for each time the window closes: the list that was applied, or undefined when the
  // seller left without applying. An empty array therefore means that it is still open.
  const fechou: (readonly EntradaImportada[] | undefined)[] = [];
  /** What the next windows answer. */
  const janelas: unknown[] = [];
  const celular = new CelularDeTeste();
  // Must come before the first inject, because Angular refuses to configure a test module that is
  // already in use. The array of answers is read only when a window opens, so a case can push to
  // it later. With nothing queued the window answers undefined.
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: JanelaService, useValue: { abreJanela: async () => janelas.shift() } },
      { provide: Janela, useValue: new Janela<readonly EntradaImportada[]>(async (lista) => void fechou.push(lista)) },
    ],
  });
  await abreBancoDeTeste();
  const dados = { emTipoIntegracao, vendedorEscolhido: { vendedorId: 57 } };
  TestBed.inject(CargaInicialUtil).dadosGerais = dados as DadosGerais;
  await insere('empresa', { id: 1, fantasia: 'Solvéria' });
  await insere('TABELA_PRECO', { id: 10, empresaId: 1, descricao: 'GERAL', dataHoraFim: '2999-12-31 23:59:59' });
  // The place in this array decides the id, from 1 to 4. Products 1 and 4 share the barcode
  // 7891000315507, so one code finds two ids. The other two codes end in their own id:
  // 7891000100102 is GAZE and 7891000100103 is SORO.
  const produtos = ['DIPIRONA 500MG', 'GAZE', 'SORO', 'DIPIRONA 500MG (ANTIGA)'];
  for (const [i, nome] of produtos.entries()) {
    const produtoId = i + 1;
    const codigoBarra = nome.startsWith('DIPIRONA') ? '7891000315507' : `789100010010${produtoId}`;
    await insere('PRODUTO', { id: produtoId, nome, codigoBarra });
    const quantidade = nome === 'GAZE' ? 0 : 50;
    await insere('estoque_lote', { id: produtoId, produtoId, empresaId: 1, quantidade });
  }
  // Only products 1 and 2 get a price. Cases that need to sell 3 or 4 insert one themselves, under
  // the row ids 3 and 4, which are free for that. The maximum of 20 is what the quantity 35 of the
  // shared list exceeds.
  const preco = { tabelaPrecoId: 10, empresaId: 1, precoProduto: 20, percentualDesconto: 0, quantidadeMaxima: 20 };
  await insere('TABELA_PRECO_PRODUTO', { id: 1, produtoId: 1, ...preco }, { id: 2, produtoId: 2, ...preco });
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  // What a case passes comes last in the spread, so it can add a promotion to the header or
  // replace one of the three ids.
  const cabecalho = { clienteId: 5, empresaId: 1, tabelaPrecoId: 10, ...doCabecalho };
  await pedidoUtil.salvarPedidoTemp(cabecalho, [{ empresaId: 1, tabelaPrecoId: 10 }]);
  const tela = TestBed.createComponent(ImportExcelCsvComponent);
  tela.componentRef.setInput('pedidoTemp', pedidoUtil.pedidoTemp());
  // Waits before it looks, so that buttons drawn by the step before are there, and again after the
  // click, so that the caller sees the result. The text may be just a part of the label, and the
  // first button that has it is pressed. With no such button the click throws and the case fails.
  const toca = async (texto: string) => {
    await tela.whenStable();
    const botoes = [...(tela.nativeElement as HTMLElement).querySelectorAll('ion-button')];
    botoes.find(({ textContent }) => textContent.includes(texto))!.click();
    await tela.whenStable();
  };
  /** The columns that may hold the quantities, as the field offers them. */
  const colunas = async () => {
    await tela.whenStable();
    return [...(tela.nativeElement as HTMLElement).querySelectorAll('app-escolha ion-select-option')];
  };
  const opcoes = async () => (await colunas()).map(({ textContent }) => textContent.trim());
  // Compares the whole trimmed label, unlike the search for buttons. The choice is made by sending
  // the option's parent the event that Ionic's select sends, with the option's value in its
  // detail.
  const escolhe = async (texto: string) => {
    const opcao = (await colunas()).find(({ textContent }) => textContent.trim() === texto)!;
    const { value } = opcao as HTMLIonSelectOptionElement;
    opcao.parentElement!.dispatchEvent(new CustomEvent('ionChange', { detail: { value } }));
    await tela.whenStable();
  };
  return { p: tela.componentInstance, opcoes, escolhe, toca, fechou, pedidoUtil, celular, janelas };
}

/**
 * Five rows and an empty line. The first barcode stands there twice, 5 and 30, which makes 35 of
 * product 1. The last code belongs to no product.
 */
const LISTA = '7891000315507\t5\n7891000100102\t2\n7891000100103\t1\n\n7891000315507\t30\n7890000000000\t4';

// In toMatchObject an array must have just as many entries as expected, while each object may have
// further fields. So these checks also prove that no other row got into a list.
it('says of each row what became of it, and puts only what the order can take into it', async () => {
  const { p, fechou, pedidoUtil } = await abre();
  await p.processTextInput(LISTA);
  // Twice asked for, and kept under two ids, of which one has a price.
  expect(p.excelDataDisponivel()).toMatchObject([{ produtoId: 1, quantidadeSolicitada: 35, quantidadeMaxima: 20 }]);
  expect(p.excelDataNaoDisponivel()).toMatchObject([
    { produtoId: 2, motivo: 'Sem estoque' },
    { produtoId: 3, motivo: 'Sem preço na tabela deste pedido' },
  ]);
  expect(p.excelDataNaoEncontrados()).toMatchObject([{ nome: '7890000000000', quantidadeSolicitada: 4 }]);

  // A removed row is not lost: it moves behind the unknown ones, now with the product's name,
  // GAZE, and its quantity of 2, so that the seller can still choose another product for it.
  p.touchRemoverItemIndisponivel(p.excelDataNaoDisponivel()[0]);
  expect(p.excelDataNaoEncontrados()[1]).toMatchObject({ nome: 'GAZE', quantidadeSolicitada: 2 });
  await p.touchAplicarXls();
  expect(fechou).toMatchObject([[{ produtoId: 1 }]]);
  // The order saves the rows of the list, not the summed products: both rows of product 1 count,
  // and so do the removed and the unknown one.
  expect(JSON.parse(pedidoUtil.pedidoTemp()?.itensPlanilha ?? '')).toHaveLength(5);
});

// Until somebody says what a box is, "12 cx" counts as 1, so with the row of 5 the product has 6.
// The words stay beside the number, and this product moves in front of GAZE, which came first in
// the text. The flag names company 1 as one that sells without stock, else GAZE would be
// unavailable.
it('shows first what the customer did not write as a number, with his words', async () => {
  const { p } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  await p.processTextInput('7891000100102\t2\n7891000315507\t12 cx\n7891000315507\t5\n7890000000000\t3 fardos');
  expect(p.excelDataDisponivel()).toMatchObject([
    { produtoId: 1, quantidade: 6, quantidadeEscrita: '12 cx' },
    { produtoId: 2, quantidade: 2 },
  ]);
  expect(p.excelDataNaoEncontrados()).toMatchObject([{ quantidadeEscrita: '3 fardos' }]);
});

it('lets the seller say what a box is, once for all rows, and how many he wants of one', async () => {
  const { p, toca, fechou, celular, pedidoUtil } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  const quantidades = () =>
    p.excelDataDisponivel().map(({ quantidade, quantidadeEscrita }) => [quantidade, quantidadeEscrita]);
  await p.processTextInput('7891000315507\t10 CX\n7891000315507\t5\n7891000100102\t2 CX C/12');
  expect(quantidades()).toEqual([
    [6, '10 CX'],
    [1, '2 CX C/12'],
  ]);
  // The answer turns "10 CX" into 10 units, and with the plain row of 5 the product has 15. "2 CX
  // C/12" says itself what a box holds, so it is left for a question of its own.
  await toca('Cada caixa é 1 unidade (1)');
  // Two answers for two steps: the first goes to the button pressed next, where 2 boxes of 12 make
  // 24, and "Ok" waits for the quantity dialog further down.
  celular.toques = ['Entram 24', 'Ok'];
  await toca('“2 CX C/12”: quanto entra? (1)');
  expect(quantidades()).toEqual([
    [15, undefined],
    [24, undefined],
  ]);
  celular.valores = { quantidade: '30' };
  // TypeScript lets brackets reach a member that is not public, which a dot would not. The dialog
  // takes the 30 set above in place of the 24.
  await p['touchQuantidade'](p.excelDataDisponivel()[1]);
  await p.touchAplicarXls();
  expect(fechou).toMatchObject([[{ quantidade: 15 }, { quantidade: 30 }]]);
  const guardadas = JSON.parse(pedidoUtil.pedidoTemp()!.itensPlanilha!) as LinhaDeBusca[];
  // Saved row by row: the 15 goes back as 10 and 5, and the corrected quantity replaces "2 CX
  // C/12". A list opened again thus starts from the seller's answers.
  expect(guardadas.map(({ quantidade }) => quantidade)).toEqual([10, 5, 30]);
});

// Each spelling has its own button and its own answer: 2 boxes of 30 may enter as 2, while one
// pack of 24 enters as 24. The first answer must not spread to the second row.
it('asks of each kind of full boxes what it comes to', async () => {
  const { p, toca, celular } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  await p.processTextInput('7891000315507\t2 CX C/30\n7891000100102\t1 DP/24');
  celular.toques = ['Entram 2', 'Entram 24'];
  await toca('“2 CX C/30”: quanto entra? (1)');
  await toca('“1 DP/24”: quanto entra? (1)');
  expect(p.excelDataDisponivel()).toMatchObject([{ quantidade: 2 }, { quantidade: 24 }]);
});

// The mark depends on the whole list. Beside a row with 3, a code without a number is suspicious
// and comes first. Where no row has a number, none is marked and the order of the text stays.
it('shows first what has no quantity, where the list has some', async () => {
  const { p } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  const mostra = () => p.excelDataDisponivel().map(({ produtoId, semQuantidade }) => [produtoId, semQuantidade]);
  await p.processTextInput('7891000315507 3\n7891000100102');
  expect(mostra()).toEqual([
    [2, true],
    [1, false],
  ]);
  await p.processTextInput('7891000315507\n7891000100102');
  expect(mostra()).toEqual([
    [1, false],
    [2, false],
  ]);
});

// The doubtful name stands second in the text but is shown first. It must find product 1 and not
// product 4, whose name also begins with DIPIRONA 500MG.
it('shows first the product that a mistyped name most likely means', async () => {
  const { p } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  await p.processTextInput('7891000100102 - 3\ndipirnoa 500mg - 2');
  expect(p.excelDataDisponivel()).toMatchObject([
    { produtoId: 1, quantidade: 2, nomeDuvidoso: true },
    { produtoId: 2, quantidade: 3 },
  ]);
});

it('shows the price of the company that has enough, which delivers it', async () => {
  const { p, pedidoUtil, janelas } = await abre();
  const filial = { empresaId: 2, tabelaPrecoId: 20 };
  await insere('empresa', { id: 2, fantasia: 'Solvéria Sul' });
  await insere('TABELA_PRECO', { id: 20, empresaId: 2, descricao: 'SUL', dataHoraFim: '2999-12-31 23:59:59' });
  await insere('TABELA_PRECO_PRODUTO', { id: 3, produtoId: 1, ...filial, precoProduto: 22 });
  await insere('estoque_lote', { id: 9, produtoId: 1, empresaId: 2, quantidade: 80 });
  await pedidoUtil.salvarPedidoTemp({}, [{}, filial]);
  const mostra = () => p.excelDataDisponivel().map(({ quantidade, item }) => [quantidade, item.preco, item.estoque]);
  // Company 1 has 50 units at 20, company 2 has 80 at 22. For 60 only the second has enough. For
  // 90 neither has, so the first stays. For 40 the first is enough.
  await p.processTextInput('7891000315507 60');
  expect(mostra()).toEqual([[60, 22, 80]]);
  await p.processTextInput('7891000315507 90');
  expect(mostra()).toEqual([[90, 20, 50]]);
  await p.processTextInput('7891000315507 40\n7890000000000 20');
  expect(mostra()).toEqual([[40, 20, 50]]);
  // The queued window answers with the product already in the list, so the unknown row's 20 joins
  // its 40. The sum of 60 must choose the company anew, which again gives the second one.
  janelas.push(p.excelDataDisponivel()[0]);
  await p['touchAbrirAlterarItem'](p.excelDataNaoEncontrados()[0]);
  expect(mostra()).toEqual([[60, 22, 80]]);
});

it('shows the price that so many units have', async () => {
  const { p, celular } = await abre();
  const mostra = () =>
    p.excelDataDisponivel().map(({ item, precoDaQuantidade }) => {
      // A price that depends on the quantity goes before the item's own, which is only used when
      // there is none.
      const { preco, descontoMaximo } = precoDaQuantidade ?? item;
      return [preco, descontoMaximo];
    });
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // From 10 units on the fixed price is 17.5, below that it is 20 with up to 5% off. Two rows of 9
  // and 1 reach the step only together, and the fixed price leaves no discount. Back at 9, the
  // first price must return.
  await banco.executeSql(
    'UPDATE TABELA_PRECO_PRODUTO SET quantidade1 = 10, precoFixo1 = 17.5, percentualDesconto = 5',
    [],
  );
  await p.processTextInput('7891000315507\t9');
  expect(mostra()).toEqual([[20, 5]]);
  await p.processTextInput('7891000315507\t9\n7891000315507\t1');
  expect(mostra()).toEqual([[17.5, 0]]);
  celular.toques = ['Ok'];
  celular.valores = { quantidade: '9' };
  await p['touchQuantidade'](p.excelDataDisponivel()[0]);
  expect(mostra()).toEqual([[20, 5]]);
});

it('divides the units of the customer where boxes are sold', async () => {
  const { p, fechou, pedidoUtil, janelas } = await abre('SANKHYA');
  TestBed.inject(ValidaFlagsUtil).define({ usaRegraVolumeSankhya: true, idsEmpresasVendaSemEstoque: '1:' });
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  for (const [produtoId, unidades] of [
    [1, 12],
    [2, 5],
  ]) {
    await banco.executeSql('UPDATE PRODUTO SET fatorConversao = ? WHERE id = ?', [unidades, produtoId]);
  }
  const mostra = ({ produtoId, quantidade, quantidadeEscrita }: EntradaImportada) => {
    return [produtoId, quantidade, quantidadeEscrita];
  };
  // Product 1 is sold in boxes of 12, product 2 in boxes of 5. Divided row by row, 18 and 6 would
  // be rounded apart; their sum of 24 is exactly 2. The 12 units of product 2 make 2.4 boxes, so 3
  // enter and "12 un." stays visible to show that it did not come out even.
  await p.processTextInput('7891000315507 18\n7891000315507 6\n7891000100102 12');
  // Added up first: 18 and 6 are two boxes.
  expect(p.excelDataDisponivel().map(mostra)).toEqual([
    [1, 2, undefined],
    [2, 3, '12 un.'],
  ]);
  const [dipirona, gaze] = p.excelDataDisponivel();
  // The window answers with GAZE for the row of DIPIRONA. The units are merged, not the boxes: 24
  // and 12 make 36, which is 7.2 boxes of 5 and so 8. Adding 2 and 3 boxes would give a wrong 5.
  janelas.push(gaze);
  await p['touchAbrirAlterarItem'](dipirona);
  expect(p.excelDataDisponivel().map(mostra)).toEqual([[2, 8, '36 un.']]);
  p.touchRemoverItem(p.excelDataDisponivel()[0]);
  // Without a product there is no box size, so the row goes back to the 36 units asked for. Given
  // to DIPIRONA next, they are 3 full boxes and need no note.
  expect(p.excelDataNaoEncontrados()).toMatchObject([{ quantidadeSolicitada: 36, quantidadeEscrita: undefined }]);
  janelas.push(dipirona);
  await p['touchAbrirAlterarItem'](p.excelDataNaoEncontrados()[0]);
  expect(p.excelDataDisponivel().map(mostra)).toEqual([[1, 3, undefined]]);

  await p.touchAplicarXls();
  const itens = fechou[0]!.map(({ item, quantidade }) => ({ produto: { id: item.id, nome: item.nome }, quantidade }));
  await (await TestBed.inject(InsercaoDaConta).insercao()).inserirItens(itens, 'venda', () => true);
  expect(pedidoUtil.produtosInseridosPedido()).toMatchObject([{ id: 1, quantidadeComprada: 3 }]);
  // The price of 20 is for a unit, so 3 boxes of 12 cost 720 and not 60.
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ valorTotal: 36 * 20 });
});

// The same "24 CX" can mean two things where 12 units are sold as one. As units, 24 make 2 in the
// order. As boxes of the order, 24 enter and stand for 288 units.
it.each([
  { botao: 'Cada caixa é 1 unidade (1)', entra: { quantidade: 2, quantidadeSolicitada: 24 } },
  { botao: 'Cada caixa conta 1 no pedido (1)', entra: { quantidade: 24, quantidadeSolicitada: 288 } },
])("takes the customer's boxes where boxes are sold for what the seller says: $botao", async ({ botao, entra }) => {
  const { p, toca } = await abre('SANKHYA');
  TestBed.inject(ValidaFlagsUtil).define({ usaRegraVolumeSankhya: true });
  await TestBed.inject(SQLiteBrivaloProvider).executeSql('UPDATE PRODUTO SET fatorConversao = 12 WHERE id = 1', []);
  await p.processTextInput('7891000315507\t24 CX');
  await toca(botao);
  expect(p.excelDataDisponivel()).toMatchObject([{ ...entra, quantidadeEscrita: undefined, porCaixa: 12 }]);
});

// "Ok" is pressed without typing a number, so what enters is the dialog's own proposal: of "10+1"
// the 10 without the extra one, and of "24 CX" the 24 units divided by 12.
it.each([
  { pedida: '10+1', porCaixa: 1, quantidade: 10 },
  { pedida: '24 CX', porCaixa: 12, quantidade: 2 },
])('proposes what "$pedida" most likely means where $porCaixa are sold as one', async (caso) => {
  const { p, celular } = await abre('SANKHYA');
  TestBed.inject(ValidaFlagsUtil).define({ usaRegraVolumeSankhya: true });
  await TestBed.inject(SQLiteBrivaloProvider).executeSql('UPDATE PRODUTO SET fatorConversao = ?', [caso.porCaixa]);
  await p.processTextInput(`7891000315507\t${caso.pedida}`);
  celular.toques = ['Ok'];
  await p['touchQuantidade'](p.excelDataDisponivel()[0]);
  expect(p.excelDataDisponivel()).toMatchObject([{ quantidade: caso.quantidade }]);
});

it('asks before the window takes corrections with it', async () => {
  const { p, toca, fechou, celular } = await abre();
  await p.processTextInput('7891000315507\t10 CX');
  const janela = TestBed.inject(Janela);
  await toca('Cada caixa é 1 unidade (1)');
  celular.toques = ['Voltar'];
  janela.voltar!();
  await espera(() => expect(celular.avisos.at(-1)).toContain('será perdido'));
  // The second press must wait until the first has run its course. Only then does the empty array
  // below prove that "Voltar" kept the window open.
  await espera(() => expect(p['touchVoltar'].ocupado()).toBe(false));
  expect(fechou).toEqual([]);
  celular.toques = ['Sair'];
  janela.voltar!();
  await espera(() => expect(fechou).toEqual([undefined]));
  // The window here only records that it closed, so the component goes on working. A newly read
  // list has no corrections to lose, and the handler that asks is gone again.
  await p.processTextInput('7891000315507\t10');
  await espera(() => expect(janela.voltar).toBeUndefined());
});

it('sells without stock where the company does', async () => {
  const { p } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  await p.processTextInput(LISTA);
  expect(p.excelDataDisponivel()).toMatchObject([{ produtoId: 1 }, { produtoId: 2 }]);
});

/** The window once more, now that the order has these products. */
async function reabre(pedidoUtil: PedidoUtil, produtos: readonly number[]) {
  // Puts the products straight into the order's tables and then has the header updated, before a
  // second component gets it. The database and the saved list are those of the case, as if the
  // seller had come back later.
  const pedido = pedidoUtil.pedidoTemp()!;
  const [{ id: pedidoTempMultiempresaId }] = pedidoUtil.pedidosTempMultiempresa();
  const daParte = { pedidoTempId: pedido.id, pedidoTempMultiempresaId, empresaId: 1, tabelaPrecoId: 10 };
  for (const produtoId of produtos) await insere('item_pedido_temp', { ...daParte, produtoId, quantidadeComprada: 35 });
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const tela = TestBed.createComponent(ImportExcelCsvComponent);
  tela.componentRef.setInput('pedidoTemp', pedidoUtil.pedidoTemp());
  await tela.whenStable();
  return tela.componentInstance;
}

// Product 1 is in the order, so both its rows are gone. The two unavailable products and the
// unknown code remain, since nothing of them was ordered.
it('opens again with what the order has not got of the last list', async () => {
  const { p, pedidoUtil } = await abre();
  await p.processTextInput(LISTA);
  await p.touchAplicarXls();
  const { excelDataDisponivel, excelDataNaoDisponivel, excelDataNaoEncontrados } = await reabre(pedidoUtil, [1]);
  await espera(() => expect(excelDataNaoDisponivel()).toHaveLength(2));
  expect([excelDataDisponivel(), excelDataNaoEncontrados()]).toMatchObject([[], [{ nome: '7890000000000' }]]);
});

it('knows again the products that the seller has chosen for the rows of the last list', async () => {
  const { p, pedidoUtil, janelas } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  const preco = { tabelaPrecoId: 10, empresaId: 1, precoProduto: 9.9, percentualDesconto: 0 };
  await insere('TABELA_PRECO_PRODUTO', { id: 3, produtoId: 3, ...preco }, { id: 4, produtoId: 4, ...preco });
  await p.processTextInput('7891000100102\t2\n7891000100103\t5\nVela azul\t4');
  const [gaze, soro] = p.excelDataDisponivel();
  // Answers in the order of the two calls below: SORO's row becomes product 4, and "Vela azul",
  // which no product matches, becomes product 1. The text searched for stays with each row, which
  // is how the choice can be found again.
  janelas.push({ ...soro, produtoId: 4, item: { ...soro.item, id: 4 } }, { ...gaze, produtoId: 1 });
  await p['touchAbrirAlterarItem'](soro);
  await p['touchAbrirAlterarItem'](p.excelDataNaoEncontrados()[0]);
  expect(p.excelDataDisponivel().map(({ produtoId, search }) => [produtoId, search])).toEqual([
    [1, 'Vela azul'],
    [2, '7891000100102'],
    [4, '7891000100103'],
  ]);
  await p.touchAplicarXls();
  // The order has the chosen products, not the ones that the codes would find. If the choices were
  // forgotten, SORO's row and "Vela azul" would turn up again beside GAZE.
  const { excelDataDisponivel, excelDataNaoEncontrados } = await reabre(pedidoUtil, [1, 4]);
  await espera(() => expect(excelDataDisponivel()).toHaveLength(1));
  expect([excelDataDisponivel(), excelDataNaoEncontrados()]).toMatchObject([[{ produtoId: 2 }], []]);
});

// The promotion takes 25% off 20 from 6 units on, which makes 15. With 5 units, or without the
// promotion in the header, the price stays 20. At 12 units the table's own 30% gives 14, which
// beats the promotion. The two integrations name the promotion in different header fields.
it.each([
  { emTipoIntegracao: 'SAP', pedido: { promocaoId: 501 }, unidades: 6, custa: 15 },
  { emTipoIntegracao: 'QUEMBO_PROTHEUS', pedido: { promocaoCmvId: 501 }, unidades: 6, custa: 15 },
  { emTipoIntegracao: 'SAP', pedido: { promocaoId: 501 }, unidades: 5, custa: 20 },
  { emTipoIntegracao: 'QUEMBO_PROTHEUS', pedido: {}, unidades: 6, custa: 20 },
  // So many cost less at the table's discount.
  { emTipoIntegracao: 'QUEMBO_PROTHEUS', pedido: { promocaoCmvId: 501 }, unidades: 12, custa: 14 },
])('$emTipoIntegracao: $unidades units under the header $pedido cost $custa each', async (caso) => {
  const { p, pedidoUtil } = await abre(caso.emTipoIntegracao, caso.pedido);
  TestBed.inject(ValidaFlagsUtil).define({ usaFaixa: true });
  const faixas = 'quantidade1 = 1, percentualDesconto1 = 0, quantidade2 = 12, percentualDesconto2 = 30';
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await banco.executeSql(`UPDATE TABELA_PRECO_PRODUTO SET ${faixas}`);
  await banco.executeSql('UPDATE TABELA_PRECO SET negociaDesconto = 1');
  const promocao = { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A', dataHoraFim: '2999-12-31' };
  await insere('promocao', promocao);
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  const degrau = { quantidadeCombo: 6, quantidadeMinima: 6, percentualDesconto: 25 };
  const doProduto = { produtoId: 1, empresaId: 1, precoProduto: 20, brinde: 'N', ...degrau };
  await insere('promocao_produto', { id: 1, promocaoId: 501, ...doProduto });
  // Run before and after the product is in the order, because the price shown must be the same
  // both times. The insertion between them checks that the order charges what the window showed,
  // such as 6 times 15.
  const importa = async () => {
    await p.processTextInput(`7891000315507\t${caso.unidades}`);
    const [{ item, precoDaQuantidade, quantidade }] = p.excelDataDisponivel();
    const { preco = 0, descontoMaximo } = precoDaQuantidade ?? item;
    expect(preco * (1 - (descontoMaximo ?? 0) / 100)).toBe(caso.custa);
    return { item, quantidade };
  };
  const { item, quantidade } = await importa();
  const produto = { id: item.id, nome: item.nome };
  await (await TestBed.inject(InsercaoDaConta).insercao()).inserirItens([{ produto, quantidade }]);
  expect(pedidoUtil.pedidoTemp()?.valorTotal).toBe(caso.custa * caso.unidades);
  // Now the order has it.
  await importa();
});

// The prices are 20, 20 and 9.9. A first column of 21, 20 and 10 lies so near them that the second
// one is read as quantities. With 48 in the first row the likeness is broken, though the other two
// still fit, and the first column counts.
it('takes a column with the prices of its products for no quantities', async () => {
  const { p } = await abre();
  TestBed.inject(ValidaFlagsUtil).define({ idsEmpresasVendaSemEstoque: '1:' });
  const preco = { id: 3, produtoId: 3, tabelaPrecoId: 10, empresaId: 1, precoProduto: 9.9, percentualDesconto: 0 };
  await insere('TABELA_PRECO_PRODUTO', preco);
  const linhas = (primeira: number) => `7891000315507\t${primeira}\t5\n7891000100102\t20\t2\n7891000100103\t10\t6`;
  const quantidades = () => p.excelDataDisponivel().map(({ quantidade }) => quantidade);
  await p.processTextInput(linhas(21));
  expect(quantidades()).toEqual([5, 2, 6]);
  await p.processTextInput(linhas(48));
  expect(quantidades()).toEqual([48, 20, 10]);
});

// SORO has no price here, so the first available entry is DIPIRONA. "Zona" is no heading for
// quantities, so 1 enters; under "Caixas" the 7 is read as "7 cx". The first option must lead back
// to just that reading, and its label tells which of the two it was.
it.each([
  { caso: 'no quantities', lista: 'Produto;Zona;Semanal\nDipirona 500mg;7;24\nSoro;8;12', antes: 1 },
  { caso: 'boxes', lista: 'Produto;Caixas;Semanal\nDipirona 500mg;7;24\nSoro;8;12', antes: '7 cx' },
])('a list with $caso can be read again as before a column was chosen', async ({ lista, antes }) => {
  const { p, escolhe, opcoes } = await abre();
  await p.processTextInput(lista);
  const pedida = () => p.excelDataDisponivel().map((e) => e.quantidadeEscrita ?? e.quantidade)[0];
  expect(pedida()).toBe(antes);
  await escolhe('Semanal');
  expect(pedida()).toBe(24);
  const [primeira] = await opcoes();
  expect(primeira).toBe(antes === 1 ? 'Nenhuma: entra 1 de cada' : 'Como está na lista');
  await escolhe(primeira);
  expect(pedida()).toBe(antes);
});

// Rows of bare numbers hold no product, so the seller gets a notice and the list read before stays
// as it was.
it('keeps the lists when the next one holds no products', async () => {
  const { p, celular } = await abre();
  await p.processTextInput(LISTA);
  await p.processTextInput('10;12,50\n20;13,50');
  expect(celular.avisos.at(-1)).toContain('Não encontramos produtos nessa lista');
  expect(p.excelDataDisponivel()).toHaveLength(1);
});

// 35 units are above the maximum of 20. With "precoPadrao" the product is left out and a notice
// names the limit. With the empty choice it goes in, marked with menorPreco, and there is no
// notice.
it.each([
  {
    escolha: 'precoPadrao',
    lista: [],
    avisos: [expect.stringContaining('<text>ACIMA do máximo</text>: <b>20 un.</b>')],
  },
  { escolha: '', lista: [{ produtoId: 1, menorPreco: true }], avisos: [] },
])('SAP: $escolha decides what happens to too large a quantity', async ({ escolha, lista, avisos }) => {
  const { p, fechou, celular } = await abre('SAP');
  await p.processTextInput('7891000315507\t35');
  const perguntas = TestBed.inject(MessageService);
  const { pergunta } = perguntas;
  perguntas.pergunta = async () => ({ botao: 'OK', valores: { valor: escolha } });
  // Only setTimeout is faked, so promises still settle and the call below can be awaited. It must
  // be faked before that call, so that timers started there can be run by hand; the notices are
  // compared only after that.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await p.touchAplicarXls();
  perguntas.pergunta = pergunta;
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect(fechou).toMatchObject([lista]);
  expect(celular.avisos).toEqual(avisos);
});
