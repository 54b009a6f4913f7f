/*
 * Runs the exports of orders, invoices and boletos from end to end, on a test database, a fake
 * phone and a fake server. A test calls the export, then reads the file that the phone kept in
 * `guardados` or the message it showed in `avisos`. `liga` has to come before the first injection
 * of a test, because it configures the `TestBed`. The orders get it from `beforeEach`; the
 * server's documents call it themselves, each with its own answers.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { textoDoPdf } from '../../../testes/texto-do-pdf';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { BoletoFileUtil } from './boleto-file.util';
import { NotaFileUtil } from './nota-file.util';
import { PdfFileUtil } from './pdf-file.util';
import { PlanilhaUtil } from './planilha.util';

let celular: CelularDeTeste;

/**
 * Makes a new phone that taps 'Sim' at the first question. A test that wants another tap must set
 * `toques` after this call, or the new phone replaces it.
 */
function liga(respostas = {}): void {
  celular = new CelularDeTeste();
  celular.toques = ['Sim'];
  TestBed.configureTestingModule({ providers: [celular.provedores, new ServidorFalso(respostas).provedores] });
  TestBed.inject(CargaInicialUtil).dadosGerais = { identificadorConta: 'acme', emTipoIntegracao: 'SAP' } as DadosGerais;
}

describe('an order', () => {
  beforeEach(async () => {
    liga();
    await abreBancoDeTeste();
    // The total agrees with the line inserted below: 2 × (1234.5 + 0.1) = 2469.2. The discount
    // agrees too, as 1500 less 17.7 % is 1234.5.
    await insere('pedido_temp', {
      id: 9,
      clienteId: 5,
      vendedorId: 57,
      dataPedido: '05/01/2027 10:00',
      valorTotal: 2469.2,
    });
    await insere('CLIENTE', { id: 5, razaoSocial: 'Drogaria Conceição' });
    await insere('PRODUTO', { id: 101, nome: 'Água oxigenada', codigoBarra: '0789' });
    await insere('item_pedido_temp', {
      pedidoTempId: 9,
      produtoId: 101,
      quantidadeComprada: 2,
      valor: 1500,
      valorLiquidoItem: 1234.5,
      valorSt: 0.1,
      // Charged as ST: it has no column of its own.
      valorProdutoRessarcimento: 0.1,
      percDescontoAplicado: 17.7,
    });
  });

  it('goes out as PDF with its lines and its total, prices with the decimals of the account', async () => {
    // Set before the document is made. The three decimals reach the prices and the ST, while the
    // line total and the order total keep two.
    TestBed.inject(ValidaFlagsUtil).define({ casasDecimais: 3 });
    await TestBed.inject(PdfFileUtil).montandoPedidoParaPDF(9);
    const [pagina] = await textoDoPdf(celular.guardados[0]);
    expect(pagina).toContain('Cliente  5 - Drogaria Conceição');
    // The text of the PDF runs the cells together without a separator: '07892' is the bar code
    // 0789 followed by the quantity 2.
    expect(pagina).toContain('Água oxigenada07892R$ 1.500,00017,7%R$ 1.234,500R$ 0,100R$ 2.469,20');
    expect(pagina).toContain('Total do pedido  R$ 2.469,20');
  });

  it('goes out as spreadsheet', async () => {
    await TestBed.inject(PlanilhaUtil).montandoPedidoParaPlanilha(9);
    expect(celular.guardados[0].name).toBe('Pedido 9.csv');
    // The spreadsheet has bare numbers with a decimal comma and no currency. The empty cell after
    // the name is the supplier, which this product lacks.
    expect(await celular.guardados[0].text()).toContain('101;Água oxigenada;;0789;2;1500;17,7;1234,5;0,1;2469,2');
  });

  it('has a block for each company, bonus and kit, whose values make up the total', async () => {
    // The values follow from the id: company 3 is worth 30 and company 4 is worth 40, so a mix-up
    // shows in every field.
    const parte = (id: number, empresa: string) => ({
      id,
      pedidoTempId: 10,
      empresaDescricaoStr: empresa,
      tabelaPrecoNomeStr: `TABELA ${id}`,
      prazoDescricaoStr: `${id} dias`,
      valorTotal: id * 10,
    });
    // 100 is made up of 30 and 40 for the companies and 30 for the kit. Bonuses add nothing.
    await insere('pedido_temp', { id: 10, clienteId: 5, dataPedido: '05/01/2027', valorTotal: 100 });
    await insere('pedido_temp_multiempresa', parte(3, 'MATRIZ'), parte(4, 'FILIAL'));
    const linha = { pedidoTempId: 10, produtoId: 101, valor: 10, valorLiquidoItem: 10, valorSt: 0 };
    // The lines of FILIAL go in before those of MATRIZ, yet MATRIZ is expected first, so the order
    // of insertion must not decide the order of blocks. The first line also splits: 4 units are
    // paid for, and 1 goes to the bonus block.
    await insere(
      'item_pedido_temp',
      { ...linha, pedidoTempMultiempresaId: 4, quantidadeComprada: 4, quantidadeBonificada: 1 },
      { ...linha, pedidoTempMultiempresaId: 3, quantidadeComprada: 3 },
      { ...linha, pedidoTempMultiempresaId: 3, quantidadeComprada: 0, quantidadeBonificada: 6 },
    );
    await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', {
      ...linha,
      pedidoTempMultiempresaId: 4,
      quantidadeComprada: 7,
    });
    // The combo names no company. Its 8 units are expected among the bonuses of the first one, and
    // so are the 9 gift units of the kit below.
    await insere('ITENS_COMBO_PEDIDO_TEMP', { pedidoTempId: 10, produtoId: 101, quantidadeComprada: 8 });
    const kit = { pedidoTempId: 10, cod_cond: 'K1' };
    await insere('KIT_PEDIDO_TEMP', { ...kit, empresaId: 2, prazoDescricaoStr: '5 dias', valorTotalBruto: 30 });
    await insere('ITEM_KIT_PEDIDO_TEMP', { ...linha, cod_cond: 'K1', quantidadeComprada: 3 });
    await insere('brinde_item_kit_pedido_temp', { ...kit, produtoId: 102, quantidadeBrinde: 9 });
    await insere('PRODUTO', { id: 102, nome: 'Zinco' });
    // Two kits share the code K1. Only the one of company 2, which the order's kit names, may give
    // the title; 'OUTRO' on the paper would mean that the company was ignored.
    await insere('cond_kit', { cod_cond: 'K1', empresaID: 1, descricao: 'OUTRO' });
    await insere('cond_kit', { cod_cond: 'K1', empresaID: 2, descricao: 'KIT VERÃO' });

    await TestBed.inject(PlanilhaUtil).montandoPedidoParaPlanilha(10);
    // Blocks are parted by an empty line. Taking out the name and bar code of product 101 keeps
    // the expected rows short; product 102 keeps its name.
    const blocos = (await celular.guardados[0].text()).replaceAll('Água oxigenada;;0789;', '').split('\r\n\r\n');
    const colunas = 'Cód.;Produto;Fornecedor;Cód. de barras;Qtd.;Preço;Desc.;Líquido;ST;Total';
    // The first block is the header of the order, which this test leaves aside. The column titles
    // repeat in the blocks and are filtered out.
    expect(blocos.slice(1).map((bloco) => bloco.split('\r\n').filter((texto) => texto !== colunas))).toEqual([
      ['MATRIZ', 'Tabela de preço;TABELA 3', 'Prazo;3 dias', '101;3;10;;10;0;30', 'Subtotal;30'],
      ['FILIAL', 'Tabela de preço;TABELA 4', 'Prazo;4 dias', '101;4;10;;10;0;40', 'Subtotal;40'],
      ['KIT VERÃO', 'Prazo;5 dias', '101;3;10;;10;0;30', 'Subtotal;30'],
      ['Bonificação - MATRIZ', '101;8;;;;;', '101;6;;;;;', '102;Zinco;;;9;;;;;'],
      ['Bonificação - FILIAL', '101;7;;;;;', '101;1;;;;;'],
      ['Pedido com;3 itens · 1 kit', 'Total do pedido;100'],
    ]);
  });

  it('that is gone is told, not exported', async () => {
    // Nothing was inserted with the id 11, so the export has no order to read.
    await TestBed.inject(PlanilhaUtil).montandoPedidoParaPlanilha(11);
    expect(celular.guardados).toEqual([]);
    expect(celular.avisos[0]).toContain('gerar a planilha do pedido!');
  });
});

