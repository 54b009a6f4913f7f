import { inject, Service } from '@angular/core';
import { emLista, fixo, juntaTrechos, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { linhaVazia, semAcento } from '../../esquema/tabela';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { Relogio } from '../../public/relogio';
import type { ItemPedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import { comissaoDaLinha } from '../regras/comissao';
import { unidadesDaLinha } from '../regras/unidades';
import { RepositorioPreco, type PrecoDeNovaLinha, type PrecoDoProduto } from './repositorio-preco';
import type { PrecosListados } from './lista-produtos';
import { abertaAoCliente, type TabelaDePrecos, valida } from './repositorio-tabela-preco';

type ParteDoPedido = Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId'>;

@Service()
export class TabelaPrecoProdutoRepository extends RepositorioPreco<'TABELA_PRECO_PRODUTO'> {
  private readonly relogio = inject(Relogio);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  constructor() {
    super('TABELA_PRECO_PRODUTO', 'TABELA_PRECO');
  }

  /** The prices offered when a product is negotiated for a company part of an order, or those of several. */
  findAllParaNegociacao(
    produtoId: number | readonly number[],
    clienteId: number,
    parte: ParteDoPedido,
  ): Promise<PrecoDoProduto[]> {
    const busca = (ids: readonly number[]) =>
      this.findAllPrecos([emLista('tpp.produtoId', ids), this.precosDaParte(clienteId, parte)]);
    if (typeof produtoId !== 'number') return busca(produtoId);
    const pergunta = `preços ${[clienteId, parte.empresaId, parte.tabelaPrecoId].join()}`;
    return this.leJuntos.le(pergunta, produtoId, busca, (preco) => preco.produtoId);
  }

  /** The price of a line whose row a download has taken away, as far as the line knows it. */
  async findRetirado(linha: ItemPedidoTempModel, tabelas: TabelaDePrecos = 'TABELA_PRECO'): Promise<PrecoDoProduto[]> {
    const { VENDAS_SERVIDOR } = await import('../../esquema/vendas-servidor');
    const { produtoId, empresaId, tabelaPrecoId } = linha;
    const negocia = tabelas === 'TABELA_PRECO' ? sql`COALESCE(t.negociaDesconto, 1)` : sql`1`;
    const daTabela = await this.findGeneric<Omit<PrecoDoProduto, keyof TabelaPrecoProdutoModel>>(
      sql`SELECT emp.razaoSocial AS nomeEmpresa, t.dataHoraFim, ${negocia} AS negociaDesconto,
                 COALESCE(t.valorMinimoPedido, 0) AS valorMinimoPedido,
                 COALESCE(t.percentualReducaoVendedor, 0) AS percentualReducaoVendedor,
                 ${this.estoqueDisponivel.daEmpresa('prod.id', sql`emp.id`)} AS estoque
            FROM PRODUTO prod
            JOIN empresa emp ON emp.id = ${valor(empresaId)}
            LEFT JOIN ${fixo(tabelas)} t ON t.id = ${valor(tabelaPrecoId)} AND t.empresaId = emp.id
           WHERE prod.id = ${valor(produtoId)}`,
    );
    return daTabela.map((tabela) => ({
      ...linhaVazia(VENDAS_SERVIDOR.TABELA_PRECO_PRODUTO),
      ...tabela,
      produtoId,
      empresaId,
      tabelaPrecoId,
      nomeCondicao: linha.tabelaPrecoNomeStr,
      precoProduto: linha.valor,
      percentualDesconto: linha.descontoPermitido ?? 0,
      percentualgordura: linha.descontoPermitido ?? 0,
      percentualDescontoAVista: linha.percentualDescontoFinanceiro,
      precoCusto: linha.vlrCusto,
      comissao: comissaoDaLinha(linha, unidadesDaLinha(linha, this.validaFlagsUtil)),
      retirado: true,
    }));
  }

  /** Of these, for each of many products, what a new line can begin with. */
  findAllParaNovasLinhas(
    produtosIds: readonly number[],
    clienteId: number,
    parte: ParteDoPedido,
  ): Promise<PrecoDeNovaLinha[]> {
    return this.findAllDeNovasLinhas([
      emLista('tpp.produtoId', produtosIds),
      this.precoProprioDaParte(clienteId, parte),
    ]);
  }

  /**
   * Conditions on a price `tpp` and its table `t`: that of the part's own table and, when it gives access to others,
   * those of the tables that can be reached. A part without a table has every table open to the client.
   */
  precosDaParte(clienteId: number, { empresaId, tabelaPrecoId }: ParteDoPedido): Trecho {
    const aberta = abertaAoCliente(clienteId, this.relogio.agora());
    const daEmpresa = sql`tpp.empresaId = ${valor(empresaId)}`;
    if (!tabelaPrecoId) return sql`${daEmpresa} AND ${aberta}`;
    return sql`${daEmpresa} AND (t.id = ${valor(tabelaPrecoId)} OR t.acessivelOutrasCondicoes = 1 AND ${aberta} AND EXISTS (
              SELECT 1 FROM TABELA_PRECO propria
               WHERE propria.id = ${valor(tabelaPrecoId)} AND propria.empresaId = t.empresaId
                 AND propria.acessaOutrasCondicoes = 1))`;
  }

  /**
   * Of each product the price that a new line of the order begins with: that of the first company that has the product, in
   * the part's own table; where that has none, the one with the largest discount.
   */
  precosDeNovasLinhas(clienteId: number, partes: readonly ParteDoPedido[]): PrecosListados {
    const propria = juntaTrechos(
      partes.map((parte) => sql`tpp.empresaId = ${valor(parte.empresaId)} AND t.id = ${valor(parte.tabelaPrecoId)}`),
      ' OR ',
    );
    const desconto = sql`CASE WHEN ${propria} THEN 0 ELSE COALESCE(tpp.percentualDesconto, 0) END`;
    const daParte = [sql`${desconto} DESC`, fixo(semAcento('t.descricao'))];
    const empresasIds = partes.map(({ empresaId }) => empresaId);
    const lugares = partes.map(({ empresaId }, i) => sql`WHEN ${valor(empresaId)} THEN ${valor(i)}`);
    const daEmpresa = [
      sql`${this.estoqueDisponivel.temOProduto(empresasIds)} DESC`,
      sql`CASE tpp.empresaId ${juntaTrechos(lugares, ' ')} END`,
    ];
    return {
      quais: juntaTrechos(
        partes.map((parte) => this.precoProprioDaParte(clienteId, parte)),
        ' OR ',
      ),
      ordem: juntaTrechos([...(partes.length > 1 ? daEmpresa : []), ...daParte], ', '),
      estoque: partes.length > 1 ? this.estoqueDisponivel.doPrimeiroQueTem(empresasIds) : undefined,
    };
  }

  /** Without an order: the price in the company's first table that is open to everyone. */
  precosDaEmpresa(empresaId: number): PrecosListados {
    return {
      quais: sql`tpp.empresaId = ${valor(empresaId)} AND ${valida(this.relogio.agora())}
             AND COALESCE(t.promocional, 0) = 0 AND COALESCE(t.restringeCliente, 0) = 0`,
      ordem: sql`t.id`,
    };
  }

  /** That of the part's own table; the others only where it does not price the product. */
  private precoProprioDaParte(clienteId: number, parte: ParteDoPedido): Trecho {
    const propria = valor(parte.tabelaPrecoId);
    return sql`${this.precosDaParte(clienteId, parte)} AND (tpp.tabelaPrecoId = ${propria} OR NOT EXISTS (
              SELECT 1 FROM TABELA_PRECO_PRODUTO proprio
               WHERE proprio.produtoId = tpp.produtoId AND proprio.tabelaPrecoId = ${propria}
                 AND proprio.empresaId = tpp.empresaId AND proprio.precoProduto > 0))`;
  }
}
