/*
 * Prepares tests of the negotiation window: a database with one client, company, product and
 * budget, two price tables, and an open order on the first of them. TestBed is configured before
 * anything is injected, and account data, flags and rows are in place before the order is created.
 * The returned object shares its fake phone with the app, so a test can read the warnings and
 * change the taps while it runs.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { InsercaoDaConta } from '../app/md-brivalo/precos/insercao-da-conta';
import { DetalheProdutoPage } from '../app/md-brivalo/components/negociacao/detalhe-produto.page';
import type { Desfecho, NegociacaoBase } from '../app/md-brivalo/components/negociacao/negociacao-base';
import type { ClienteModel } from '../app/md-brivalo/model/cliente.model';
import type { PedidoTempModel } from '../app/md-brivalo/model/pedido.model';
import type { ProdutoModel, TabelaPrecoProdutoModel } from '../app/md-brivalo/model/produto.model';
import { ItemPedidoTempRepository } from '../app/md-brivalo/repositories/item-pedido-temp.repository';
import { PedidoUtil } from '../app/md-brivalo/util/pedido.util';
import { CargaInicialUtil, type DadosGerais } from '../app/public/conta/carga-inicial.util';
import type { FlagsDaConta } from '../app/public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../app/public/conta/valida-flags.util';
import { Janela, JanelaService } from '../app/public/lib/zumel/janela.service';
import { abreBancoDeTeste, insere } from './abre-banco-de-teste';
import { CelularDeTeste } from './celular-de-teste';

export const DIPIRONA = { id: 1, nome: 'DIPIRONA' };

/**
 * Each part is spread over a default row, so a test names only what differs. An estoque of 0 is
 * kept, since only undefined takes the default of 50.
 */
export interface Situacao {
  emTipoIntegracao?: string;
  flags?: Partial<FlagsDaConta>;
  preco?: Partial<TabelaPrecoProdutoModel>;
  pedido?: Partial<PedidoTempModel>;
  produto?: Partial<ProdutoModel>;
  cliente?: Partial<ClienteModel>;
  estoque?: number;
}

/** An open order, a product at 100 with at most 10 % off and 50 units in stock, and a seller with a budget of 200. */
export async function abrePedidoComProduto({
  emTipoIntegracao = 'DEMONSTRACAO',
  flags = {},
  preco = {},
  pedido = {},
  produto = {},
  cliente = {},
  estoque = 50,
}: Situacao = {}) {
  const celular = new CelularDeTeste();
  // The callback given to Janela appends its result here, so a test sees how often it ran and with
  // what.
  const fechou: (Desfecho | undefined)[] = [];
  TestBed.configureTestingModule({
    providers: [
      { provide: Janela, useValue: new Janela<Desfecho>(async (resultado) => void fechou.push(resultado)) },
      { provide: JanelaService, useValue: {} },
      celular.provedores,
    ],
  });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao,
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define(flags);
  // A different id in cliente or produto is not carried over: the order stays on client 5, and the
  // stock and price rows on product 1.
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João', uf: 'PR', ...cliente });
  await insere('empresa', { id: 1, razaoSocial: 'Solvéria', fantasia: 'Solvéria' });
  await insere('fabricante', { id: 9, nome: 'LABORATÓRIO NORTE' });
  await insere('PRODUTO', { ...DIPIRONA, fabricanteId: 9, controlado: 0, percRessarcimento: 12, ...produto });
  await insere('VERBA_VENDEDOR', { id: 1, vendedorId: 57, empresaId: 1, valorDisponivel: 200, limite_comissao: 5 });
  await insere('estoque_lote', { id: 1, produtoId: 1, empresaId: 1, quantidade: estoque, lote: 'A1' });
  const tabela = { empresaId: 1, dataHoraFim: '2999-12-31 23:59:59', restringeCliente: 0, negociaDesconto: 1 };
  await insere(
    'TABELA_PRECO',
    {
      id: 10,
      descricao: 'GERAL',
      acessaOutrasCondicoes: 1,
      acessivelOutrasCondicoes: 0,
      valorMinimoPedido: 0,
      ...tabela,
    },
    {
      id: 11,
      descricao: 'OFERTA',
      acessaOutrasCondicoes: 0,
      acessivelOutrasCondicoes: 1,
      valorMinimoPedido: 0,
      ...tabela,
    },
  );
  const doProduto = { produtoId: 1, empresaId: 1, precoCusto: 57, comissao: 3, percentualDescontoAVista: 0 };
  // preco changes only the row of table 10 and is spread last, so it reaches the shared columns
  // too: with precoCusto 70 that row costs 70, while the row of table 11 stays at 57.
  await insere(
    'TABELA_PRECO_PRODUTO',
    { id: 1, tabelaPrecoId: 10, precoProduto: 100, percentualDesconto: 10, ...doProduto, ...preco },
    { id: 2, tabelaPrecoId: 11, precoProduto: 80, percentualDesconto: 0, ...doProduto },
  );
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  // The list stays at company 1 and table 10 even where pedido names others.
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, tabelaPrecoId: 10, ...pedido }, [
    { empresaId: 1, tabelaPrecoId: 10 },
  ]);

  return {
    avisos: celular.avisos,
    fechou,
    pedidoUtil,
    itens: TestBed.inject(ItemPedidoTempRepository),
    // Replaces the taps instead of adding to them, and counts for dialogs opened from then on.
    responde: (botao: string) => (celular.toques = [botao]),
    // J only types the result; which component is created depends on the janela argument.
    async janela<J extends NegociacaoBase = DetalheProdutoPage>(
      entradas: Record<string, unknown> = {},
      janela: Type<NegociacaoBase> = DetalheProdutoPage,
    ) {
      const tela = TestBed.createComponent(janela);
      tela.componentRef.setInput('insercao', await TestBed.inject(InsercaoDaConta).insercao());
      tela.componentRef.setInput('produtoListagem', { ...DIPIRONA });
      // Set last, so a test can also replace insercao or produtoListagem.
      for (const [nome, valor] of Object.entries(entradas)) tela.componentRef.setInput(nome, valor);
      await tela.whenStable();
      return tela.componentInstance as J;
    },
  };
}
