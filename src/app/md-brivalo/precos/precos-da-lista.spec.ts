/*
 * Checks which price, maximum discount, origin and stock a product ends up with, from an order's
 * companies and tables or from a choice made without an order. The cases share one small set of
 * products, price tables and a term, loaded afresh into a test database before each of them. Each
 * case then adds its own stock, flags, client and order parts, and runs three steps in sequence:
 * `quais` settles which prices to look for, `findByIds` reads the product with them, and
 * `completa` turns what was read into the final figures.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import type { ClienteModel } from '../model/cliente.model';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { ProdutoRepository } from '../repositories/produto.repository';
import { PedidoUtil } from '../util/pedido.util';
import { type EscolhaDePreco, PrecosDaLista } from './precos-da-lista';

describe('PrecosDaLista', () => {
  const pedido = { id: 1, clienteId: 5, empresaId: 1, tabelaPrecoId: 1, codigoPrazo: 30 } as PedidoTempModel;
  const parte = (empresaId: number, tabelaPrecoId: number) =>
    ({ empresaId, tabelaPrecoId, empresaDescricaoStr: `EMPRESA ${empresaId}` }) as PedidoTempMultiEmpresaModel;

  beforeEach(async () => {
    await abreBancoDeTeste();
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'DEMONSTRACAO' } as DadosGerais;
    // With an order the 99 is not fallen back on: a part naming table 9, which does not exist,
    // expects no price at all. The 17 counts only for a client with `tipoPreco` 2, and only when
    // the best price is asked for.
    await insere('PRODUTO', { id: 8, nome: 'GAZE', precoVenda: 99, precoVenda2: 17 }, { id: 9, nome: 'SORO' });
    const aberta = { dataHoraFim: '2099-01-01', restringeCliente: 0, acessivelOutrasCondicoes: 1 };
    // Table id 3 occurs in both companies, so a table is identified only by id and company
    // together. REDE is restricted to certain clients and must stay out of the results, although
    // its 12 undercuts ATACADO's 18.
    await insere(
      'TABELA_PRECO',
      { ...aberta, id: 1, empresaId: 1, descricao: 'VAREJO', acessaOutrasCondicoes: 1 },
      { ...aberta, id: 2, empresaId: 1, descricao: 'ATACADO' },
      { ...aberta, id: 3, empresaId: 2, descricao: 'VAREJO' },
      { ...aberta, id: 4, empresaId: 1, descricao: 'REDE', restringeCliente: 1 },
      // In its own company the third gives no access to the fifth.
      { ...aberta, id: 3, empresaId: 1, descricao: 'OUTRA', acessaOutrasCondicoes: 1 },
      { ...aberta, id: 5, empresaId: 2, descricao: 'ATACADO' },
    );
    const preco = { produtoId: 8, empresaId: 1, percentualDesconto: 0 };
    // The zero for product 9 in table 1 counts as no price, so the order moves on to table 2 and
    // its 30. The 4 in table 5 is a lure: if access were looked up by table id alone, company 1's
    // table 3 would open it and the best price would become 4.4 instead of 11.
    await insere(
      'TABELA_PRECO_PRODUTO',
      { ...preco, tabelaPrecoId: 1, precoProduto: 20, percentualDesconto: 5 },
      { ...preco, tabelaPrecoId: 2, precoProduto: 18 },
      { ...preco, tabelaPrecoId: 2, precoProduto: 30, produtoId: 9 },
      { ...preco, tabelaPrecoId: 1, precoProduto: 0, produtoId: 9 },
      { ...preco, tabelaPrecoId: 4, precoProduto: 12 },
      { ...preco, tabelaPrecoId: 3, empresaId: 2, precoProduto: 10, percentualDesconto1: 3 },
      { ...preco, tabelaPrecoId: 5, empresaId: 2, precoProduto: 4 },
    );
    // A negative `acrescimoPrazo` raises the price: with -10, 20 becomes 22, 18 becomes 19.8 and
    // the client type's 17 becomes 18.7. It applies only with an order, so the cases without one
    // expect the bare 20, 18 or 10.
    await insere('prazo', { id: 1, codigoPrazo: 30, tabelaPrecoId: 1, empresaId: 1, acrescimoPrazo: -10 });
  });

  const UMA = [parte(1, 1)];
  it.each<{
    caso: string;
    /**
     * Left out, there is no order at all. The sequence matters, since the first company with stock
     * supplies the price unless the best is asked for.
     */
    partes?: PedidoTempMultiEmpresaModel[];
    escolha?: EscolhaDePreco;
    produto?: number;
    tipoPreco?: number;
    flags?: Partial<FlagsDaConta>;
    /** Company by company. */
    estoque?: readonly number[];
    /**
     * A key left out here must come back undefined, so a case without `origemDoPreco` also asserts
     * that no origin is shown.
     */
    esperado: object;
  }>([
    { caso: "the order's table and term", partes: UMA, esperado: { preco: 22, descontoMaximo: 5 } },
    {
      caso: 'the best of the tables that can be reached',
      partes: UMA,
      escolha: { exibeMelhorPreco: true },
      esperado: { preco: 19.8, descontoMaximo: 0, origemDoPreco: 'ATACADO' },
    },
    {
      caso: "the best may be that of the client's type",
      partes: UMA,
      escolha: { exibeMelhorPreco: true },
      tipoPreco: 2,
      esperado: { preco: 18.7 },
    },
    {
      caso: 'the price of his type only as the best',
      partes: UMA,
      tipoPreco: 2,
      esperado: { preco: 22, descontoMaximo: 5 },
    },
    {
      caso: 'the first company that has the product, also a dearer one',
      partes: [...UMA, parte(2, 3)],
      estoque: [7, 9],
      esperado: { preco: 22, descontoMaximo: 5, estoque: 7 },
    },
    {
      caso: 'the next one, where the first has run out',
      partes: [...UMA, parte(2, 3)],
      estoque: [0, 9],
      esperado: { preco: 11, descontoMaximo: 3, estoque: 9 },
    },
    {
      caso: 'the first one, where it sells what it does not have',
      partes: [...UMA, parte(2, 3)],
      flags: { idsEmpresasVendaSemEstoque: '1' },
      estoque: [0, 9],
      esperado: { preco: 22, descontoMaximo: 5, estoque: 0 },
    },
    {
      caso: 'the best of two companies, each with its own access, under tables of one name',
      partes: [...UMA, parte(2, 3)],
      escolha: { exibeMelhorPreco: true },
      estoque: [7, 9],
      esperado: { preco: 11, descontoMaximo: 3, origemDoPreco: 'EMPRESA 2', estoque: 9 },
    },
    {
      caso: 'the best is that of the first company, by which a new line would be sold',
      partes: [parte(2, 3), ...UMA],
      escolha: { exibeMelhorPreco: true },
      estoque: [7, 9],
      esperado: { preco: 11, descontoMaximo: 3, estoque: 9 },
    },
    {
      caso: "one that can be reached, where the order's own has no price",
      partes: UMA,
      produto: 9,
      esperado: { preco: 33, descontoMaximo: 0, origemDoPreco: 'ATACADO' },
    },
    { caso: 'no price in the order', partes: [parte(1, 9)], esperado: {} },
    { caso: 'no order', esperado: { preco: 99 } },
    {
      caso: 'no order, a company',
      escolha: { empresaId: 2 },
      estoque: [7, 9],
      esperado: { preco: 10, descontoMaximo: 3, estoque: 9 },
    },
    {
      caso: 'no order, one table of a company',
      escolha: { tabelaPreco: 'VAREJO', empresaId: 1 },
      esperado: { preco: 20, descontoMaximo: 5 },
    },
    {
      caso: 'no order, the best that everyone gets',
      escolha: { exibeMelhorPreco: true, empresaId: 1 },
      esperado: { preco: 18, descontoMaximo: 0 },
    },
  ])(
    '$caso',
    async ({ partes, escolha, produto = 8, tipoPreco = 1, flags = {}, estoque: quantidades = [], esperado }) => {
      TestBed.inject(ValidaFlagsUtil).define(flags);
      // Quantities follow company ids, not the sequence of `partes`: [7, 9] gives company 1 seven
      // and company 2 nine, even where company 2 comes first in the order.
      for (const [i, quantidade] of quantidades.entries()) {
        await insere('estoque_lote', { produtoId: 8, empresaId: i + 1, quantidade });
      }
      TestBed.inject(PedidoUtil).cliente.set({ id: 5, tipoPreco } as ClienteModel);
      // The order's parts reach the code under test through this shared signal, not as an
      // argument, so they have to be set before `quais` runs.
      TestBed.inject(PedidoUtil).pedidosTempMultiempresa.set(partes ?? []);
      const precosDaLista = TestBed.inject(PrecosDaLista);
      const quais = precosDaLista.quais(partes && pedido, escolha);
      const lidos = await TestBed.inject(ProdutoRepository).findByIds([produto], pedido, quais);
      const melhor = escolha?.exibeMelhorPreco;
      const [{ preco, descontoMaximo, origemDoPreco, estoque }] = await precosDaLista.completa(
        lidos,
        partes && pedido,
        melhor,
      );
      // `toEqual` ignores undefined keys but not null ones, hence the conversion of a null stock.
      expect({ preco, descontoMaximo, origemDoPreco, estoque: estoque ?? undefined }).toEqual(esperado);
    },
  );
});
