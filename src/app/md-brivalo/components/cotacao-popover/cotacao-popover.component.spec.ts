/*
 * Checks which entries the quotation menu offers and which rejected products it finds. A helper
 * fills a test database with two products and the stock and prices of two companies, saves a
 * temporary order, and renders the menu over it with a fake quotation service. Each test varies
 * what that service answers, the imported list, or the number of companies in the order. Rejected
 * products arrive after asynchronous work, so the tests that expect them wait with espera.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { type Cotacao, CotacaoService } from '../../envio/cotacao.service';
import { PedidoUtil } from '../../util/pedido.util';
import { CotacaoPopoverComponent } from './cotacao-popover.component';

/** The menu over an order that was made from the quotation "a". */
async function abre(
  cotacoes: () => Promise<Partial<Cotacao>[]>,
  { itensPlanilha = null as string | null, outraEmpresa = false } = {},
) {
  TestBed.configureTestingModule({
    providers: [
      new CelularDeTeste().provedores,
      { provide: JanelaService, useValue: {} },
      { provide: Janela, useValue: new Janela(async () => undefined) },
      { provide: CotacaoService, useValue: { doLogin: cotacoes } },
    ],
  });
  await abreBancoDeTeste();
  // The seller and the flags are set before the component is created, because ngOnInit reads
  // usaModuloCotacao at once and returns early without it.
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define({ usaModuloCotacao: true, usaImportacaoExcelCsvPedido: true });
  await insere('PRODUTO', { id: 1, nome: 'GAZE' }, { id: 2, nome: 'SORO' });
  // Product 2 gets different figures in each company: 30 units at 9 in company 1, and 70 units at
  // 8 in company 2. A result then shows which company it was taken from.
  for (const [empresaId, quantidade, precoProduto] of [
    [1, 30, 9],
    [2, 70, 8],
  ]) {
    // Gives price tables 10 and 20, the ids that the parts of the order name below.
    const tabelaPrecoId = 10 * empresaId;
    await insere('TABELA_PRECO', { id: tabelaPrecoId, empresaId, dataHoraFim: '2999-01-01', restringeCliente: 0 });
    await insere('TABELA_PRECO_PRODUTO', { produtoId: 2, tabelaPrecoId, empresaId, precoProduto });
    await insere('estoque_lote', { produtoId: 2, empresaId, quantidade });
  }
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  // Only the part of company 1 carries the key 'a', which ties the order to its quotation. The
  // second part has no key.
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, itensPlanilha }, [
    { empresaId: 1, tabelaPrecoId: 10, pedidoZeltUUID: 'a' },
    ...(outraEmpresa ? [{ empresaId: 2, tabelaPrecoId: 20 }] : []),
  ]);
  const tela = TestBed.createComponent(CotacaoPopoverComponent);
  tela.componentRef.setInput('atualizaPedido', async () => undefined);
  tela.componentRef.setInput('touchAbrirItem', () => undefined);
  await tela.whenStable();
  // The labels are read anew at each call, so espera can poll until a late entry appears.
  const entradas = () =>
    [...(tela.nativeElement as HTMLElement).querySelectorAll('ion-label')].map((e) => e.textContent);
  return { p: tela.componentInstance, entradas };
}

/**
 * Builds a quotation of products 1 and 2 in which only the product given as recusado bears the
 * code 'RE'.
 */
const cotacao = (uuid: string, recusado: number) => ({
  uuid,
  json: JSON.stringify({
    itemPedidoDTOs: [{ produtoId: 1 }, { produtoId: 2 }].map((item) => ({
      ...item,
      itemPedidoTempHelperCodNeg: item.produtoId === recusado ? 'RE' : undefined,
    })),
  }),
});

it('offers what the client has rejected in the quotation of the order', async () => {
  // The order of the answers matters: 'b' belongs to another order and must be skipped, and of the
  // two with key 'a' the first one counts, so product 2 is expected and not product 1.
  const { p, entradas } = await abre(async () => [cotacao('b', 1), cotacao('a', 2), cotacao('a', 1)], {
    itensPlanilha: '[{"search":"x"}]',
  });
  await espera(() => expect(p.itensRejeitados()).toMatchObject([{ id: 2, nome: 'SORO' }]));
  await espera(() => expect(entradas()).toContain('Itens Rejeitados'));
  expect(entradas()).toContain('Conciliação');
});

it('shows a rejected product with the stock of the company that it would come from', async () => {
  const { p } = await abre(async () => [cotacao('a', 2)], { outraEmpresa: true });
  // Expects 30 and 9, the figures of company 1. Neither company 2's 70 and 8 nor a summed stock of
  // 100 would pass.
  await espera(() => expect(p.itensRejeitados()).toMatchObject([{ estoque: 30, preco: 9 }]));
});

it.each([null, '', '[]', 'truncated ['])(
  'works without a connection and without an imported list (%j)',
  async (lista) => {
    const { entradas } = await abre(() => Promise.reject(new Error('offline')), { itensPlanilha: lista });
    // The exact list also proves that neither the rejected items nor the reconciliation is
    // offered, and that the failed request does not break the menu.
    expect(entradas()).toEqual(['Importar Cotação', 'Exportar Excel', 'Criar Link']);
  },
);
