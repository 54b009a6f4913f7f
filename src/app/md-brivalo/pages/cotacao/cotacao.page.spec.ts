/*
 * Drives CotacaoPage without rendering it, on a test database, with a fake server and a fake phone
 * that records the alerts. The first test deletes a quotation and checks that the question
 * mentions money already paid, and that nothing is deleted while the payment is unknown. The
 * second turns a quotation into an order and checks the notice about what has changed since.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { PedidoUtil } from '../../util/pedido.util';
import { CloneParaClientes } from '../cliente/clone-para-clientes';
import { AbrePedido } from '../pedido/abre-pedido';
import type { CotacaoAberta } from './cotacao-aberta';
import { CotacaoPage } from './cotacao.page';

const API = 'http://fabricante.test/api/';
/**
 * A 404 with this message means that nothing was paid, unlike a lost connection, which leaves the
 * question open.
 */
const DESCONHECIDO = new HttpErrorResponse({
  status: 404,
  error: { mensagem: 'Pedido não encontrado na base de dados.' },
});

// The last two cases share pagamento 0 but differ in outcome: with an order on the device the
// payment is not looked up, so the missing connection does not matter.
it.each([
  {
    caso: 'nothing was paid',
    pagamento: DESCONHECIDO,
    aviso: /^Deseja excluir a cotação\?.*em nenhum pedido/s,
    exclui: true,
  },
  {
    caso: 'its client has paid',
    pagamento: { statusPagamento: 'APROVADO', valorPago: 99.9 },
    aviso: /já pagou R\$\s99,90.*só a distribuidora pode\s+devolver.*Deseja excluir/s,
    exclui: true,
  },
  { caso: 'nobody knows', pagamento: 0, aviso: /Sem conexão/, exclui: false },
  {
    caso: 'the order is still here',
    comPedido: true,
    pagamento: 0,
    aviso: /^Deseja excluir a cotação\?$/,
    exclui: true,
  },
])('deletes a quotation after a word about its money: $caso', async ({ pagamento, aviso, exclui, comPedido }) => {
  const json = JSON.stringify({ clienteIdStr: '5', itemPedidoDTOs: [] });
  const servidor = new ServidorFalso({
    [`GET ${API}cotacao`]: [{ id: 77, uuid: 'u', status: 'PENDENTE', json }],
    [`GET ${API}pagamento/u`]: pagamento,
    [`DELETE ${API}cotacao/77`]: { id: 77 },
  });
  const celular = new CelularDeTeste();
  // The label of the confirm button, which the page passes to alertaComRetorno; the deletion goes
  // on only after it is tapped.
  celular.toques = ['Excluir'];
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { usuarioVendedores: [{ vendedorId: 57 }] } as DadosGerais;
  // The order is tied to the quotation by the uuid 'u' in the second table, which is what makes
  // the page skip the payment lookup.
  if (comPedido) {
    await insere('pedido_temp', { id: 3 });
    await insere('pedido_temp_multiempresa', { pedidoTempId: 3, pedidoZeltUUID: 'u' });
  }
  // The page fills its fields with inject(), which works only inside an injection context.
  const pagina = TestBed.runInInjectionContext(() => new CotacaoPage());
  await pagina['cotacaoAbertas'].carrega();
  await pagina['touchApagarCotacao'](pagina['cotacaoAbertas'].linhas()[0]);
  // Only the first alert is compared, because a successful deletion adds another one after it.
  expect(celular.avisos[0]).toMatch(aviso);
  expect(pagina['cotacaoAbertas'].linhas()).toHaveLength(exclui ? 0 : 1);
});

it('says what has changed since the quotation that becomes an order', async () => {
  // Product 1 is quoted from price table 1 and product 2 from table 2. Only table 1 is inserted
  // below, so exactly one line has lost its price.
  const itens = [1, 2].map((produtoId) => ({ produtoId, empresaId: 1, tabelaPrecoId: produtoId, valor: 10 }));
  const jsonCotacao = {
    ...{ clienteId: 5, clienteIdStr: '5', vendedorId: 57, empresaId: 1, tabelaPrecoId: 1 },
    pedidosTempMultiempresa: [{ empresaId: 1, tabelaPrecoId: 1 }],
    itemPedidoDTOs: itens.map((item) => ({ ...item, quantidadeComprada: 1, valorLiquidoItem: 10, valorSt: 0 })),
  };
  const servidor = new ServidorFalso({});
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      servidor.provedores,
      { provide: CloneParaClientes, useValue: { validaCotacao: async () => true } },
      {
        provide: AbrePedido,
        // The default parameter is evaluated while the factory runs, where inject() is allowed.
        // The stub must really open the order through PedidoUtil, since the notice is skipped
        // unless the open order is the new one.
        useFactory: (pedidoUtil = inject(PedidoUtil)) => ({
          podeComecar: async () => true,
          abrirPedido: (id: number) => pedidoUtil.abrePedidoSelecionado(id),
        }),
      },
    ],
  });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    ...{ emTipoIntegracao: 'DEMO', vendedorEscolhido: { vendedorId: 57 } },
    usuarioVendedores: [{ vendedorId: 57 }],
  } as DadosGerais;
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
  await insere('PRODUTO', { id: 1, nome: 'Gaze' }, { id: 2, nome: 'Soro' });
  // Both products have the same stock, so the missing price table is the difference between the
  // two lines.
  const lote = { empresaId: 1, quantidade: 9 };
  await insere('estoque_lote', { id: 1, produtoId: 1, ...lote }, { id: 2, produtoId: 2, ...lote });
  // The far end date keeps this table valid whenever the test runs.
  await insere('TABELA_PRECO', { id: 1, empresaId: 1, dataHoraFim: '2999-01-01' });
  await insere('TABELA_PRECO_PRODUTO', { id: 1, produtoId: 1, tabelaPrecoId: 1, empresaId: 1, precoProduto: 10 });
  const pagina = TestBed.runInInjectionContext(() => new CotacaoPage());
  await pagina['touchNovoPedidoCotacao']({ uuid: 'u', status: 'EM_ANALISE', jsonCotacao } as unknown as CotacaoAberta);
  // The whole list is compared, so any further alert, for instance about product 1, would fail the
  // test.
  expect(celular.avisos).toEqual([expect.stringMatching(/em 1 item: <b>a tabela de preço acabou<.*mantém os preços/s)]);
});
