/*
 * Times repository queries against a database file made beforehand and writes the figures as JSON;
 * both paths come from environment variables, which must be set. The function consultas takes an
 * order from that database, prepares the shared app state once and returns named functions, so
 * that none of the listed queries runs before the test calls it. The test runs each one five times
 * in a row and keeps the median time, together with the statements that the driver recorded in the
 * last run.
 */
import { INTEGRACAO_PADRAO } from '../app/md-brivalo/integracoes/padrao';
import { writeFileSync } from 'node:fs';
import { TestBed } from '@angular/core/testing';
import { ClienteRepository } from '../app/md-brivalo/repositories/cliente.repository';
import { ItemPedidoTempRepository } from '../app/md-brivalo/repositories/item-pedido-temp.repository';
import { ItemPedidoRepository } from '../app/md-brivalo/repositories/item-pedido.repository';
import type { PedidoTempMultiEmpresaModel } from '../app/md-brivalo/model/pedido.model';
import type { FiltroProdutos } from '../app/md-brivalo/repositories/filtro-produtos';
import { PedidoTempRepository } from '../app/md-brivalo/repositories/pedido-temp.repository';
import { ProdutoRepository } from '../app/md-brivalo/repositories/produto.repository';
import { PromocaoRepository } from '../app/md-brivalo/repositories/promocao.repository';
import { CheckVendaGarantidaRepository } from '../app/md-brivalo/repositories/repositorios-de-sugestoes';
import { VendasRepository } from '../app/md-brivalo/repositories/vendas.repository';
import { TabelaPrecoProdutoRepository } from '../app/md-brivalo/repositories/tabela-preco-produto.repository';
import { PedidoTempUtil } from '../app/md-brivalo/repositories/pedido-temp.util';
import { PedidoUtil } from '../app/md-brivalo/util/pedido.util';
import { PrecosDaLista } from '../app/md-brivalo/precos/precos-da-lista';
import { DriverSqlite, type ResultadoSql } from '../app/public/providers/banco/driver-sqlite';
import type { Trecho } from '../app/public/providers/banco/trecho';
import { SQLiteBrivaloProvider } from '../app/public/providers/sqlite-brivalo.provider';
import { CargaInicialUtil, type DadosGerais } from '../app/public/conta/carga-inicial.util';
import { dataDoBanco } from '../app/public/util/dia';
import { ValidaFlagsUtil } from '../app/public/conta/valida-flags.util';
import { DriverMemoria } from './driver-memoria';

/* `npm run bench -- consultas` makes the account, runs this file and shows the figures. */

const REPETICOES = 5;

/** Opens the account's file, and remembers the statements so that they can run once more without the app. */
class DriverDaMedida extends DriverMemoria {
  comandos: Trecho[] = [];

  protected override readonly arquivo = process.env['MEDIDA_BANCO']!;

  override executar(nome: string, comando: Trecho): Promise<ResultadoSql> {
    // Recorded before it runs, so a statement that fails is in the list too.
    this.comandos.push(comando);
    return super.executar(nome, comando);
  }
}

// The limit of 300,000 ms, five minutes, covers all queries with their repetitions.
it('times the heaviest lists and searches', { timeout: 300_000 }, async () => {
  // Must come before the first inject, so that whatever asks for DriverSqlite gets the one
  // recording instance that the cast below relies on.
  TestBed.configureTestingModule({ providers: [{ provide: DriverSqlite, useClass: DriverDaMedida }] });
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  banco.nomeDataBase = 'grande';
  await banco.initDatabase();
  const driver = TestBed.inject(DriverSqlite) as DriverDaMedida;
  const medidas = [];
  for (const [nome, consulta] of Object.entries(await consultas())) {
    const tempos: number[] = [];
    let linhas: unknown;
    for (let i = 0; i < REPETICOES; i++) {
      // A new array for each run instead of emptying the old one: medidas keeps a reference to the
      // last array, and clearing it in place would wipe the statements already noted for the query
      // before.
      driver.comandos = [];
      // The clock covers the whole repository call, with the work done in TypeScript, not just the
      // time in SQLite.
      const inicio = performance.now();
      linhas = await consulta();
      tempos.push(performance.now() - inicio);
    }
    // The comparator is needed because sort compares as text by default, which puts 10 before 9.
    // With five runs the index is 5 >> 1 = 2: times of 90, 12, 11, 13 and 12 sort to 11, 12, 12,
    // 13, 90 and give 12, so one slow first run does not count.
    const ms = tempos.sort((a, b) => a - b)[REPETICOES >> 1];
    // A result that is not a list, such as a single total, counts as one row.
    medidas.push({ nome, linhas: Array.isArray(linhas) ? linhas.length : 1, ms, comandos: driver.comandos });
  }
  // Written once, after the last query; if one throws, no figures are written at all.
  writeFileSync(process.env['MEDIDA_SAIDA']!, JSON.stringify(medidas));
});