describe('documents of the server', () => {
  // The fake server finds its answer by method and address in one string.
  const NOTA = 'GET http://fabricante.test/api/nota';
  const nota = {
    numeroNota: '4321',
    chnfe: '3527',
    dataEmissao: '2027-01-05',
    emitente: 'Acme',
    destinatario: 'Drogaria Conceição',
    cpfCnpj: '12',
    valorTotal: 12.3,
    itens: [{ produtoId: 101, nome: 'Água oxigenada', quantidade: 2, valor: 5, valorTotal: 10 }],
  };

  it('makes the invoice after the question', async () => {
    liga({ [NOTA]: nota });
    // Without an order id the invoice is asked for by its number, which also shows in the
    // question.
    await TestBed.inject(NotaFileUtil).touchGerarNotaPedido(null, '4321');
    expect(celular.avisos[0]).toContain('Deseja gerar a nota 4321?');
    const [pagina] = await textoDoPdf(celular.guardados[0]);
    expect(pagina).toContain('101Água oxigenada2R$ 5,00R$ 10,00');
    // ST and the rest are what the invoice total has beyond its items: 12.30 − 10.00 = 2.30.
    expect(pagina).toContain('Produtos  R$ 10,00ST e outros  R$ 2,30Total da nota  R$ 12,30');
  });

  it('makes nothing when the seller says no', async () => {
    liga({ [NOTA]: nota });
    // Replaces the 'Sim' that `liga` has just set.
    celular.toques = ['Não'];
    await TestBed.inject(NotaFileUtil).touchGerarNotaPedido(77);
    expect(celular.guardados).toEqual([]);
  });

  it('tells that a bill has no boleto', async () => {
    liga({ 'GET http://fabricante.test/api/boleto': 404 });
    await TestBed.inject(BoletoFileUtil).getBoletoTitulo(-1);
    // Compares the whole list, so a second message beside this one would fail the test.
    expect(celular.avisos).toEqual([expect.stringContaining('Ops! Um erro foi encontrado ao montar o boleto!')]);
  });
});
