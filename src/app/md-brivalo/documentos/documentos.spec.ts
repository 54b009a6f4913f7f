import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { textoDoPdf } from '../../../testes/texto-do-pdf';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { BoletoFileUtil } from './boleto-file.util';
import { NotaFileUtil } from './nota-file.util';
import { PdfFileUtil } from './pdf-file.util';
import { PlanilhaUtil } from './planilha.util';

let celular: CelularDeTeste;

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
      percDescontoAplicado: 17.7,
    });
  });

  it('goes out as PDF with its lines and its total', async () => {
    await TestBed.inject(PdfFileUtil).montandoPedidoParaPDF(9);
    const [pagina] = await textoDoPdf(celular.guardados[0]);
    expect(pagina).toContain('Cliente  5 - Drogaria Conceição');
    expect(pagina).toContain('Água oxigenada07892R$ 1.500,0017,7%R$ 1.234,50R$ 0,10R$ 2.469,20');
    expect(pagina).toContain('Total do pedido  R$ 2.469,20');
  });

  it('goes out as spreadsheet', async () => {
    await TestBed.inject(PlanilhaUtil).montandoPedidoParaPlanilha(9);
    expect(celular.guardados[0].name).toBe('Pedido 9.csv');
    expect(await celular.guardados[0].text()).toContain('101;Água oxigenada;;0789;2;1500;17,7;1234,5;0,1;2469,2');
  });

  it('that is gone is told, not exported', async () => {
    await TestBed.inject(PlanilhaUtil).montandoPedidoParaPlanilha(10);
    expect(celular.guardados).toEqual([]);
    expect(celular.avisos[0]).toContain('gerar a planilha do pedido!');
  });
});

describe('documents of the server', () => {
  const NOTA = 'GET http://fabricante.test/api/nota';
  const nota = {
    numeroNota: '4321',
    chnfe: '3527',
    dataEmissao: '2027-01-05',
    emitente: 'Acme',
    destinatario: 'Drogaria Conceição',
    cpfCnpj: '12',
    valorTotal: 10,
    itens: [{ produtoId: 101, nome: 'Água oxigenada', quantidade: 2, valor: 5, valorTotal: 10 }],
  };

  it('makes the invoice after the question', async () => {
    liga({ [NOTA]: nota });
    await TestBed.inject(NotaFileUtil).touchGerarNotaPedido(null, '4321');
    expect(celular.avisos[0]).toContain('Deseja gerar a nota 4321?');
    expect((await textoDoPdf(celular.guardados[0]))[0]).toContain('101Água oxigenada2R$ 5,00R$ 10,00');
  });

  it('makes nothing when the seller says no', async () => {
    liga({ [NOTA]: nota });
    celular.toques = ['Não'];
    await TestBed.inject(NotaFileUtil).touchGerarNotaPedido(77);
    expect(celular.guardados).toEqual([]);
  });

  it('tells that a bill has no boleto', async () => {
    liga({ 'GET http://fabricante.test/api/boleto': 404 });
    await TestBed.inject(BoletoFileUtil).getBoletoTitulo(-1);
    expect(celular.avisos).toEqual([expect.stringContaining('Ops! Um erro foi encontrado ao montar o boleto!')]);
  });
});