async function consultas(): Promise<Record<string, () => Promise<unknown>>> {
  const pedidos = TestBed.inject(PedidoTempRepository);
  const produtos = TestBed.inject(ProdutoRepository);
  const clientes = TestBed.inject(ClienteRepository);
  const itens = TestBed.inject(ItemPedidoTempRepository);
  const vendas = TestBed.inject(VendasRepository);
  const itensDevolvidos = TestBed.inject(ItemPedidoRepository);
  const promocoes = TestBed.inject(PromocaoRepository);
  const tabelas = TestBed.inject(TabelaPrecoProdutoRepository);

  // The account must have at least one order, and this order at least one line, or the
  // destructuring below throws.
  const [pedido] = await pedidos.findAllPedidos();
  const { vendedorId, clienteId, empresaId } = pedido;
  const [{ produtoId }] = await itens.findAllBy({ pedidoTempId: pedido.id });
  const empresas = String(empresaId);
  const [inicio, fim] = [dia(90), dia(0)];
  const ano = { inicio: dia(365), fim };
  // Account, order and flags are set here once, outside the timed functions, so that preparing
  // them is not part of the figures.
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId } } as DadosGerais;
  TestBed.inject(PedidoTempUtil).pedidoTemp.set(pedido);
  TestBed.inject(ValidaFlagsUtil).define({
    retemEstoquePedidosTemporarios: true,
    exibeDescontoMedioRelatoriosDeVendas: true,
  });
  TestBed.inject(PedidoUtil).pedidosTempMultiempresa.set([pedido as unknown as PedidoTempMultiEmpresaModel]);
  const precos = TestBed.inject(PrecosDaLista).quais(pedido);
  // The outer call fixes the filter, the companies and the prices; the inner one, which is timed,
  // runs the search. A limite in the filter would replace the 50. Companies go in as a text such
  // as '1,2', and the prices must be given along with them, since the default ones were made for
  // the order.
  const busca =
    (filtro: FiltroProdutos, empresasIds = empresas, doPedido = precos) =>
    () =>
      produtos.findAllMultiEmpresaComFiltro({ limite: 50, ...filtro }, empresasIds, pedido, false, doPedido);
  const { tabelaPrecoId } = pedido;
  // Prices for companies 1 and 2, both with the price table of the order.
  const deDuas = tabelas.precosDeNovasLinhas(
    clienteId,
    [1, 2].map((id) => ({ empresaId: id, tabelaPrecoId })),
  );

  // The keys label the figures, and the queries run in this order. The page in the middle of the
  // list presumes more than 15,000 products; with fewer it would come back empty.
  return {
    'Produtos: primeira página': busca({}),
    'Produtos: página no meio da lista': busca({ offset: 15_000 }),
    'Produtos: busca por nome': busca({ texto: 'acido' }),
    'Produtos: busca sem resultado': busca({ texto: 'xyzxyz', opcoes: ['Desc', 'Barra', 'P.A', 'Ref'] }),
    'Produtos: busca por fornecedor': busca({ texto: 'al', opcoes: ['Forn'] }),
    'Produtos: só com estoque': busca({ apenasComEstoque: true }),
    'Produtos: por fornecedor': busca({ ordem: 'fornecedor' }),
    'Produtos: por estoque': busca({ ordem: 'estoque' }),
    'Produtos: primeira página, de duas empresas': busca({}, '1,2', deDuas),
    'Produtos: só com estoque, de duas empresas': busca({ apenasComEstoque: true }, '1,2', deDuas),
    'Produtos: por estoque, de duas empresas': busca({ ordem: 'estoque' }, '1,2', deDuas),
    'Produtos: melhores preços do cliente': () =>
      produtos.findAllComPreco(empresaId, pedido, tabelas.precosDaParte(clienteId, { empresaId, tabelaPrecoId: 0 })),
    'Produtos: total da busca': () => produtos.countAllProdutos(pedido),
    'Produtos: página da contagem': () => produtos.findAllWithEmpresa('1,2', { limite: 40, vendedorId }),
    'Produtos: positivados em 90 dias': () => produtos.findAllByProdutosPositivados({ inicio, fim }, vendedorId),
    'Clientes: lista do vendedor': () => clientes.findAllWithEnderecoTitulo(vendedorId),
    'Clientes: não positivados em 90 dias': () => clientes.findAllByNaoPositivados({ inicio, fim, vendedorId }),
    'Negociação: preços do produto': () => tabelas.findAllParaNegociacao(produtoId, clienteId, pedido),
    'Negociação: promoções do produto': () => promocoes.findAllPassos({ produtoId, clienteId, soConcedidas: false }),
    'Pedidos: lista': () => pedidos.findAllPedidos(),
    'Pedidos: linhas do pedido': () => itens.findAllItemPedidoTemp(pedido.id),
    'Pedidos: prazo médio': () => itens.findPrazoMedioPedidoSAP(pedido.id, INTEGRACAO_PADRAO),
    'Sugestões: mais vendidos': () =>
      TestBed.inject(CheckVendaGarantidaRepository).findAllCheckVendaGarantida(clienteId, empresaId, true),
    'Relatório: total de vendas do ano': () => vendas.total(ano),
    'Relatório: vendas do ano por cliente': () => vendas.vendas({ agrupa: 'cliente', periodo: ano }),
    'Relatório: vendas do ano por pedido': () => vendas.vendas({ agrupa: 'pedido', periodo: ano }),
    'Relatório: vendas do ano por produto': () => vendas.vendas({ agrupa: 'produto', periodo: ano }),
    'Relatório: vendas do ano por marca': () => vendas.vendas({ agrupa: 'marca', periodo: ano }),
    'Relatório: clientes positivados no ano': () => clientes.findAllByPositivados(ano),
    'Relatório: último preço do cliente': () => itensDevolvidos.findOneUltimoPrecoDoCliente(produtoId, clienteId),
  };
}

function dia(atras: number): string {
  // One day is 24 × 60 × 60 × 1000 = 86,400,000 ms, so dia(0) is today and dia(90) lies ninety
  // days back.
  return dataDoBanco(new Date(Date.now() - atras * 86_400_000));
}
